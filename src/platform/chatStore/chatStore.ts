import { byTime, type KMMessage, type MessageBody, type MessageExt } from '../../store/records/message';
import {
  EMDownloadStatus,
  EMMessageBodyType,
  EMMessageDirection,
  KMMessageStatus,
  type MessageStatus,
} from '../../store/types/imMessageTypes';
import { kindOf } from '../../store/types/messageKinds';
import { type Arrival, follow, inRounds, saveArrivals } from './arrivals';
import type { Contact, Database, MessageRow, Rows } from './database';
import { plainFields } from './plainFields';

const PAGE = 30;
/** How many messages of a deleted chat are remembered, in case the service sends them again. Four such chats fit. */
const REMEMBERED = 50;
/** If a message's time is further ahead than this, the sender's clock is wrong. */
const AHEAD = 3_600_000;

export interface HistoryPage {
  /** Oldest first. */
  messages: KMMessage[];
  noMore: boolean;
  /** Pass this to get the next page. */
  lastId: number;
}

export interface NewMessage {
  senderId: string;
  receiverId?: string;
  conversationId?: string;
  message?: string;
  ext?: MessageExt;
  /** Only for pictures. */
  body?: Partial<MessageBody>;
}

/** A message from the socket. Any field may be missing or have a wrong type. */
export type IncomingMessage = Partial<Omit<KMMessage, 'ext'>> & { ext?: unknown; receiverId?: string };

export interface ContentUpdate {
  /** The id from the service or, before its confirmation, from the sender. */
  serverMessageId: string;
  senderId: string;
  text?: string;
  imageRemoteUrl?: string;
  voiceRemoteUrl?: string;
  fileRemoteUrl?: string;
  ext?: unknown;
}

const { EMMessageDirectionSend, EMMessageDirectionReceive } = EMMessageDirection;
const { KMMessageStatusPending } = KMMessageStatus;

/**
 * Stores the messages and conversations on this device, separately for each member who uses it. `me` returns
 * the signed-in member's chat id.
 */
