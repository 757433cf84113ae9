/*
 * Runs each change as one SQLite transaction on a shared connection. `change` queues the work,
 * `transact` opens and prepares the database if necessary, and `rowsOf` turns the row functions
 * into statements. Messages, conversations and contacts are stored whole as JSON, and the other
 * columns repeat only what the statements search or sort by. Reads therefore parse the JSON, and a
 * save must write both from the same record.
 */
import type { KMChatConversation } from '../../store/records/message';
import { createQueue } from '../queue';
import type { Contact, Database, MessageRow, Rows } from './database';

type Value = string | number | null;
type Row = Record<string, Value>;

/** The functions that an SQLite library must provide. */
export interface Sql {
  all(statement: string, values?: Value[]): Promise<Row[]>;
  run(statement: string, values?: Value[]): Promise<void>;
}

/**
 * Runs at each opening, in this order, because the indexes need their table. `IF NOT EXISTS`
 * leaves existing tables as they are, so a changed column here wouldn't reach a database that
 * already has the table.
 */
const SCHEMA = [
  `CREATE TABLE IF NOT EXISTS messages (
    seq INTEGER PRIMARY KEY AUTOINCREMENT, owner TEXT NOT NULL, contact TEXT NOT NULL,
    message_id TEXT NOT NULL, server_id TEXT, timestamp INTEGER NOT NULL, status INTEGER NOT NULL, message TEXT NOT NULL)`,
  'CREATE INDEX IF NOT EXISTS messages_by_id ON messages (owner, message_id)',
  'CREATE INDEX IF NOT EXISTS messages_by_server_id ON messages (owner, server_id)',
  'CREATE INDEX IF NOT EXISTS messages_by_time ON messages (owner, contact, timestamp, message_id)',
  'CREATE INDEX IF NOT EXISTS messages_pending ON messages (owner) WHERE status = 0',
  'CREATE TABLE IF NOT EXISTS conversations (owner TEXT, contact TEXT, record TEXT NOT NULL, PRIMARY KEY (owner, contact))',
  'CREATE TABLE IF NOT EXISTS contacts (owner TEXT, id TEXT, record TEXT NOT NULL, PRIMARY KEY (owner, id))',
];

/** Stores the chats in SQLite. It has only one connection, so changes run one after another. */
export function openSqlStore(open: () => Promise<Sql>): Database {
  let ready: Promise<Sql> | undefined;
  const inTurn = createQueue();

  async function prepare() {
    const sql = await open();
    for (const statement of SCHEMA) await sql.run(statement);
    return sql;
  }

  async function transact<T>(work: (rows: Rows) => Promise<T>): Promise<T> {
    // Keeps the promise, so the database is opened and prepared only once. If that fails, the
    // promise is dropped and the next change tries again, while this one rejects with the error.
    ready ??= prepare();
    const sql = await ready.catch((error) => {
      ready = undefined;
      throw error;
    });
    // Takes the write lock at once, not at the first write. It stands before the `try` because
    // there is nothing to roll back if it fails.
    await sql.run('BEGIN IMMEDIATE');
    try {
      const result = await work(rowsOf(sql));
      await sql.run('COMMIT');
      return result;
    } catch (error) {
      // A failed rollback is ignored, so that the caller gets the error that caused it.
      await sql.run('ROLLBACK').catch(() => {});
      throw error;
    }
  }

  return {
    change: (work) => inTurn(() => transact(work)),
  };
}

const messageRow = ({ seq, owner, contact, message }: Row): MessageRow => ({
  seq: Number(seq),
  owner: String(owner),
  contactId: String(contact),
  message: JSON.parse(String(message)),
});

/**
 * Takes the first row of a result and parses its JSON. An empty result gives undefined, which is
 * how a missing contact or conversation is reported.
 */
const record = <T>([row]: Row[]): T | undefined => (row ? (JSON.parse(String(row.record)) as T) : undefined);

function rowsOf(sql: Sql): Rows {
  const find = async (where: string, values: Value[]) =>
    (await sql.all(`SELECT seq, owner, contact, message FROM messages WHERE ${where}`, values)).map(
      messageRow,
    );
  return {
    message: (owner, by) =>
      'messageId' in by
        ? find('owner = ? AND message_id = ?', [owner, by.messageId])
        : find('owner = ? AND server_id = ?', [owner, by.serverMessageId]),
    messageBySeq: async (seq) => (await find('seq = ?', [seq]))[0],
    // Compares time and id as a pair: with `before` at 500 and 'b', the row 500 and 'a' is
    // included, 500 and 'c' is not, and 499 is included with any id. The placeholders exist only
    // if `before` is given, so the values must be added under the same condition and in the same
    // order.
    page: (owner, contactId, before, limit) =>
      find(
        `owner = ? AND contact = ? ${before ? 'AND (timestamp, message_id) < (?, ?)' : ''}
         ORDER BY timestamp DESC, message_id DESC LIMIT ?`,
        [owner, contactId, ...(before ? [before.timestamp, before.messageId] : []), limit],
      ),
    // Repeats the condition of the index `messages_pending` literally, which lets SQLite use that
    // partial index.
    pending: (owner) => find('owner = ? AND status = 0', [owner]),
    async saveMessage({ seq, owner, contactId, message }) {
      const { messageId, serverMessageId, timestamp, status } = message;
      // A null `seq` makes SQLite assign the next number, while a known one replaces its row. An
      // empty server id is stored as NULL, which `=` never matches, so such rows aren't found by
      // server id.
      await sql.run(
        `INSERT OR REPLACE INTO messages (seq, owner, contact, message_id, server_id, timestamp, status, message)
         VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
        [
          seq ?? null,
          owner,
          contactId,
          messageId,
          serverMessageId || null,
          timestamp,
          status,
          JSON.stringify(message),
        ],
      );
    },
    removeMessages: (owner, contactId) =>
      sql.run('DELETE FROM messages WHERE owner = ? AND contact = ?', [owner, contactId]),

    conversation: async (owner, contactId) =>
      record<KMChatConversation>(
        await sql.all('SELECT record FROM conversations WHERE owner = ? AND contact = ?', [owner, contactId]),
      ),
    conversations: async (owner) =>
      (await sql.all('SELECT record FROM conversations WHERE owner = ?', [owner])).map(
        (row) => record<KMChatConversation>([row])!,
      ),
    // The statement names no columns, so the values must follow their order in the table.
    saveConversation: (owner, conversation) =>
      sql.run('INSERT OR REPLACE INTO conversations VALUES (?, ?, ?)', [
        owner,
        conversation.contactId,
        JSON.stringify(conversation),
      ]),
    removeConversation: (owner, contactId) =>
      sql.run('DELETE FROM conversations WHERE owner = ? AND contact = ?', [owner, contactId]),

    contact: async (owner, id) =>
      record<Contact>(await sql.all('SELECT record FROM contacts WHERE owner = ? AND id = ?', [owner, id])),
    saveContact: (owner, contact) =>
      sql.run('INSERT OR REPLACE INTO contacts VALUES (?, ?, ?)', [
        owner,
        contact.id,
        JSON.stringify(contact),
      ]),
  };
}
