import type { ListBody, ResponseBody } from '../request';
import type { GlobalAlert } from './common';
import type { FormField, PickerData } from './form';
import type { IdeaCategory, MyIdeaRecord } from './idea';
import type { MomentPreview } from './moment';
import type { NeedOptions } from './need';

export type RecruitStatus = 'pending_approve' | 'pending_edit' | 'pending_fq' | 'active' | 'inactive';

/** What the owner may do with a listing: edit it, lift it to the front, pay for it; "today_lifted" is done for today. */
export type RecruitAction = 'edit' | 'lift' | 'fq' | 'today_lifted';

/** A quick-recruit listing in a list: a business that looks for franchise or channel partners. */
export interface RecruitListRecord {
  id: number;
  title: string;
  slogan: string;
  banner: string;
  video?: string;
  vertical: string;
  sub_vertical?: string;
  partner_model: string;
  partner_geo: string;
  /** Time of the last lift, as a text. */
  lifted_at?: string;
  total_applys_message?: string;
}

/** A row of the member's own listings. */
export interface MyRecruitRecord extends RecruitListRecord {
  /** Tells a listing from a project in mixed lists. */
  project: true;
  status: RecruitStatus;
  status_formatted: string;
  action: RecruitAction;
  action_formatted: string;
  /** Web page that takes the video from a computer. */
  video_upload_url?: string;
  /** Set by the client: a lift is under way. */
  retoping?: boolean;
}

/** A page of the member's projects, with the listings among them. */
export interface MyIdeasBody extends ListBody<MyIdeaRecord | MyRecruitRecord> {
  /** Why the member can't publish another project now. */
  alertTextOnNewIdea?: string;
}

/** One listing in full. */
export interface RecruitRecord extends Omit<RecruitListRecord, 'lifted_at' | 'total_applys_message'> {
  user_id: number;
  status: RecruitStatus;
  status_formatted?: string;
  share_url?: string;
  product: string;
  customer: string;
  highlights: string;
  start_year: number;
  hq_city: string;
  /** Cities covered. */
  current_scale: number;
  /** In yuan. */
  partner_money_min: number;
  partner_money_max: number;
  /** The first period in the showcase has not begun: the owner may still choose its length. */
  is_initial: boolean;
  initial_period?: string;
  /** The bar that sells a paid place at the top; "fq" = to be bought. */
  top_action?: 'fq' | 'topped';
  top_title?: string;
  top_enabled?: boolean;
  top_notification?: string;
  /** Product to buy without a choice of durations. */
  top_fq_name?: string;
  bottom_action?: 'apply' | 'edit' | 'applied' | 'recruiting';
  bottom_title?: string;
  /** Asked of an applicant. */
  form?: FormField[];
  total_views: number;
  total_applys: number;
  /** Applications that the owner has not seen. */
  new_applys?: boolean;
  /** The viewer may open the applicants. */
  access_apply_list?: boolean;
  moments?: MomentPreview[];
  total_moments?: number;
  new_moments?: boolean;
  /** The viewer may write the first post. */
  create_moment?: boolean;
  bp?: { url: string; title: string; uploaded_at_formatted?: string };
  /** Pictures; the small ones in the same order. */
  licenses: string[];
  licenses_small: string[];
  press_releases?: { title: string; url: string }[];
  onepagers: string[];
  /** Questions that a picture answers. */
  faqs?: { title: string; slide?: string }[];
}

/** What a member sends to publish or change a listing. */
export interface RecruitBody
  extends Pick<
    RecruitRecord,
    | 'title'
    | 'slogan'
    | 'vertical'
    | 'sub_vertical'
    | 'partner_geo'
    | 'partner_model'
    | 'product'
    | 'customer'
    | 'hq_city'
    | 'initial_period'
    | 'highlights'
    | 'licenses'
    | 'onepagers'
    | 'bp'
  > {
  my_role?: string;
  partner_money_min: string;
  partner_money_max: string;
  current_scale: string;
  start_year: number | string;
}

/** The choices of the listing form's pickers, by the key of the row. */
export type RecruitOptions = Partial<
  Record<'my_role' | 'partner_geo' | 'partner_model' | 'initial_period', PickerData>
>;

export interface RecruitDetailBody extends ResponseBody<RecruitRecord> {
  /** Durations of the paid place; `name` is the product to buy. */
  price_options?: PriceOption[];
  options?: RecruitOptions;
}

export interface PriceOption {
  title: string;
  name: string;
}

/** A page of recommended listings, with what the project tab needs to know at its start. */
export interface RecruitListBody extends ListBody<RecruitListRecord> {
  login?: boolean;
  alert?: GlobalAlert;
  cats?: IdeaCategory[];
  /** A tab without a title is not shown. */
  tab0Title?: string;
  tab1Title?: string;
  tab2Title?: string;
  alertTextOnHiring?: string;
  jd_options?: NeedOptions;
}
