import { type Asked, answerSilently } from '../../test/silent';
import { storage } from '../platform/storage';
import { applyClientFlagsFromProfile, getDetailV2GateState, isAppVersionAtLeast } from './detailV2Gate';
import { deepMergeDetail, loadDetailV2 } from './detailV2Loader';
import { detailV2Middleware } from './detailV2Middleware';
import { classifyCdnCache, formatDetailV2StatsLines, summarizeDetailV2Logs } from './detailV2Summary';
import { member } from './member';

const answers: Record<string, { body: unknown }> = {};
let asked: Asked[];

// The override opens the gate, without which the loader would stop at 'gate_off' before sending a
// request. Member 7 with number 660 is the viewer whom the own-page cases rely on. A path without
// an entry in `answers` gets a 404.
beforeEach(async () => {
  await storage.multiRemove(await storage.keys());
  await storage.set('detail_v2_user_override', '1');
  await member.enter({ id: '7', number: '660', token: 'secret' });
  for (const path of Object.keys(answers)) delete answers[path];
  asked = answerSilently(({ url }) => answers[url.pathname] ?? { status: 404, body: {} });
});

// A stored override of '0' beats the older detail_v2_enabled of '1', because the older key counts
// only where no override exists. The force-off switch wins over an opted-in member.
test.each([
  [{ detail_v2_server_default: '1' }, { effective: true, locked: true, lockReason: 'server' }],
  [
    { detail_v2_force_off: '1', detail_v2_user_override: '1' },
    { effective: false, lockReason: 'force_off' },
  ],
  [{ detail_v2_enabled: '1' }, { effective: true, locked: false }],
  [
    { detail_v2_enabled: '1', detail_v2_user_override: '0' },
    { effective: false, locked: false },
  ],
  [{}, { effective: false, locked: false }],
])('the gate with %j', async (stored, state) => {
  // Without this, the override from `beforeEach` would decide the rows that don't set one
  // themselves.
  await storage.remove('detail_v2_user_override');
  await storage.multiSet(stored);
  expect(await getDetailV2GateState()).toMatchObject(state);
});

test('the server’s emergency switch turns the fast detail pages off', async () => {
  // 'yes' is not a recognised value, so the server default is stored as off. The member's override
  // is still '1' here, which shows that the emergency switch outranks it.
  await applyClientFlagsFromProfile({
    client_flags: { detail_v2_force_off: 'true', detail_v2_enabled: 'yes' },
  });
  expect(await getDetailV2GateState()).toMatchObject({
    effective: false,
    forceOff: true,
    serverDefault: false,
  });
});

test('versions are compared number by number', () => {
  expect([isAppVersionAtLeast('6.1.9', '6.1.10'), isAppVersionAtLeast('6.2', '6.1.10')]).toEqual([
    true,
    false,
  ]);
});

// Nested records are merged field by field, so `club` keeps its id, while a list is replaced as a
// whole.
test("the viewer's part adds and replaces fields, but never clears them", () => {
  const base = { name: '林', tags: [1, 2], club: { id: 1, host: 'a' } };
  const overlay = { name: null, tags: [3], club: { host: 'b' }, star: true };
  expect(deepMergeDetail(base, overlay)).toEqual({
    name: '林',
    tags: [3],
    club: { id: 1, host: 'b' },
    star: true,
  });
});

const record = (data: unknown) => ({ body: { data } });
// Ids are compared as text, so the number 7 matches the member's '7'. A project shows its owner
// only in the public part, hence the later reason. 'static_200' means that the request succeeded
// but its body held no usable record.
test.each([
  ['own page by id', { resource: 'users', id: 7 }, {}, 'viewing_self_user'],
  ['own page by number', { resource: 'users', id: '660' }, {}, 'viewing_self_number'],
  [
    'own project',
    { resource: 'ideas', id: 5 },
    { '/v2/ideas/5/static': record({ publisher: { id: 7 } }) },
    'owner_after_static',
  ],
  ['nothing published', { resource: 'users', id: 8 }, {}, 'static_404'],
  [
    'a web page in place of a record',
    { resource: 'users', id: 8 },
    { '/v2/users/8/static': { body: '<html>' } },
    'static_200',
  ],
  [
    'a list in place of a record',
    { resource: 'users', id: 8 },
    { '/v2/users/8/static': record([1]) },
    'static_200',
  ],
] as const)('reads in one piece: %s', async (_, request, served, reason) => {
  Object.assign(answers, served);
  expect(await loadDetailV2(request)).toMatchObject({ mode: 'legacy', reason });
});

// The public record goes out before the viewer's part is requested, and the second action carries
// the merged record.
test('shows the public part first, then both; only the second request contains the token', async () => {
  answers['/v2/users/8/static'] = record({ id: 8, name: '何' });
  answers['/v2/users/8/context'] = record({ star_status: true });
  const dispatched: unknown[] = [];
  const next = jest.fn();
  const step = detailV2Middleware({ dispatch: (action: unknown) => dispatched.push(action) } as never)(next);
  await step({ type: 'DETAIL', payload: { request: {} }, meta: { detailV2: { resource: 'users', id: 8 } } });
  expect(next).toHaveBeenCalledTimes(1);
  expect(dispatched).toMatchObject([
    { type: 'DETAIL_SUCCESS', payload: { data: { data: { name: '何' } } } },
    { type: 'DETAIL_SUCCESS', payload: { data: { data: { name: '何', star_status: true } } } },
  ]);
  expect(asked.map(({ token }) => token)).toEqual([undefined, 'Bearer secret']);
});

// Without a status header, an age of 12 counts as a hit, but an age of 0 leaves the verdict
// unknown.
test.each([
  ['Hit from cloudfront', undefined, 'hit'],
  ['MISS, HIT', undefined, 'miss'],
  ['TCP_MISS', '0', 'hit'],
  ['1.1 varnish', undefined, 'unknown'],
  [undefined, '0', 'unknown'],
  [undefined, '12', 'hit'],
])('cache headers %s, %s', (cacheStatus, cacheAge, verdict) =>
  expect(classifyCdnCache({ cacheStatus, cacheAge })).toBe(verdict),
);

// The four latencies average 250, with p50 at the second value and p95 at the fourth. One hit
// among two known verdicts gives 50%, and among four reads 25%.
test('summarises the log', () => {
  const read = (latency_ms: number, cacheStatus?: string) =>
    ({ kind: 'static', source: 'user', ok: true, latency_ms, cacheStatus }) as never;
  expect(
    formatDetailV2StatsLines(
      summarizeDetailV2Logs([read(100, 'HIT'), read(200, 'MISS'), read(300), read(400)]),
    ),
  ).toEqual([
    '条数 4 · 成功 4 · 失败 0 · 成功率 100%',
    '类型 static 4 / context 0 / legacy 0',
    '来源 自测 0 / 用户 4',
    '延迟 avg 250ms · p50 200ms · p95 400ms · max 400ms',
    'CDN static 命中 1/4（已知命中率 50% · 含未知 25%）',
    'CDN miss 1 · 无头/未知 2',
  ]);
});
