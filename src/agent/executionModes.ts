/*
 * Keeps one conversation for each execution mode and decides which service data may change it.
 * Beginning a request stores a fence in `pending`, and an answer or failure counts only while that
 * fence is still the pending one. A restored conversation replaces the partition of its mode as a
 * whole; after that, acknowledgements add runs and events advance them until a final or error
 * event. Runs and events must carry a binding that fits the loaded conversation, or the state
 * stays as it was. The view derives from this state what the member may do.
 */
import { storage } from '../platform/storage';
import { validClientUuid } from '../shell/clientUuid';
import {
  type ActiveRunRecord,
  EXECUTION_MODES,
  type ExecutionBinding,
  type ExecutionMode,
} from '../store/records/groupAgent';
import { adaptExecutionModes } from './capability';
import { adaptLatestProgress, isProgressRegression } from './progress';
import type { AgentProgress, ExecutionModeCapability } from './types';
import { hasExactly, isAbsent, isOneOf, isRecord, isTextOf, isWhole } from './values';

// ---- Bindings ----

const BINDING = ['schema_version', 'user_id', 'execution_mode', 'conversation_id', 'episode_id', 'run_id'];
/**
 * The conversation ID follows from mode and member: cafe_host and '1001' give 'ga_mode_cafe_1001'.
 * A binding with a different ID is refused.
 */
const CONVERSATIONS = { cafe_host: 'ga_mode_cafe_', group_agent: 'ga_mode_group_' };

/**
 * 1 to 64 digits without a leading zero, so that a member has a single spelling. '0', '01001' and
 * the number 1001 all fail.
 */
const isUserId = (value: unknown): value is string =>
  typeof value === 'string' && /^[1-9]\d{0,63}$/.test(value);

/** Checks the binding of a run or, with `session`, of a conversation. */
export const validateExecutionBinding = (value: unknown, session = false): value is ExecutionBinding =>
  hasExactly(value, BINDING) &&
  value.schema_version === 1 &&
  isUserId(value.user_id) &&
  isOneOf(value.execution_mode, EXECUTION_MODES) &&
  value.conversation_id === `${CONVERSATIONS[value.execution_mode]}${value.user_id}` &&
  isTextOf(value.episode_id, 128) &&
  (session ? value.run_id === null : validClientUuid(value.run_id));

type Binding = ExecutionBinding | null | undefined;

/** Whether member, mode, conversation and episode are the same. The run may differ. */
export const sameExecutionSession = (a: Binding, b: Binding): boolean =>
  Boolean(a && b) &&
  a?.user_id === b?.user_id &&
  a?.execution_mode === b?.execution_mode &&
  a?.conversation_id === b?.conversation_id &&
  a?.episode_id === b?.episode_id;

/** Whether the value binds a run of the session, and that run if `runId` is given. */
export const bindsRunOf = (value: unknown, session: Binding, runId?: unknown): value is RunBinding =>
  validateExecutionBinding(value) &&
  sameExecutionSession(value, session) &&
  (runId === undefined || value.run_id === runId);

/**
 * Validation without `session` demands a run ID, which is why the check above can promise a string
 * here.
 */
export type RunBinding = ExecutionBinding & { run_id: string };

// ---- State ----

/** Made for each request. Its answer is ignored once a newer request has begun. */
export interface ModeFence {
  /**
   * The mode being loaded. It becomes the current mode only once the answer has been accepted.
   */
  mode: ExecutionMode;
  /**
   * Starts again at 1 after a new visit or sign-in, so it identifies a request only together with
   * the two generations.
   */
  sequence: number;
  /**
   * Raised by RESET_ACCOUNT, which makes answers for the former sign-in useless even if the member
   * is the same.
   */
  generation: number;
  /**
   * Raised by ENTER_PAGE and set back to 0 by RESET_ACCOUNT.
   */
  visitGeneration: number;
}

export interface ModeRun {
  binding: RunBinding;
  /**
   * The number of the last event applied, or -1 before the first, so that an event with number 0
   * still counts.
   */
  seq: number;
  /**
   * Set by a final or error event. The ended run stays in `runs`, so a late acknowledgement can't
   * open it again.
   */
  terminal: boolean;
  /** Whether the run is a greeting. The member can write before it has ended. */
  isGreeting: boolean;
  /**
   * Null once the run has ended. An event without progress leaves the former value in place.
   */
  progress: AgentProgress | null;
  /**
   * Stored beside the progress because it outlives it: a final event clears the progress but not
   * the attempt.
   */
  deepAttemptId?: string | null;
  deepAttemptNumber?: number | null;
}

