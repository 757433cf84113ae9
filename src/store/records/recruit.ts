import type { ListBody, ResponseBody } from '../request';
import type { GlobalAlert } from './common';
import type { FormField, PickerData } from './form';
import type { IdeaCategory, MyIdeaRecord } from './idea';
import type { MomentPreview } from './moment';
import type { NeedOptions } from './need';

export type RecruitStatus = 'pending_approve' | 'pending_edit' | 'pending_fq' | 'active' | 'inactive';

/**
 * What the owner can do with a listing: edit it, move it to the front, or pay for it. "today_lifted" means that
 * it was already moved today.
 */
export type RecruitAction = 'edit' | 'lift' | 'fq' | 'today_lifted';

/** A quick-recruit listing in a list. It is a business that looks for franchise or sales partners. */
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
  /** The time since it was moved to the front, as a text. */
  lifted_at?: string;
  total_applys_message?: string;
}

/** A listing in the member's own list. */
export interface MyRecruitRecord extends RecruitListRecord {
  /** Distinguishes listings from projects in mixed lists. */
  project: true;
  status: RecruitStatus;
  status_formatted: string;
  action: RecruitAction;
  action_formatted: string;
  /** A web page for uploading the video from a computer. */
  video_upload_url?: string;
  /** Set by the app while the listing is being moved to the front. */
  retoping?: boolean;
}

/** A page of the member's projects and listings. */
export interface MyIdeasBody extends ListBody<MyIdeaRecord | MyRecruitRecord> {
  /** The reason why the member can't publish another project now. */
  alertTextOnNewIdea?: string;
}

/** The whole record of a listing. */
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
  /** The number of cities that the business covers. */
  current_scale: number;
  /** In yuan. */
  partner_money_min: number;
  partner_money_max: number;
  /** True until the listing is published for the first time. Until then the owner can choose for how long. */
  is_initial: boolean;
  initial_period?: string;
  /** The bar that sells a place at the top of the list. "fq" means that it can be bought. */
  top_action?: 'fq' | 'topped';
  top_title?: string;
  top_enabled?: boolean;
  top_notification?: string;
  /** The product to buy if there is no choice of durations. */
  top_fq_name?: string;
  bottom_action?: 'apply' | 'edit' | 'applied' | 'recruiting';
  bottom_title?: string;
  /** The form for applicants. */
  form?: FormField[];
  total_views: number;
  total_applys: number;
  /** Whether there are applications that the owner hasn't seen. */
  new_applys?: boolean;
  /** Whether the viewer can see the applicants. */
  access_apply_list?: boolean;
  moments?: MomentPreview[];
  total_moments?: number;
  new_moments?: boolean;
  /** Whether the viewer can write the first moment. */
  create_moment?: boolean;
  bp?: { url: string; title: string; uploaded_at_formatted?: string };
  /** `licenses_small` contains the same pictures in the same order. */
  licenses: string[];
  licenses_small: string[];
  press_releases?: { title: string; url: string }[];
  onepagers: string[];
  /** Frequent questions. The answer is the picture `slide`. */
  faqs?: { title: string; slide?: string }[];
}

/** The form that publishes or changes a listing. */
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

/** The choices for the listing's form, by the key of the row. */
export type RecruitOptions = Partial<
  Record<'my_role' | 'partner_geo' | 'partner_model' | 'initial_period', PickerData>
>;

export interface RecruitDetailBody extends ResponseBody<RecruitRecord> {
  /** The durations for a place at the top. `name` is the product to buy. */
  price_options?: PriceOption[];
  options?: RecruitOptions;
}

export interface PriceOption {
  title: string;
  name: string;
}

/** A page of listings, with the fields that the project tab needs when it opens. */
export interface RecruitListBody extends ListBody<RecruitListRecord> {
  login?: boolean;
  alert?: GlobalAlert;
  cats?: IdeaCategory[];
  /** A tab with an empty title is hidden. */
  tab0Title?: string;
  tab1Title?: string;
  tab2Title?: string;
  alertTextOnHiring?: string;
  jd_options?: NeedOptions;
}
