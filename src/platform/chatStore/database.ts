import type { KMChatConversation, KMMessage } from '../../store/records/message';

/** A stored message, with the fields for finding it. */
export interface MessageRow {
  /** The number in the order of storing. Pages of history start at such a number. */
  seq?: number;
  /** The chat id of the member to whom the entry belongs, since several members may use a device. */
  owner: string;
  contactId: string;
  message: KMMessage;
}

/** A contact's name and picture, which can be known before the first message. */
export interface Contact {
  id: string;
  name: string;
  avatar: string;
  /** The service's ids of messages that the member has deleted with their chat. */
  removed?: string[];
}

/** The operations within one transaction. If it fails, nothing is changed. */
export interface Rows {
  /** Finds messages by the service's id or by the sender's id. */
  message(owner: string, by: { serverMessageId: string } | { messageId: string }): Promise<MessageRow[]>;
  messageBySeq(seq: number): Promise<MessageRow | undefined>;
  /** Newest first, and only those older than `before`. */
  page(owner: string, contactId: string, before: KMMessage | undefined, limit: number): Promise<MessageRow[]>;
  /** The member's messages that the service hasn't confirmed. */
  pending(owner: string): Promise<MessageRow[]>;
  saveMessage(row: MessageRow): Promise<void>;
  removeMessages(owner: string, contactId: string): Promise<void>;

  conversation(owner: string, contactId: string): Promise<KMChatConversation | undefined>;
  conversations(owner: string): Promise<KMChatConversation[]>;
  saveConversation(owner: string, conversation: KMChatConversation): Promise<void>;
  removeConversation(owner: string, contactId: string): Promise<void>;

  contact(owner: string, id: string): Promise<Contact | undefined>;
  saveContact(owner: string, contact: Contact): Promise<void>;
}

export interface Database {
  change<T>(work: (rows: Rows) => Promise<T>): Promise<T>;
}
