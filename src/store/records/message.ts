import type { BodyType, CardStatus, Direction, MessageStatus } from '../types/imMessageTypes';
import type { Redirect } from './common';

/** Returns the id under which the chat knows a member. */
export const chatIdOf = (number: number | string) => `kinmora${number}`;

/** A chat message in the local chat store. */
export interface KMMessage {
  /** Created by the sender's device from the time and a random part. */
  messageId: string;
  /** The service's id. Empty until the service has confirmed the message. */
  serverMessageId?: string;
  /** The chat id of the other member. */
  conversationId: string;
  from: string;
  to: string;
  senderId: string;
  direction: Direction;
  status: MessageStatus;
  isRead: boolean;
  isOutgoing?: boolean;
  /** When the sender wrote it, in milliseconds. */
  timestamp: number;
  text: string;
  contactNickName?: string;
  ext: MessageExt;
  body: MessageBody;
}

/** Additional data of a message: the names and pictures of both members, and the content of cards. */
export interface MessageExt {
  senderId?: string;
  senderNickName?: string;
  senderAvatar?: string;
  receiverId?: string;
  receiverNickName?: string;
  receiverAvatar?: string;
  type?: BodyType;
  status?: CardStatus;
  /** The sender's WeChat id or phone number. */
  account?: string;
  /** False in the request for the other's account, true in the answer. */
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
  /** Addresses of the picture on this device and on the service. */
  imageLocalPath?: string;
  imageRemoteUrl?: string;
  thumbnailRemoteUrl?: string;
  downloadStatus?: number;
  thumbnailDownloadStatus?: number;
  /** Address of the full picture after downloading it. */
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

/** The answer to the check before a chat, which may contain a warning about the other member. */
export interface ChatWarningBody {
  warningObject?: { type?: string; text: string; redirect?: Redirect | string | null };
}

type Placed = Pick<KMMessage, 'timestamp' | 'messageId'>;

/** Sorts messages by the time at which their senders wrote them. */
export const byTime = (a: Placed, b: Placed): number =>
  a.timestamp - b.timestamp || (a.messageId < b.messageId ? -1 : a.messageId > b.messageId ? 1 : 0);
