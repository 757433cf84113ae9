/*
 * Runs a self test in which a model plays the recommended person. start creates the test and polls
 * its status. Once the referral is discovered, open fetches the opening and takeTurn has a line
 * generated, checked and sent. receiveAgentReply then ends the run or schedules the next turn.
 * State changes go through set, which informs onState, and each ending except destroy goes through
 * finish. Results awaited during a run are compared with the generation, so an ended run can't
 * alter a later one.
 */
import { createTimer } from '../../agent/timer';
import type { FacadeResult } from '../../agent/types';
import { isRecord } from '../../agent/values';
import { between } from '../../shell/commonUtils/between';
import type { SelfTestLogEntry } from './driverLine';
import {
  buildDriverRequest,
  detectRecipientDecision,
  looksLikeRecipientRoleCollapse,
  RECIPIENT_SAFE_FALLBACK,
  type ReferralScenario,
} from './recipient';
import {
  evaluateStartGate,
  type ProtocolGap,
  protocolGaps,
  type ReferralProtocol,
  type ReferralRuntimeFlags,
  type ReferralSelfTestStatus,
  type SelfTestFacade,
} from './startGate';

/**
 * The keys also define the phases of the state, so a new phase needs a label here.
 */
export const REFERRAL_SELF_TEST_PHASE_LABELS = {
  idle: '空闲',
  loading_scenarios: '加载场景',
  preparing: '准备测试引荐',
  waiting_referral: '等待正式发现引荐',
  waiting_intro: '等待生产开场',
  generating: '生成被推荐方回复',
  sending: '发送被推荐方回复',
  waiting_agent: '等待智能体回复',
  passed: '通过',
  failed: '失败',
  stopped: '已停止',
} as const;

type StopReason =
  | 'recipient_accepted'
  | 'recipient_declined'
  | 'manual_stop'
  | 'max_turns'
  | 'create_error'
  | 'status_error'
  | 'discovery_timeout'
  | 'intro_protocol_incomplete'
  | 'channel_error'
  | 'error';

export interface ReferralSelfTestState {
  phase: keyof typeof REFERRAL_SELF_TEST_PHASE_LABELS;
  running: boolean;
  scenarios: readonly ReferralScenario[];
  selectedScenarioId: string | null;
  maxTurns: number;
  replyDelayMs: number;
  selfTestRunId: string | null;
  scenarioVersion: string | null;
  /**
   * The latest answer to a poll. finish judges the run by it.
   */
  microStatus: ReferralSelfTestStatus | null;
  turnCount: number;
  log: readonly SelfTestLogEntry[];
  /** A line of the model was replaced. */
  roleCollapseDetected: boolean;
  stopReason: StopReason | null;
  /**
   * Stricter than the phase: a run can end as 'passed' with an 'incomplete' report when its status
   * isn't clean.
   */
  reportStatus: 'passed' | 'incomplete' | 'failed';
  error: string | null;
  protocolGaps: readonly ProtocolGap[];
  startedAt: string | null;
  finishedAt: string | null;
}

/**
 * What each start resets. The scenarios, the selection and the typed settings are left out, as
 * they outlast a run.
 */
const FRESH = {
  selfTestRunId: null,
  scenarioVersion: null,
  microStatus: null,
  turnCount: 0,
  log: [],
  roleCollapseDetected: false,
  stopReason: null,
  reportStatus: 'incomplete',
  error: null,
  startedAt: null,
  finishedAt: null,
} satisfies Partial<ReferralSelfTestState>;

const POLL_INTERVAL = 800;
/**
 * The first poll comes at once, so the limit is reached after 24 pauses of 800 ms, or 19.2
 * seconds, plus the time of the requests.
 */
const MOST_POLLS = 25;
const TURNS = 6;

interface Options {
  facade: SelfTestFacade;
  /**
   * Called at each start, so the gate sees the current flags.
   */
  runtime: () => ReferralRuntimeFlags;
  protocol: ReferralProtocol;
  onState: (state: ReferralSelfTestState) => void;
}

