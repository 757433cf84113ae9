/*
 * Follows the replies of the agent from acceptance to end. An accepted message creates a run,
 * numbered task events then advance it, and two further ways, restoreRuns and endRun, bring it up
 * to date from the service's records when events were missed. `lastSeq` and `lastFingerprint` of
 * the run decide whether an event is new, repeated or contradictory, and `activeRun` names the one
 * the user is waiting for. Events that don't fit lead to a request to read the conversation again
 * rather than to a guess.
 */
import type { RunStatusRecord } from '../store/records/groupAgent';
import { applyProjection } from './cards';
import { isActivity } from './conversation';
import { sanitizeDisplayText } from './displayText';
import { genericProgressText, isProgressRegression } from './progress';
import { mergeSearchLogs } from './searchLogs';
import type { ActiveRun, ActivityEvent, AgentRun, ChatEvent, GroupAgentState, TaskEvent } from './types';

/**
 * Starts at -1 so that event 0 is the next one expected; a first event with number 1 already
 * counts as a gap.
 */
export const newRun = (runId: string, clientMessageId: string | null): AgentRun => ({
  runId,
  clientMessageId,
  status: 'accepted',
  terminal: false,
  lastSeq: -1,
  lastFingerprint: null,
  hadGap: false,
  progress: null,
  progressText: '',
  streamText: '',
});

/** After contradictory events: the cards stay closed until the conversation has been read again. */
const fence = (state: GroupAgentState, reason: string): GroupAgentState => ({
  ...state,
  actionsDisabled: true,
  needsReconcile: true,
  reconcileReason: reason,
  projectionError: reason,
});

/** Adds new events at the end and keeps the last 500. */
export function mergeActivity(known: ActivityEvent[], incoming: ActivityEvent[]): ActivityEvent[] {
  if (!incoming.length) return known;
  // The key is run and number, so an event that arrives twice is stored once. Its newer version
  // takes the value, but keeps the position of the first.
  const events = new Map([...known, ...incoming].map((event) => [`${event.runId} ${event.seq}`, event]));
  // With 501 events the oldest is dropped.
  return [...events.values()].slice(-500);
}

function isElsewhere(state: GroupAgentState, { spaceId, memoryScopeId, episodeId }: ChatEvent | TaskEvent) {
  // An event that names no space can't be compared and is let through. In admin mode, those that
  // do name one are treated as belonging elsewhere.
  if (spaceId === undefined) return false;
  return (
    state.debug.adminMode ||
    spaceId !== state.spaceId ||
    memoryScopeId !== state.memoryScopeId ||
    episodeId !== state.episodeId
  );
}

/** Stops waiting for a message that the service hasn't confirmed. */
export const endSending = (state: GroupAgentState): GroupAgentState => ({
  ...state,
  activeRun: null,
  messages: state.messages.map((message) =>
    message.status === 'sending' ? { ...message, status: 'unconfirmed' } : message,
  ),
});

/**
 * Either code turns the agent off, even when it answers a message from another window.
 */
const SURFACE_OFF = ['ios_surface_disabled', 'android_surface_disabled'];

