/*
 * Plays the demand self-test through with a model whose answers the tests release by hand, and
 * checks the helpers that prepare and repair its lines. prepare wires a controller to recorded
 * callbacks, start begins a run, say lets the model answer, and handleAgentFinal stands for the
 * agent's turn. Fake timers make the pause between turns pass at once. This gives control over
 * answers that come too early, twice or after a stop.
 */
import { createDemandSelfTestController, type DemandSelfTestState } from './demandTest';
import {
  buildDemandDriverMessages,
  calculateDemandTextSimilarity,
  DRIVER_ROLE_NUDGE,
  ROLE_COLLAPSE_FALLBACK,
  sanitizeDemandDriverReply,
} from './driverLine';
import { exportText } from './exportText';
import { DEMAND_TEST_PERSONAS } from './personas';

const KEY = 'operator key';
const persona = DEMAND_TEST_PERSONAS[0];

/**
 * The options are spread last, so a test can replace single callbacks and keep the rest.
 */
function prepare(options: Partial<Parameters<typeof createDemandSelfTestController>[0]> = {}) {
  // Every model request overwrites both functions, so driver settles the newest request only.
  // Before the first request they do nothing.
  const driver = { reply: (_text: string) => {}, fail: (_error: Error) => {} };
  const sent: string[] = [];
  const phases: DemandSelfTestState['phase'][] = [];
  const test = createDemandSelfTestController({
    requestDriverReply: () =>
      new Promise((resolve, reject) => Object.assign(driver, { reply: resolve, fail: reject })),
    // push returns the new length, which is above zero, so the line is recorded and accepted in
    // one step.
    sendMessage: (text) => sent.push(text) > 0,
    canSend: () => true,
    // The controller reports a state several times within one phase, for instance at the start, so
    // repeated phases are skipped.
    onState: ({ phase }) => phase !== phases.at(-1) && phases.push(phase),
    ...options,
  });
  const start = (maxTurns = 2) =>
    test.start({
      persona,
      llmApiKey: KEY,
      llmModel: 'm',
      llmEndpoint: 'e',
      maxTurns,
      replyDelayMs: 2000,
    });
  /** Has the model say a line and waits for its effects. */
  const say = async (text: string) => {
    driver.reply(text);
    // Advancing by zero lets the waiting promise callbacks run without moving the clock, so the
    // pause between turns isn't shortened.
    await jest.advanceTimersByTimeAsync(0);
  };
  return { test, driver, sent, phases, start, say };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the model and the agent take turns up to the limit, and each answer is used once', async () => {
  const { test, sent, phases, start, say } = prepare();
  // Not awaited, because the promise settles only once the model has answered, which happens
  // further down.
  start();
  expect(test.handleAgentFinal({ text: '太早', finalKey: 'r0' })).toBe(false);
  await say('想找懂教研的人');
  // An empty answer is refused without using up its key, so r1 can still be accepted on the next
  // line.
  expect(test.handleAgentFinal({ text: '', finalKey: 'r1' })).toBe(false);
  expect(test.handleAgentFinal({ text: '在哪座城市？', finalKey: 'r1', inviteText: '你好' })).toBe(true);
  // Here the phase is already reply_delay, which is reason enough to refuse.
  expect(test.handleAgentFinal({ text: '在哪座城市？', finalKey: 'r1' })).toBe(false);
  await jest.advanceTimersByTimeAsync(2000);
  await say('杭州');
  // The test is waiting for an answer again, so only the remembered key r1 can cause this refusal.
  expect(test.handleAgentFinal({ text: '在哪座城市？', finalKey: 'r1' })).toBe(false);
  expect(test.handleAgentFinal({ text: '找到两位', finalKey: 'r2' })).toBe(true);
  expect(sent).toEqual(['想找懂教研的人', '杭州']);
  const turn = ['generating', 'waiting_final', 'reply_delay'];
  expect(phases).toEqual([...turn, 'generating', 'waiting_final', 'complete']);
  // The second answer brought no invitation, so the one from r1 must still be there.
  expect(test.getState()).toMatchObject({ turnCount: 2, stopReason: 'max_turns', finalInvite: '你好' });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(test.getState().phase).toBe('complete');
});

