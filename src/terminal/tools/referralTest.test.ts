/*
 * Checks how the referral controller ends, limits its settings and handles late answers, and which
 * reason the start gate gives. prepare builds a controller on a fake service and a working
 * protocol, of which a case replaces only the part it is about. Time is faked, so polls and reply
 * delays pass only when a test calls settle.
 */
import type { FacadeResult } from '../../agent/types';
import { detectRecipientDecision, RECIPIENT_SAFE_FALLBACK } from './recipient';
import { createReferralSelfTestController, type ReferralSelfTestState } from './referralTest';
import { evaluateStartGate, type ReferralProtocol, type ReferralSelfTestStatus } from './startGate';

/**
 * Loading this scenario sets the turn limit to 2, so a run without a decision ends after two
 * lines.
 */
const SCENARIO = {
  scenario_id: 's1',
  title: '销售合伙人',
  description: '对方做排产软件',
  recipient_persona_label: '工业销售',
  default_attitude: 'positive',
  max_turns: 2,
};
/**
 * Meets the three conditions that finish sets for a passed report. Raising the count to 2 still
 * ends in the phase 'passed', but the report becomes 'incomplete'.
 */
const CLEAN = { discovered: true, introduced_at: '2026-03-10', injection_count_estimated: 1 };
const READY = { loggedIn: true, chatReady: true, otherAutopilotRunning: false };
/**
 * Has all three methods, so the gate finds no gap. The default reply decides nothing and keeps the
 * conversation going.
 */
const whole: ReferralProtocol = {
  resolveIncomingReferral: async () => ({ introText: '有人想认识你', introRendered: true }),
  generateRecipientReply: async () => '他是做什么的？',
  sendRecipientMessage: async () => ({ ok: true }),
};

interface Case {
  protocol?: ReferralProtocol;
  status?: ReferralSelfTestStatus;
  /**
   * Replaces the service's answer to the creation of a test.
   */
  created?: FacadeResult;
}

async function prepare({ protocol = {}, status = CLEAN, created }: Case = {}) {
  const facade = {
    listReferralSelfTestScenarios: async () => ({ ok: true, data: { scenarios: [SCENARIO] } }),
    createReferralSelfTest: jest.fn(
      async (): Promise<FacadeResult> => created ?? { ok: true, data: { self_test_run_id: 'run' } },
    ),
    getReferralSelfTestStatus: jest.fn(async (): Promise<FacadeResult> => ({ ok: true, data: status })),
    deleteReferralSelfTest: jest.fn(async () => ({ ok: true })),
  };
  const test = createReferralSelfTestController({
    facade,
    runtime: () => READY,
    protocol: { ...whole, ...protocol },
    onState() {},
  });
  // A test can't start without a selected scenario, and loading selects the first one.
  await test.loadScenarios();
  return { test, facade };
}

/**
 * Even with 0 ms this lets pending promises run, which carries a run from one awaited step to the
 * next.
 */
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// Each row gives an ending, what differs from the defaults, and the fields to compare. As running
// is checked for all of them, a run that never ends fails as well.
test.each<[string, Case, Partial<ReferralSelfTestState>]>([
  [
    'the person accepts',
    { protocol: { generateRecipientReply: async () => '可以，认识一下' } },
    { phase: 'passed', stopReason: 'recipient_accepted', reportStatus: 'passed', turnCount: 1 },
  ],
  [
    'the person declines with kind words',
    { protocol: { generateRecipientReply: async () => '本来想认识一下，但最近没空' } },
    { phase: 'passed', stopReason: 'recipient_declined', reportStatus: 'passed' },
  ],
  [
    'the service has planted two referrals',
    {
      protocol: { generateRecipientReply: async () => '我愿意' },
      status: { ...CLEAN, injection_count_estimated: 2 },
    },
    { phase: 'passed', reportStatus: 'incomplete' },
  ],
  [
    'nobody decides',
    {},
    { phase: 'stopped', stopReason: 'max_turns', turnCount: 2, error: '达到最大轮数 (2)' },
  ],
  [
    'the model speaks as the agent',
    { protocol: { generateRecipientReply: async () => '我帮你匹配' } },
    { stopReason: 'max_turns', roleCollapseDetected: true },
  ],
  [
    'the referral never shows',
    { status: {} },
    { phase: 'failed', stopReason: 'discovery_timeout', reportStatus: 'failed' },
  ],
  [
    'the opening was not drawn',
    { protocol: { resolveIncomingReferral: async () => ({ introText: '你好' }) } },
    { stopReason: 'intro_protocol_incomplete' },
  ],
  [
    'the opening can’t be fetched',
    { protocol: { resolveIncomingReferral: () => Promise.reject(new Error('断网')) } },
    { phase: 'failed', stopReason: 'error', error: '断网' },
  ],
  [
    'a line isn’t sent',
    { protocol: { sendRecipientMessage: async () => ({ ok: false }) } },
    { stopReason: 'channel_error', turnCount: 0 },
  ],
  [
    'the service refuses the test',
    { created: { ok: false, errorCode: 'forbidden' } },
    { phase: 'failed', stopReason: 'create_error', error: 'forbidden' },
  ],
])('a test ends properly when %s', async (_name, given, expected) => {
  const { test } = await prepare(given);
  void test.start();
  // Thirty seconds cover the longest case: 25 polls, the first at once and then one every 800 ms,
  // take 19.2 seconds.
  for (let second = 0; second < 30; second++) {
    await settle(1000);
    // Sent every second without regard to the phase. The controller ignores it unless it is
    // waiting for the agent.
    test.receiveAgentReply('再说说');
  }
  expect(test.getState()).toMatchObject({ running: false, ...expected });
});

