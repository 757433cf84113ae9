import type { ListBody } from '../request';
import type { GlobalAlert, MemberSummary, Redirect, SkillRecord } from './common';
import type { FormAnswer, FormField } from './form';
import type { UserRecord } from './member';
import type { MomentPreview } from './moment';
import type { JobDescriptionRecord } from './need';

/** The fields of a project that every row shows. */
export interface IdeaSummary {
  id: number;
  title: string;
  cover: string;
  city: string;
  /** The money invested so far, as one of the form's labels. */
  investment: string;
  /** The size of the team, as one of the form's labels. */
  team_members: string;
  /** The industry and its branch. */
  vertical: string;
  sub_vertical: string;
  total_comments?: number;
  /** Whether the project has a business plan. */
  bp?: boolean;
  created_at?: string;
}

/** A project in a list. */
export interface IdeaListRecord extends IdeaSummary {
  type?: undefined;
  /** The text of the badge that marks an advertisement. */
  is_ad?: string;
  /** Whether the publisher is a VIP member. */
  vip?: boolean;
  /** Whether the project has an investor group. */
  funders_group?: boolean;
  last_accessed_at?: string;
  reviewer_comment?: string;
}

/** A project in the member's own list. */
export interface MyIdeaRecord extends IdeaListRecord {
  /** Tags for the project's card on the through-train. */
  skills?: string[];
  status: IdeaStatus;
  status_formatted: string;
  /** Whether the project can still be moved to the front today. */
  retoppable: boolean;
  /** Set by the app while the project is being moved. */
  retopping?: boolean;
  hint?: string;
  /** What a tap on the hint opens. */
  redirect?: Redirect;
  /** Always undefined. In listings of the same list it is true. */
  project?: undefined;
}

export type IdeaStatus = 'pending' | 'accepted' | 'rejected';

/** A themed collection in a list of projects. */
export interface IdeaCollectionRecord {
  type: 'collection';
  id: number;
  title: string;
  description: string;
  covers: string[];
  total: number;
}

export interface IdeaCategory {
  /** The name of the category, which is also its key. */
  vertical: string;
  icon: string;
  /** The number of projects. */
  total: number;
}

/** The whole record of a project. */
export interface IdeaRecord {
  id: number;
  status: IdeaStatus;
  title: string;
  cover: string;
  images: string[];
  city: string;
  investment: string;
  team_members: string;
  /** How many partners are wanted, as an index into the form's list. The last entry means "5 and more". */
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
  /** All tags that the project can have. */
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
  /** Shown to viewers who may not open the plan. */
  alert?: GlobalAlert;
}

/** The group of investors who examine a project together. */
export interface FundersGroupRecord {
  id: number;
  title: string;
  /** Whether the group accepts applicants. Then its members and their number are shown. */
  approved: boolean;
  /** The number of places. */
  capacity: number;
  /** The share of the places that are taken, from 0 to 1. */
  progress: number;
  avatars: string[];
  button: FundersGroupButton;
  /** The form for creating or joining the group. */
  form?: FormField[];
  form_data?: FormAnswer[];
  instruction?: string;
  moments_title?: string;
  /** The investors' newest notes. */
  moments?: MomentPreview[];
  total_moments?: number;
  new_moments?: boolean;
  /** Whether the viewer can write the first note. */
  create_moment?: boolean;
  /** Whether there are applications that the owner hasn't seen. */
  new_funder?: boolean;
}

export interface FundersGroupButton {
  action: 'pending' | 'revise' | 'create' | 'pay' | 'join' | 'list';
  text: string;
}

/** A project with the fields that depend on the viewer. */
export interface IdeaDetailRecord {
  detail: IdeaRecord;
  follow_status?: boolean;
  /** Whether the viewer has published it. */
  own_idea?: boolean;
  /** Whether the viewer has reported it. */
  user_flagged?: boolean;
  share_url?: string;
  publisher?: UserRecord;
  /** Advertises the service's training camp. */
  lean_camp?: { title: string; subtitle: string; image?: string; tip?: { title: string } };
  job_descriptions?: JobDescriptionRecord[];
  current_user_avatar?: string;
  /** Whether the investor group has applications that the owner hasn't seen. */
  new_applys?: boolean;
  /** The reason why the project can't be deleted. */
  alertTextOnCanNotDeleteIdea?: string;
  /** The question to ask before deleting the project. */
  alertTextOnDeleteIdea?: string;
}

/** The form that publishes or changes a project. */
export interface IdeaBody {
  idea: Pick<
    IdeaRecord,
    'title' | 'cover' | 'city' | 'investment' | 'team_members' | 'partners_count' | 'description' | 'recruit'
  > & { bp?: Pick<BusinessPlan, 'url' | 'name' | 'permission'> };
  idea_detail?: { detail: { url: string; position: number }[] };
}

/**
 * A page of projects. Apart from the rows and `flaggedText`, the app only reads the fields of the first page.
 */
export interface IdeaListBody extends ListBody<IdeaListRecord | IdeaCollectionRecord> {
  /** Shown instead of opening a tapped row. */
  alert?: GlobalAlert;
  /** False for guests. */
  login?: boolean;
  after_click?: AfterClick;
  hot_searches?: string[];
  personal_searches?: string[];
  top_search?: string;
  banners?: { cover: string; title?: string; button_text?: string; redirect?: Redirect }[];
  cats?: IdeaCategory[];
  /** Asks the member to correct a profile that was flagged. */
  flaggedText?: string;
}

/** What the publish button does. */
export interface AfterClick {
  action?: string;
}

export interface IdeaSearchBody extends ListBody<IdeaListRecord> {
  alert?: GlobalAlert;
  banner?: IdeaListBody['banners'];
  flaggedText?: string;
}

/** An applicant. `answers` belong to the questions next to the list. */
export interface ApplicantRecord extends MemberSummary {
  id: number;
  /** The member number, which is needed to open a chat. */
  number: number;
  answers: string[];
  phone?: string;
  wechat?: string;
  created_at: string;
}

export interface ApplicantListBody extends ListBody<ApplicantRecord> {
  questions: string[];
  /** A table with all applicants, for sharing. */
  exported_file?: {
    title: string;
    icon: string;
    url: string;
    description: string;
    /** Why this member can't get the table. */
    alert?: Pick<GlobalAlert, 'title' | 'description'>;
  };
}
