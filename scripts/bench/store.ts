/*
 * Times how fast incoming data gets through the store's reducers and into the chat store. The same
 * 10,000 prepared messages serve both: `save` writes them into a chat store, and what it returns
 * is fed to the reducers one by one. `answer` imitates the service's replies to build a long
 * partner list and a short next page. Everything that isn't to be timed is prepared before the
 * calls of `timed`.
 */
import { createChatStore } from '../../src/platform/chatStore/chatStore';
import { openSqlStore } from '../../src/platform/chatStore/sql';
import * as homeActions from '../../src/store/actions/homeActions';
import { addMessage } from '../../src/store/actions/messageActions';
import type { PartnerRow } from '../../src/store/records/home';
import type { RequestAction } from '../../src/store/request';
import { type RootState, rootReducer } from '../../src/store/rootReducer';
import { memorySql } from '../../test/sqlite';
import { type Row, timed } from './table';

const [ME, FRIEND] = ['kinmora1', 'kinmora2'];

/**
 * Every message has its own ids and a time one millisecond after the one before: number 5 is `own
 * 5` and `server 5`, at 1,700,000,000,005.
 */
const frames = Array.from({ length: 10_000 }, (_, index) => ({
  messageId: `own ${index}`,
  serverMessageId: `server ${index}`,
  senderId: FRIEND,
  to: ME,
  timestamp: 1_700_000_000_000 + index,
  text: `第 ${index} 条`,
}));

/**
 * Starts all writes at once, without waiting for one before the next. `Promise.all` returns the
 * results in the order of `frames`, whichever write ends first.
 */
const save = () => {
  const database = openSqlStore(async () => memorySql());
  const { save } = createChatStore(database, async () => ME);
  return Promise.all(frames.map(save));
};

/**
 * Builds the action that reports success for `sent`: its type with `_SUCCESS` added, and the
 * request itself in `meta`. A count of 3 gives partners with the ids 0, 1 and 2. They have no
 * other fields, hence the cast.
 */
const answer = (sent: RequestAction<object>, count: number) => ({
  type: `${sent.type}_SUCCESS`,
  payload: {
    data: { data: Array.from({ length: count }, (_, id) => ({ id }) as PartnerRow), more_data: true },
  },
  meta: { previousAction: sent },
});

/**
 * Measures the handling of incoming data without a browser: the reducers, and the chat store on an SQLite
 * database in memory.
 */
export async function store(): Promise<Row[]> {
  const saved = await save();
  // Starts from `undefined`, so every round begins with the reducers' initial state.
  const reduce = () =>
    saved.reduce<RootState | undefined>(
      (state, message) => rootReducer(state, addMessage(FRIEND, message)),
      undefined,
    );
  // Built once, outside the timing. Each round gets this same state and drops its result, so the
  // list doesn't grow as long as the reducers leave their input unchanged.
  const long = rootReducer(undefined, answer(homeActions.fetchUserList(1), 5000));
  const next = answer(homeActions.fetchNextUserList(2), 10);
  return [
    { what: '10,000 messages through the reducers', value: await timed(7, reduce), unit: 'ms', limit: 1000 },
    { what: '10,000 messages into the chat store', value: await timed(7, save), unit: 'ms', limit: 1000 },
    {
      what: '10 partners appended to 5,000',
      value: await timed(501, () => rootReducer(long, next)),
      unit: 'ms',
      limit: 1,
    },
  ];
}
