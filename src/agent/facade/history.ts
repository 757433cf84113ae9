/*
 * Fetches the agent's conversation and writes it into the shared core state. `refresh` reads an
 * admin bucket or a space itself and hands over to `loadModeHistory` when execution modes are
 * supported and the admin view is off. Both raise `core.historySequence` before asking, so an
 * older answer that arrives late is dropped. A read by mode also holds a pending entry in
 * `core.modes`, passes the answer through RESTORE, and then settles runs whose end was missed. The
 * outcome decides whether the retry timer is set or cleared.
 */
import type { AgentConversation, ExecutionMode, RunStatusRecord } from '../../store/records/groupAgent';
import { normalizeConversation } from '../conversation';
import { bindsRunOf, validateExecutionBinding } from '../executionModes';
import { createInitialGroupAgentState } from '../reducer';
import { endRun, isEnded, lostRun, restoreRuns } from '../runs';
import { adaptSearchLogs } from '../searchLogs';
import type { ConversationHistory, FacadeResult, GroupAgentFacade, GroupAgentState } from '../types';
import { type Core, historySlice, refusal, type VisitEntry } from './core';

/**
 * In milliseconds. Serves both as the wait before a reconcile and as the first pause between
 * retries.
 */
const DEBOUNCE = 500;
const LONGEST_PAUSE = 10_000;

/** The capability of a member who has lost the right to use the group agent. */
const CAFE_ONLY = {
  supported: true,
  contract_version: 1,
  request_schema_version: 3,
  queue_schema_version: 3,
  binding_schema_version: 1,
  default_mode: 'cafe_host',
  allowed_modes: ['cafe_host'],
};

/** The parameters that tell the service which conversation is meant. */
export function historyQueryScope(core: Core, admin = core.state.debug.adminMode) {
  // The admin bucket takes precedence, so an admin read names no mode even where modes are
  // supported.
  if (admin) return { bucket: 'admin' as const };
  if (core.isSupported) return { executionMode: core.modes.mode };
  return core.state.capability.venueEntry?.supported ? { spaceId: core.state.spaceId } : {};
}

export interface History {
  refresh: GroupAgentFacade['refresh'];
  /** Reads the conversation of a mode; with `switching` that mode is shown from then on. */
  loadModeHistory(reason: string, mode?: ExecutionMode, switching?: boolean): Promise<FacadeResult>;
  /** Reads the conversation again in a moment; further calls until then change nothing. */
  scheduleReconcile(reason: string): void;
}

