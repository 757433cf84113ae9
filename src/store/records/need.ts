import type { ListBody } from '../request';
import type { MemberSummary, SkillRecord } from './common';
import type { FormAnswer, FormField, PickerData } from './form';
import type { IdeaSummary } from './idea';

/**
 * A partnership need: what a member is looking for, offers or wants to sell. The app also calls it an
 * opportunity.
 */
export interface JobDescriptionRecord extends Partial<MemberSummary> {
  id: number;
  /** hiring looks for a partner, seeking offers to become one. The others are about businesses and services. */
  type: 'hiring' | 'seeking' | 'asset' | 'trade' | 'service';
  /** Replaces the title that the card creates from type and role. */
  title?: string;
  /** The publisher's id. Name and picture are part of this record. */
  user_id: number;
  /** Benefits and money are tags too: label and value, separated by a full-width colon. */
  tags: Pick<SkillRecord, 'name'>[];
  description: string;
  images?: string[];
  role?: string;
  exp?: string;
  benefit?: string;
  money?: string;
  time?: string;
  can_remote?: boolean;
  /** Whether part-time work is possible. */
  can_pt?: boolean;
  /** The project that the need belongs to. */
  idea?: IdeaSummary;
  /** The members who showed interest. Missing if the viewer can't see them. */
  inquiries?: { total: number; data: NeedInquirer[] };
  /** Whether it has passed the review. */
  approved?: boolean;
  topped?: boolean;
  /** How many seconds it will stay at the top of the lists. */
  countdown?: number;
  /** Whether others can show interest. The card then has the badge "热招". */
  recruiting?: boolean;
  /** Set by the app: the value of `recruiting` that the member has chosen but not sent yet. */
  pending_recruiting?: boolean;
  /** Whether there is new interest that the publisher hasn't seen. */
  alert?: boolean;
  /** Whether the viewer can still show interest. */
  can_enquire?: boolean;
  /** The form for members who show interest. */
  form?: FormField[];
  edit_form?: FormField[];
  edit_form_data?: FormAnswer[];
  /** The kind of business asset, for the form that edits it. */
  asset_type?: string;
  admin_comment?: string;
  /** The reason why the need can't be deleted. */
  alertTextOnCanNotDeleteJD?: string;
  created_at?: string;
}

export interface NeedInquirer {
  user_id: number;
  avatar: string;
  /** Whether the two are in talks. */
  serious?: boolean;
  /** Whether the two have become partners. */
  finalized?: boolean;
}

/** The choices in the form of a need. */
export type NeedOptions = Record<'role' | 'exp' | 'benefit' | 'money' | 'time', PickerData>;

export interface NeedListBody extends ListBody<JobDescriptionRecord> {
  /** The choices in the form of a need, and the types for the search. */
  options?: NeedOptions & { role: string[]; type: string[] };
  /** Whether the page shows the members' tools and all its lists. */
  canShowButtons?: boolean;
}

/** The form that looks for a partner. `jd_id` is set to change an existing need. */
export interface HiringBody {
  jd_id?: number;
  role: string;
  exp: string;
  benefit: string;
  can_remote: 'true' | 'false';
  can_pt: 'true' | 'false';
  description: string;
  idea_id?: number;
}

/** The form in which a member offers to become a partner. */
export interface SeekingBody {
  jd_id?: number;
  role: string;
  money: string;
  time: string;
  description: string;
}

/** The answers of one of the service's forms about a need. `jd_id` is set to change an existing need. */
export interface BusinessAssetBody {
  jd_id?: number | string;
  asset_type?: string;
  trade_type?: string;
  service_type?: string;
  form_data: FormAnswer[];
}

/** The answers of a member who is interested in a need. */
export interface InterestBody {
  jd_id: number | string;
  form_data: FormAnswer[];
}

/** A member who showed interest in a need, with the first two answers from its form. */
export interface InquiryRecord extends MemberSummary {
  id: number;
  user_id: number;
  /** The member number. */
  contact_user_number: number;
  short_question_one: string;
  short_answer_one: string;
  short_question_two?: string;
  short_answer_two?: string;
  created_at_formatted: string;
  /** Whether the owner sees it for the first time. */
  is_new: boolean;
  /** The project that this member offers or, without any, that of the need. */
  idea_id?: number;
  title?: string;
  cover?: string;
}

export interface InquiryListBody extends ListBody<InquiryRecord> {
  /** The form for a moment about the talk with this member. */
  form: FormField[];
}