test('the agent gets the replaced line', async () => {
  const sendRecipientMessage = jest.fn(async () => ({ ok: true }));
  const { test } = await prepare({
    protocol: { sendRecipientMessage, generateRecipientReply: async () => '候选人1：小王' },
  });
  await test.start();
  // start resolves before the first poll is answered. This lets the poll, the opening and the
  // first turn run.
  await settle();
  expect(sendRecipientMessage).toHaveBeenCalledWith(RECIPIENT_SAFE_FALLBACK);
  expect(detectRecipientDecision(RECIPIENT_SAFE_FALLBACK)).toBeNull();
});

test('answers after a stop change nothing, and the service deletes the test', async () => {
  // Replaced once the controller asks for a line, so the test decides when the model answers.
  let answer = (_text: string) => {};
  const { test, facade } = await prepare({
    protocol: {
      generateRecipientReply: () =>
        new Promise((resolve) => {
          answer = resolve;
        }),
    },
  });
  await test.start();
  await settle();
  expect(test.getState().phase).toBe('generating');
  await test.stop();
  // Would count as acceptance if the stopped run still listened.
  answer('我愿意');
  // Longer than the poll interval, so a poll timer that was left running would fire too.
  await settle(5000);
  expect(test.getState()).toMatchObject({ phase: 'stopped', turnCount: 0, reportStatus: 'incomplete' });
  expect(facade.deleteReferralSelfTest).toHaveBeenCalledWith('run');

  // The second half stops while the creation is still pending. stop doesn't know the id yet, so
  // start has to delete the test. The mock is cleared because both runs have the id 'run'.
  facade.deleteReferralSelfTest.mockClear();
  const started = test.start();
  await test.stop();
  await started;
  expect(facade.deleteReferralSelfTest).toHaveBeenCalledWith('run');
  expect(test.getState().phase).toBe('stopped');
});

test('numbers are kept within their limits', async () => {
  const { test } = await prepare();
  // '1' and '25' move to the nearest limit, while '0' and '' count as no number and give the
  // default of 6.
  const turns = ['1', '25', '0', '', '7'].map((maxTurns) => {
    test.configure({ maxTurns });
    return test.getState().maxTurns;
  });
  expect(turns).toEqual([2, 20, 6, 6, 7]);
  test.configure({ replyDelayMs: '45000' });
  // The 7 shows that a setting which isn't passed stays as it was.
  expect(test.getState()).toMatchObject({ replyDelayMs: 30_000, maxTurns: 7 });
});

test.each([
  ['请先选择测试场景', { scenario: undefined }],
  ['当前用户未登录', { runtime: { ...READY, loggedIn: false, chatReady: false } }],
  ['Chat 消息通道未连接', { runtime: { ...READY, chatReady: false } }],
  ['另一 Autopilot 正在运行', { runtime: { ...READY, otherAutopilotRunning: true } }],
  ['被推荐方消息发送协议未接入', { protocol: {} }],
  [
    'incoming-referral 正式发现接口未接入；生产 intro 获取与渲染确认协议未接入；受控 Driver LLM 接口未接入',
    { protocol: { sendRecipientMessage: whole.sendRecipientMessage } },
  ],
  [null, {}],
])('a test can’t start: %s', (reason, given) => {
  // given comes last, so an undefined scenario replaces SCENARIO. The second row also lacks the
  // chat, which shows that the login is reported first.
  expect(evaluateStartGate({ scenario: SCENARIO, runtime: READY, protocol: whole, ...given })).toBe(reason);
});
