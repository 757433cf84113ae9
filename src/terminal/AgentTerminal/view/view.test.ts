/*
 * Checks the view through buildTerminalView, with states made by the shared helpers talk, said and
 * run, where a case overrides just the fields that matter to it. The groups follow the screen: the
 * status banner, the reply on the counter, the merged messages, the topic, and the cards with
 * their buttons. guessTopic is called directly. The timeline is built from the messages and
 * results of the same view, so those tests cover how the two fit together.
 */
import { run, said, talk } from '../../../../test/terminal';
import type { GroupAgentState, VenueGreeting } from '../../../agent/types';
import { settings } from '../../../settings';
import type { SearchLog } from '../../../store/records/groupAgent';
import { newVisit, type VisitCursor } from '../visit';
import { buildTerminalView } from '.';
import { guessTopic } from './presence';
import { buildConversationTimeline } from './timeline';

/**
 * A visit that is ready and attempted, so a case needs to name only what differs. Its id must
 * equal the visitId of the greeting below.
 */
const visit = (fields: Partial<VisitCursor> = {}): VisitCursor => ({
  ...newVisit('visit'),
  ready: true,
  attempted: true,
  ...fields,
});

describe('the banner shows the most urgent problem', () => {
  const { capability, connection } = talk();
  // Keeps the other capability fields, so that only the switch and its reason decide the outcome.
  const off = (reason?: string) => ({ capability: { ...capability, enabled: false, reason } });
  // The columns after the name are the changed state, the kind, the action and the message. The
  // checks in buildStatus run in a fixed order, which the case with neither history nor connection
  // pins down: the history error wins. "internal_error" has no text of its own and gets the
  // general one, but still offers a retry because it isn't among the DECISIONS.
  test.each<[string, Partial<GroupAgentState>, string, string | undefined, string]>([
    ['no problem', {}, 'ready', undefined, '已连接'],
    ['starting', { bootstrapStatus: 'loading' }, 'loading', undefined, '正在恢复群智能体会话…'],
    ['signed out', off('http_401'), 'auth', 'login', '登录已失效，请重新登录'],
    ['maintenance', off('maintenance'), 'blocked', 'bootstrap', '群智能体正在维护'],
    ['no network', off('network_error'), 'blocked', 'bootstrap', '网络连接失败，请稍后重试'],
    ['a failed request', off('internal_error'), 'blocked', 'bootstrap', '群智能体当前不可用'],
    ['an old app', off('upgrade_required'), 'blocked', undefined, '请升级 App 后使用群智能体'],
    [
      'no history, no connection',
      { historyStatus: 'error', connection: { ...connection, transportReady: false } },
      'error',
      'refresh',
      '历史会话暂未恢复',
    ],
    [
      'no connection',
      { connection: { ...connection, transportReady: false } },
      'connecting',
      'bootstrap',
      '正在连接消息通道…',
    ],
    ['a lost piece', { needsReconcile: true }, 'reconciling', undefined, '正在同步最新状态…'],
    [
      'an unreadable recommendation',
      { needsReconcile: true, reconcileReason: 'projection_invalid' },
      'ready',
      undefined,
      '已连接',
    ],
    [
      'a failed message',
      { banner: 'native_send_failed' },
      'warning',
      undefined,
      '上一条消息未完成，请重试。',
    ],
  ])('%s', (_, fields, kind, action, message) => {
    // toEqual ignores undefined properties, so a status without an action matches a row whose
    // action is undefined.
    expect(buildTerminalView(talk(fields)).status).toEqual({ kind, action, message });
  });

  test('no greeting is announced while the host can’t be reached', () => {
    // Uses a fresh visit instead of the helper above, which would already be marked ready and
    // attempted.
    const noticeFor = (fields: Partial<GroupAgentState>) =>
      buildTerminalView(talk(fields), newVisit('visit')).bar.notice?.text;
    // Loading isn't a failure for hasFailed, so the notice stays. The disabled capability below
    // gives "blocked", which removes it.
    expect(noticeFor({ historyStatus: 'loading' })).toBe('正在准备这次到访…');
    expect(noticeFor(off('http_500'))).toBeUndefined();
  });
});