/** The conversation of one mode. */
export interface ModePartition {
  /**
   * Null until the conversation has been loaded. As null matches no session, runs and events are
   * ignored until then.
   */
  binding: ExecutionBinding | null;
  /**
   * Kept as received. Restoring checks that each one is a record bound to a run of this
   * conversation, not what it says.
   */
  messages: readonly unknown[];
  /**
   * Keyed by run ID. Ended runs remain until the partition is replaced.
   */
  runs: Record<string, ModeRun>;
  activeRun: string | null;
  /** True until it has been loaded. */
  restoring: boolean;
}

export interface ExecutionModeState {
  userId: string;
  generation: number;
  visitGeneration: number;
  requestSequence: number;
  mode: ExecutionMode;
  phase: 'ready' | 'switching';
  /**
   * Set exactly while the phase is 'switching'; `begin` and `end` change both together.
   */
  pending: ModeFence | null;
  /**
   * A successful restore or the start of a switch clears it. REST_BEGIN leaves it as it is.
   */
  errorCode: string | null;
  capability: ExecutionModeCapability;
  partitions: Record<ExecutionMode, ModePartition>;
}

/**
 * Shared by both modes and by every new state, so it must not be modified in place. Updates copy
 * the partition instead.
 */
const EMPTY: ModePartition = { binding: null, messages: [], runs: {}, activeRun: null, restoring: true };

/**
 * The user ID is turned into text because bindings hold text: 1001 becomes '1001'. A missing ID
 * becomes 'undefined', which no valid binding can match.
 */
export const createExecutionModeState = (userId: unknown, generation = 0): ExecutionModeState => ({
  userId: String(userId),
  generation,
  visitGeneration: 0,
  requestSequence: 0,
  mode: 'cafe_host',
  phase: 'ready',
  pending: null,
  errorCode: null,
  capability: adaptExecutionModes(null),
  partitions: { cafe_host: EMPTY, group_agent: EMPTY },
});

/**
 * `seq` and the binding are unknown because `applyEvent` checks them. The progress must already
 * have been adapted by the caller.
 */
export interface BoundEvent {
  kind: string;
  seq: unknown;
  execution_binding: unknown;
  progress?: AgentProgress | null;
}

/**
 * The fence of SWITCH_FAIL and RESTORE is the `pending` value read from the state right after the
 * matching begin action.
 */
export type ExecutionModeAction =
  | { type: 'RESET_ACCOUNT'; userId: string }
  | { type: 'CAPABILITY'; raw: unknown; enabled: boolean }
  | { type: 'REST_BEGIN' | 'SWITCH_BEGIN'; mode: ExecutionMode }
  | { type: 'SWITCH_FAIL'; fence: ModeFence; errorCode: string | null }
  | { type: 'RESTORE'; response: unknown; fence: ModeFence }
  | { type: 'REGISTER_ACK'; event: { execution_binding: unknown; input_kind?: string } }
  | { type: 'BOUND_EVENT'; event: BoundEvent }
  | { type: 'ENTER_PAGE' };

