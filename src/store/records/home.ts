import type { ListBody, ResponseBody } from '../request';
import type { GlobalAlert, Redirect, SkillRecord } from './common';
import type { FormAnswer, FormField } from './form';
import type { IdeaSummary } from './idea';
import type { UserRecord } from './member';

/** A row in the list of partners. `type` tells which kind it is. */
export type HomeRow = PartnerRow | TagsCard | QuestionCard;

/** The kinds of rows that the server sends. */
export type PartnerRow = MemberRow | Ad | Promotion;

/** What a tap opens instead of the member's page. */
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
  /** The headline. */
  description: string;
  /** The text of the badge that marks an advertisement. */
  label: string;
  image?: string;
  /** Says what a tap does. */
  action?: string;
}

/** A paid place for a member or, if `idea_id` is set, for a project. */
export interface Promotion extends Partial<UserRecord>, Partial<Omit<IdeaSummary, 'id'>>, Leading {
  type: 'Zuzuduvazu';
  id: number;
  description?: string;
  comments_count?: number;
  followers_count?: number;
}

/** A card that lets the member choose tags. The app creates it from `skill_details`. */
export interface TagsCard {
  type: 'tags';
  id: '0004';
  /** Whether the tags are the member's own skills ("self") or those of the people wanted ("other"). */
  lack_of_skills?: LackOfSkills;
  skills: SkillRecord[];
}

export type LackOfSkills = 'self' | 'other';

/** A card with a question about the profile. The app creates it from `personal_info_complete_notice`. */
export interface QuestionCard extends ProfileNotice {
  type: 'question';
  id: '00003';
}

export interface ProfileNotice {
  question: string;
  answer: string;
  button_text: string;
  /** "profile" opens the member's own profile, everything else the verification. */
  button_link: 'profile' | 'verification';
}

/** An entry of the category menu. It can open any route with parameters. */
export interface NavEntry {
  title: string;
  icon: { uri: string };
  route?: string;
  params?: Record<string, unknown>;
}

export interface Banner {
  cover: string;
  /** The text in the picture, for screen readers. */
  label?: string;
  title?: string;
  button_text?: string;
  redirect?: Redirect;
}

/** A quick-recruit listing that is promoted above the list of partners. */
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

/** The choices for the search for investors. */
export interface InvestorSearches {
  fund: string[];
  area: string[];
  range: string[];
}

/** A page of the list of partners. Most fields are only part of the first page. */
export interface HomeFeedPage extends ListBody<PartnerRow> {
  /** Whether there is another page. Only set on further pages. */
  more_data?: boolean;
  /** False for guests. */
  login?: boolean;
  /** Shown instead of opening a tapped row. */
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

  // Part of every page. Each of these fields makes the app show a notice over the list.
  flaggedText?: string;
  wechat_subscribe_remind?: boolean;
  jdAlert?: boolean;
  incompleteProfileText?: string;
  unread_moment_notifications?: number;
}

export interface MemberSearchBody extends ListBody<UserRecord> {
  /** Shown instead of opening a tapped row. */
  alert?: GlobalAlert;
  flaggedText?: string;
}

/** A user group. For the server it is an event without a date, whose participants are the members. */
export interface GroupRecord {
  id: number;
  title: string;
  subtitle: string;
  thumbnail: string;
  description: string;
  colored_tag?: { color: string; title: string };
}

/** The viewer's registration for a group or an event. */
export interface Registration {
  /** "open" if the viewer can register, "rsvped" after that. */
  status?: string;
  status_formatted?: string;
  form?: FormField[];
  form_data?: FormAnswer[];
  /** Set if the place costs money. */
  rsvp_url?: string;
  /** Set by the app: id of the group or event. */
  sourceId?: number | string;
}

export interface GroupListBody extends ListBody<GroupRecord>, Registration {
  /** The header's title, followed by further lines. */
  descriptions: string[];
  /** The id to register for in order to open a new group. */
  event_id: number;
}

export interface RegistrantRecord extends UserRecord {
  user_id: number;
  form_data: FormAnswer[];
  tag?: string;
}

export interface RegistrantListBody extends ListBody<RegistrantRecord>, Registration {
  /** Shown instead of opening a tapped member. */
  alert?: Pick<GlobalAlert, 'title' | 'description'>;
}

/** The options of one publish menu. */
export interface ComposeBody extends ResponseBody {
  title?: string;
  forms: ComposeOption[];
}

/** `type` decides which page opens. The page gets the whole option as its parameters. */
export interface ComposeOption {
  type: string;
  title: string;
  /** Makes the option a card with this picture. */
  image?: { uri: string; border?: string };
  border?: string;
  /** The question to ask before the page opens. */
  alert?: string;
  description?: string;
  form?: FormField[];
  [parameter: string]: unknown;
}