/** Applies the service's acceptance or refusal of the last message. */
export function reduceChatEvent(state: GroupAgentState, event: ChatEvent): GroupAgentState {
  const { activeRun } = state;
  const { kind, clientMessageId, runId, conversationId, hostAgentId, effectiveMode } = event;
  if (isElsewhere(state, event)) return state;
  // The null check comes first, because without an active run an event with no client id must not
  // count as an answer.
  const isOwn = activeRun !== null && activeRun.clientMessageId === clientMessageId;
  // A missing conversation id isn't a contradiction; only a different one is.
  const isOtherConversation = conversationId !== null && conversationId !== state.conversationId;
  // The next read of the conversation shows what became of the message.
  const leftOpen = { ...state, activeRun: activeRun && { ...activeRun, status: 'unknown' } };
  if (kind === 'error') {
    const errorCode = event.errorCode ?? 'run_failed';
    const isOff = SURFACE_OFF.includes(errorCode);
    if (!isOwn && !isOff) return state;
    // Uses `leftOpen` so that the message isn't given up: with the status `unknown`, the next
    // history either finds it or ends the waiting.
    if (isOwn && isOtherConversation) return fence(leftOpen, 'conversation_mismatch');
    // If the agent was turned off by an answer to another message, the own message keeps waiting
    // and only banner and capability change.
    const next = { ...(isOwn ? endSending(state) : state), banner: errorCode };
    if (isOff) next.capability = { ...state.capability, enabled: false, reason: 'not_available' };
    return next;
  }
  if (!isOwn || !runId) return state;
  if (isOtherConversation) return fence(leftOpen, 'conversation_mismatch');
  // A repeated acceptance must not create the run again, or its number and the text received so
  // far would be lost.
  if (state.runs[runId]) return state;
  const run = { ...newRun(runId, clientMessageId), hostAgentId, effectiveMode };
  // An event without a host agent spreads nothing and so leaves the present one. `kind` becomes
  // the status of the active run, while the run itself starts as accepted.
  return {
    ...state,
    ...(hostAgentId && { activeHostAgentId: hostAgentId, effectiveMode }),
    runs: { ...state.runs, [runId]: run },
    activeRun: { ...activeRun, runId, status: kind },
  };
}

export function reduceTaskEvent(state: GroupAgentState, event: TaskEvent): GroupAgentState {
  // The control code is kept apart from the run, so even a repeated event, which changes nothing
  // in its run, can still deliver it.
  const next = applyTaskEvent(state, event);
  const { controlCode } = event;
  if (!controlCode || next.accessControlCode === controlCode) return next;
  return { ...next, accessControlCode: controlCode };
}

/** Equal for a repeated event, different for another event with the same number. */
const fingerprintOf = (event: TaskEvent) =>
  JSON.stringify([
    event.kind,
    event.seq,
    event.text,
    event.errorCode,
    event.terminalReason,
    event.suggestedReplies,
    event.conversationTopic,
    event.reactionSpans,
    event.projectionResult,
    event.searchLogs,
    event.progress,
  ]);

/** Applies each event of a run once, in the order of the numbers. */
function applyTaskEvent(state: GroupAgentState, event: TaskEvent): GroupAgentState {
  // The order of the checks below matters: place, known run and conversation come first, then the
  // number, and only an event that passes all of them changes the run.
  const { kind, runId, seq, hostAgentId, effectiveMode } = event;
  const isEnd = kind === 'final' || kind === 'error';
  const run = state.runs[runId];
  if (isElsewhere(state, event)) return state;
  // Text for an unknown run can't be placed, but its end means that a reply exists which isn't
  // shown here, so the conversation has to be read again.
  if (!run)
    return isEnd ? { ...state, needsReconcile: true, reconcileReason: 'unknown_terminal_run' } : state;
  if (event.conversationId !== state.conversationId) return fence(state, 'conversation_mismatch');

  // Events with a lower number are dropped without comparing their content, since only the latest
  // fingerprint is kept.
  if (seq < run.lastSeq) return state;
  const fingerprint = fingerprintOf(event);
  // Without a fingerprint the run was taken from a conversation, which already includes this event.
  const isTold = run.lastFingerprint === null;
  // With lastSeq 1, another event 1 is harmless if its content is the same, and a conflict if it
  // isn't.
  if (seq === run.lastSeq)
    return isTold || fingerprint === run.lastFingerprint ? state : fence(state, 'same_seq_conflict');
  // Late pieces after the end are ignored. A second end is a conflict, unless the first was taken
  // from a record or a loaded conversation and may be this very event.
  if (run.terminal) return isEnd && !isTold ? fence(state, 'terminal_conflict') : state;
  const { progress } = event;
  if (kind === 'progress' && progress && run.deepAttemptNumber) {
    // With the run at attempt 2, progress of attempt 1 is out of date. The same number with
    // another id is a contradiction, and within one attempt progress may not go back.
    if (progress.deepAttemptNumber < run.deepAttemptNumber) return state;
    const isSameAttempt = progress.deepAttemptNumber === run.deepAttemptNumber;
    if (isSameAttempt && progress.deepAttemptId !== run.deepAttemptId)
      return fence(state, 'progress_attempt_conflict');
    if (isProgressRegression(run.progress, progress)) return state;
  }

  // After number 1, number 2 follows directly; 3 is greater than 1 + 1 and leaves a gap. `hadGap`
  // then stays set for the rest of the run.
  const isGap = seq > run.lastSeq + 1;
  const followed = { ...run, lastSeq: seq, lastFingerprint: fingerprint, hadGap: run.hadGap || isGap };
  const isActive = state.activeRun?.runId === runId;
  // changesOf receives `followed`, not `run`, so the very chunk that reveals a gap is already left
  // out of the text. Runs that aren't active are updated too, but don't touch the host agent or
  // the waiting.
  const next: GroupAgentState = {
    ...state,
    ...(isGap && { needsReconcile: true, reconcileReason: 'seq_gap' }),
    ...(isActive && hostAgentId && { activeHostAgentId: hostAgentId, effectiveMode }),
    runs: { ...state.runs, [runId]: { ...followed, ...changesOf(followed, event) } },
    activeRun: isActive && isEnd ? null : state.activeRun,
  };
  return applyFindings(next, event);
}

