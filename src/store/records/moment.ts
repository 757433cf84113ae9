import type { ListBody, ResponseBody } from '../request';
import type { GlobalAlert, MemberSummary, Redirect } from './common';
import type { FormAnswer, FormField } from './form';

/** A moment: a short text, often about a project, another member or an article. */
export interface MomentRecord {
  id: number;
  /** Line breaks can also be the two characters "\" and "n". */
  text: string;
  images: string[];
  type?: 'user_recommendation' | 'fund_raising' | 'article' | 'advertisement';
  /** What the moment is about. */
  momentable_type?: 'Idea' | 'User' | 'Article' | null;
  /** The member to whom that belongs. */
  momentable_info?: MemberSummary & { id?: number; user_id?: number };
  author_info: MemberSummary & { id: number };
  /** The members who have voted, under the names "顶" and "踩", followed by the first comments. */
  comment_info?: { id?: number; name: string; text: string }[];
  upvoters: number;
  downvoters: number;
  commenters: number;
  /** The viewer's vote: 1 is up, -1 is down. */
  vote_status?: 1 | -1 | null;
  can_delete?: boolean;
  /** Whether the card has buttons for voting and commenting. */
  show_button?: boolean;
  /** Set while the moment is at the top of the list. */
  topped_at?: string | null;
  attached_link?: AttachedLink;
  created_at_friendly: string;
  month: number;
  day: number;
}

/** What a new moment will be about. */
export interface Momentable {
  type: 'Idea' | 'User' | 'Project';
  id: number | string;
}

/** A new moment: the answers of a form, or a text about something. */
export type MomentForm = { form_data: FormAnswer[] } | WrittenMoment;

export interface WrittenMoment {
  momentable: Momentable;
  images: string[] | null;
  text: string;
}

export interface AttachedLink {
  text: string;
  redirect: Redirect;
}

/** The newest moment, as the page of a project or listing shows it. */
export type MomentPreview = Pick<MomentRecord, 'id' | 'month' | 'day' | 'text' | 'images' | 'attached_link'>;

/**
 * Shown instead of the page for writing a moment. `action` is the name of a page ("verify_page", "vip_page") or
 * the text of the button.
 */
export interface CreateMomentAlert {
  title: string;
  action?: string;
  redirect?: Redirect;
}

export interface MomentListBody extends ListBody<MomentRecord> {
  create_moment_alert?: CreateMomentAlert | null;
  alert_on_create?: GlobalAlert | null;
  /** Whether the viewer can add moments here and delete them. */
  can_update?: boolean;
  /** Shown in an empty list to invite the member to write. */
  call_for_moment?: string;
  form?: FormField[];
  form_data?: FormAnswer[];
}

export interface MomentBody extends ResponseBody<MomentRecord> {
  create_moment_alert?: CreateMomentAlert | null;
}

/** A comment on a moment or a project. */
export interface CommentRecord {
  id: number;
  /** Only set for comments on moments. */
  moment_id?: number;
  user_id: number;
  name: string;
  avatar: string;
  /** A text between two "==" is a notice from the service. */
  comment: string;
  created_at_friendly: string;
  can_delete?: boolean;
}

/** A notification about an action on one of the viewer's moments. */
export interface MomentNotificationRecord {
  id: number;
  user_id: number;
  name: string;
  avatar: string;
  /** "upvote", "downvote" or the text of the comment. */
  action: string;
  created_at_friendly: string;
  moment_data: Pick<MomentRecord, 'id' | 'text'> & Partial<MomentRecord>;
}
