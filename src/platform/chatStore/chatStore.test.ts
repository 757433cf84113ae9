/** @jest-environment node */
import 'fake-indexeddb/auto';
import { memorySql } from '../../../test/sqlite';
import type { KMMessage } from '../../store/records/message';
import { KMMessageStatus } from '../../store/types/imMessageTypes';
import { type ChatStore, createChatStore } from './chatStore';
import type { Database } from './database';
import { openIndexedStore } from './indexed.web';
import { openSqlStore } from './sql';

const ME = 'kinmora1';
const FRIEND = 'kinmora2';
const STRANGER = 'kinmora3';

/**
 * Gives each IndexedDB store a name of its own, so that no test finds the rows of an earlier one.
 */
let databases = 0;
const stores: [string, () => Database][] = [
  ['IndexedDB', () => openIndexedStore(`test-${databases++}`)],
  ['SQLite', () => openSqlStore(async () => memorySql())],
  ['a browser that refuses its database', refused],
];

/**
 * Makes `indexedDB.open` throw for this one store. The spy is removed without waiting for
 * `change`, so only what `openIndexedStore` and `change` do synchronously meets the error, and the
 * other stores can open as usual.
 */
function refused(): Database {
  jest.spyOn(console, 'warn').mockImplementation();
  const open = jest.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('The operation is insecure.', 'SecurityError');
  });
  const database = openIndexedStore();
  database.change(async () => {});
  open.mockRestore();
  return database;
}

