import type { ListBody } from '../request';
import type { MemberSummary, SkillRecord } from './common';
import type { FormAnswer, FormField, PickerData } from './form';
import type { IdeaSummary } from './idea';

/** A partnership need, shown as an opportunity: what a member looks for, offers or hands over. */
export interface JobDescriptionRecord extends Partial<MemberSummary> {
  id: number;
  /** hiring: looks for a partner; seeking: offers to be one; the others hand over something. */
  type: 'hiring' | 'seeking' | 'asset' | 'trade' | 'service';
  /** Replaces the title that the card builds from type and role. */
  title?: string;
  /** The publisher, whose summary lies beside. */
  user_id: number;
  /** Reward and money are tags too, as label and value with a full-width colon. */
  tags: Pick<SkillRecord, 'name'>[];
  description: string;
  images?: string[];
  role?: string;
  exp?: string;
  benefit?: string;
  money?: string;
  time?: string;
  can_remote?: boolean;
  /** Part-time is possible. */
  can_pt?: boolean;
  /** The linked project. */
  idea?: IdeaSummary;
  /** Who showed interest; absent where it is not to be shown. */
  inquiries?: { total: number; data: NeedInquirer[] };
  /** Passed the review. */
  approved?: boolean;
  topped?: boolean;
  /** Seconds left at the top of the lists. */
  countdown?: number;
  /** Still open: others may show interest, and the card is marked as hot. */
  recruiting?: boolean;
  /** Set by the client: as the member wants it, not sent yet. */
  pending_recruiting?: boolean;
  /** New interest that the publisher has not looked at. */
  alert?: boolean;
  /** The viewer may still show interest. */
  can_enquire?: boolean;
  /** Asked of a member who shows interest. */
  form?: FormField[];
  edit_form?: FormField[];
  edit_form_data?: FormAnswer[];
  /** Which business asset the edit form is for. */
  asset_type?: string;
  admin_comment?: string;
  /** Why the need can't be deleted. */
  alertTextOnCanNotDeleteJD?: string;
  created_at?: string;
}

export interface NeedInquirer {
  user_id: number;
  avatar: string;
  /** Talks go on. */
  serious?: boolean;
  /** They became partners. */
  finalized?: boolean;
}

/** The choices of the need editor's pickers. */
export type NeedOptions = Record<'role' | 'exp' | 'benefit' | 'money' | 'time', PickerData>;

export interface NeedListBody extends ListBody<JobDescriptionRecord> {
  /** The choices of the need editor, and for the search the directions. */
  options?: NeedOptions & { role: string[]; type: string[] };
  /** The page shows the members' tools and all its lists. */
  canShowButtons?: boolean;
}

/** What a member sends to look for a partner; with `jd_id` the need that is changed. */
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

/** What a member sends to offer to be a partner. */
export interface SeekingBody {
  jd_id?: number;
  role: string;
  money: string;
  time: string;
  description: string;
}

/** Somebody who showed interest in a need, with the first two answers of its form. */
export interface InquiryRecord extends MemberSummary {
  id: number;
  user_id: number;
  /** The public number. */
  contact_user_number: number;
  short_question_one: string;
  short_answer_one: string;
  short_question_two?: string;
  short_answer_two?: string;
  created_at_formatted: string;
  /** The owner sees it for the first time. */
  is_new: boolean;
  /** The project that this member offers, or else the need's own. */
  idea_id?: number;
  title?: string;
  cover?: string;
}

export interface InquiryListBody extends ListBody<InquiryRecord> {
  /** For writing down how a talk went: a moment about the other member. */
  form: FormField[];
}
