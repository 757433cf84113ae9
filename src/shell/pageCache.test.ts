/*
 * Tests the page cache in two stages: first `pageCache` and `cachePlace` directly, then both
 * middlewares around the real root reducer. In the second stage, `chain` stands in for the Redux
 * store and the server, and the tests compare what reaches the reducers with what ends up in
 * storage. The signed-in member is one mutable object, so a test can change the member while an
 * answer is on its way. Stored entries outlast a `chain`, so a second one behaves like the next
 * start of the app.
 */
import { events } from '../platform/events';
import { storage } from '../platform/storage';
import { ignoreUser } from '../store/actions/homeActions';
import { changeWechatStatus, fetchProfileData } from '../store/actions/profileActions';
import type { PlainAction, RequestAction } from '../store/request';
import { type RootState, rootReducer } from '../store/rootReducer';
import { homeTypes } from '../store/types/homeTypes';
import { ideaTypes } from '../store/types/ideaTypes';
import { profileTypes } from '../store/types/profileTypes';
import { formatBytes, pageCache, utf8Length } from './pageCache';
import { cachePlace, pageCacheMiddleware, pageCacheResults } from './pageCacheMiddleware';

const member = { id: '', token: '' };
// Jest moves this call above the imports, before `member` has a value. The getter therefore looks
// it up only when it is used.
jest.mock('./member', () => ({
  get member() {
    return member;
  },
}));
/**
 * Changes the existing object instead of replacing it, so the code under test sees the new member
 * at its next look.
 */
const signIn = (id: string, token = `token-${id}`) => Object.assign(member, { id, token });
/**
 * `payload` holds the fields beside the request, such as `currentPage`, which `cachePlace` reads
 * there and not from `params`.
 */
const get = (url: string, params?: object, payload?: object, type = homeTypes.GET_HOME_DATA) =>
  ({ type, payload: { ...payload, request: { method: 'GET', url, params } } }) as unknown as RequestAction;
const firstHome = get('/users', {}, { currentPage: 1 });

beforeEach(async () => {
  jest.restoreAllMocks();
  signIn('', '');
  // Removes the revisions as well as the answers, so each test starts with revision "0" for every
  // page.
  await storage.multiRemove(await storage.keys());
});

test('stores answers separately for each member, for one day', async () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(1_000_000);
  signIn('42');
  const ticket = await pageCache.begin('home');
  await pageCache.write(ticket, { data: ['林知夏'] });
  expect(await pageCache.read(ticket)).toEqual({ data: ['林知夏'] });

  signIn('43');
  // The ticket still names member 42, so it is refused before storage is searched. The new ticket
  // below is valid, but its key contains 43, where nothing is stored.
  expect(await pageCache.read(ticket)).toBeUndefined();
  expect(await pageCache.read(await pageCache.begin('home'))).toBeUndefined();

  signIn('42');
  // The entry expires at 1,000,000 + 86,400,000, and that very millisecond already counts as
  // expired. Reading doesn't delete it, so the inventory still counts one entry.
  now.mockReturnValue(1_000_000 + 86_400_000);
  expect(await pageCache.read(ticket)).toBeUndefined();
  expect((await pageCache.inventory())[0]).toMatchObject({ id: 'home', entries: 1, expired: true });
});

test('after a page has expired, answers to earlier requests aren’t stored', async () => {
  const ticket = await pageCache.begin('projects', 'list');
  await pageCache.write(ticket, 'old');
  await pageCache.expire('projects');
  // The ticket carries revision "0", but expiring has stored a new one, so this write ends
  // silently.
  await pageCache.write(ticket, 'late');
  expect(await pageCache.read(await pageCache.begin('projects', 'list'))).toBeUndefined();
  // Projects are the second page in the inventory. Without entries, a stored revision alone makes
  // a page count as expired.
  expect((await pageCache.inventory())[1]).toMatchObject({ entries: 0, expired: true });
});

test.each([
  ['a guest has no own profile', 'profile', undefined, false],
  ['a guest has a home list', 'home', undefined, true],
  ['a token without a member', 'home', '', false],
  ['a member id that is none', 'home', '007', false],
] as const)('%s', async (_, page, id, current) => {
  // Without an id nobody signs in, and the empty token makes a guest. An empty id still gets the
  // token "token-", so its scope is empty and matches neither a guest nor a member number.
  if (id !== undefined) signIn(id);
  expect(await pageCache.current(await pageCache.begin(page))).toBe(current);
});

test('doesn’t store answers that are too large', async () => {
  const ticket = await pageCache.begin('home');
  // Each character takes three bytes, so the text alone reaches the limit of 1,500,000, and the
  // JSON around it exceeds it. Counting characters would give only 500,000.
  await pageCache.write(ticket, '人'.repeat(500_000));
  expect(await pageCache.read(ticket)).toBeUndefined();
  // 1 + 2 + 3 + 4 = 10 bytes. The emoji consists of two surrogates, which count two bytes each.
  expect(utf8Length('aé人😀')).toBe(Buffer.byteLength('aé人😀'));
  expect([1023, 1024, 1_048_576].map(formatBytes)).toEqual(['1023 B', '1.0 KB', '1.0 MB']);
});

