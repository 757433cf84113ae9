/*
 * Runs each change as one IndexedDB transaction over all three object stores. `change` opens the
 * connection when it is first needed, hands `work` row functions bound to the transaction, and
 * returns the result once the transaction has completed. If `work` throws, the transaction is
 * aborted and the error is passed on. `saveMessage` copies some fields of a message to the top of
 * its row, because the indexes are built from them.
 */
import { type DBSchema, type IDBPDatabase, type IDBPTransaction, openDB } from 'idb';
import type { KMChatConversation } from '../../store/records/message';
import { KMMessageStatus } from '../../store/types/imMessageTypes';
import { notice } from '../notice';
import type { Contact, Database, MessageRow, Rows } from './database';
import { openMemoryStore } from './memory';

/** The fields of a row that have an index. A row without such a field is missing in that index. */
interface StoredMessage extends MessageRow {
  messageId: string;
  serverMessageId?: string;
  timestamp: number;
  /**
   * A number, because IndexedDB doesn't accept booleans as keys. It is left out for other
   * statuses, so the index holds only pending rows.
   */
  pending?: 1;
}

interface Schema extends DBSchema {
  messages: {
    key: number;
    value: StoredMessage;
    indexes: {
      byId: [string, string];
      byServerId: [string, string];
      /**
       * Sorts a chat by time, and by id where times are equal, so that `page` can continue from an
       * exact message.
       */
      byTime: [string, string, number, string];
      pending: [string, number];
    };
  };
  conversations: {
    key: [string, string];
    value: KMChatConversation & { owner: string };
    indexes: { owner: string };
  };
  contacts: { key: [string, string]; value: Contact & { owner: string } };
}

const open = (name: string, terminated: () => void) =>
  openDB<Schema>(name, 1, {
    terminated,
    upgrade(db) {
      const messages = db.createObjectStore('messages', { keyPath: 'seq', autoIncrement: true });
      messages.createIndex('byId', ['owner', 'messageId']);
      messages.createIndex('byServerId', ['owner', 'serverMessageId']);
      messages.createIndex('byTime', ['owner', 'contactId', 'timestamp', 'messageId']);
      messages.createIndex('pending', ['owner', 'pending']);
      db.createObjectStore('conversations', { keyPath: ['owner', 'contactId'] }).createIndex(
        'owner',
        'owner',
      );
      db.createObjectStore('contacts', { keyPath: ['owner', 'id'] });
    },
  });

/**
 * Stores the chats in IndexedDB. All tabs share it, and its transactions prevent conflicts. If the browser
 * doesn't allow a database, the chats are only kept until the page closes.
 */
export function openIndexedStore(name = 'kinmora-chats'): Database {
  let database: Promise<IDBPDatabase<Schema> | Database> | undefined;
  // Called when the browser closes the connection. The next change opens a new one.
  const forget = () => {
    database = undefined;
  };
  const openAny = async () => {
    try {
      return await open(name, forget);
    } catch (error) {
      console.warn('The browser refuses a database:', error);
      notice('浏览器不保存数据，关闭后聊天记录会消失');
      return openMemoryStore();
    }
  };

  return {
    async change(work) {
      // The promise is stored before anything is awaited, so changes that start together share one
      // connection. `openAny` catches a failed opening, so its memory store stays here and later
      // changes reach the same one.
      database ??= openAny();
      const db = await database;
      if ('change' in db) return db.change(work);
      const transaction = db.transaction(['messages', 'conversations', 'contacts'], 'readwrite');
      // Avoids an error in the console for an unhandled rejection. Failures are reported through `work` or the
      // last `await` below.
      transaction.done.catch(() => {});
      try {
        // IndexedDB commits a transaction by itself once no request is pending. So `work` must
        // only await these row functions: after waiting for a timer or the network, its next call
        // would fail.
        const result = await work(rowsOf(transaction));
        await transaction.done;
        return result;
      } catch (error) {
        try {
          // Undoes what `work` wrote before it threw. Without this, those writes would still be
          // committed.
          transaction.abort();
        } catch {
          // The transaction has already ended.
        }
        throw error;
      }
    },
  };
}

type Transaction = IDBPTransaction<Schema, ('messages' | 'conversations' | 'contacts')[], 'readwrite'>;

function rowsOf(transaction: Transaction): Rows {
  const messages = transaction.objectStore('messages');
  const conversations = transaction.objectStore('conversations');
  const contacts = transaction.objectStore('contacts');
  return {
    message: (owner, by) =>
      'messageId' in by
        ? messages.index('byId').getAll([owner, by.messageId])
        : messages.index('byServerId').getAll([owner, by.serverMessageId]),
    messageBySeq: (seq) => messages.get(seq),
    async page(owner, contactId, before, limit) {
      // With `before` at 500 and 'b', the upper bound is [owner, contactId, 500, 'b'] and is
      // excluded, so 'a' at 500 is still found but 'b' is not. Without `before`, infinity lies
      // above every finite timestamp. The lower bound is a shorter array, which sorts before the
      // longer ones that begin with it.
      const newest = before ? [before.timestamp, before.messageId] : [Number.POSITIVE_INFINITY, ''];
      const range = IDBKeyRange.bound([owner, contactId], [owner, contactId, ...newest], false, true);
      const rows: MessageRow[] = [];
      let cursor = await messages.index('byTime').openCursor(range, 'prev');
      while (cursor && rows.length < limit) {
        rows.push(cursor.value);
        if (rows.length < limit) cursor = await cursor.continue();
      }
      return rows;
    },
    pending: (owner) => messages.index('pending').getAll([owner, 1]),
    async saveMessage(row) {
      const { messageId, serverMessageId, timestamp, status } = row.message;
      const stored: StoredMessage = { ...row, messageId, timestamp };
      // IndexedDB only generates the number if the field is missing, not if it is undefined.
      if (stored.seq === undefined) delete stored.seq;
      // A row that was read from the store brings its old index fields along, so they are set or
      // deleted anew. Otherwise a message would stay in the pending index after its status has
      // changed.
      if (serverMessageId) stored.serverMessageId = serverMessageId;
      else delete stored.serverMessageId;
      if (status === KMMessageStatus.KMMessageStatusPending) stored.pending = 1;
      else delete stored.pending;
      await messages.put(stored);
    },
    async removeMessages(owner, contactId) {
      const range = IDBKeyRange.bound([owner, contactId], [owner, contactId, Number.POSITIVE_INFINITY]);
      const keys = await messages.index('byTime').getAllKeys(range);
      await Promise.all(keys.map((key) => messages.delete(key)));
    },

    conversation: (owner, contactId) => conversations.get([owner, contactId]),
    conversations: (owner) => conversations.index('owner').getAll(owner),
    saveConversation: async (owner, conversation) =>
      void (await conversations.put({ ...conversation, owner })),
    removeConversation: (owner, contactId) => conversations.delete([owner, contactId]),

    contact: (owner, id) => contacts.get([owner, id]),
    saveContact: async (owner, contact) => void (await contacts.put({ ...contact, owner })),
  };
}