/** The changes that an event makes to its run. */
function changesOf(run: AgentRun, event: TaskEvent): Partial<AgentRun> {
  const { kind, text = '', progress = null, suggestedReplies = [], reactionSpans = [] } = event;
  const ended = { terminal: true, progress: null, progressText: '' };
  switch (kind) {
    case 'progress':
      // The attempt is changed only if the event carries progress, so one with a text alone
      // doesn't erase the attempt used for later comparisons.
      return {
        status: 'progressing',
        progress,
        progressText: text || genericProgressText(),
        ...(progress && {
          deepAttemptId: progress.deepAttemptId,
          deepAttemptNumber: progress.deepAttemptNumber,
        }),
      };
    case 'chunk':
      // With a piece missing, the text would make no sense. The final event brings the whole reply.
      return { status: 'streaming', streamText: run.hadGap ? run.streamText : run.streamText + text };
    case 'final': {
      // An empty text counts as missing, and the pieces received so far are used. The votes start
      // empty, because they refer to the spans of this reply.
      const finalText = text || run.streamText;
      return { ...ended, status: 'final', finalText, suggestedReplies, reactionSpans, reactionVotes: {} };
    }
    case 'error': {
      // The streamed text isn't among the changes, so what has arrived before the error remains in
      // the run.
      const { errorCode = 'run_failed', terminalReason } = event;
      return { ...ended, status: 'error', errorCode, terminalReason: terminalReason ?? 'failed' };
    }
    default:
      return {};
  }
}

/** The changes that an event makes outside its run: activity, searches, recommendation. */
function applyFindings(state: GroupAgentState, event: TaskEvent): GroupAgentState {
  // The topic defaults to null, so a final event without one clears the topic shown before.
  const { kind, runId, progress, conversationTopic = null } = event;
  if (kind === 'progress' && progress && isActivity(progress)) {
    return { ...state, activityEvents: mergeActivity(state.activityEvents, [{ ...progress, runId }]) };
  }
  if (kind !== 'final' && kind !== 'search_log' && kind !== 'search_result') return state;
  const searchLogs = mergeSearchLogs(state.searchLogs, event.searchLogs);
  // Relies on mergeSearchLogs returning the same list when nothing is added; the state object then
  // stays the same too.
  if (kind !== 'final') return searchLogs === state.searchLogs ? state : { ...state, searchLogs };
  return { ...applyProjection(state, event.projectionResult, runId), searchLogs, conversationTopic };
}