/** An action without effect returns the same object. */
export function executionModeReducer(
  state: ExecutionModeState,
  action: ExecutionModeAction,
): ExecutionModeState {
  switch (action.type) {
    case 'RESET_ACCOUNT':
      // The higher generation makes fences from before the reset fail, although the sequence
      // starts again.
      return createExecutionModeState(action.userId, state.generation + 1);
    case 'CAPABILITY':
      return allow(state, adaptExecutionModes(action.raw, action.enabled));
    case 'REST_BEGIN':
      // Unlike a switch, loading is possible while runs are open. A request under way isn't
      // replaced, and neither refusal sets an error.
      return state.pending || !isAllowed(state, action.mode) ? state : begin(state, action.mode);
    case 'SWITCH_BEGIN':
      // Busy covers a request under way as well as open runs. The error is noted, but the pending
      // request goes on.
      if (isBusy(state)) return { ...state, errorCode: 'execution_mode_busy' };
      if (!isAllowed(state, action.mode)) return { ...state, errorCode: 'execution_mode_forbidden' };
      // `mode` keeps its old value until the answer is accepted, so a failed switch leaves the
      // former conversation in place.
      return action.mode === state.mode ? state : { ...begin(state, action.mode), errorCode: null };
    case 'SWITCH_FAIL':
      return matches(state, action.fence) ? end(state, action.errorCode) : state;
    case 'RESTORE':
      return matches(state, action.fence) ? restore(state, action.response) : state;
    case 'REGISTER_ACK':
      return register(state, action.event.execution_binding, isGreetingKind(action.event.input_kind));
    case 'BOUND_EVENT':
      return applyEvent(state, action.event);
    case 'ENTER_PAGE':
      // Empties both partitions, so the conversation has to be loaded again. The capability
      // belongs to the member and not to the visit, so it is carried over.
      return {
        ...createExecutionModeState(state.userId, state.generation),
        capability: state.capability,
        visitGeneration: state.visitGeneration + 1,
      };
    default:
      return state;
  }
}

const isAllowed = ({ capability }: ExecutionModeState, mode: ExecutionMode) =>
  capability.allowedModes.includes(mode);

/**
 * Looks through both modes, so an open run in one also prevents a switch that starts from the
 * other.
 */
const openRuns = ({ partitions }: ExecutionModeState): ModeRun[] =>
  Object.values(partitions).flatMap(({ runs }) => Object.values(runs).filter(({ terminal }) => !terminal));

const isBusy = (state: ExecutionModeState) => state.phase !== 'ready' || openRuns(state).length > 0;

const isGreetingKind = (inputKind: unknown) => inputKind === 'venue_event';

const end = (state: ExecutionModeState, errorCode: string | null): ExecutionModeState => ({
  ...state,
  phase: 'ready',
  pending: null,
  errorCode,
});

/**
 * Copies both generations into the fence, so that `matches` can later tell whether a new visit or
 * sign-in came in between.
 */
function begin(state: ExecutionModeState, mode: ExecutionMode): ExecutionModeState {
  const { generation, visitGeneration } = state;
  const sequence = state.requestSequence + 1;
  const pending = { mode, sequence, generation, visitGeneration };
  return { ...state, requestSequence: sequence, phase: 'switching', pending };
}

/**
 * Without a pending request the first comparison fails, as undefined equals no sequence. That also
 * makes a second answer to the same request ineffective.
 */
const matches = ({ pending }: ExecutionModeState, fence: ModeFence) =>
  pending?.sequence === fence.sequence &&
  pending.generation === fence.generation &&
  pending.visitGeneration === fence.visitGeneration;

/**
 * A mode that is no longer allowed loses its partition along with its runs, and has to be loaded
 * again if it comes back.
 */
function allow(state: ExecutionModeState, capability: ExecutionModeCapability): ExecutionModeState {
  const next = { ...state, capability };
  const partition = (mode: ExecutionMode) => (isAllowed(next, mode) ? state.partitions[mode] : EMPTY);
  // The fallback applies even if cafe_host isn't allowed either. Then the view reports that
  // nothing can be sent.
  next.mode = isAllowed(next, state.mode) ? state.mode : 'cafe_host';
  next.partitions = { cafe_host: partition('cafe_host'), group_agent: partition('group_agent') };
  if (!state.pending || isAllowed(next, state.pending.mode)) return next;
  // Clearing `pending` cuts off the answer still to come. The number moves on too: if request 1 is
  // withdrawn, the next one is 3.
  return { ...end(next, 'execution_mode_forbidden'), requestSequence: state.requestSequence + 1 };
}

/**
 * A reported run with another status, such as 'completed', makes the whole conversation invalid.
 */
const ACTIVE_STATUSES = ['pending', 'calling', 'admission_retry_wait', 'queued', 'running'];
export const isActiveStatus = (value: unknown): value is ActiveRunRecord['status'] =>
  isOneOf(value, ACTIVE_STATUSES);

function restore(state: ExecutionModeState, response: unknown): ExecutionModeState {
  // `matches` has passed by now, so `pending` is set and names the mode to load.
  const mode = state.pending?.mode ?? state.mode;
  const partition = isAllowed(state, mode) ? partitionOf(state.userId, mode, response) : undefined;
  // Ends the request but keeps mode and partitions, so a bad answer doesn't replace a conversation
  // that was loaded before.
  if (!partition) return end(state, 'run_binding_conflict');
  return { ...end(state, null), mode, partitions: { ...state.partitions, [mode]: partition } };
}