describe('the reply on the counter', () => {
  // The question and its answer share run r1, while the earlier reply belongs to r0. The cases
  // rely on this to tell this visit's exchange from older talk.
  const mine = said('user', '找人', { clientMessageId: 'c1', runId: 'r1' });
  const answer = said('assistant', '有三位', { id: 'a1', runId: 'r1' });
  const before = said('assistant', '上次说的', { id: 'a0', runId: 'r0' });
  const greeting: VenueGreeting = {
    ...talk().greeting,
    visitId: 'visit',
    status: 'final',
    text: '早',
    visible: true,
  };
  // Marks the r0 reply as part of the conversation from before the visit. The key is built from
  // the run id and the role; the last case adds one built from a client message id.
  const known = { continuingConversation: true, baselineMessageKeys: ['run:r0:assistant'] };
  const running = { activeRun: { clientMessageId: 'c1', runId: 'r1', status: 'accepted' } };

  // The columns are the name, the state, the changes to the visit, and what the counter shows. A
  // case lists only the parts that are visible.
  test.each<[string, Partial<GroupAgentState>, Partial<VisitCursor>, object]>([
    ['not ready yet', { messages: [answer] }, { ready: false }, { notice: '正在准备这次到访…' }],
    ['the greeting of this visit', { greeting }, {}, { message: '早' }],
    [
      'not the greeting of another visit',
      { greeting: { ...greeting, visitId: 'other' } },
      {},
      { notice: '正在准备这次到访的招呼，你也可以直接开口。' },
    ],
    [
      'a refused visit',
      {},
      { lastError: 'not_ready' },
      { notice: '吧台前的位置留给你。直接说说想喝什么，或最近在做的事。' },
    ],
    [
      'an expired greeting can be requested again',
      { greeting: { ...greeting, status: 'skipped', reasonCode: 'expired' } },
      {},
      { notice: '这次招呼已经过期。可以直接聊，或请我再招呼一次。', action: 'greet_again' },
    ],
    [
      'an uncertain one can be looked for',
      { greeting: { ...greeting, status: 'unknown' } },
      {},
      { notice: '这次招呼的状态还待确认。可以恢复状态，也可以直接聊。', action: 'recover_venue' },
    ],
    [
      'a message of this visit replaces the greeting',
      { greeting, messages: [mine], ...running },
      {},
      { user: '找人', notice: '正在认真听你说，稍等片刻…' },
    ],
    [
      'a message that wasn’t sent',
      { messages: [mine], banner: 'native_send_failed' },
      {},
      { user: '找人', notice: '这条消息暂未发送成功，请稍后再试。' },
    ],
    ['its answer', { greeting, messages: [mine, answer] }, {}, { user: '找人', message: '有三位' }],
    ['an earlier conversation continues', { messages: [before] }, known, { message: '上次说的' }],
    [
      'the member wrote last',
      { messages: [before, mine], ...running },
      { ...known, baselineMessageKeys: ['run:r0:assistant', 'client:c1'] },
      { user: '找人', notice: '正在认真听你说，稍等片刻…' },
    ],
  ])('%s', (_, state, cursor, expected) => {
    const { message, latestUser, notice } = buildTerminalView(talk(state), visit(cursor)).bar;
    const shown = { message: message?.text, user: latestUser?.text, notice: notice?.text };
    // The undefined defaults make each case strict: a part that it doesn't list must be absent.
    // The greeting case, for instance, also fails if a notice appears beside it.
    expect({ ...shown, action: notice?.action }).toEqual({
      message: undefined,
      user: undefined,
      notice: undefined,
      action: undefined,
      ...expected,
    });
  });
});

test('each reply is shown once, right after the message that it answers', () => {
  // Each run takes another path. r1 is found by run id, and r2 only through client id c2. r3
  // already has its reply among the messages, so its finalText isn't added again. r4 answers no
  // message here and therefore goes to the end.
  const state = talk({
    messages: [
      said('user', '一', { clientMessageId: 'c1', runId: 'r1' }),
      said('user', '二', { clientMessageId: 'c2' }),
      said('assistant', '答三', { id: 'a3', runId: 'r3' }),
    ],
    runs: {
      r1: run('r1', { status: 'final', terminal: true, finalText: '答一' }),
      r2: run('r2', { clientMessageId: 'c2', streamText: '答' }),
      r3: run('r3', { status: 'final', terminal: true, finalText: '答三' }),
      r4: run('r4', {
        status: 'error',
        terminal: true,
        terminalReason: 'failed',
        errorCode: 'tool_timed_out',
      }),
    },
  });
  // The status tells where an entry came from. "答一" carries the run's own "final", while "答三" is a
  // message of the conversation and reads "confirmed". "二" is "accepted" because r2 hasn't ended.
  // For r4, "failed" has no text, so the errorCode supplies it.
  expect(buildTerminalView(state).messages.map(({ text, status }) => `${text} ${status}`)).toEqual([
    '一 confirmed',
    '答一 final',
    '二 accepted',
    '答 progressing',
    '答三 confirmed',
    '公开查询超时，请稍后重试。 error',
  ]);
  // An empty conversation gets the local greeting only once its history is loaded.
  expect(buildTerminalView(talk()).messages).toMatchObject([{ localOnly: true }]);
  expect(buildTerminalView(talk({ historyStatus: 'loading' })).messages).toEqual([]);
});

