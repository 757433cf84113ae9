import type { BodyType, CardStatus, Direction, MessageStatus } from '../types/imMessageTypes';
import type { Redirect } from './common';

/** By which the chat knows a member. */
export const chatIdOf = (number: number | string) => `kinmora${number}`;

/** A chat message as the local chat store keeps it. */
export interface KMMessage {
  /** Made by the sender's device from time and chance. */
  messageId: string;
  /** The service's id; empty until it has confirmed the message. */
  serverMessageId?: string;
  /** The contact's chat id. */
  conversationId: string;
  from: string;
  to: string;
  senderId: string;
  direction: Direction;
  status: MessageStatus;
  isRead: boolean;
  isOutgoing?: boolean;
  /** As the sender wrote it, in milliseconds. */
  timestamp: number;
  text: string;
  contactNickName?: string;
  ext: MessageExt;
  body: MessageBody;
}

/** What a message carries beside its text: who the two are, and what a card holds. */
export interface MessageExt {
  senderId?: string;
  senderNickName?: string;
  senderAvatar?: string;
  receiverId?: string;
  receiverNickName?: string;
  receiverAvatar?: string;
  type?: BodyType;
  status?: CardStatus;
  /** The sender's own WeChat id or phone number. */
  account?: string;
  /** False for a request, true for its answer. */
  isAnswer?: boolean;
  /** The text of a speed contact. */
  intr?: string;
  /** The sender of a speed contact. */
  avatar?: string;
  nikeName?: string;
}

export interface MessageBody {
  type: BodyType;
  text: string;
  status?: CardStatus;
  account?: string;
  isAnswer?: boolean;
  intr?: string;
  /** The picture on this device, and its copies on the service. */
  imageLocalPath?: string;
  imageRemoteUrl?: string;
  thumbnailRemoteUrl?: string;
  downloadStatus?: number;
  thumbnailDownloadStatus?: number;
  /** The full picture once it was fetched. */
  localPath?: string;
  duration?: number;
  address?: string;
  latitude?: number;
  longitude?: number;
}

export interface KMChatConversation {
  conversationId: string;
  contactId: string;
  contactAvatar: string;
  contactNickName: string;
  unreadMessagesCount: number;
  latestMessageTimestamp: number;
  latestMessageSnippet: string;
}

/** The answer to the check before a chat: what the member should know about the contact. */
export interface ChatWarningBody {
  warningObject?: { type?: string; text: string; redirect?: Redirect | string | null };
}

type Placed = Pick<KMMessage, 'timestamp' | 'messageId'>;

/** The order of messages everywhere: as the senders wrote them. */
export const byTime = (a: Placed, b: Placed): number =>
  a.timestamp - b.timestamp || (a.messageId < b.messageId ? -1 : a.messageId > b.messageId ? 1 : 0);