/** Returns the conversation's partition; undefined if any part belongs to another session. */
function partitionOf(userId: string, mode: ExecutionMode, response: unknown): ModePartition | undefined {
  if (!isRecord(response)) return;
  const { execution_binding: binding, messages, recommendation_projection: projection } = response;
  // The answer names conversation and episode twice, at the top and in the binding. Both must
  // agree, and the binding must be for the member and mode that were asked for.
  const isOwn =
    validateExecutionBinding(binding, true) &&
    binding.user_id === userId &&
    binding.execution_mode === mode &&
    response.conversation_id === binding.conversation_id &&
    response.episode_id === binding.episode_id;
  if (!isOwn || !Array.isArray(messages)) return;
  // Needs the binding of a run. An item with the conversation's own binding, whose run is null,
  // fails.
  const isOf = (item: unknown) => isRecord(item) && bindsRunOf(item.execution_binding, binding);
  if (!messages.every(isOf) || !(isAbsent(projection) || isOf(projection))) return;
  // A missing list means no open runs. Null isn't a list, so it refuses the conversation.
  const runs = runsOf(response.active_runs === undefined ? [] : response.active_runs, binding);
  // Run IDs are UUIDs, whose keys keep the order of insertion, so the first run in the list
  // becomes the active one.
  return runs && { binding, messages, runs, activeRun: Object.keys(runs)[0] ?? null, restoring: false };
}

/**
 * All or nothing: a single bad entry gives undefined, and with it the conversation is refused.
 */
function runsOf(list: unknown, session: ExecutionBinding): Record<string, ModeRun> | undefined {
  if (!Array.isArray(list)) return;
  const runs: Record<string, ModeRun> = {};
  for (const item of list) {
    if (!isRecord(item) || !isActiveStatus(item.status)) return;
    const { execution_binding: binding, last_seq: seq = -1, latest_progress: latest } = item;
    // Besides foreign runs, this refuses a run listed twice, since one entry would overwrite the
    // other.
    if (!bindsRunOf(binding, session) || runs[binding.run_id] || !isWhole(seq, -1)) return;
    const progress = isAbsent(latest) ? null : adaptLatestProgress(latest, { lastSeq: seq });
    // Absent progress is fine, but progress that is present and can't be adapted refuses the list.
    if (!progress && !isAbsent(latest)) return;
    const { deepAttemptId = null, deepAttemptNumber = null } = progress ?? {};
    runs[binding.run_id] = {
      binding,
      seq,
      terminal: false,
      isGreeting: isGreetingKind(item.input_kind),
      progress,
      deepAttemptId,
      deepAttemptNumber,
    };
  }
  return runs;
}

/** Finds the loaded partition that a run belongs to. */
function sessionOf(state: ExecutionModeState, binding: unknown) {
  if (!validateExecutionBinding(binding) || binding.user_id !== state.userId) return;
  const partition = state.partitions[binding.execution_mode];
  // The mode must still be allowed and its conversation loaded. A binding from an earlier episode
  // fails the comparison.
  const isOwn = isAllowed(state, binding.execution_mode) && sameExecutionSession(partition.binding, binding);
  return isOwn ? { binding: binding as RunBinding, partition } : undefined;
}

/** Whether the binding belongs to the conversation on the screen. */
export const isShownSession = (state: ExecutionModeState, binding: unknown, session = false) =>
  validateExecutionBinding(binding, session) &&
  binding.user_id === state.userId &&
  binding.execution_mode === state.mode &&
  isAllowed(state, state.mode) &&
  sameExecutionSession(state.partitions[state.mode].binding, binding);

/**
 * Copies just the changed partition, so the other mode's keeps its identity.
 */
const withPartition = (
  state: ExecutionModeState,
  mode: ExecutionMode,
  partition: ModePartition,
): ExecutionModeState => ({ ...state, partitions: { ...state.partitions, [mode]: partition } });