// In the second case the salutation goes first and then 请, but 帮我 stays because one request word
// is removed at most. The remaining 21 characters are cut to 20, which drops the final 职. The
// phone number has more than seven digits in a row, so the neutral text replaces it.
test.each([
  ['您好！', '刚开始聊聊'],
  ['你好，请帮我找一位跑华东工厂的销售合伙人，最好全职', '正在聊：帮我找一位跑华东工厂的销售合伙人，最好全'],
  ['我想要找个仓库', '正在聊：找个仓库'],
  ['我的电话是 13800000001', '正在聊你刚才提到的事'],
  ['', undefined],
])('the topic of “%s”', (text, topic) => {
  expect(guessTopic(text)).toBe(topic);
});

describe('search results', () => {
  const item = (id: string, fields = {}) => ({
    id,
    name: `名${id}`,
    url: '',
    city: '苏州',
    industry: '制造',
    role: '销售',
    summary: '',
    review_status: '',
    review_reasons: [],
    ...fields,
  });
  const log = (runId: string | null, resource: string, items: object[], step = 1) =>
    ({
      search_id: `${runId ?? 'r1'}:s${step}:0`,
      run_id: runId,
      resource,
      query: 'q=销售',
      items,
    }) as SearchLog;
  // Five entries with one duplicate, one id that isn't a number, and one person too many. Dropping
  // the second "1" leaves 1, x, 3 and 4, and the limit of three then removes 4.
  const people = log('r1', 'users', [item('1'), item('1'), item('x'), item('3'), item('4')]);
  const candidate = {
    candidate_id: '1',
    source_scope: 'same_group' as const,
    can_view_profile: true,
    connection: { type: 'same_group_manual' as const, status: 'not_sent' as const, receipt_id: null },
    doing: '做自动化产线',
    invite_text: '你好',
    shared_groups: [{ group_name: '华东工厂老板' }],
  };
  // Belongs to r1, the same run as the plain results above, so a test can check which of the two
  // wins.
  const projection = {
    schema_version: 1 as const,
    run_id: 'r1',
    recommendation_status: 'matched' as const,
    source_scope: 'same_group' as const,
    invite_status: 'ready' as const,
    candidate_count: 1,
    candidates: [candidate],
  };

  test('at most three people of a run are shown, without duplicates; those with a number can be contacted', () => {
    const { candidates } = buildTerminalView(talk({ searchLogs: [people] }));
    expect(candidates.map(({ id, canOpenProfile, subtitle }) => [id, canOpenProfile, subtitle])).toEqual([
      ['1', true, '苏州 · 制造 · 销售'],
      ['x', false, '苏州 · 制造 · 销售'],
      ['3', true, '苏州 · 制造 · 销售'],
    ]);
  });

  test('a recommendation replaces the plain results, and is disabled while the host is working', () => {
    // The plain results alone would give three cards, so an empty rest shows that they are
    // replaced and not merely preceded.
    const [card, ...others] = buildTerminalView(talk({ searchLogs: [people], projection })).candidates;
    expect(others).toEqual([]);
    expect(card).toMatchObject({
      title: '合作伙伴',
      subtitle: '做自动化产线',
      fullIntro: null,
      relationLabel: '与你同在：华东工厂老板',
      copyAction: { label: '复制联系词', canTrigger: true },
      quickContact: { canTrigger: true },
    });
    // The active run is r2 while the recommendation belongs to r1: work on another run disables
    // the buttons too.
    const activeRun = { clientMessageId: 'c', runId: 'r2', status: 'accepted' };
    const [busy] = buildTerminalView(talk({ projection, activeRun })).candidates;
    expect(busy).toMatchObject({ copyAction: { canTrigger: false }, quickContact: { canTrigger: false } });
  });

  // The columns are the status from the service, the state of the member's own request, the label,
  // and whether the button works. The first two rows have the same status, so the request alone
  // changes the label.
  test.each([
    ['not_requested', undefined, '请运营引荐', true],
    ['not_requested', 'submitting', '正在提交…', false],
    ['not_requested', 'requires_wechat', '先关联微信 ›', true],
    ['requested', 'pending_confirmation', '运营已收到请求', false],
  ] as const)('an introduction that is %s, here %s: “%s”', (status, request, label, canTrigger) => {
    const state = { status, receipt_id: null };
    const stranger = {
      ...candidate,
      source_scope: 'cross_group' as const,
      connection: { type: 'admin_referral' as const, ...state },
      admin_referral: state,
    };
    // In the row without a request this object is built but not passed on, which is why the
    // assertion on its status does no harm.
    const referral = {
      status: request!,
      runId: 'r1',
      receiptId: null,
      errorCode: null,
      confirmationError: null,
    };
    // The key 1 becomes the string "1" and so matches candidate_id.
    const [card] = buildTerminalView(
      talk({
        projection: { ...projection, candidates: [stranger] },
        actionsByCandidate: request ? { 1: { referral } } : {},
      }),
    ).candidates;
    // A candidate from another group offers an introduction in place of the text to copy.
    expect(card).toMatchObject({ copyAction: null, referral: { label, canTrigger } });
  });

  test('people and other results are never shown together: the latest run decides', () => {
    // The log of r2 comes last, yet the first expectation shows people. The order of the messages
    // decides, not that of the logs.
    const searchLogs = [people, log('r2', 'projects', [item('7')])];
    const messages = [said('assistant', '二', { runId: 'r2' }), said('assistant', '一', { runId: 'r1' })];
    const shown = (fields: Partial<GroupAgentState>) => {
      const { candidates, projectResults } = buildTerminalView(talk({ searchLogs, ...fields }));
      return [candidates.length, projectResults.length];
    };
    expect(shown({ messages })).toEqual([3, 0]);
    // reverse works in place, so it gets a copy; the next check needs the original order.
    expect(shown({ messages: [...messages].reverse() })).toEqual([0, 1]);
    // The last message belongs to r1, but the active run r2 takes precedence over it.
    const activeRun = { clientMessageId: null, runId: 'r2', status: 'accepted' };
    expect(shown({ messages, activeRun })).toEqual([0, 1]);
  });

  // Projects, ideas and groups open by a numeric id. A blog entry needs an address below /blog/ on
  // the member site instead: the id 7 doesn't help on another host, while a query or a trailing
  // slash does no harm.
  test.each([
    ['projects', item('7'), true],
    ['projects', item('x'), false],
    ['ideas', item('7'), true],
    ['groups', item('7'), true],
    ['groups', item('x', { url: 'https://else.example/' }), false],
    ['blog', item('7', { url: 'https://else.example/blog/seven' }), false],
    ['blog', item('7', { url: `${settings.memberSite}/blog/seven?from=app` }), true],
    ['blog', item('7', { url: `${settings.memberSite}/blog/seven/` }), true],
    ['blog', item('7', { url: `${settings.memberSite}/settings` }), false],
  ])('%s %o opens: %s', (resource, entry, opens) => {
    // A missing card would give undefined, which isn't false, so the cases that don't open still
    // require the card to be there.
    const { projectResults } = buildTerminalView(talk({ searchLogs: [log('r1', resource, [entry])] }));
    expect(projectResults[0]?.canOpenDetail).toBe(opens);
  });

  // Two replies share r1, and its cards must follow the first one only. The step comes right after
  // the question, which carries the run id as well. The recommendation belongs to a run without
  // any message, so it ends the list under the fallback key.
  test('in the history, cards and steps are next to their reply', () => {
    const progress = { phase: 'intent_resolved', intent: 'people_search' };
    const state = talk({
      messages: [
        said('user', '找人', { id: 'u', clientMessageId: 'c1', runId: 'r1' }),
        said('assistant', '有', { id: 'a', runId: 'r1' }),
        said('assistant', '还有', { id: 'b', runId: 'r1' }),
      ],
      searchLogs: [people],
      activityEvents: [{ ...progress, runId: 'r1', seq: 2 }] as GroupAgentState['activityEvents'],
      projection: { ...projection, run_id: 'gone' },
    });
    const { messages, results } = buildTerminalView(state);
    expect(buildConversationTimeline(state, messages, results).map(({ key }) => key)).toEqual([
      'message:u',
      'activity:r1:2',
      'message:a',
      'candidate:r1:1',
      'candidate:r1:x',
      'candidate:r1:3',
      'message:b',
      'candidate:fallback:gone:1',
    ]);
  });
});