describe.each(stores)('%s', (_, open) => {
  // The store asks for this through a closure at each call, so a test can switch or sign out the
  // member without creating a new store.
  let who: string | undefined;
  let database: Database;
  let store: ChatStore;
  beforeEach(() => {
    who = ME;
    database = open();
    store = createChatStore(database, async () => who);
  });

  // `more` is spread last, so it can replace any field, and an explicit `undefined` takes a field
  // away.
  const received = (id: string, timestamp: number, more: object = {}) =>
    store.save({
      messageId: id,
      serverMessageId: `s${id}`,
      senderId: FRIEND,
      to: ME,
      timestamp,
      text: id,
      ...more,
    });
  const write = (message: string) => store.create({ senderId: ME, conversationId: FRIEND, message });
  // Reading the history also makes this the open chat, so messages from the friend that arrive
  // afterwards count as read. Tests that count unread messages must receive them before calling
  // this, or close the chat first.
  const texts = async () => (await store.history(ME, FRIEND, 0)).messages.map(({ text }) => text);

  test('a repeated message is stored and counted once, but two messages with the same text are kept', async () => {
    await received('a', 1, { text: '好的' });
    await received('b', 2, { text: '好的' });
    await received('a', 1, { text: '好的' });
    expect(await texts()).toEqual(['好的', '好的']);
    expect(await store.unread(ME)).toBe(2);
  });

  // The conversation takes its snippet from a message only if that isn't older than the latest
  // one, so 10 and 20 leave the snippet of 30 in place.
  test('a late message is sorted in by time, and the list of chats shows the newest one', async () => {
    await received('third', 30);
    await received('first', 10);
    await received('second', 20);
    expect(await texts()).toEqual(['first', 'second', 'third']);
    expect(await store.conversations(ME)).toMatchObject([
      { contactId: FRIEND, latestMessageSnippet: 'third' },
    ]);
  });

  test('the pages of a chat contain every message once, even if new ones arrive meanwhile', async () => {
    // Three messages share each timestamp, so the order among equal times matters too. With 30 to
    // a page, the 75 messages come as 30, 30 and 15.
    for (let n = 0; n < 75; n++) await received(`m${String(n).padStart(2, '0')}`, 1 + Math.floor(n / 3));
    const read: string[] = [];
    let page = await store.history(ME, FRIEND, 0);
    for (;;) {
      // Each page is oldest first, but the pages go back in time, so each one is put in front of
      // those already read.
      read.unshift(...page.messages.map(({ messageId }) => messageId));
      // These are newer than all 75 messages. Pages counted from the newest message would shift
      // and repeat some, whereas `lastId` holds the position.
      await received(`new${read.length}`, 100 + read.length);
      if (page.noMore) break;
      page = await store.history(ME, FRIEND, page.lastId);
    }
    expect(read).toEqual(Array.from({ length: 75 }, (_, n) => `m${String(n).padStart(2, '0')}`));
  });

  test('deleted messages aren’t stored again when the service repeats them, but new ones are', async () => {
    await received('a', 1);
    await store.removeConversation(FRIEND);
    await received('a', 1);
    expect(await store.conversations(ME)).toEqual([]);
    await received('b', 2);
    expect([await texts(), await store.unread(ME)]).toEqual([['b'], 1]);
    await store.removeConversation(FRIEND);
    // The second deletion puts `sb` in front of the remembered `sa` and keeps both, so the message
    // from the first deletion is still refused.
    await received('a', 1);
    expect(await store.conversations(ME)).toEqual([]);
  });

  test('messages with odd fields, a future time or another name do no harm', async () => {
    await store.saveContact({ id: FRIEND, name: '林知夏', avatar: '' });
    const ext = { senderNickName: '官方客服', account: 13800000001, type: 'x' };
    // This time is more than an hour ahead, so the current time is stored instead. Otherwise this
    // message would stay the newest, and `later` would never become the snippet.
    await received('odd', 9e15, { ext, body: { imageRemoteUrl: { a: 1 }, thumbnailRemoteUrl: 5 } });
    await received('later', Date.now() + 1000);
    const [odd] = (await store.history(ME, FRIEND, 0)).messages;
    expect(odd).toMatchObject({ text: 'odd', ext: { account: '13800000001' }, body: { type: 1 } });
    expect(odd!.body.imageRemoteUrl).toBeUndefined();
    expect(await store.conversations(ME)).toMatchObject([
      { contactNickName: '林知夏', latestMessageSnippet: 'later' },
    ]);
  });

  test('members who share a device don’t see each other’s chats', async () => {
    await received('for one', 1);
    who = STRANGER;
    expect(await store.conversations(STRANGER)).toEqual([]);
    // The message is still addressed to the first member, while the store now belongs to the
    // stranger, so it is refused before anything is stored.
    await expect(received('late', 2)).rejects.toThrow('another member');
    who = undefined;
    await expect(received('nobody', 3)).rejects.toThrow();
    // History takes its owner as an argument and only waits for the sign-in check, ignoring its
    // failure, so it can be read here although nobody is signed in.
    expect(await texts()).toEqual(['for one']);
  });

  test('another member’s message with the same id doesn’t replace the member’s own', async () => {
    const own = await write('mine');
    // A stored message matches by the sender's id only if the sender is the same too, so this
    // becomes a second row. Its time of 1 puts it before the member's own.
    await received(own.messageId, 1, { text: 'theirs' });
    expect(await texts()).toEqual(['theirs', 'mine']);
  });

  test('messages of two contacts are two messages, even if the service gives both the same id', async () => {
    await received('a', 1);
    await received('a', 2, { senderId: STRANGER });
    expect([await texts(), await store.unread(ME)]).toEqual([['a'], 2]);
  });

  test('an answer comes after the message that it answers, though the contact’s clock is ahead', async () => {
    // Four seconds are within the accepted hour, so the contact's time is kept. The answer then
    // gets `ahead + 1`, which lies between the question and `ahead + 10`.
    const ahead = Date.now() + 4000;
    await received('question', ahead);
    await write('answer');
    await received('next question', ahead + 10);
    expect(await texts()).toEqual(['question', 'answer', 'next question']);
    // A repeated message keeps the timestamp of the stored one. With the new time, the question
    // would move to the end.
    await received('question', Date.now() + 9000);
    expect(await texts()).toEqual(['question', 'answer', 'next question']);
  });

  test('pending, delivered, failed: under one identity', async () => {
    const { messageId } = await write('你好');
    expect((await store.pending()).map((message) => message.messageId)).toEqual([messageId]);
    const update = await store.setStatus(messageId, KMMessageStatus.KMMessageStatusDelivering, 's1');
    expect(update).toMatchObject({ messageId, status: 1, serverMessageId: 's1', text: '你好' });
    expect(await store.pending()).toEqual([]);
    expect(await store.setStatus('unknown', 1)).toBeUndefined();
  });

  test('answering a card changes its state, found by either of its ids', async () => {
    const card = { type: 8, status: 0, account: 'km_lin', isAnswer: false };
    await received('card', 1, { ext: JSON.stringify(card), text: '' });
    // The first id is found as the service's id. The second matches none of those, so the search
    // falls back to the sender's id. Each update is merged into `ext`, which is why `type` and
    // `account` remain.
    for (const [serverMessageId, status] of [
      ['scard', 1],
      ['card', 2],
    ] as const) {
      const update = await store.setContent({ serverMessageId, senderId: FRIEND, ext: { status } });
      expect(update?.body).toMatchObject({ type: 8, status, account: 'km_lin' });
    }
  });

  test('reading a chat clears its unread counter, and an open chat has none', async () => {
    await received('a', 1);
    await store.markRead(FRIEND);
    expect(await store.unread(ME)).toBe(0);
    // Called only to open the chat, which makes the next message count as read.
    await store.history(ME, FRIEND, 0);
    await received('b', 2);
    expect(await store.unread(ME)).toBe(0);
    store.closeChat();
    await received('c', 3);
    expect(await store.unread(ME)).toBe(1);
  });

  test('a contact’s name can be set before and after the first message; deleting a chat removes it', async () => {
    await store.saveContact({ id: FRIEND, name: '何景川', avatar: 'face' });
    // The contact was stored while no conversation existed, so the first message has to pick up
    // the name and picture from there.
    await received('a', 1);
    expect(await store.conversation(ME, FRIEND)).toMatchObject({
      contactNickName: '何景川',
      contactAvatar: 'face',
    });
    await store.removeConversation(FRIEND);
    expect([await store.conversations(ME), await texts()]).toEqual([[], []]);
  });

  test.each<[string, object]>([
    ['without a sender', { senderId: undefined }],
    ['without any id', { messageId: undefined, serverMessageId: undefined }],
  ])('a frame %s is refused', async (_, more) => {
    await expect(received('a', 1, more)).rejects.toThrow();
  });

  test('odd frames are stored without harm', async () => {
    // An invalid time is replaced by the current one, so this message comes after the one with
    // time 5, although it was received first.
    await received('a', Number.NaN, { ext: '{broken', body: 7, text: { no: 'text' } });
    await received('b', 5, { text: '长'.repeat(1_000_000), ext: null });
    const [b, a] = (await store.history(ME, FRIEND, 0)).messages as [KMMessage, KMMessage];
    expect(b.text).toHaveLength(1_000_000);
    expect(a).toMatchObject({ text: '', ext: {}, body: { type: 1 } });
  });

  test('a repeated card keeps the member’s answer; records in text fields are removed', async () => {
    const card = { type: 8, status: 0, account: 'km_lin', senderNickName: { no: 'text' } };
    await received('card', 1, { ext: card, body: { imageRemoteUrl: ['x'] } });
    await store.setContent({ serverMessageId: 'scard', senderId: FRIEND, ext: { status: 1 } });
    // The repeated card has status 0, which counts as no answer, so the stored 1 is taken over
    // into both `ext` and `body`.
    await received('card', 1, { ext: card });
    const [message] = (await store.history(ME, FRIEND, 0)).messages;
    expect(message).toMatchObject({ ext: { type: 8, status: 1 }, body: { status: 1, account: 'km_lin' } });
    expect(message?.body.imageRemoteUrl).toBeUndefined();
    expect(await store.conversation(ME, FRIEND)).toMatchObject({ contactNickName: '' });
  });

  test('two tabs can write at the same time without losing anything', async () => {
    // Each store collects its arrivals in rounds of its own, so only the shared database can keep
    // the two from overwriting each other's unread counter.
    const other = createChatStore(database, async () => who);
    await Promise.all(
      Array.from({ length: 20 }, (_, n) =>
        (n % 2 ? store : other).save({
          messageId: `m${n}`,
          senderId: FRIEND,
          to: ME,
          timestamp: n + 1,
          text: `${n}`,
        }),
      ),
    );
    expect(await store.unread(ME)).toBe(20);
  });
});