/** Takes over the runs that the service lists as active, except those whose end has arrived here meanwhile. */
export function restoreRuns(state: GroupAgentState, activeRuns: ActiveRun[]): GroupAgentState {
  // A run that has ended here is left out, because the service's list may have been made before
  // that end arrived.
  const open = activeRuns.filter(
    ({ runId, inputKind }) => inputKind === 'user_message' && !state.runs[runId]?.terminal,
  );
  // The first open run in the service's order becomes the one the user waits for. With none, the
  // state stays as it is, including a message still being sent.
  const [own] = open;
  if (!own) return state;
  const runs = { ...state.runs };
  // For an unknown run at number 4 the next expected event is 5, yet its text stays incomplete. At
  // -1 nothing has been sent so far, so there is no gap.
  for (const {
    runId,
    clientMessageId,
    lastSeq,
    status,
    latestProgress: progress,
    executionBinding,
  } of open) {
    // An unknown run began before this app listened, so the first pieces of its reply are missing.
    const known = runs[runId] ?? { ...newRun(runId, clientMessageId), lastSeq, hadGap: lastSeq >= 0 };
    // Status and progress come from the service, but number and text of a known run stay local, so
    // events not yet received here can still be applied.
    runs[runId] = {
      ...known,
      status: progress ? 'progressing' : status,
      progress,
      progressText: progress?.text ?? genericProgressText(),
      deepAttemptId: progress?.deepAttemptId ?? null,
      deepAttemptNumber: progress?.deepAttemptNumber ?? null,
      executionBinding,
    };
  }
  const { runId, clientMessageId, status } = own;
  return { ...state, runs, activeRun: { runId, clientMessageId, status } };
}

/**
 * The terminal flag alone isn't enough: with a status outside this list, isEnded returns false and
 * the run isn't taken as ended.
 */
const ENDINGS = ['completed', 'failed_start', 'errored', 'timed_out'];

/** Whether the record says without doubt that the run has ended. */
export const isEnded = ({ terminal, status }: RunStatusRecord): boolean =>
  terminal === true && ENDINGS.includes(status);

type Ending = Pick<RunStatusRecord, 'run_id' | 'status' | 'last_seq' | 'error_code' | 'message'>;

/**
 * Stands in for a record when there is none. The number -1 can't lower the known one, because
 * endRun takes the greater of the two.
 */
export const lostRun = (runId: string): Ending => ({
  run_id: runId,
  status: 'errored',
  last_seq: -1,
  error_code: 'run_failed',
});

/** Ends a run whose last event got lost. */
export function endRun(state: GroupAgentState, record: Ending): GroupAgentState {
  const { run_id: runId, status, last_seq: lastSeq, message } = record;
  const known = state.runs[runId];
  if (!known) return state;
  // An empty code falls back to the status, so a run with status `timed_out` and no code gets
  // `timed_out` as its error.
  const errorCode = status === 'completed' ? undefined : record.error_code || status;
  // Clearing the fingerprint makes a late end count as already included instead of as a conflict.
  // With 7 known here and -1 in the record, lastSeq stays 7.
  const run: AgentRun = {
    ...known,
    terminal: true,
    lastSeq: Math.max(lastSeq, known.lastSeq),
    lastFingerprint: null,
    progress: null,
    progressText: '',
    ...(errorCode
      ? { status: 'error', errorCode, terminalReason: status === 'timed_out' ? 'timed_out' : 'failed' }
      : { status: 'final', finalText: sanitizeDisplayText(message?.text) || known.finalText }),
  };
  // Ends the waiting only if it was for this run; a newer message keeps its own.
  const activeRun = state.activeRun?.runId === runId ? null : state.activeRun;
  return { ...state, activeRun, runs: { ...state.runs, [runId]: run } };
}
