import type { ResponseBody } from '../request';
import type { MemberSummary, Redirect } from './common';
import type { UserRecord } from './member';

/** A friend request to the member; `id` is the requester's. */
export interface FriendRequestRecord extends UserRecord {
  state: 'pending' | 'rejected' | 'friended';
  /** Set by the client while its answer to the request is under way. */
  accepting?: boolean;
  refusing?: boolean;
}

/** A speed contact: a short introduction of one member to another. The summary is the other side's. */
export interface IntroductionRecord extends MemberSummary {
  id: number;
  content: string;
  created_at: string;
  /** "pending" until the receiver has seen it. */
  status: 'pending' | 'viewed' | 'accepted' | 'rejected';
  can_add_friend?: boolean;
  /** On received ones. */
  sender_id?: number;
  /** On sent ones. */
  receiver_id?: number;
  receiver_number?: number;
  is_friend?: boolean;
  /** Set by the client while its answer is under way. */
  accepting?: boolean;
  refusing?: boolean;
}

/** What another member did that concerns this one. */
export interface NotificationRecord {
  id: number;
  text: string;
  created_at: string;
  viewed: boolean;
  redirect?: Redirect;
}

/** An announcement of the service. */
export interface SystemNotificationRecord extends Omit<NotificationRecord, 'text'> {
  title: string;
  /** Words between underscores are bold. */
  description: string;
}

/** Everything needed to write a speed contact. */
export interface ContactInfoRecord {
  /** The receiver. */
  user: UserRecord & { slogan?: string };
  sender: { name: string; avatar: string };
  templates: string[];
  /** How the receiver is told, besides within the app. */
  alert_preferences: { status: boolean; content: string }[];
  total_sent_introductions: number;
  /** Earlier ones to this receiver. */
  sent_introductions: IntroductionRecord[];
}

export interface SentIntroductionBody extends ResponseBody<{ receiver_number: number }> {
  /** The text also goes into the private chat. */
  add_to_im?: boolean;
}

/** What waits for the member, as the server counts it. */
export interface ConnectionStatus {
  total: number;
  pending_friends: number;
  introductions: number;
  system_notifications: number;
  notifications: number;
}

/** The unread counters of the whole app: the server's, and those of the chats on this device. */
export interface UnreadMessage extends Partial<ConnectionStatus> {
  /** The badge of the connections tab: everything together. */
  total: number;
  /** Unread chat messages. */
  EMUnreadCount: number;
  /** Unread messages of the customer service. */
  EMKefuUnreadCount: number;
}