export function createChatStore(database: Database, me: () => Promise<string | undefined>) {
  /** The contact whose chat is open. New messages from them count as read. */
  let openChat: string | undefined;

  const owner = async () => {
    const id = await me();
    if (!id) throw new Error('Nobody is signed in');
    return id;
  };

  /**
   * Operations that already know the owner still wait for `owner()`, so that all operations run in the order of
   * their calls.
   */
  const inTurn = async <T>(work: (rows: Rows) => Promise<T>) => {
    await owner().catch(() => {});
    return database.change(work);
  };

  const create = async ({ senderId, receiverId, conversationId, message, ext = {}, body }: NewMessage) => {
    const contactId = conversationId || receiverId;
    if (!senderId || !contactId) throw new Error('A message needs a sender and a receiver');
    const { id, time } = newIdentity();
    const text = message || kindOf(ext.type).words;
    const record: KMMessage = {
      messageId: id,
      serverMessageId: '',
      conversationId: contactId,
      from: senderId,
      to: contactId,
      senderId,
      direction: EMMessageDirectionSend,
      status: KMMessageStatusPending,
      isRead: true,
      isOutgoing: true,
      timestamp: time,
      text,
      contactNickName: ext.receiverNickName,
      ext,
      body: bodyOf(text, ext, body),
    };
    await database.change(async (rows) => {
      // If the contact's clock is ahead, the answer must still come after the message that it answers.
      const [last] = await rows.page(senderId, contactId, undefined, 1);
      record.timestamp = Math.max(time, (last?.message.timestamp ?? 0) + 1);
      await rows.saveMessage({ owner: senderId, contactId, message: record });
      await follow(rows, senderId, contactId, [record]);
    });
    return record;
  };

  const update = async (
    ownerId: string,
    pick: (rows: Rows) => Promise<MessageRow[]>,
    patch: (message: KMMessage) => KMMessage,
  ) =>
    database.change(async (rows) => {
      const [row] = await pick(rows);
      if (!row) return undefined;
      const message = patch(row.message);
      await rows.saveMessage({ ...row, owner: ownerId, message });
      return message;
    });

  const own = (rows: Rows, id: string, messageId: string) =>
    rows.message(id, { messageId }).then((found) => found.filter(({ message }) => message.senderId === id));

  const saveAll = (arrivals: Arrival[]) => database.change((rows) => saveArrivals(rows, arrivals));
  const saveTogether = inRounds(saveAll);

  return {
    create,

    /** Stores a message from the socket. A repeated one replaces the first and counts only once. */
    async save(incoming: IncomingMessage): Promise<KMMessage> {
      const id = await owner();
      const { senderId, serverMessageId } = incoming;
      const messageId = incoming.messageId ? String(incoming.messageId) : serverMessageId;
      if (!senderId || !messageId) throw new Error('A message without sender or id');
      const outgoing = senderId === id;
      const addressee = incoming.to ?? incoming.receiverId;
      // The previous member's connection may still deliver messages while another member signs in.
      if (!outgoing && addressee && addressee !== id) throw new Error('A message for another member');
      const contactId = outgoing ? (addressee ?? incoming.conversationId) : senderId;
      if (!contactId) throw new Error('A message without a receiver');

      const ext = extOf(incoming.ext);
      const text = typeof incoming.text === 'string' ? incoming.text : '';
      const message: KMMessage = {
        ...incoming,
        messageId,
        serverMessageId: serverMessageId ? String(serverMessageId) : '',
        conversationId: contactId,
        from: senderId,
        to: outgoing ? contactId : id,
        senderId,
        direction: outgoing ? EMMessageDirectionSend : EMMessageDirectionReceive,
        status: incoming.status ?? KMMessageStatus.KMMessageStatusSucceed,
        isRead: outgoing || incoming.isRead === true || openChat === contactId,
        timestamp: isTime(incoming.timestamp) ? Number(incoming.timestamp) : Date.now(),
        text,
        ext,
        body: bodyOf(text, ext, plainFields(incoming.body)),
      };
      const arrival = { owner: id, contactId, message };
      // If one of the messages can't be stored, each of them is stored separately, so that only that one fails.
      await saveTogether(arrival).catch(() => saveAll([arrival]));
      return message;
    },

    async setStatus(messageId: string, status: MessageStatus, serverMessageId?: string) {
      const id = await owner();
      return update(
        id,
        (rows) => own(rows, id, messageId),
        (message) => ({ ...message, status, serverMessageId: serverMessageId || message.serverMessageId }),
      );
    },

    async setContent({ serverMessageId, senderId, text, ext, ...urls }: ContentUpdate) {
      const id = await owner();
      const key = String(serverMessageId);
      const bySender = (found: MessageRow[]) => found.filter(({ message }) => message.senderId === senderId);
      return update(
        id,
        async (rows) => {
          const found = bySender(await rows.message(id, { serverMessageId: key }));
          return found.length ? found : bySender(await rows.message(id, { messageId: key }));
        },
        (message) => {
          const merged = ext === undefined ? message.ext : { ...message.ext, ...extOf(ext) };
          const words = typeof text === 'string' ? text : message.text;
          const given = Object.fromEntries(Object.entries(urls).filter(([, url]) => url));
          return {
            ...message,
            text: words,
            ext: merged,
            body: bodyOf(words, merged, { ...message.body, ...given }),
          };
        },
      );
    },

    /** Changes fields of a message's body, such as the path of its picture on this device. */
    async setBody(messageId: string, body: Partial<MessageBody>) {
      const id = await owner();
      return update(
        id,
        (rows) => rows.message(id, { messageId }),
        (message) => ({ ...message, body: { ...message.body, ...body } }),
      );
    },

    async find(messageId: string) {
      const id = await owner();
      return (await database.change((rows) => rows.message(id, { messageId })))[0]?.message;
    },

    /** Returns a page of messages, the newest or the one before `lastId`. Also makes this the open chat. */
    async history(ownerId: string, contactId: string, lastId: number): Promise<HistoryPage> {
      openChat = contactId;
      return inTurn(async (rows) => {
        const start = lastId > 0 ? await rows.messageBySeq(lastId) : undefined;
        if (lastId > 0 && !start) return { messages: [], noMore: true, lastId };
        const found = await rows.page(ownerId, contactId, start?.message, PAGE + 1);
        const page = found.slice(0, PAGE);
        return {
          messages: page.map((row) => row.message).reverse(),
          noMore: found.length <= PAGE,
          lastId: page.at(-1)?.seq ?? lastId,
        };
      });
    },

    closeChat() {
      openChat = undefined;
    },

    /** Returns the member's messages that the service hasn't confirmed yet, oldest first. */
    async pending() {
      const id = await owner();
      return (await database.change((rows) => rows.pending(id))).map((row) => row.message).sort(byTime);
    },

    /** Newest first. */
    conversations: async (ownerId: string) =>
      (await inTurn((rows) => rows.conversations(ownerId))).sort(
        (a, b) => b.latestMessageTimestamp - a.latestMessageTimestamp,
      ),

    unread: async (ownerId: string) =>
      (await inTurn((rows) => rows.conversations(ownerId))).reduce(
        (sum, conversation) => sum + conversation.unreadMessagesCount,
        0,
      ),

    conversation: (ownerId: string, contactId: string) =>
      inTurn((rows) => rows.conversation(ownerId, contactId)),

    async markRead(contactId: string) {
      const id = await owner();
      await database.change(async (rows) => {
        const conversation = await rows.conversation(id, contactId);
        if (conversation?.unreadMessagesCount)
          await rows.saveConversation(id, { ...conversation, unreadMessagesCount: 0 });
      });
    },

    async removeConversation(contactId: string) {
      const id = await owner();
      await database.change(async (rows) => {
        const latest = await rows.page(id, contactId, undefined, REMEMBERED);
        const contact = (await rows.contact(id, contactId)) ?? { id: contactId, name: '', avatar: '' };
        const removed = latest.flatMap(({ message }) => message.serverMessageId || []);
        const before = contact.removed ?? [];
        await rows.saveContact(id, { ...contact, removed: [...removed, ...before].slice(0, 4 * REMEMBERED) });
        await rows.removeMessages(id, contactId);
        await rows.removeConversation(id, contactId);
      });
    },

    /** Stores a contact's name and picture for their conversation, even if that doesn't exist yet. */
    async saveContact(contact: Contact) {
      const id = await owner();
      await database.change(async (rows) => {
        await rows.saveContact(id, { ...(await rows.contact(id, contact.id)), ...contact });
        const conversation = await rows.conversation(id, contact.id);
        if (conversation)
          await rows.saveConversation(id, {
            ...conversation,
            contactNickName: contact.name,
            contactAvatar: contact.avatar,
          });
      });
    },
  };
}

