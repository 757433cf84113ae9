/*
 * Checks the terminal's rules by calling them directly with plain values, without drawing the
 * screen. The cases cover the choice of the venue and its host, the movement of the reply sheet,
 * typed phrases, votes and the texts about the cup. Agent states come from `talk`, with the fields
 * that matter to a case replaced. Times are fixed, so the results don't depend on when the tests
 * run.
 */
import { talk } from '../../../test/terminal';
import type { ChatAccess, ChatAccessState } from '../../agent/types';
import { cupTexts } from './cups';
import { matchDebugPhrase } from './debugMode';
import { isThinking } from './HostScene';
import { buildVenuePresentation, serverHost, type VenueMode } from './presentation';
import { reorganizePrompt } from './reactions';
import { collapsedTop, endsExpanded, expansionAfter, expansionFor, isForSheet } from './sheet';
import { newVisit } from './visit';

// The times lie on both sides of each change. The forced modes are tried at hours when the clock
// alone would say the opposite.
test.each<[string, VenueMode, boolean]>([
  ['05:59', 'auto', true],
  ['06:00', 'auto', false],
  ['17:59', 'auto', false],
  ['18:00', 'auto', true],
  ['23:00', 'day', false],
  ['12:00', 'night', true],
])('at %s, set to %s, it is night: %s', (time, mode, isNight) => {
  // A date and time without a zone is read as local time, and the rule asks for the local hour, so
  // this holds in any time zone.
  expect(buildVenuePresentation(new Date(`2026-03-10T${time}`).getTime(), mode).isNight).toBe(isNight);
});

test('the running answer decides which host is shown, then the greeting; other visits don’t count', () => {
  const visit = newVisit('visit');
  const greeting = {
    ...talk().greeting,
    visitId: 'visit',
    runId: 'g',
    hostAgentId: 'community_barista' as const,
  };
  // The token joins the source, the run and the host, so a greeting from another run would give a
  // different one.
  expect(serverHost(talk({ greeting }), visit)).toEqual({ token: 'visit:g:community_barista', mode: 'day' });
  // The greeting belongs to another visit and no other host is named, so nothing is decided.
  expect(serverHost(talk({ greeting }), newVisit('other'))).toBeUndefined();
  expect(serverHost(talk({ greeting: { ...greeting, superseded: true } }), visit)).toBeUndefined();
  expect(serverHost(talk({ greeting, debug: { adminMode: true, switching: false } }), visit)).toBeUndefined();
  // The greeting is passed over here as well, but now the host of the history steps in.
  expect(
    serverHost(talk({ greeting, activeHostAgentId: 'community_bartender' }), newVisit('other')),
  ).toMatchObject({ mode: 'night' });
});

test('the sheet rises only as far as the reply needs', () => {
  const [height, top] = [400, collapsedTop(400)];
  // With a height of 400 the sheet rests at 248, so 152 points of the reply are in sight.
  const inSight = height - top;
  // A reply that fits leaves the sheet down. The excess of 59 points raises it by a quarter, 118
  // by half, and a very long reply stops at 1.
  expect([inSight, inSight + 59, inSight + 118, 2000].map((reply) => expansionFor(reply, height))).toEqual([
    0, 0.25, 0.5, 1,
  ]);
  // Before the area is measured its height is 0, and the sheet must stay down.
  expect(expansionFor(200, 0)).toBe(0);
});

test('the resting sheet leaves the host’s face free, and the sheet follows the finger', () => {
  // The results fit the smaller of the height less 88 and 62 percent of it, but at least 0: 200
  // gives 112 rather than 124, and 300 gives 186 rather than 212.
  expect([0, -5, 100, 200, 300, 400, 500, 800].map(collapsedTop)).toEqual([
    0, 0, 12, 112, 186, 248, 310, 496,
  ]);
  // Upward movement is negative: 150 of 300 points open the sheet by half, and 600 would give 2
  // but is capped at 1.
  expect(expansionAfter(0, -150, 300)).toBe(0.5);
  expect(expansionAfter(0, -600, 300)).toBe(1);
  expect(expansionAfter(1, 90, 300)).toBeCloseTo(0.7);
  // Without any distance to travel the position stays as it was, instead of being divided by zero.
  expect(expansionAfter(0.3, 50, 0)).toBe(0.3);
  // Pairs of position and speed. A quick flick decides against the position; at rest, the limit
  // lies between 0.44 and 0.45.
  const letGo = [
    [0.1, -0.9],
    [0.9, 0.9],
    [0.45, 0],
    [0.44, 0],
  ] as const;
  expect(letGo.map(([at, speed]) => endsExpanded(at, speed))).toEqual([true, false, true, false]);
  // The columns are dx, dy, whether the sheet is up, how far its text is scrolled, and whether the
  // sheet takes the gesture. Too short or too sideways a move is refused. A raised sheet follows a
  // downward pull only while its text is at the top; at 40 the text keeps the gesture.
  const moves: [number, number, boolean, number, boolean][] = [
    [0, -7, false, 0, false],
    [20, -12, false, 0, false],
    [0, -12, false, 0, true],
    [0, 12, true, 0, true],
    [0, 12, true, 40, false],
  ];
  for (const [dx, dy, isUp, scrolled, taken] of moves)
    expect(isForSheet({ dx, dy }, isUp, scrolled)).toBe(taken);
});

// Case and outer spaces are ignored, but a doubled inner space or an added character prevents a
// match.
test.each([
  [' SHOW tools ', 'open'],
  ['唤出面板 ', 'open'],
  ['drop tools', 'close'],
  ['show  tools', undefined],
  ['唤出面板吧', undefined],
  ['constructor', undefined],
])('“%s” opens or closes the tools: %s', (text, expected) => {
  expect(matchDebugPhrase(text)).toBe(expected);
});