const ideas = (params: object, type = ideaTypes.GET_IDEA_DATA, url = '/ideas') => get(url, params, {}, type);
test.each([
  ['home, first page', firstHome, 'home'],
  ['home, second page', get('/users/next_users', {}, { currentPage: 2 }), undefined],
  ['own profile', get('/users/profile', {}, {}, profileTypes.GET_PROFILE_DATA), 'profile'],
  [
    'own profile for the own projects',
    get('/users/profile', {}, { fromMyIdea: true }, profileTypes.GET_PROFILE_DATA),
    undefined,
  ],
  ['projects', ideas({ scaling: false, show_collection: true, paginate: { page: 1, per: 10 } }), 'projects'],
  ['projects, second page', ideas({ paginate: { page: 2, per: 10 } }), undefined],
  ['projects of a search', ideas({ query: '茶' }), undefined],
  [
    'recommended projects',
    ideas({ rank: 'recommend' }, ideaTypes.GET_IDEA_REC_DATA, '/projects'),
    'projects',
  ],
  ['a rank on another list', ideas({ rank: 'recommend' }), undefined],
])('%s', (_, action, page) => expect(cachePlace(action)?.page).toBe(page));

/** Connects the two middlewares with a fake server, and records the actions that the reducers receive. */
function chain(answer: () => unknown) {
  const seen: { type: string; payload?: { data?: unknown }; pageCacheHydration?: boolean }[] = [];
  let state = rootReducer(undefined, { type: '' });
  // `state` is replaced after each action, so `getState` lets the middleware compare the store
  // before and after it.
  const toReducers = pageCacheResults({ getState: () => state } as never)((action) => {
    seen.push(action as never);
    state = rootReducer(state, action as never);
    return action;
  });
  const server = async (action: unknown) => {
    const asked = action as RequestAction;
    // Cached answers and plain changes have no request, so they go straight on to the reducers.
    if (!asked.payload?.request) return toReducers(action);
    toReducers(asked);
    const data = await answer();
    // `previousAction` must be the action with its ticket, because `pageCacheResults` finds the
    // ticket there. If `answer` throws, no result follows and the caller's promise is rejected.
    return toReducers({ type: `${asked.type}_SUCCESS`, payload: { data }, meta: { previousAction: asked } });
  };
  const send = pageCacheMiddleware({} as never)((action) =>
    (action as RequestAction).payload?.request ? server(action) : toReducers(action),
  );
  return { send, seen, state: () => state };
}

/** Ends this run of the app, so that the next one starts with an empty store. */
const restart = () => events.emit('SignedOut', {});

test('shows the cached page first, then the fresh one, and never again the cached one', async () => {
  signIn('42');
  // Storing the answer isn't awaited, but cache operations run in turn, so the later read comes
  // after it.
  await chain(() => ({ data: ['old'] })).send(firstHome);
  restart();
  const { send, seen } = chain(() => ({ data: ['new'] }));
  await send(firstHome);
  await send(firstHome);
  // The rows without data are the requests. The second visit has no cached row, because the store
  // already holds an answer of this type.
  expect(seen.map(({ payload, pageCacheHydration }) => [payload?.data, pageCacheHydration])).toEqual([
    [{ data: ['old'] }, true],
    [undefined, undefined],
    [{ data: ['new'] }, undefined],
    [undefined, undefined],
    [{ data: ['new'] }, undefined],
  ]);
});

const loadProfile = fetchProfileData();
/**
 * Ignoring member 7 shortens the list from two rows to one, which makes the home page expire.
 */
const rows = { data: [{ id: 5 }, { id: 7 }] };
test.each<[string, RequestAction, object, RequestAction | PlainAction, (state: RootState) => unknown]>([
  [
    'a linked account',
    loadProfile,
    { data: { has_wechat: false } },
    changeWechatStatus(true),
    ({ Profile }) => Profile.profile?.has_wechat,
  ],
  ['a member who isn’t interesting', firstHome, rows, ignoreUser(7, ''), ({ Home }) => Home.list.length],
])(
  '%s stays changed while the page is loaded again, and after a restart without an answer',
  async (...row) => {
    const [, load, old, change, shown] = row;
    signIn('42');
    restart();
    let online = true;
    const answer = async () => {
      if (online) return old;
      throw new Error('offline');
    };
    const { send, state } = chain(answer);
    await send(load);
    await send(change);
    const changed = shown(state());
    online = false;
    // The request still reaches the reducers, but no answer does, so the changed value must
    // survive loading alone.
    await expect(send(load)).rejects.toThrow('offline');
    expect(shown(state())).toBe(changed);

    // This forgets which answers the store holds. From here on, only the expiry keeps the old page
    // from being shown.
    restart();
    const next = chain(answer);
    await expect(next.send(load)).rejects.toThrow('offline');
    expect(next.seen.some(({ pageCacheHydration }) => pageCacheHydration)).toBe(false);
  },
);

test('an answer for a member who has signed out is neither shown nor stored', async () => {
  signIn('42');
  const { send, seen } = chain(async () => {
    // The member changes after the ticket was issued, so the answer's scope is 42 while the
    // current one is 43.
    signIn('43');
    return { data: ['of 42'] };
  });
  await send(firstHome);
  // Only the request was seen, because the answer is dropped before the reducers.
  expect(seen).toHaveLength(1);
  expect((await pageCache.inventory())[0]?.entries).toBe(0);
});

test('an answer to a request with an older token is shown but not stored', async () => {
  signIn('42');
  const { send, seen } = chain(async () => {
    // The id stays the same, which is enough for showing the answer. Storing also requires the
    // token from the ticket.
    signIn('42', 'renewed');
    return { data: [] };
  });
  await send(firstHome);
  expect(seen).toHaveLength(2);
  expect((await pageCache.inventory())[0]?.entries).toBe(0);
});
