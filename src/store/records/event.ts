import type { ListBody } from '../request';
import type { GlobalAlert, MemberSummary } from './common';
import type { FormAnswer, FormField } from './form';

/** "rsvped" = the viewer has signed up; only picture events say so here. */
export type EventStatus =
  'happening' | 'rejected' | 'pending' | 'recruiting' | 'finished' | 'cancelled' | 'rsvped';

/** A row of the event lists. */
export interface EventListRecord {
  id: number;
  cover: string;
  status: EventStatus;
  title: string;
  address: string;
  start_at_formatted_cn: string;
  /** Local time as "YYYY-MM-DD HH:mm". */
  end_at_formatted: string;
  registered_total: number;
  max_total: number;
  /** What the viewer may do next; the first that is set counts. */
  editable?: boolean;
  reviewable?: boolean;
  checkinable?: boolean;
  rsvped?: boolean;
  /** Set for an event that is shown as a stack of pictures. */
  one_pager?: string[];
}

/** An event in full. */
export interface EventRecord {
  id: number;
  title: string;
  status: EventStatus;
  status_formatted: string;
  /** What the reviewers ask to change. */
  title_instruction?: string;
  description_instruction?: string;
  description: string;
  share?: { hint: string };
  facilitator: MemberSummary & { id: number; exp?: string };
  start_end_formatted: string;
  /** Local times as "YYYY-MM-DD HH:mm". */
  start_at_formatted: string;
  end_at_formatted: string;
  city: string;
  address: string;
  venue_name: string;
  venue: VenueRecord;
  max_ideas: number;
  registered_ideas_total: number;
  registered_ideas: RegisteredIdea[];
  max_users: number;
  registered_users_total: number;
  registered_users: RegisteredUser[];
  review_tags: (string | { name: string; count: number })[];
  /** Offered at the end of the page, and the one at its bottom. */
  actions: EventActionEntry[];
  button?: EventActionEntry;
  /** The viewer may sign up. */
  can_rsvp: boolean;
  /** Asked before a partner (`seeking`) or a project (`hiring`) is signed up. */
  rsvp_alert?: { seeking: string; hiring: string };
  own_event: boolean;
  reviewable?: boolean;
  /** The first page of reviews, with its paging. */
  reviews: EventReviewRecord[];
  meta: ListBody<EventReviewRecord>['meta'];
}

/** An event that is shown as a stack of pictures and taken part in through a form. */
export interface ImageEventRecord {
  id: number;
  one_pager: string[];
  registered_total_message?: string;
  status: EventStatus;
  status_formatted: string;
  form: FormField[];
  form_data?: FormAnswer[];
  /** Set when taking part has to be paid. */
  rsvp_url?: string;
}

export interface RegisteredIdea {
  idea_id: number;
  idea_cover: string;
}

export interface RegisteredUser {
  user_id: number;
  user_avatar: string;
}

export interface EventActionEntry {
  type: 'edit' | 'review' | 'quit' | 'delete' | 'cancel' | 'checkin';
  title: string;
  /** "cancel": the reasons to choose from. */
  reasons?: string[];
  /** "checkin": stands under the scanner. */
  hint?: string;
  /** "review": set once the verdicts were given, so that text and photos may follow. */
  review_id?: number;
  /** "review", "checkin": the tags to choose from. */
  tags?: ReviewTagSets;
}

export type ReviewTagSets = Record<'event' | 'venue', { positive: string[]; negative: string[] }>;

export interface EventReviewRecord {
  id: number;
  user_id: number;
  user_name: string;
  user_avatar: string;
  comment: string;
  created_at_formatted: string;
  /** Pictures; the big ones in the same order. */
  images: string[];
  big_images: string[];
}

export interface VenueRecord {
  id?: number;
  name: string;
  features: string[];
  /** Pictures; the big ones in the same order. */
  images: string[];
  big_images: string[];
  /** Who provides the place. */
  user_id?: number;
  user_name?: string;
  user_avatar?: string;
}

/** What an organiser sends to propose or change an event. */
export interface EventBody {
  title: string;
  city: string;
  max_ideas: number | string;
  max_users: number | string;
  /** Local times as "YYYY-MM-DD HH:mm". */
  start_at: string;
  end_at: string;
  description: string;
  venue_features: string[];
  venue_name: string;
  venue_address: string;
  venue_detail: { url: string; position: number }[];
}

export interface EventListBody extends ListBody<EventListRecord> {
  /** Names the bar that starts a new event. */
  action?: { title: string };
}

/** A row of the club list. */
export interface ClubListRecord {
  id: number;
  cover: string;
  name: string;
  /** The viewer has joined, or convenes the club's events. */
  member: boolean;
  host: boolean;
  active: boolean;
  total_members: number;
  total_ideas: number;
  total_events: number;
  /** An event is open for registration. */
  rsvping: boolean;
}

/** A club in full. Its answers have it at the top level of the body, not under `data`. */
export interface ClubRecord extends Omit<ClubListRecord, 'cover' | 'active' | 'rsvping'> {
  banners: string[];
  /** Small pictures for the three tiles; the order of the keys counts. */
  avatars: { members: string[]; projects: string[]; events: string[] };
  last_broadcasted_message?: string;
  last_broadcasted_at?: string;
  last_broadcasted_by_user?: string;
  /** The viewer may apply to convene events; an application waits for its review. */
  can_apply: boolean;
  host_application_pending: boolean;
  form: FormField[];
  hosts: { id: number; avatar: string; name: string; status_role: string; did_event: number }[];
  event_reviews: { comment: string; avatar: string; name: string; event_id: number }[];
  coming_events: EventListRecord[];
  /** Shown instead of joining. */
  alert?: GlobalAlert;
}

export interface ClubListBody extends ListBody<ClubListRecord> {
  /** False for a guest. */
  login: boolean;
}
