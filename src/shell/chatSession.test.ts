/** @jest-environment node */
import 'fake-indexeddb/auto';
import WebSocket from 'ws';
import { chats } from '../../service/chat/chats';
import { createService, type Service } from '../../service/server';
import { memorySql } from '../../test/sqlite';
import type { Database } from '../platform/chatStore/database';
import { openIndexedStore } from '../platform/chatStore/indexed.web';
import { openSqlStore } from '../platform/chatStore/sql';
import type { KMMessage } from '../store/records/message';

// Sockets and databases need real time. All timers of the app and the service use the fake clock.
const realSleep = setTimeout;
/**
 * `realSleep` was taken before the tests install the fake clock, so this wait lets real socket and
 * database work go on while the app's time stands still.
 */
const breathe = (ms = 2) => new Promise((resolve) => realSleep(resolve, ms));
/**
 * Moves the fake clock in steps of half a second with a real pause after each, so `pass(5)` makes
 * 10 steps. In a single jump, timeouts would run out before an answer could arrive through the
 * real socket.
 */
async function pass(seconds: number) {
  for (let tenth = 0; tenth < seconds * 2; tenth++) {
    jest.advanceTimersByTime(500);
    await breathe();
  }
}

/** The data that remains after a restart. */
interface Device {
  /**
   * Lives outside `startApp`, so a second start on the same device finds the messages and values
   * of the first.
   */
  database: Database;
  values: Map<string, string>;
}

type Modules = typeof import('../platform/KMEMModule') & typeof import('../platform/WebSocketManagerModule');

/** Starts the app on a device, with the real session, socket and chat store. */
function startApp(device: Device, origin: string) {
  let running = true;
  // After `stop`, new storage work gets a promise that never settles. The stopped app therefore
  // can't write to the device that its successor already uses. Work that has already begun still
  // finishes.
  const whileRunning = <T>(work: () => Promise<T>): Promise<T> => (running ? work() : new Promise(() => {}));
  const sockets: WebSocket[] = [];
  class Socket extends WebSocket {
    constructor(url: string) {
      super(url);
      sockets.push(this);
      // An `error` event without a listener would throw and end the test, and cutting a socket
      // that is still connecting emits one.
      this.on('error', () => {});
    }
  }
  let modules = {} as Modules;
  // Each app gets its own copy of all modules, and so its own session key, user id and listeners.
  // The mocks must come before the `require` calls, because a module keeps the dependencies it was
  // loaded with.
  jest.isolateModules(() => {
    jest.doMock('../platform/chatStore/open', () => ({
      database: { change: (work: never) => whileRunning(() => device.database.change(work)) },
    }));
    jest.doMock('../platform/values', () => ({
      values: {
        read: (keys: string[]) => whileRunning(async () => keys.map((key) => device.values.get(key) ?? null)),
        write: (entries: [string, string][]) =>
          whileRunning(async () => void entries.map(([key, value]) => device.values.set(key, value))),
        erase: (keys: string[]) =>
          whileRunning(async () => void keys.map((key) => device.values.delete(key))),
        keys: () => whileRunning(async () => [...device.values.keys()]),
      },
    }));
    const { settings } = require('../settings') as typeof import('../settings');
    settings.chatSocketUrl = `${origin.replace('http', 'ws')}/cable`;
    const { startChatSession } = require('./chatSession') as typeof import('./chatSession');
    const { SessionManager } = require('./SessionManager') as typeof import('./SessionManager');
    // Not awaited, but it registers the session before its first `await`, so `connectWebSocket`
    // below already finds it.
    startChatSession();
    globalThis.WebSocket = Socket as never;
    SessionManager.connectWebSocket(device.values.get('user_token')!);
    modules = { ...require('../platform/KMEMModule'), ...require('../platform/WebSocketManagerModule') };
  });
  const { KMEMModule, WebSocketManagerModule, chatStore } = modules;
  const me = `kinmora${device.values.get('user_number')}`;

  return {
    /** Sends a message as the chat screen does. */
    write(to: string, message: string) {
      const fields = { senderId: me, receiverId: to, conversationId: to, message, ext: {} };
      KMEMModule.createMessage(fields, (record) =>
        WebSocketManagerModule.sendMessage(JSON.stringify(record)),
      );
    },
    /** Sends a failed message again, as a tap on its mark does. */
    sendAgain: (message: KMMessage) => WebSocketManagerModule.sendMessage(JSON.stringify(message)),
    // Reads the whole chat page by page. Each further page is put in front of the earlier ones, so
    // pages [5, 6] and then [3, 4] give [3, 4, 5, 6].
    async messages(contact: string) {
      const all: KMMessage[] = [];
      let page = await chatStore.history(me, contact, 0);
      all.unshift(...page.messages);
      while (!page.noMore) {
        page = await chatStore.history(me, contact, page.lastId);
        all.unshift(...page.messages);
      }
      return all;
    },
    // `terminate` drops the connection without a closing handshake, as a lost network does.
    cut: () => sockets.at(-1)?.terminate(),
    stop() {
      running = false;
      for (const socket of sockets) socket.terminate();
    },
  };
}

