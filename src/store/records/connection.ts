import type { ResponseBody } from '../request';
import type { MemberSummary, Redirect } from './common';
import type { UserRecord } from './member';

/** A friend request that the member has received. `id` is the sender's. */
export interface FriendRequestRecord extends UserRecord {
  state: 'pending' | 'rejected' | 'friended';
  /** Set by the app while the member's answer is being sent. */
  accepting?: boolean;
  refusing?: boolean;
}

/**
 * A speed contact: a short introduction from one member to another. The name and picture are those of the other
 * member.
 */
export interface IntroductionRecord extends MemberSummary {
  id: number;
  content: string;
  created_at: string;
  /** "pending" until the receiver has seen it. */
  status: 'pending' | 'viewed' | 'accepted' | 'rejected';
  can_add_friend?: boolean;
  /** Only for received speed contacts. */
  sender_id?: number;
  /** Only for sent speed contacts. */
  receiver_id?: number;
  receiver_number?: number;
  is_friend?: boolean;
  /** Set by the app while the member's answer is being sent. */
  accepting?: boolean;
  refusing?: boolean;
}

/** A notice about another member's action that concerns this one. */
export interface NotificationRecord {
  id: number;
  text: string;
  created_at: string;
  viewed: boolean;
  redirect?: Redirect;
}

/** An announcement from the service. */
export interface SystemNotificationRecord extends Omit<NotificationRecord, 'text'> {
  title: string;
  /** Words between underscores are shown in bold. */
  description: string;
}

/** What the page for writing a speed contact needs. */
export interface ContactInfoRecord {
  /** The receiver. */
  user: UserRecord & { slogan?: string };
  sender: { name: string; avatar: string };
  templates: string[];
  /** The channels besides the app through which the receiver is notified. */
  alert_preferences: { status: boolean; content: string }[];
  total_sent_introductions: number;
  /** Earlier speed contacts to this receiver. */
  sent_introductions: IntroductionRecord[];
}

export interface SentIntroductionBody extends ResponseBody<{ receiver_number: number }> {
  /** Whether to add the text to the private chat too. */
  add_to_im?: boolean;
}

/** The unread counters, as the server knows them. */
export interface ConnectionStatus {
  total: number;
  pending_friends: number;
  introductions: number;
  system_notifications: number;
  notifications: number;
}

/** The unread counters of the whole app: those of the server, and those of the chats on this device. */
export interface UnreadMessage extends Partial<ConnectionStatus> {
  /** The sum for the badge of the chat tab. */
  total: number;
  /** Unread chat messages. */
  EMUnreadCount: number;
  /** Unread messages of the customer service. */
  EMKefuUnreadCount: number;
}