export type ChatStore = ReturnType<typeof createChatStore>;

let lastTime = 0;

const isTime = (value: unknown) => Number(value) > 0 && Number(value) < Date.now() + AHEAD;

/**
 * Creates an id from the time and a random part. The time is increased if needed, so that messages of the same
 * millisecond keep their order.
 */
function newIdentity() {
  lastTime = Math.max(Date.now(), lastTime + 1);
  const chance = Math.random().toString(36).slice(2, 12);
  return { id: `${lastTime.toString(36)}-${chance}`, time: lastTime };
}

/** Other clients send `ext` as a JSON text. */
function extOf(ext: unknown): MessageExt {
  if (typeof ext !== 'string') return plainFields(ext);
  try {
    return plainFields(JSON.parse(ext));
  } catch {
    return {};
  }
}

function bodyOf(text: string, ext: MessageExt, given: Partial<MessageBody> = {}): MessageBody {
  const body: MessageBody = {
    ...given,
    type: ext.type ?? given.type ?? EMMessageBodyType.EMMessageBodyTypeText,
    text,
  };
  for (const key of kindOf(body.type).fields ?? []) {
    if (ext[key] !== undefined) Object.assign(body, { [key]: ext[key] });
  }
  if (body.imageRemoteUrl) body.downloadStatus ??= EMDownloadStatus.EMDownloadStatusPending;
  return body;
}
