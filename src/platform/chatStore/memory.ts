/*
 * Gives each change a copy of the chats to work on, and makes that copy the current state only if
 * the change succeeds. This imitates the transactions of a real database: a change that throws
 * leaves nothing behind. The queue makes changes take turns, so none starts from a state that
 * another is about to replace.
 */
import { byTime, type KMChatConversation } from '../../store/records/message';
import { KMMessageStatus } from '../../store/types/imMessageTypes';
import { createQueue } from '../queue';
import type { Contact, Database, MessageRow, Rows } from './database';

interface Held {
  messages: MessageRow[];
  /** The keys consist of owner and contact. */
  conversations: Map<string, { owner: string; conversation: KMChatConversation }>;
  contacts: Map<string, Contact>;
}

/** Keeps the chats in memory until the app ends. Used if the browser doesn't allow a database. */
export function openMemoryStore(): Database {
  const inTurn = createQueue();
  let held: Held = { messages: [], conversations: new Map(), contacts: new Map() };
  let lastSeq = 0;
  return {
    change: (work) =>
      inTurn(async () => {
        // The copies are shallow, which is enough because the row functions replace entries and
        // never edit them. `work` must likewise save a new row instead of altering one it has
        // read, since `held` shares the same objects.
        const next: Held = {
          messages: [...held.messages],
          conversations: new Map(held.conversations),
          contacts: new Map(held.contacts),
        };
        // The counter lies outside the copy, so a failed change uses up its numbers. If it took 4
        // and 5, the next new row gets 6.
        const result = await work(rowsOf(next, () => ++lastSeq));
        held = next;
        return result;
      }),
  };
}

const place = (owner: string, id: string) => `${owner} ${id}`;

function rowsOf(held: Held, newSeq: () => number): Rows {
  const find = async (fits: (row: MessageRow) => boolean) => held.messages.filter(fits);
  return {
    message: (owner, by) =>
      find(
        (row) =>
          row.owner === owner &&
          ('messageId' in by
            ? row.message.messageId === by.messageId
            : row.message.serverMessageId === by.serverMessageId),
      ),
    messageBySeq: async (seq) => held.messages.find((row) => row.seq === seq),
    // The filters create a new array, so sorting in place doesn't reorder `held.messages`.
    // Messages equal to `before` are left out, and the newest come first.
    page: async (owner, contactId, before, limit) =>
      held.messages
        .filter((row) => row.owner === owner && row.contactId === contactId)
        .filter(({ message }) => !before || byTime(message, before) < 0)
        .sort((a, b) => byTime(b.message, a.message))
        .slice(0, limit),
    pending: (owner) =>
      find((row) => row.owner === owner && row.message.status === KMMessageStatus.KMMessageStatusPending),
    // Takes a new number only if `seq` is undefined. Otherwise the row with that number is
    // replaced, and moves to the end of the list.
    async saveMessage({ seq = newSeq(), ...row }) {
      held.messages = [...held.messages.filter((one) => one.seq !== seq), { seq, ...row }];
    },
    async removeMessages(owner, contactId) {
      held.messages = held.messages.filter((row) => row.owner !== owner || row.contactId !== contactId);
    },

    conversation: async (owner, contactId) => held.conversations.get(place(owner, contactId))?.conversation,
    conversations: async (owner) =>
      [...held.conversations.values()].filter((one) => one.owner === owner).map((one) => one.conversation),
    saveConversation: async (owner, conversation) =>
      void held.conversations.set(place(owner, conversation.contactId), { owner, conversation }),
    removeConversation: async (owner, contactId) => void held.conversations.delete(place(owner, contactId)),

    contact: async (owner, id) => held.contacts.get(place(owner, id)),
    saveContact: async (owner, contact) => void held.contacts.set(place(owner, contact.id), contact),
  };
}