test('a host who is only thinking is shown as dots', () => {
  const texts = ['已收到，正在思考', '正在处理…', '正在查询公开成员'];
  // The third text names a concrete activity, so it is worth showing as words.
  expect(texts.map((text) => isThinking({ kind: 'progress', text }))).toEqual([true, true, false]);
  // The kind counts too: the same words as a topic aren't progress.
  expect(isThinking({ kind: 'topic', text: '正在思考' })).toBe(false);
});

test('the request to rewrite a reply lists the member’s votes in the order of the text', () => {
  const text = '先找技术合伙人，两周内上线，再找投资';
  const span = (id: string, quote: string) => {
    const start = text.indexOf(quote);
    return { id, quote, start, end: start + quote.length };
  };
  // Listed out of text order on purpose, to show the sorting. The last span claims the place 0 to
  // 2, where the text reads differently, so its vote must not appear.
  const reactionSpans = [
    span('span_1', '再找投资'),
    span('span_2', '先找技术合伙人'),
    span('span_3', '两周内上线'),
    { id: 'span_4', quote: '别的', start: 0, end: 2 },
  ];
  const reactionVotes = { span_1: 2, span_2: 2, span_3: -1, span_4: 2 };
  const prompt = reorganizePrompt({ runId: 'r', text, reactionSpans, reactionVotes });
  // The first line is the request itself and is cut off here.
  expect(prompt.split('\n').slice(1)).toEqual([
    '非常认同：「先找技术合伙人」、「再找投资」',
    '不认同：「两周内上线」',
  ]);
  expect(reorganizePrompt({ runId: 'r', text, reactionSpans, reactionVotes: {} })).toBe('');
});

describe('the texts about the cup', () => {
  const NOON = Date.parse('2026-03-10T12:00:00Z');
  // Gives a time relative to noon: `at(29)` is 12:29 and `at(-1)` is 11:59, both in UTC.
  const at = (minutes: number) => new Date(NOON + minutes * 60_000).toISOString();
  // The base case: no cup is running, a complimentary one is next, and both capabilities are
  // granted.
  const snapshot = {
    session: { active: false, id: null },
    daily: { complimentaryRemaining: 1, complimentaryLimit: 1, vipRemaining: 2, vipLimit: 3 },
    membership: { active: false },
    capabilities: { peopleSearch: true, platformHelp: true },
    actions: { canStartChatSession: true, canUpgrade: false, nextDrinkSource: 'complimentary' },
    pendingSearch: null,
  };
  // Poured a minute before noon, the cup lasts 30 minutes and lingers for 5 more. At noon 29 of 30
  // minutes remain, which gives 97 percent.
  const running = {
    session: { active: true, id: 7, startedAt: at(-1), cupEmptyAt: at(29), expiresAt: at(34) },
  };
  const pendingSearch = { ref: 'psr_12345678', expiresAt: at(10) };
  const none = { canStartChatSession: false, canUpgrade: false };
  // Null for `fields` leaves the snapshot null, which stands for an access state that isn't known
  // yet.
  const access = (fields: object | null, more: Partial<ChatAccessState> = {}): ChatAccessState => ({
    ...talk().chatAccess,
    snapshot: fields && ({ ...snapshot, ...fields } as unknown as ChatAccess),
    ...more,
  });

  // After the name and the state come the minutes since noon, then button, hint and percentage. At
  // -1/60 there are 29 minutes and a second left, shown as 30 because minutes round up. At 34, the
  // very moment of expiry, the cup already counts as ended.
  test.each<[string, ChatAccessState, number, string, string, number]>([
    ['none known', access(null), 0, '明天刷新', '杯子只是今天的陈设，普通聊天照常', 100],
    ['none poured', access({}), 0, '开始畅聊', '普通聊天中 · 开一杯可使用搜索技能', 0],
    ['a search waits', access({ pendingSearch }), 0, '开杯继续查找', '刚才的查找已经记下，开一杯就能继续', 0],
    [
      'a waiting search expires',
      access({ pendingSearch }),
      11,
      '开始畅聊',
      '普通聊天中 · 开一杯可使用搜索技能',
      0,
    ],
    ['29 minutes and a second', access(running), -1 / 60, '再来一杯', '畅聊中，还剩 30 分钟', 97],
    ['lingering', access(running), 30, '再来一杯', '杯子喝空了 · 余韵还有 4 分钟', 0],
    ['ended', access(running), 34, '开始畅聊', '普通聊天中 · 开一杯可使用搜索技能', 0],
    [
      'a search waits beside a cup',
      access({ ...running, pendingSearch }),
      0,
      '确认搜索',
      '刚才的查找已冻结，确认后立即开始；不会再扣一杯',
      97,
    ],
    [
      'a free member’s last',
      access({ actions: { ...none, canUpgrade: true } }),
      0,
      '开通会员',
      '今天的赠饮已用完，普通聊天照常',
      0,
    ],
    [
      'a VIP member’s last',
      access({ actions: none, membership: { active: true } }),
      0,
      '明天刷新',
      '今天的会员杯已用完，明天 0 点刷新；普通聊天照常',
      0,
    ],
  ])('%s', (_, state, minutes, button, hint, percent) => {
    expect(cupTexts(state, NOON + minutes * 60_000)).toMatchObject({ button, hint, percent });
  });

  test('skills that need a cup are off without one', () => {
    // People search is granted in both snapshots, so only the running session can make the
    // difference.
    const on = (fields: object) => cupTexts(access(fields), NOON).skills?.filter(({ isOn }) => isOn);
    expect(on({})?.map(({ label }) => label)).toEqual(['平台帮助']);
    expect(on(running)?.map(({ label }) => label)).toEqual(['找人', '平台帮助']);
  });
});
