import { type IDBPDatabase, openDB } from 'idb';

/** Used if the browser doesn't allow a database. The values are then lost when the page closes. */
const memory = new Map<string, string>();

let database: Promise<IDBPDatabase | undefined> | undefined;

function open() {
  database ??= (async () => {
    try {
      return await openDB('kinmora-values', 1, {
        upgrade: (db) => void db.createObjectStore('values'),
        // Called when the browser closes the connection. The next call opens a new one.
        terminated: () => {
          database = undefined;
        },
      });
    } catch {
      return undefined;
    }
  })();
  return database;
}

/** Stores texts in a table of the browser's database. */
export const values = {
  async read(keys: readonly string[]): Promise<(string | null)[]> {
    const store = (await open())?.transaction('values').store;
    if (!store) return keys.map((key) => memory.get(key) ?? null);
    return Promise.all(keys.map(async (key) => (await store.get(key)) ?? null));
  },
  async write(entries: [string, string][]): Promise<void> {
    const transaction = (await open())?.transaction('values', 'readwrite');
    if (!transaction) {
      for (const [key, value] of entries) memory.set(key, value);
      return;
    }
    await Promise.all([
      ...entries.map(([key, value]) => transaction.store.put(value, key)),
      transaction.done,
    ]);
  },
  async erase(keys: readonly string[]): Promise<void> {
    const transaction = (await open())?.transaction('values', 'readwrite');
    if (!transaction) {
      for (const key of keys) memory.delete(key);
      return;
    }
    await Promise.all([...keys.map((key) => transaction.store.delete(key)), transaction.done]);
  },
  async keys(): Promise<string[]> {
    const db = await open();
    return db ? ((await db.getAllKeys('values')) as string[]) : [...memory.keys()];
  },
};
