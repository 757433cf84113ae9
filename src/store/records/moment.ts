import type { ListBody, ResponseBody } from '../request';
import type { GlobalAlert, MemberSummary, Redirect } from './common';
import type { FormAnswer, FormField } from './form';

/** A short post of a member, often about a project, another member or an article. */
export interface MomentRecord {
  id: number;
  /** Line breaks may arrive as the two characters "\" and "n". */
  text: string;
  images: string[];
  type?: 'user_recommendation' | 'fund_raising' | 'article' | 'advertisement';
  /** What the post is about. */
  momentable_type?: 'Idea' | 'User' | 'Article' | null;
  /** That subject's member. */
  momentable_info?: MemberSummary & { id?: number; user_id?: number };
  author_info: MemberSummary & { id: number };
  /** The voters, under the names "顶" and "踩", and the first comments. */
  comment_info?: { id?: number; name: string; text: string }[];
  upvoters: number;
  downvoters: number;
  commenters: number;
  /** The viewer's vote: 1 up, -1 down. */
  vote_status?: 1 | -1 | null;
  can_delete?: boolean;
  /** The card offers votes and comments. */
  show_button?: boolean;
  /** Set while the post is kept at the top. */
  topped_at?: string | null;
  attached_link?: AttachedLink;
  created_at_friendly: string;
  month: number;
  day: number;
}

/** What a moment is about. */
export interface Momentable {
  type: 'Idea' | 'User' | 'Project';
  id: number | string;
}

export interface AttachedLink {
  text: string;
  redirect: Redirect;
}

/** What a section about a project or listing previews of its newest post. */
export type MomentPreview = Pick<MomentRecord, 'id' | 'month' | 'day' | 'text' | 'images' | 'attached_link'>;

/** Shown instead of the composer: `action` names a page ("verify_page", "vip_page") or labels the button. */
export interface CreateMomentAlert {
  title: string;
  action?: string;
  redirect?: Redirect;
}

export interface MomentListBody extends ListBody<MomentRecord> {
  create_moment_alert?: CreateMomentAlert | null;
  alert_on_create?: GlobalAlert | null;
  /** The viewer may post to this history and delete from it. */
  can_update?: boolean;
  /** Invitation in an empty history. */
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
  /** Only on comments of moments. */
  moment_id?: number;
  user_id: number;
  name: string;
  avatar: string;
  /** Text between two "==" is a notice of the service. */
  comment: string;
  created_at_friendly: string;
  can_delete?: boolean;
}

/** What another member did with one of the viewer's moments. */
export interface MomentNotificationRecord {
  id: number;
  user_id: number;
  name: string;
  avatar: string;
  /** "upvote", "downvote", or the text of a comment. */
  action: string;
  created_at_friendly: string;
  moment_data: Pick<MomentRecord, 'id' | 'text'> & Partial<MomentRecord>;
}