function register(state: ExecutionModeState, value: unknown, isGreeting: boolean): ExecutionModeState {
  const found = sessionOf(state, value);
  // A repeated acknowledgement must not reset the run: one that is at seq 5 or has ended keeps
  // that state.
  if (!found || found.partition.runs[found.binding.run_id]) return state;
  const { binding, partition } = found;
  const run: ModeRun = { binding, seq: -1, terminal: false, isGreeting, progress: null };
  const runs = { ...partition.runs, [binding.run_id]: run };
  return withPartition(state, binding.execution_mode, { ...partition, runs, activeRun: binding.run_id });
}

/**
 * Events of another kind are dropped whole, so they don't advance the run's number either.
 */
const BOUND_KINDS = ['task_progress', 'task_chunk', 'task_final', 'error', 'search_log'];

/**
 * Applies an event only to a run that was registered or restored before; an event can't create its
 * run.
 */
function applyEvent(state: ExecutionModeState, event: BoundEvent): ExecutionModeState {
  const { kind, seq, progress = null } = event;
  const found = sessionOf(state, event.execution_binding);
  const run = found?.partition.runs[found.binding.run_id];
  if (!found || !run || run.terminal || !isOneOf(kind, BOUND_KINDS)) return state;
  // Numbers must rise but may have gaps: a run at 3 accepts 4 or 6 and drops a repeated 3. Stale
  // progress is dropped with its number, so the run stays where it was.
  if (!isWhole(seq, run.seq + 1) || (kind === 'task_progress' && isStale(run, progress))) return state;
  const { binding, partition } = found;
  const terminal = kind === 'task_final' || kind === 'error';
  const next: ModeRun = { ...run, seq, terminal, progress: terminal ? null : (progress ?? run.progress) };
  // Remembers the attempt for the next staleness check. Events without progress keep the former
  // one.
  if (progress) {
    next.deepAttemptId = progress.deepAttemptId;
    next.deepAttemptNumber = progress.deepAttemptNumber;
  }
  return withPartition(state, binding.execution_mode, {
    ...partition,
    runs: { ...partition.runs, [binding.run_id]: next },
    activeRun: terminal ? null : partition.activeRun,
  });
}

/**
 * With attempt 2 and ID 'a' stored, attempt 1 is stale, and so is attempt 2 with ID 'b'. Attempt 2
 * with 'a' and attempt 3 are left to the regression check. Before an attempt is known, nothing is
 * stale.
 */
function isStale(run: ModeRun, progress: AgentProgress | null): boolean {
  if (!progress || !run.deepAttemptNumber) return false;
  const { deepAttemptNumber: attempt, deepAttemptId: id } = progress;
  return (
    attempt < run.deepAttemptNumber ||
    (attempt === run.deepAttemptNumber && id !== run.deepAttemptId) ||
    isProgressRegression(run.progress, progress)
  );
}

const EMPTY_NOTICE = '原群智能体暂无对话，发送消息开始聊天。';

/**
 * `live` is false unless the caller passes true, and without it nothing can be sent.
 */
export function executionModeView(state: ExecutionModeState, live = false) {
  const { mode, phase } = state;
  const { restoring, messages } = state.partitions[mode];
  // Greetings are left out: they make the view busy, which prevents a switch, but the member can
  // still write.
  const answering = openRuns(state).some(({ isGreeting }) => !isGreeting);
  // The notice below needs this too, so that a conversation still loading isn't presented as
  // empty.
  const isOpen = isAllowed(state, mode) && !restoring;
  return {
    busy: isBusy(state),
    /** Whether a message of the member is being answered. */
    answering,
    canSend: live && phase === 'ready' && isOpen && !answering,
    emptyNotice: mode === 'group_agent' && isOpen && !messages.length ? EMPTY_NOTICE : null,
  };
}

// ---- The last mode that the member chose ----

export const createExecutionModePreferenceStore = (device: Pick<typeof storage, 'set'> = storage) => ({
  /** Returns false for values that can't be stored. */
  async save(userId: unknown, mode: unknown): Promise<boolean> {
    // The member's ID becomes part of the key, so it is checked before anything is written. Two
    // members on one device have separate entries.
    if (!isUserId(userId) || !isOneOf(mode, EXECUTION_MODES)) return false;
    // Awaited, so true means that the write has finished. If it fails, the error goes to the
    // caller.
    await device.set(`group_agent_execution_mode_v1_${userId}`, mode);
    return true;
  },
});
