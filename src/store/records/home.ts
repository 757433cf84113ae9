import type { ListBody, ResponseBody } from '../request';
import type { GlobalAlert, Redirect, SkillRecord } from './common';
import type { FormAnswer, FormField } from './form';
import type { IdeaSummary } from './idea';
import type { UserRecord } from './member';

/** A row of the partner list, told apart by `type`. */
export type HomeRow = PartnerRow | TagsCard | QuestionCard;

/** What the server puts into the partner list. */
export type PartnerRow = MemberRow | Ad | Promotion;

/** Where a tap leads instead of the member's page. */
interface Leading {
  redirect?: Redirect;
  idea_id?: number;
  video?: { cover: string; url: string };
}

export interface MemberRow extends UserRecord, Leading {
  type?: undefined;
}

export interface Ad extends Leading {
  type: 'Ad';
  id: number;
  /** Headline. */
  description: string;
  /** Text of the advertisement mark. */
  label: string;
  image?: string;
  /** What a tap does, as a text. */
  action?: string;
}

/** A paid place of a member, or with `idea_id` of a project. */
export interface Promotion extends Partial<UserRecord>, Partial<Omit<IdeaSummary, 'id'>>, Leading {
  type: 'Zuzuduvazu';
  id: number;
  description?: string;
  comments_count?: number;
  followers_count?: number;
}

/** Made by the client from `skill_details`: lets the member pick tags within the list. */
export interface TagsCard {
  type: 'tags';
  id: '0004';
  /** The picked tags are the member's own skills ("self") or the wanted ones ("other"). */
  lack_of_skills?: LackOfSkills;
  skills: SkillRecord[];
}

export type LackOfSkills = 'self' | 'other';

/** Made by the client from `personal_info_complete_notice`: a question, its answer and a button. */
export interface QuestionCard extends ProfileNotice {
  type: 'question';
  id: '00003';
}

export interface ProfileNotice {
  question: string;
  answer: string;
  button_text: string;
  /** "profile" = the own profile, anything else the verification centre. */
  button_link: 'profile' | 'verification';
}

/** An entry of the category menu: any route of the app with its parameters. */
export interface NavEntry {
  title: string;
  icon: { uri: string };
  route?: string;
  params?: Record<string, unknown>;
}

export interface Banner {
  cover: string;
  /** The words of the picture, for whoever can't see it. */
  label?: string;
  title?: string;
  button_text?: string;
  redirect?: Redirect;
}

/** A quick-recruit listing promoted above the partner list. */
export interface PromotedListing {
  id: number;
  avatar: string;
  title: string;
  vertical: string;
  sub_vertical?: string;
  partner_model: string;
  partner_geo: string;
  total_views: number;
  total_applys: number;
  highlights: string;
  video?: { cover: string; url: string };
}

/** The choices of the investor search. */
export interface InvestorSearches {
  fund: string[];
  area: string[];
  range: string[];
}

/** A page of the partner list. Further pages carry only the rows and the fields of every page. */
export interface HomeFeedPage extends ListBody<PartnerRow> {
  /** Another page follows; only on further pages. */
  more_data?: boolean;
  /** False for a guest. */
  login?: boolean;
  /** Opens instead of a tapped row. */
  alert?: GlobalAlert;
  event_alert?: unknown;
  skill_details?: {
    current_skills: SkillRecord[];
    popular_skills: SkillRecord[];
    lack_of_skills: LackOfSkills;
  };
  lack_of_skills?: LackOfSkills;
  personal_info_complete_notice?: ProfileNotice;
  hot_searches?: string[];
  investor_searches?: InvestorSearches;
  top_search?: string;
  personal_searches?: string[];
  navs?: NavEntry[];
  project?: PromotedListing;
  banners?: Banner[];
  groups?: unknown;
  salute?: string;
  subtitle?: string;
  total_user_count?: number;
  notice_text?: string;

  // On every page: each asks for one notice over the list.
  flaggedText?: string;
  wechat_subscribe_remind?: boolean;
  jdAlert?: boolean;
  incompleteProfileText?: string;
  unread_moment_notifications?: number;
}

export interface MemberSearchBody extends ListBody<UserRecord> {
  /** Opens instead of a tapped row. */
  alert?: GlobalAlert;
  flaggedText?: string;
}

/** A user group: an event without a date, whose registrants are its members. */
export interface GroupRecord {
  id: number;
  title: string;
  subtitle: string;
  thumbnail: string;
  description: string;
  colored_tag?: { color: string; title: string };
}

/** How a member registers for a group or an event. */
export interface Registration {
  /** "open" = may register, "rsvped" = has done so. */
  status?: string;
  status_formatted?: string;
  form?: FormField[];
  form_data?: FormAnswer[];
  /** Set when the place must be paid for. */
  rsvp_url?: string;
  /** Set by the client: the group or event that this is about. */
  sourceId?: number | string;
}

export interface GroupListBody extends ListBody<GroupRecord>, Registration {
  /** Title and further lines of the header. */
  descriptions: string[];
  /** Under which a new group is opened. */
  event_id: number;
}

export interface RegistrantRecord extends UserRecord {
  user_id: number;
  form_data: FormAnswer[];
  tag?: string;
}

export interface RegistrantListBody extends ListBody<RegistrantRecord>, Registration {
  /** Shown instead of a tapped registrant. */
  alert?: Pick<GlobalAlert, 'title' | 'description'>;
}

/** The things of one family that a member may publish. */
export interface ComposeBody extends ResponseBody {
  title?: string;
  forms: ComposeOption[];
}

/** `type` names the page that opens; it gets the whole option as its parameters. */
export interface ComposeOption {
  type: string;
  title: string;
  /** Makes the option a picture card. */
  image?: { uri: string; border?: string };
  border?: string;
  /** Asked before the page opens. */
  alert?: string;
  description?: string;
  form?: FormField[];
  [parameter: string]: unknown;
}
