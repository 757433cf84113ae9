import type { KMChatConversation, KMMessage } from '../../store/records/message';

/** A message with what it is found by. */
export interface MessageRow {
  /** Given when it is first stored; pages of history start at such a number. */
  seq?: number;
  /** The chat id of the member whose device this is: several may use it. */
  owner: string;
  contactId: string;
  message: KMMessage;
}

/** Name and picture of a contact, known before there is a message. */
export interface Contact {
  id: string;
  name: string;
  avatar: string;
  /** The service's ids of messages that the member has deleted with their chat. */
  removed?: string[];
}

/** What one change can read and write; all of it is stored, or nothing. */
export interface Rows {
  /** By the service's id, or by the sender's own. */
  message(owner: string, by: { serverMessageId: string } | { messageId: string }): Promise<MessageRow[]>;
  messageBySeq(seq: number): Promise<MessageRow | undefined>;
  /** The newest first, older than `before`. */
  page(owner: string, contactId: string, before: KMMessage | undefined, limit: number): Promise<MessageRow[]>;
  /** Own messages that the service has not confirmed. */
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
