import type { ListBody } from '../request';
import type { GlobalAlert, MemberSummary } from './common';
import type { FormAnswer, FormField } from './form';

/** "rsvped" means that the viewer has registered. Only picture events use it here. */
export type EventStatus =
  'happening' | 'rejected' | 'pending' | 'recruiting' | 'finished' | 'cancelled' | 'rsvped';

/** An event in a list. */
export interface EventListRecord {
  id: number;
  cover: string;
  status: EventStatus;
  title: string;
  address: string;
  start_at_formatted_cn: string;
  /** Local time in the form "YYYY-MM-DD HH:mm". */
  end_at_formatted: string;
  registered_total: number;
  max_total: number;
  /** What the viewer can do next. The first of these that is true counts. */
  editable?: boolean;
  reviewable?: boolean;
  checkinable?: boolean;
  rsvped?: boolean;
  /** Set for events that consist of pictures. */
  one_pager?: string[];
}

/** The whole record of an event. */
export interface EventRecord {
  id: number;
  title: string;
  status: EventStatus;
  status_formatted: string;
  /** The reviewers' remarks about title and description. */
  title_instruction?: string;
  description_instruction?: string;
  description: string;
  share?: { hint: string };
  facilitator: MemberSummary & { id: number; exp?: string };
  start_end_formatted: string;
  /** Local times in the form "YYYY-MM-DD HH:mm". */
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
  /** `actions` are listed at the end of the page, `button` is the one at its foot. */
  actions: EventActionEntry[];
  button?: EventActionEntry;
  /** Whether the viewer can register. */
  can_rsvp: boolean;
  /** The questions before registering a member (`seeking`) or a project (`hiring`). */
  rsvp_alert?: { seeking: string; hiring: string };
  own_event: boolean;
  reviewable?: boolean;
  /** The first page of reviews, with its paging. */
  reviews: EventReviewRecord[];
  meta: ListBody<EventReviewRecord>['meta'];
}

/** An event that consists of pictures and has a registration form. */
export interface ImageEventRecord {
  id: number;
  one_pager: string[];
  registered_total_message?: string;
  status: EventStatus;
  status_formatted: string;
  form: FormField[];
  form_data?: FormAnswer[];
  /** Set if taking part costs money. */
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
  /** Only for "cancel": the reasons to choose from. */
  reasons?: string[];
  /** Only for "checkin": the text below the scanner. */
  hint?: string;
  /** Only for "review": set after the ratings, when text and photos can follow. */
  review_id?: number;
  /** Only for "review" and "checkin": the tags to choose from. */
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
  /** `big_images` contains the same pictures in the same order. */
  images: string[];
  big_images: string[];
}

export interface VenueRecord {
  id?: number;
  name: string;
  features: string[];
  /** `big_images` contains the same pictures in the same order. */
  images: string[];
  big_images: string[];
  /** The member who provides the place. */
  user_id?: number;
  user_name?: string;
  user_avatar?: string;
}

/** The form that proposes or changes an event. */
export interface EventBody {
  title: string;
  city: string;
  max_ideas: number | string;
  max_users: number | string;
  /** Local times in the form "YYYY-MM-DD HH:mm". */
  start_at: string;
  end_at: string;
  description: string;
  venue_features: string[];
  venue_name: string;
  venue_address: string;
  venue_detail: { url: string; position: number }[];
}

export interface EventListBody extends ListBody<EventListRecord> {
  /** The title of the button that proposes a new event. */
  action?: { title: string };
}

/** A club in a list. */
export interface ClubListRecord {
  id: number;
  cover: string;
  name: string;
  /** Whether the viewer has joined the club, and whether the viewer hosts its events. */
  member: boolean;
  host: boolean;
  active: boolean;
  total_members: number;
  total_ideas: number;
  total_events: number;
  /** Whether an event of the club is open for registration. */
  rsvping: boolean;
}

/** The whole record of a club. Answers contain it directly, without a `data` field around it. */
export interface ClubRecord extends Omit<ClubListRecord, 'cover' | 'active' | 'rsvping'> {
  banners: string[];
  /** Small pictures for the three tiles, in the order of these keys. */
  avatars: { members: string[]; projects: string[]; events: string[] };
  last_broadcasted_message?: string;
  last_broadcasted_at?: string;
  last_broadcasted_by_user?: string;
  /** Whether the viewer can apply to host events, and whether an application is being reviewed. */
  can_apply: boolean;
  host_application_pending: boolean;
  form: FormField[];
  hosts: { id: number; avatar: string; name: string; status_role: string; did_event: number }[];
  event_reviews: { comment: string; avatar: string; name: string; event_id: number }[];
  coming_events: EventListRecord[];
  /** Shown instead of letting the viewer join. */
  alert?: GlobalAlert;
}

export interface ClubListBody extends ListBody<ClubListRecord> {
  /** False for guests. */
  login: boolean;
}
