import type { ListBody } from '../request';
import type { GlobalAlert, MemberSummary, Redirect, SkillRecord } from './common';
import type { FormAnswer, FormField } from './form';
import type { UserRecord } from './member';
import type { MomentPreview } from './moment';
import type { JobDescriptionRecord } from './need';

/** What a row shows of a start-up project. */
export interface IdeaSummary {
  id: number;
  title: string;
  cover: string;
  city: string;
  /** Money already invested, as a label. */
  investment: string;
  /** Team size, as a label. */
  team_members: string;
  /** Industry and its branch. */
  vertical: string;
  sub_vertical: string;
  total_comments?: number;
  /** A business plan is attached. */
  bp?: boolean;
  created_at?: string;
}

/** A row of the project lists. */
export interface IdeaListRecord extends IdeaSummary {
  type?: undefined;
  /** Text of the advertisement mark. */
  is_ad?: string;
  /** The publisher is a VIP member. */
  vip?: boolean;
  /** The project gathers an investor group. */
  funders_group?: boolean;
  last_accessed_at?: string;
  reviewer_comment?: string;
}

/** A row of the member's own project list. */
export interface MyIdeaRecord extends IdeaListRecord {
  /** What the project's card on the through-train is tagged with. */
  skills?: string[];
  status: IdeaStatus;
  status_formatted: string;
  /** May still be moved to the front today. */
  retoppable: boolean;
  /** Set by the client: it is on its way there. */
  retopping?: boolean;
  hint?: string;
  /** Where the hint leads. */
  redirect?: Redirect;
  /** Tells a project from a listing, which has it set. */
  project?: undefined;
}

export type IdeaStatus = 'pending' | 'accepted' | 'rejected';

/** A themed collection among the rows of the project lists. */
export interface IdeaCollectionRecord {
  type: 'collection';
  id: number;
  title: string;
  description: string;
  covers: string[];
  total: number;
}

export interface IdeaCategory {
  /** Name and key. */
  vertical: string;
  icon: string;
  /** Projects in it. */
  total: number;
}

/** One project in full. */
export interface IdeaRecord {
  id: number;
  status: IdeaStatus;
  title: string;
  cover: string;
  images: string[];
  city: string;
  investment: string;
  team_members: string;
  /** Partners sought: an index of the form's list, whose last entry is "5 and more". */
  partners_count: number;
  vertical: string;
  sub_vertical: string;
  recruit: boolean;
  description: string;
  views_count: number;
  followers_count: number;
  updated_at: string;
  reviewer_comment?: string;
  reject_reason?: string;
  skills: SkillRecord[];
  /** Every tag offered for the project. */
  all_skills: SkillRecord[];
  bp?: BusinessPlan;
  funders_group?: FundersGroupRecord;
}

export interface BusinessPlan {
  url: string;
  name: string;
  permission: 'everyone' | 'investor_only';
  permission_formatted: string;
  created_at_formatted: string;
  total_viewers: number;
  /** Shown to a viewer who may not open it. */
  alert?: GlobalAlert;
}

/** The investors who look at a project together. */
export interface FundersGroupRecord {
  id: number;
  title: string;
  /** Recruits: people, progress and faces are shown. */
  approved: boolean;
  /** Places. */
  capacity: number;
  /** Filled part of the places, 0 to 1. */
  progress: number;
  avatars: string[];
  button: FundersGroupButton;
  /** Asked of who creates or joins the group. */
  form?: FormField[];
  form_data?: FormAnswer[];
  instruction?: string;
  moments_title?: string;
  /** The newest notes of the investors. */
  moments?: MomentPreview[];
  total_moments?: number;
  new_moments?: boolean;
  /** The viewer may write the first note. */
  create_moment?: boolean;
  /** Applications that the owner has not seen. */
  new_funder?: boolean;
}

export interface FundersGroupButton {
  action: 'pending' | 'revise' | 'create' | 'pay' | 'join' | 'list';
  text: string;
}

/** A project with what concerns its viewer. */
export interface IdeaDetailRecord {
  detail: IdeaRecord;
  follow_status?: boolean;
  /** The viewer published it. */
  own_idea?: boolean;
  /** The viewer has reported it. */
  user_flagged?: boolean;
  share_url?: string;
  publisher?: UserRecord;
  /** An offer of the service's training camp. */
  lean_camp?: { title: string; subtitle: string; image?: string; tip?: { title: string } };
  job_descriptions?: JobDescriptionRecord[];
  current_user_avatar?: string;
  /** Applications to the investor group that the owner has not seen. */
  new_applys?: boolean;
  /** Why the project can't be deleted. */
  alertTextOnCanNotDeleteIdea?: string;
  /** Asked before the project is deleted. */
  alertTextOnDeleteIdea?: string;
}

/** What a member sends to publish or change a project. */
export interface IdeaBody {
  idea: Pick<
    IdeaRecord,
    'title' | 'cover' | 'city' | 'investment' | 'team_members' | 'partners_count' | 'description' | 'recruit'
  > & { bp?: Pick<BusinessPlan, 'url' | 'name' | 'permission'> };
  idea_detail?: { detail: { url: string; position: number }[] };
}

/** A page of projects; all but the rows and `flaggedText` is read from page 1. */
export interface IdeaListBody extends ListBody<IdeaListRecord | IdeaCollectionRecord> {
  /** Opens instead of a tapped row. */
  alert?: GlobalAlert;
  /** False for a guest. */
  login?: boolean;
  after_click?: AfterClick;
  hot_searches?: string[];
  personal_searches?: string[];
  top_search?: string;
  banners?: { cover: string; title?: string; button_text?: string; redirect?: Redirect }[];
  cats?: IdeaCategory[];
  /** Asks the member to correct a flagged profile. */
  flaggedText?: string;
}

/** Where the publish button leads. */
export interface AfterClick {
  action?: string;
}

export interface IdeaSearchBody extends ListBody<IdeaListRecord> {
  alert?: GlobalAlert;
  banner?: IdeaListBody['banners'];
  flaggedText?: string;
}

/** An applicant with the answers to the questions beside the list. */
export interface ApplicantRecord extends MemberSummary {
  id: number;
  /** Member number, for the chat. */
  number: number;
  answers: string[];
  phone?: string;
  wechat?: string;
  created_at: string;
}

export interface ApplicantListBody extends ListBody<ApplicantRecord> {
  questions: string[];
  /** The whole list as a table, to be shared. */
  exported_file?: {
    title: string;
    icon: string;
    url: string;
    description: string;
    /** Why this member can't have it. */
    alert?: Pick<GlobalAlert, 'title' | 'description'>;
  };
}