// The busy agent is noticed before the model is asked. A refused line doesn't count as a turn,
// hence the turnCount of 0.
test.each<[string, Parameters<typeof prepare>[0], Partial<DemandSelfTestState>]>([
  ['the agent is busy', { canSend: () => false }, { stopReason: 'send_unavailable', log: [] }],
  ['the agent refuses the line', { sendMessage: () => false }, { stopReason: 'send_failed', turnCount: 0 }],
  [
    'the model never answers',
    { requestDriverReply: () => Promise.reject(new Error('没有回复')) },
    { stopReason: 'driver_error', error: '没有回复' },
  ],
  [
    'the key is refused and quoted',
    { requestDriverReply: () => Promise.reject(new Error(`"Bearer ${KEY}" is no header`)) },
    { stopReason: 'driver_error', error: '"Bearer [key]" is no header' },
  ],
])('a test ends when %s', async (_name, options, expected) => {
  const { test, start, say } = prepare(options);
  const started = start();
  // Lets the model answer in the row where a request is pending; in the other rows it has no
  // effect.
  await say('你好');
  expect(await started).toBe(false);
  expect(test.getState()).toMatchObject({ running: false, phase: 'complete', ...expected });
  expect(exportText(test.exportReport())).not.toContain(KEY);
});

test('after a stop, nothing more is sent, and late answers don’t disturb a new test', async () => {
  const { test, driver, sent, start, say } = prepare();
  start();
  // A copy is needed because the next start overwrites the functions in driver.
  const old = { ...driver };
  test.stop();
  await say('太晚');
  expect([sent, test.getState().stopReason]).toEqual([[], 'manual']);

  start();
  const stopped = { ...driver };
  test.stop();
  start();
  // A late rejection takes another path than a late reply and must be recognised as outdated there
  // too. Otherwise it would end the newest test with driver_error.
  stopped.fail(new Error('太晚'));
  old.reply('太晚');
  await say('新的');
  expect([sent, test.getState().phase]).toEqual([['新的'], 'waiting_final']);

  test.handleAgentFinal({ text: '好', finalKey: 'r' });
  // This stop falls into the pause before the next line. If the timer weren't cleared, the 5000 ms
  // below would start a second turn.
  test.stop();
  await jest.advanceTimersByTimeAsync(5000);
  expect(test.getState()).toMatchObject({ phase: 'complete', turnCount: 1, error: null });
});

/**
 * Builds one exchange: the model's own line and, if given, the agent's answer to it.
 */
const log = (own: string, heard?: string) => [
  { role: 'user', text: own, ts: 0 } as const,
  ...(heard ? [{ role: 'assistant', text: heard, ts: 1 } as const] : []),
];

// A repeated line normally gets the fallback, but after the agent has offered to relax the search
// it becomes an acceptance. The last row uses an anchored pattern, since a plain string would also
// match with the blanks still around it.
test.each([
  ['nothing', '  ', log('a'), ROLE_COLLAPSE_FALLBACK],
  ['a list of people', '候选人 二：小王', [], ROLE_COLLAPSE_FALLBACK],
  ['a count of people', '我这边有 12 个候选人', [], ROLE_COLLAPSE_FALLBACK],
  ['a repetition', '想找 懂教研的人', log('想找懂教研的人', '在哪里？'), ROLE_COLLAPSE_FALLBACK],
  [
    'a repetition after an offer',
    '想找懂教研的人',
    log('想找懂教研的人', '要放宽吗？'),
    /^可以，那就按你建议的方向放宽/,
  ],
  ['an answer', ' 杭州就好 ', log('想找懂教研的人', '在哪里？'), /^杭州就好$/],
])('%s is replaced by something that a member would say', (_name, reply, before, expected) => {
  expect(sanitizeDemandDriverReply(reply, before)).toMatch(expected);
});

test('texts are compared without blanks', () => {
  // Two texts that are empty without their blanks count as equal, while an empty and a filled one
  // share nothing. For abcd and abxd, one of four characters differs, which gives 0.75.
  const pairs = [
    ['', ' '],
    ['', 'a'],
    ['a b', 'ab'],
    ['abcd', 'abxd'],
  ] as const;
  expect(pairs.map(([a, b]) => calculateDemandTextSimilarity(a, b))).toEqual([1, 0, 1, 0.75]);
});

test('the model is reminded of its role from the second line on', () => {
  const system = { role: 'system', content: persona.systemPrompt };
  expect(buildDemandDriverMessages({ persona }, [])).toEqual([system]);
  // The log entries keep their roles, and the reminder comes last as one more user message. With
  // an empty log, as above, only the system prompt is sent.
  expect(buildDemandDriverMessages({ persona }, log('一', '二'))).toEqual([
    system,
    { role: 'user', content: '一' },
    { role: 'assistant', content: '二' },
    { role: 'user', content: DRIVER_ROLE_NUDGE },
  ]);
});