export function history(core: Core): History {
  let failures = 0;

  /** Reads the conversation again after a pause. The text field stays closed until the conversation is up to date. */
  function retryLater(reason: string) {
    // The pause doubles with each failure: 500, 1000, 2000, 4000, 8000 ms. The sixth would be
    // 16000 and is cut to 10000.
    const pause = Math.min(DEBOUNCE * 2 ** failures, LONGEST_PAUSE);
    failures += 1;
    // Goes through `refresh`, so the account and the admin view are checked anew when the timer
    // fires.
    core.timers.retry.set(pause, () => void refresh(reason));
  }

  function endRetries() {
    failures = 0;
    core.timers.retry.clear();
  }

  // Search logs are taken from the raw answer, the rest from its normalised form.
  function receive(data: unknown, value: ConversationHistory, reason: string) {
    core.dispatch({ type: 'HISTORY_RECEIVED', history: value, searchLogs: adaptSearchLogs(data), reason });
  }

  function recover(visit: VisitEntry | undefined, { venueVisit }: ConversationHistory) {
    // Compares the object itself: a visit that was replaced during the request must not receive
    // the old one's result.
    if (!visit || !venueVisit || core.visit !== visit) return;
    core.dispatch({ type: 'VENUE_RECOVERED', visit: venueVisit });
    if (core.state.greeting.terminal) core.timers.venue.clear();
  }

  const refresh: History['refresh'] = async (reason = 'manual', options = {}) => {
    // The account has just been reset, and `bootstrap` loads the history itself once the
    // capability is known.
    if (await core.operations.hasOtherAccount()) return core.operations.bootstrap();
    if (core.destroyed || !core.state.capability.enabled) return refusal('surface_disabled');
    const admin = options.adminMode ?? core.state.debug.adminMode;
    if (!admin && core.isSupported) return loadModeHistory(reason);

    // `resetAccount` and `setAdminMode` raise this number too, which makes a read that is under
    // way stale.
    core.historySequence += 1;
    const sequence = core.historySequence;
    const { spaceId } = core.state;
    const visit = !admin && core.visit?.active ? core.visit : undefined;
    const visitId = core.state.capability.venueEntry?.supported ? visit?.visitId : undefined;
    const answer = await core.api.getConversation({ ...historyQueryScope(core, admin), visitId });
    if (core.destroyed || sequence !== core.historySequence || spaceId !== core.state.spaceId)
      return refusal('stale_history_response');
    const normalised = answer.ok ? normalizeConversation(answer.data) : undefined;
    if (!normalised?.success) {
      const errorCode = normalised?.safeReason ?? answer.errorCode;
      // A failed request for a bucket that is no longer shown must not mark the shown one as
      // failed.
      if (!normalised && admin !== core.state.debug.adminMode) return refusal('stale_debug_bucket');
      // With `preserveOnFailure` the state is left as it is, and a retry is set only if the
      // conversation still needs reconciling.
      if (!options.preserveOnFailure) core.dispatch({ type: 'HISTORY_FAILED', errorCode });
      else if (core.state.needsReconcile) retryLater(reason);
      return normalised ? refusal(errorCode, { status: answer.status, retryable: false }) : answer;
    }
    const { value } = normalised;
    if (admin !== core.state.debug.adminMode) return refusal('stale_debug_bucket');
    // An empty id accepts whichever conversation comes; a known one must match, or messages of two
    // conversations could mix.
    if (core.state.conversationId && core.state.conversationId !== value.conversationId)
      return refusal('conversation_binding_mismatch');
    if (!admin && value.spaceId !== spaceId) return refusal('stale_space');
    receive(answer.data, value, reason);
    recover(visit, value);
    core.operations.flushVenueEntry();
    return { ...answer, data: value };
  };

  const loadModeHistory: History['loadModeHistory'] = async (
    reason,
    mode = core.modes.mode,
    switching = false,
  ) => {
    // One read by mode at a time: while another is pending the call is refused, not queued.
    if (core.destroyed) return refusal('stale_history_response');
    if (core.modes.pending) return refusal('execution_mode_busy');
    const isCurrent = core.fence();
    const oldMode = core.modes.mode;
    const begun = core.applyMode({ type: switching ? 'SWITCH_BEGIN' : 'REST_BEGIN', mode });
    const { pending: fence } = begun;
    // No pending entry means that the mode rules refused the read. A plain read reports this as
    // forbidden, whereas a switch passes on the specific code.
    if (!fence) {
      const refused = begun.errorCode ?? 'execution_mode_busy';
      return refusal(switching ? refused : 'execution_mode_forbidden');
    }
    core.historySequence += 1;
    const sequence = core.historySequence;
    // Evaluated anew after each wait, since the account, the mode or a newer read may have moved
    // on meanwhile.
    const isNewest = () => isCurrent() && sequence === core.historySequence;
    const isAwaited = () => core.modes.pending?.sequence === fence.sequence;
    core.publish();

    const visit = mode === 'cafe_host' && core.visit?.active ? core.visit : undefined;
    const answer = await core.api.getConversation({ executionMode: mode, visitId: visit?.visitId });
    if (!isNewest() || !isAwaited()) return refusal('stale_history_response');

    /** Reports a failed read. A conversation that is on the screen stays. Without one, the screen offers a retry. */
    const fail = (errorCode: string | null) => {
      core.applyMode({ type: 'SWITCH_FAIL', fence, errorCode });
      if (core.state.historyStatus !== 'loaded') core.dispatch({ type: 'HISTORY_FAILED', errorCode });
      else if (core.state.needsReconcile) retryLater(reason);
      core.publish();
    };
    if (!answer.ok) {
      fail(answer.errorCode);
      const isForbidden = answer.status === 403 || answer.errorCode === 'execution_mode_forbidden';
      // Comes after `fail`, because the reload inside is refused while a mode is pending. The
      // caller still gets the original answer.
      if (isForbidden) await withdrawGroupAgent(oldMode === 'group_agent');
      return answer;
    }
    const data = answer.data as AgentConversation;
    const normalised = normalizeConversation(data);
    if (!normalised.success) {
      fail(normalised.safeReason);
      return refusal(normalised.safeReason);
    }
    const binding = data.execution_binding;
    // The first valid binding supplies the user id, and later ones don't replace it. Set before
    // RESTORE, so that step already works with the id.
    if (!core.modes.userId && validateExecutionBinding(binding, true))
      core.modes = { ...core.modes, userId: binding.user_id };
    core.applyMode({ type: 'RESTORE', response: data, fence });
    // RESTORE reports a refusal through `errorCode`. Nothing of the answer has reached the
    // conversation yet, so what is shown can stay.
    if (core.modes.errorCode) {
      fail(core.modes.errorCode);
      return refusal(core.modes.errorCode);
    }

    const { value } = normalised;
    // Must precede `receive`: `showMode` caches the old conversation from `core.state`, which the
    // new one is about to overwrite.
    if (switching) showMode(oldMode, mode);
    core.operations.applyChatAccessRecord(data.chat_access);
    receive(data, value, reason);
    continueRuns(value);
    const isAnswering = value.activeRuns.some(({ inputKind }) => inputKind === 'user_message');
    // If the service still lists a run for a user message, its answer is yet to come and nothing
    // is asked about a lost run.
    const isSettled = isAnswering || (await settleLostRun());
    // `settleLostRun` may have waited for the service, so the check is repeated before the retry
    // timer is touched.
    if (!isNewest() || core.modes.mode !== mode) return refusal('stale_history_response');
    if (isSettled) endRetries();
    else retryLater(reason);
    recover(visit, value);
    core.publish();
    core.operations.scheduleRunPoll();
    if (!switching) core.operations.flushVenueEntry();
    return { ...answer, data: value };
  };

  async function withdrawGroupAgent(wasShown: boolean) {
    core.applyMode({ type: 'CAPABILITY', enabled: true, raw: CAFE_ONLY });
    // Otherwise a later switch could bring the withdrawn conversation back from the cache.
    delete core.modeCache.group_agent;
    if (!wasShown) return core.publish();
    // Clears the screen first, so the withdrawn conversation isn't visible while the other one
    // loads.
    core.operations.showBlank();
    await loadModeHistory('permission_revoked', 'cafe_host');
  }

  /** Keeps the old mode's conversation for later and shows what is known of the new mode's. */
  function showMode(oldMode: GroupAgentState['executionMode'], mode: GroupAgentState['executionMode']) {
    const { activeRun, greeting, capability, connection, debug, chatAccess } = core.state;
    core.modeCache[oldMode] = { ...historySlice(core.state), activeRun, greeting };
    // Later spreads win: the cached conversation covers the initial state, and the current
    // capability, connection, debug and chat access cover the cache.
    core.replace({
      ...createInitialGroupAgentState(),
      ...core.modeCache[mode],
      capability,
      connection,
      debug,
      chatAccess,
      conversationId: null,
    });
  }

  function continueRuns({ activeRuns }: ConversationHistory) {
    // The end of a run may have arrived while the conversation was being fetched.
    for (const { runId, lastSeq, executionBinding } of activeRuns) {
      const known = core.state.runs[runId];
      if (!known?.terminal) continue;
      // Stands in for the end that was already seen. Its number must exceed both known ones: with
      // 7 from the service and 9 here, it is 10.
      const event = { kind: 'task_final', seq: Math.max(lastSeq, known.lastSeq) + 1 };
      core.applyMode({ type: 'BOUND_EVENT', event: { ...event, execution_binding: executionBinding } });
    }
    core.replace(restoreRuns(core.state, activeRuns));
  }

  /**
   * The service's conversation no longer lists the member's run as running, but the event that ends it hasn't come:
   * asks how it ended. Returns false if that is still unknown.
   */
  async function settleLostRun(): Promise<boolean> {
    const runId = core.state.activeRun?.runId;
    if (!runId) return true;
    const isCurrent = core.fence();
    const { session } = core;
    const answer = await core.api.getRun(runId);
    // The run has ended or been replaced while waiting, so there is nothing left to settle.
    if (!isCurrent() || core.state.activeRun?.runId !== runId) return true;
    const record = answer.data as RunStatusRecord;
    // The record must name this run and be bound to this session before it may end the run.
    const isOwn =
      answer.ok && record?.run_id === runId && bindsRunOf(record.execution_binding, session, runId);
    if (isOwn && isEnded(record)) core.replace(endRun(core.state, record));
    // The service has forgotten the run, so no answer will come.
    else if (answer.status === 404) core.replace(endRun(core.state, lostRun(runId)));
    // Shows the run's error if it has one; otherwise the banner stays.
    core.replace({ ...core.state, banner: core.state.runs[runId]?.errorCode ?? core.state.banner });
    return core.state.activeRun === null;
  }

  return {
    refresh,
    loadModeHistory,
    scheduleReconcile(reason) {
      const { reconcile } = core.timers;
      // The first call fixes both the time and the reason; those that follow before the timer
      // fires are dropped.
      if (core.destroyed || reconcile.isSet()) return;
      reconcile.set(DEBOUNCE, () => void core.operations.refresh(reason));
    },
  };
}
