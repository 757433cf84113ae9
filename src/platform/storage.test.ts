/** @jest-environment node */
import 'fake-indexeddb/auto';

/**
 * Kept here because storageOn overwrites the global, even with undefined.
 */
const { indexedDB } = globalThis;

/** Loads the storage for a browser with this database, or without any. */
function storageOn(database: IDBFactory | undefined): typeof import('./storage').storage {
  globalThis.indexedDB = database as IDBFactory;
  let fresh: typeof import('./storage') | undefined;
  // A fresh module registry gives each call its own queue, like a newly loaded page.
  jest.isolateModules(() => {
    fresh = require('./storage');
  });
  return fresh!.storage;
}

describe.each([
  ['with a database', indexedDB],
  ['without a database', undefined],
])('%s', (_, database) => {
  test('reading returns what was written before, even if nobody has waited for the writing', async () => {
    const storage = storageOn(database);
    storage.set('user_token', 'old');
    // Queued between the two writes, so it must see 'old' although 'new' is requested before it
    // settles.
    const early = storage.get('user_token');
    storage.multiSet({ user_token: 'new', user_id: '7' });
    const both = storage.multiGet(['user_token', 'user_id', 'nothing']);
    storage.remove('user_id');
    expect(await storage.keys()).toEqual(['user_token']);
    expect(await early).toBe('old');
    expect(await both).toEqual({ user_token: 'new', user_id: '7', nothing: null });
    storage.multiRemove(['user_token', 'nothing']);
    expect(await storage.get('user_token')).toBeNull();
  });
});

test('a failed call doesn’t affect the next one', async () => {
  const storage = storageOn(indexedDB);
  // IndexedDB can't clone a function, so this write rejects.
  const failing = storage.set('broken', (() => {}) as unknown as string);
  const next = storage.keys();
  await expect(failing).rejects.toThrow();
  // Empty only because the first test also removed its keys from this shared database.
  expect(await next).toEqual([]);
});

test('during a restart, the old page can’t store anything for the next member', async () => {
  // Node lacks both globals, which restart uses. The empty reload leaves the old page running.
  Object.assign(globalThis, { window: {}, location: { reload() {} } });
  globalThis.indexedDB = indexedDB;
  // Must be the same instance that restart imports, or close would block another queue.
  const { storage } = await import('./storage');
  const { restart } = await import('./restart');
  await storage.set('user_id', '8');
  restart();
  // Not awaited, because its promise never settles after close.
  storage.set('draft', '还在写');
  const next = storageOn(indexedDB);
  expect(await next.multiGet(['user_id', 'draft'])).toEqual({ user_id: '8', draft: null });
});