/**
 * A linear congruential generator, so that a seed repeats the same draws. `Math.imul` keeps the
 * low 32 bits of the product and `>>> 0` makes the sum unsigned, which gives values from 0 to just
 * below 1. Seed 1 starts with 1015568748 / 2 ** 32, about 0.236.
 */
function random(seed: number) {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

const FIXED = [1, 7, 42];
/**
 * `SEED` repeats a single run, for example one that failed. Otherwise the fixed seeds run, and one
 * from the clock that tries something new.
 */
const seeds = process.env.SEED ? [Number(process.env.SEED)] : [...FIXED, Date.now() % 100_000];

let service: Service;
beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // The names listed here stay real, because sockets and databases depend on them. The service is
  // created afterwards, so its timers follow the fake clock.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask', 'performance'] });
  service = await createService();
  // Port 0 lets the system choose a free port. The test reads it from `listeningOrigin`.
  await service.http.listen({ port: 0, host: '127.0.0.1' });
});
afterEach(async () => {
  await service.http.close();
  jest.useRealTimers();
});

test.each(seeds)(
  'two members have the same messages after random errors (SEED=%i)',
  async (seed) => {
    const chance = random(seed);
    const pick = <T>(list: T[]) => list[Math.floor(chance() * list.length)] as T;
    const { world, http } = service;
    const origin = http.listeningOrigin;
    const all = chats(world);

    // Two sample members who have no chat with each other yet.
    const people = ['chen-muye', 'ye-qinghe'].map((slug) => world.member(slug));
    const devices = people.map(
      (member, index): Device => ({
        database: index ? openIndexedStore(`seed-${seed}`) : openSqlStore(async () => memorySql()),
        values: new Map([
          ['user_token', world.signIn(member)],
          ['user_number', String(member.number)],
          ['agreement_agreed', 'agreed'],
        ]),
      }),
    );
    const [a, b] = people.map(all.chatId) as [string, string];
    const apps = devices.map((device) => startApp(device, origin));
    await pass(2);

    // Set only after both apps had time to connect. A lot of 0.1 gives no copy, 0.2 gives two, 0.4
    // gives a delay below 3000, and from 0.5 on nothing is disturbed.
    all.disturb = () => {
      const lot = chance();
      if (lot < 0.15) return { copies: 0 };
      if (lot < 0.3) return { copies: 2 };
      return lot < 0.5 ? { after: chance() * 3000 } : undefined;
    };
    let written = 0;
    for (let step = 0; step < 60; step++) {
      const who = pick([0, 1]);
      const what = chance();
      // Of the steps, about 70% write, 15% cut the connection, 7% restart the app and 8% let five
      // seconds pass. The counter is shared by both members, so each text occurs once, such as
      // "a1" and then "b2".
      if (what < 0.7) apps[who]!.write(who ? a : b, `${who ? 'b' : 'a'}${++written}`);
      else if (what < 0.85) apps[who]!.cut();
      else if (what < 0.92) {
        apps[who]!.stop();
        apps[who] = startApp(devices[who]!, origin);
      } else await pass(5);
      await breathe();
    }
    // From here on nothing is disturbed, so the apps can catch up.
    all.disturb = undefined;

    const read = () => Promise.all([apps[0]!.messages(b), apps[1]!.messages(a)]);
    const shown = (list: KMMessage[]) => list.map(({ messageId, text }) => `${messageId} ${text}`);
    let lists = await read();
    // Allows up to 10 rounds of 30 seconds on the fake clock. It ends early when no message is
    // pending (0) or failed (3) and both lists have the expected length. Failed messages are sent
    // again with their old id.
    for (let round = 0; round < 10; round++) {
      await pass(30);
      lists = await read();
      const failed = lists.map((list) => list.filter(({ status }) => status === 3));
      const pending = lists.flat().some(({ status }) => status === 0);
      if (!pending && !failed.flat().length && lists.every((list) => list.length === written)) break;
      for (const who of [0, 1]) for (const message of failed[who]!) apps[who]!.sendAgain(message);
    }
    // Compares ids and texts in order. Together with the length below, this rules out lost and
    // doubled messages on both sides.
    expect(shown(lists[0])).toEqual(shown(lists[1]));
    expect(lists[0]).toHaveLength(written);
    // All stored messages must have been confirmed. Otherwise the service would send them again at every
    // connection.
    expect(people.filter(all.isWaiting)).toEqual([]);
    for (const app of apps) app.stop();
  },
  60_000,
);
