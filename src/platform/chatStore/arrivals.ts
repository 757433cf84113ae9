import type { KMChatConversation, KMMessage } from '../../store/records/message';
import { EMMessageDirection } from '../../store/types/imMessageTypes';
import type { Contact, MessageRow, Rows } from './database';

const SNIPPET = 80;

/** A message from the socket, and the chat that it belongs to. */
export interface Arrival {
  owner: string;
  contactId: string;
  message: KMMessage;
}

/**
 * Collects the items that arrive while `work` is running, and passes them to its next call together. After a
 * night, for example, all messages arrive at once.
 */
export function inRounds<Item>(work: (items: Item[]) => Promise<unknown>) {
  let last: Promise<unknown> = Promise.resolve();
  let next: { items: Item[]; done: Promise<unknown> } | undefined;
  return (item: Item): Promise<unknown> => {
    if (!next) {
      const items: Item[] = [];
      const start = () => {
        next = undefined;
        return work(items);
      };
      next = { items, done: last.then(start, start) };
      last = next.done;
    }
    next.items.push(item);
    return next.done;
  };
}

/** Stores new messages, and updates each conversation once for all of its messages. */
export async function saveArrivals(rows: Rows, arrivals: Arrival[]) {
  const identity = ({ owner, contactId, message: { senderId, messageId, serverMessageId } }: Arrival) =>
    `${owner} ${contactId} ${serverMessageId || `${senderId} ${messageId}`}`;
  const all = [...new Map(arrivals.map((arrival) => [identity(arrival), arrival])).values()];
  const wanted = await withoutRemoved(rows, all);
  const stored = await Promise.all(wanted.map((arrival) => find(rows, arrival)));

  const talks = new Map<string, Arrival & { messages: KMMessage[]; unread: number }>();
  const saved = wanted.map((arrival, index) => {
    const { owner, contactId, message } = arrival;
    const held = stored[index];
    if (held) keepState(message, held.message);
    const talk = talks.get(`${owner} ${contactId}`) ?? { ...arrival, messages: [], unread: 0 };
    talks.set(`${owner} ${contactId}`, talk);
    talk.messages.push(message);
    if (!held && !message.isRead) talk.unread += 1;
    return rows.saveMessage({ seq: held?.seq, owner, contactId, message });
  });
  await Promise.all(saved);
  for (const { owner, contactId, messages, unread } of talks.values())
    await follow(rows, owner, contactId, messages, unread);
}

/**
 * Leaves out messages that the member has deleted with their chat. The service sends them again if it didn't
 * get their confirmation.
 */
async function withoutRemoved(rows: Rows, arrivals: Arrival[]) {
  const contacts = new Map<string, Promise<Contact | undefined>>();
  const removed = await Promise.all(
    arrivals.map(async ({ owner, contactId, message }) => {
      const key = `${owner} ${contactId}`;
      const contact = contacts.get(key) ?? rows.contact(owner, contactId);
      contacts.set(key, contact);
      const isRemoved = (await contact)?.removed?.includes(message.serverMessageId ?? '') ?? false;
      if (isRemoved) message.isRead = true;
      return isRemoved;
    }),
  );
  return arrivals.filter((_, index) => !removed[index]);
}

/** Returns this chat's stored message with the same id of the sender or of the service, if there is one. */
async function find(rows: Rows, { owner, contactId, message }: Arrival): Promise<MessageRow | undefined> {
  const { messageId, senderId, serverMessageId } = message;
  const inChat = (row: MessageRow) => row.contactId === contactId;
  const sameId = (await rows.message(owner, { messageId })).filter(inChat);
  const same = sameId.find((row) => row.message.senderId === senderId);
  return (
    same ?? (serverMessageId ? (await rows.message(owner, { serverMessageId })).find(inChat) : undefined)
  );
}

/** Keeps a message's place, and what the member has done with it before it arrived again. */
function keepState(message: KMMessage, held: KMMessage) {
  message.timestamp = held.timestamp;
  message.isRead ||= held.isRead;
  const status = message.ext.status || held.ext.status;
  if (status) Object.assign(message, { ext: { ...message.ext, status }, body: { ...message.body, status } });
}

/** Updates the conversation to which these messages belong. */
export async function follow(
  rows: Rows,
  owner: string,
  contactId: string,
  messages: KMMessage[],
  unread = 0,
) {
  const contact = await rows.contact(owner, contactId);
  let held = await rows.conversation(owner, contactId);
  for (const message of messages) held = conversationWith(message, contactId, held, contact);
  if (held)
    await rows.saveConversation(owner, { ...held, unreadMessagesCount: held.unreadMessagesCount + unread });
}

function conversationWith(
  { ext, direction, text, timestamp }: KMMessage,
  contactId: string,
  held?: KMChatConversation,
  contact?: Contact,
): KMChatConversation {
  const sent = direction === EMMessageDirection.EMMessageDirectionSend;
  // A name that came from the service is preferred to the one in the message.
  const name = sent ? ext.receiverNickName : contact?.name || ext.senderNickName || ext.nikeName;
  const avatar = sent ? ext.receiverAvatar : contact?.avatar || ext.senderAvatar || ext.avatar;
  const newest = !held || timestamp >= held.latestMessageTimestamp;
  return {
    ...held,
    conversationId: contactId,
    contactId,
    contactNickName: name || held?.contactNickName || contact?.name || '',
    contactAvatar: avatar || held?.contactAvatar || contact?.avatar || '',
    unreadMessagesCount: held?.unreadMessagesCount ?? 0,
    latestMessageTimestamp: newest ? timestamp : held.latestMessageTimestamp,
    latestMessageSnippet: newest ? text.slice(0, SNIPPET) : held.latestMessageSnippet,
  };
}