/**
 * Undefined stands for a refusal as well as for a success without a record, so callers need only
 * one check.
 */
const dataOf = ({ ok, data }: FacadeResult) => (ok && isRecord(data) ? data : undefined);
const errorOf = ({ errorCode }: FacadeResult, fallback: string) => errorCode || fallback;
const now = () => new Date().toISOString();

/** Lets a model answer as the recommended person until it accepts or declines. */
export function createReferralSelfTestController({ facade, runtime, protocol, onState }: Options) {
  let state: ReferralSelfTestState = {
    ...FRESH,
    phase: 'idle',
    running: false,
    scenarios: [],
    selectedScenarioId: null,
    maxTurns: TURNS,
    replyDelayMs: 2000,
    protocolGaps: protocolGaps(protocol),
  };
  /** Changes with every start and end, so that late answers to an older test are recognised. */
  let generation = 0;
  // Counts only polls that found no referral. Those during the conversation are unlimited.
  let polls = 0;
  let opening = '';
  // What the last sent line decided. It is kept until the agent replies, so the log ends with the
  // agent's answer to it.
  let decision: ReturnType<typeof detectRecipientDecision> = null;
  const pollTimer = createTimer();
  const replyTimer = createTimer();

  function set(change: Partial<ReferralSelfTestState>) {
    // The state is replaced and not changed in place, so a state that a listener holds stays as it
    // was.
    state = { ...state, ...change };
    onState(state);
  }

  const scenario = () => state.scenarios.find(({ scenario_id: id }) => id === state.selectedScenarioId);

  // Cancels whatever is pending: timers are cleared, and requests under way find themselves over
  // when they return.
  function renew() {
    generation += 1;
    pollTimer.clear();
    replyTimer.clear();
  }

  function finish(stopReason: StopReason, error = state.error) {
    renew();
    const { microStatus: status } = state;
    // Number also accepts a count that arrives as text. A missing count becomes NaN and isn't
    // clean.
    const isClean =
      !!status?.discovered && !!status.introduced_at && Number(status.injection_count_estimated) === 1;
    const hasDecided = stopReason === 'recipient_accepted' || stopReason === 'recipient_declined';
    const isStopped = stopReason === 'manual_stop' || stopReason === 'max_turns';
    const isPassed = hasDecided && isClean && !state.protocolGaps.length;
    // A decision sets the phase to 'passed' even if the report isn't. With an injection count of
    // 2, an acceptance gives 'passed' and 'incomplete'. A manual stop or the turn limit gives
    // 'stopped' and 'incomplete', and other reasons give 'failed' for both.
    set({
      running: false,
      phase: hasDecided ? 'passed' : isStopped ? 'stopped' : 'failed',
      stopReason,
      reportStatus: isPassed ? 'passed' : hasDecided || isStopped ? 'incomplete' : 'failed',
      error,
      finishedAt: now(),
    });
  }

  /** Runs a task. Its failure ends the test that it belongs to, but not a later one. */
  async function guard(work: (isOver: () => boolean) => Promise<void>) {
    const generationAtStart = generation;
    const isOver = () => generationAtStart !== generation;
    try {
      await work(isOver);
    } catch (error) {
      // Tasks are nested, as open awaits takeTurn. The inner guard handles a failure first and its
      // finish changes the generation, so the outer ones stay quiet.
      if (!isOver()) finish('error', error instanceof Error ? error.message : String(error));
    }
  }

  const poll = (id: string): Promise<void> =>
    guard(async (isOver) => {
      const result = await facade.getReferralSelfTestStatus(id);
      if (isOver()) return;
      const microStatus = dataOf(result) as ReferralSelfTestStatus | undefined;
      // A single failed query ends the run; it isn't repeated.
      if (!microStatus) return finish('status_error', errorOf(result, '自测状态查询失败'));
      set({ microStatus });
      if (state.phase === 'waiting_referral') {
        // open is awaited, so polling pauses until the first line has been sent or the run has
        // ended.
        if (microStatus.discovered) await open(id, microStatus);
        else if (++polls >= MOST_POLLS) {
          return finish('discovery_timeout', '未在时限内通过正式 incoming-referral 路径发现测试引荐');
        }
      }
      // Set only after the answer, so polls don't overlap. They go on during the conversation,
      // because finish needs the latest status.
      if (!isOver()) pollTimer.set(POLL_INTERVAL, () => void poll(id));
    });

  const open = (selfTestRunId: string, microStatus: ReferralSelfTestStatus) =>
    guard(async (isOver) => {
      set({ phase: 'waiting_intro' });
      // The gate refuses to start while a protocol method is missing, which is why the assertions
      // here and in takeTurn hold.
      const intro = await protocol.resolveIncomingReferral!({ selfTestRunId, microStatus });
      if (isOver()) return;
      if (!intro.introText || intro.introRendered !== true) {
        const error = '未通过正式 incoming-referral 路径取得并渲染生产 intro';
        return finish('intro_protocol_incomplete', error);
      }
      // Kept apart from the log, since the prompt of each turn quotes it.
      opening = intro.introText;
      set({ log: [{ role: 'assistant', text: opening, ts: Date.now() }] });
      await takeTurn();
    });

  const takeTurn = () =>
    guard(async (isOver) => {
      set({ phase: 'generating' });
      // The selection can't change during a run: selectScenario and loadScenarios both return
      // early.
      const request = buildDriverRequest(scenario()!, opening, state.log);
      const reply = (await protocol.generateRecipientReply!(request)).trim();
      if (isOver()) return;
      const isLost = !reply || looksLikeRecipientRoleCollapse(reply);
      const text = isLost ? RECIPIENT_SAFE_FALLBACK : reply;
      // Once set, the flag stays for the whole run, even if later lines are fine.
      set({ phase: 'sending', roleCollapseDetected: state.roleCollapseDetected || isLost });
      const { ok } = await protocol.sendRecipientMessage!(text);
      if (isOver()) return;
      if (!ok) return finish('channel_error', '被推荐方消息发送失败');
      // Judges the line that was sent, not the one that was replaced. It must be set before the
      // phase allows a reply, as receiveAgentReply reads it.
      decision = detectRecipientDecision(text);
      const log = [...state.log, { role: 'user', text, ts: Date.now() } as const];
      set({ phase: 'waiting_agent', turnCount: state.turnCount + 1, log });
    });

  return {
    getState: () => state,

    async loadScenarios() {
      if (state.running) return;
      set({ phase: 'loading_scenarios', error: null });
      const result = await facade.listReferralSelfTestScenarios();
      // A start or stop in the meantime has changed the phase, and the late list must not reset it
      // to 'idle'.
      if (state.phase !== 'loading_scenarios') return;
      const list = dataOf(result)?.scenarios;
      const scenarios: ReferralScenario[] = Array.isArray(list) ? list : [];
      // Keeps the selection if the new list still has it, and otherwise takes the first scenario.
      const chosen = scenarios.find(({ scenario_id: id }) => id === state.selectedScenarioId) ?? scenarios[0];
      // The earlier scenarios stay in the state when the new list is empty or couldn't be loaded.
      if (!chosen) return set({ phase: 'idle', error: errorOf(result, '场景目录不可用') });
      const maxTurns = chosen.max_turns ?? state.maxTurns;
      set({ phase: 'idle', scenarios, selectedScenarioId: chosen.scenario_id, maxTurns });
    },

    selectScenario(id: string) {
      const chosen = state.scenarios.find(({ scenario_id }) => scenario_id === id);
      if (state.running || !chosen) return;
      set({ selectedScenarioId: id, maxTurns: chosen.max_turns ?? TURNS, error: null });
    },

    /** Takes the typed settings and limits their values. */
    configure({ maxTurns, replyDelayMs }: { maxTurns?: string; replyDelayMs?: string }) {
      if (state.running) return;
      // An undefined setting is left alone, but an empty text is a value: it gives 6 turns or a
      // delay of 0. A delay of '45000' becomes 30000.
      set({
        ...(maxTurns !== undefined && { maxTurns: between(Number(maxTurns) || TURNS, 2, 20) }),
        ...(replyDelayMs !== undefined && { replyDelayMs: between(Number(replyDelayMs) || 0, 0, 30_000) }),
      });
    },

    async start() {
      if (state.running) return;
      const chosen = scenario();
      const closed = evaluateStartGate({ scenario: chosen, runtime: runtime(), protocol });
      if (closed || !chosen) return set({ error: closed, reportStatus: 'incomplete' });
      // Comes before guard, which remembers the generation that it finds.
      renew();
      polls = 0;
      opening = '';
      decision = null;
      set({ ...FRESH, phase: 'preparing', running: true, startedAt: now() });
      await guard(async (isOver) => {
        const result = await facade.createReferralSelfTest(chosen.scenario_id);
        // The id is read before the check, because an ended run still needs it for the deletion.
        const { self_test_run_id: id, scenario_version: version } = dataOf(result) ?? {};
        if (isOver()) {
          // The test was stopped before its id was known, so it must be deleted here.
          if (typeof id === 'string') await facade.deleteReferralSelfTest(id);
          return;
        }
        if (typeof id !== 'string') return finish('create_error', errorOf(result, '创建自测失败'));
        const scenarioVersion = typeof version === 'string' ? version : null;
        set({ phase: 'waiting_referral', selfTestRunId: id, scenarioVersion });
        // Not awaited, so start resolves as soon as the polling has begun.
        void poll(id);
      });
    },

    async stop() {
      const { selfTestRunId: id } = state;
      // Ends the run before the deletion is requested, so a slow service can't delay the stop.
      // Without an id there is nothing to delete yet, and start does it later.
      finish('manual_stop');
      if (id) await facade.deleteReferralSelfTest(id);
    },

    /** Returns whether the test was waiting for this reply. */
    receiveAgentReply(reply: string): boolean {
      const text = reply.trim();
      // While the next turn is scheduled, a further reply is refused and doesn't enter the log.
      if (state.phase !== 'waiting_agent' || replyTimer.isSet() || !text) return false;
      set({ log: [...state.log, { role: 'assistant', text, ts: Date.now() }] });
      const { maxTurns, turnCount, replyDelayMs } = state;
      // The decision comes before the limit, so an acceptance in the last permitted turn still
      // counts. With a limit of 2, the reply to the second undecided line ends the run.
      if (decision) finish(decision === 'accept' ? 'recipient_accepted' : 'recipient_declined');
      else if (turnCount >= maxTurns) finish('max_turns', `达到最大轮数 (${maxTurns})`);
      else replyTimer.set(replyDelayMs, () => void takeTurn());
      return true;
    },

    // Can be called at any time. During a run the result is 'incomplete' and finished_at is null.
    buildReport: () => ({
      type: 'ios_referral_recipient_autopilot_report',
      version: 1,
      self_test_run_id: state.selfTestRunId,
      scenario_id: state.selectedScenarioId,
      scenario_version: state.scenarioVersion,
      started_at: state.startedAt,
      finished_at: state.finishedAt,
      turns: state.turnCount,
      stop_reason: state.stopReason,
      role_collapse_detected: state.roleCollapseDetected,
      result: state.reportStatus,
      protocol_checks: state.protocolGaps.map(({ code, label: note }) => ({
        code,
        status: 'incomplete',
        note,
      })),
      micro_status: state.microStatus,
      conversation_log: state.log,
    }),

    destroy: renew,
  };
}

/**
 * Derived from buildReport, so the type follows when a field is added there.
 */
export type ReferralSelfTestReport = ReturnType<
  ReturnType<typeof createReferralSelfTestController>['buildReport']
>;
