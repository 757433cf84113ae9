/*
 * Carries out choices about how the conversation is shown and used: reactions, admin view,
 * execution mode, self-tests and legacy history. Requests are first checked against what is busy,
 * and several answers are checked again after the wait, because the account or conversation may
 * have changed. The admin switch swaps conversations through `core.buckets` and rolls back on
 * failure. The mode switch leaves loading and caching to `loadModeHistory` and stores the choice
 * only once that has succeeded.
 */
import { EXECUTION_MODES } from '../../store/records/groupAgent';
import { isCardBusy } from '../cards';
import { isScore, isSpanId } from '../reactions';
import type { GroupAgentFacade } from '../types';
import { isOneOf, isRecord } from '../values';
import { type Core, historySlice, refusal } from './core';

export type Modes = Pick<
  GroupAgentFacade,
  | 'setMessageReaction'
  | 'setAdminMode'
  | 'setExecutionMode'
  | 'setSelfTestActive'
  | 'loadLegacyHistory'
  | 'clearSearchLogs'
  | 'listReferralSelfTestScenarios'
  | 'createReferralSelfTest'
  | 'getReferralSelfTestStatus'
  | 'deleteReferralSelfTest'
>;

/**
 * Accepts 1 to 160 letters, digits, underscores or hyphens. An empty id, or one with a slash or
 * space, is refused without a request.
 */
const isSelfTestId = (value: unknown) => typeof value === 'string' && /^[a-zA-Z0-9_-]{1,160}$/.test(value);

export function modes(core: Core): Modes {
  const setMessageReaction: Modes['setMessageReaction'] = async (runId, spanId, score) => {
    const isCafe = () => core.modes.mode === 'cafe_host';
    // A null score is let through beside the valid ones.
    if (!isCafe() || !isSpanId(spanId) || !(score === null || isScore(score)))
      return refusal('invalid_reaction');
    const isCurrent = core.fence();
    const { episodeId, conversationId } = core.state;
    const answer = await core.api.setMessageReaction(runId, spanId, score);
    // The reaction belongs to a message of the conversation it was given in, so it isn't saved
    // into another one.
    const isSame = episodeId === core.state.episodeId && conversationId === core.state.conversationId;
    if (!isCurrent() || !isSame || !isCafe()) return refusal('stale_reaction_response');
    if (!answer.ok) return answer;
    core.dispatch({ type: 'REACTION_SAVED', runId, spanId, score });
    return { ok: true };
  };

  const setAdminMode: Modes['setAdminMode'] = async (value) => {
    const on = value === true;
    const { debug, activeRun } = core.state;
    const isBusy = core.modes.mode !== 'cafe_host' || core.view.busy || core.selfTest;
    // Being busy in this sense blocks the switch only where execution modes are supported; a
    // running answer blocks it in either case, further down.
    if (core.isSupported && isBusy) return refusal('execution_mode_busy');
    if (debug.switching) return refusal('debug_switch_in_progress');
    if (debug.adminMode === on) return { ok: true, unchanged: true };
    if (activeRun) return refusal('run_in_progress');

    core.operations.leaveVenue();
    // Makes a `refresh` under way stale, so its answer can't land in the other view.
    core.historySequence += 1;
    const left = historySlice(core.state);
    // Entering the admin view stores the current conversation under `global` and shows what
    // `admin` held; leaving does the reverse. `left` is also what a rollback restores.
    core.buckets[on ? 'global' : 'admin'] = left;
    const cached = core.buckets[on ? 'admin' : 'global'];
    core.dispatch({ type: 'DEBUG_MODE_SWITCH_STARTED', adminMode: on, cached });
    const result = await core.operations.refresh('debug_mode_switch', { adminMode: on });
    // Rolls back only if this switch still determines the view. If the bucket has changed since,
    // restoring `left` would overwrite a newer choice.
    if (!result.ok && result.errorCode !== 'stale_debug_bucket' && core.state.debug.adminMode === on) {
      const errorCode = result.errorCode ?? null;
      core.dispatch({ type: 'DEBUG_MODE_SWITCH_ROLLED_BACK', adminMode: !on, cached: left, errorCode });
    }
    // The switch has ended the visit. Without this, its greeting would never come.
    if (core.visit && !core.state.debug.adminMode) {
      const { visitId, spaceId, timezone, modeOverride } = core.visit;
      core.operations.enterVenue({ visitId, spaceId, timezone, modeOverride });
    }
    if (result.ok && !on) void core.operations.refreshChatAccess('admin_exit');
    return result;
  };

  const setExecutionMode: Modes['setExecutionMode'] = async (mode) => {
    // Checked first, so a choice made for the previous account isn't applied to the new one.
    const other = await core.operations.refuseOther();
    if (other) return other;
    const { activeRun, debug, actionsByCandidate } = core.state;
    const isCardOpen = Object.values(actionsByCandidate).some(isCardBusy);
    // Each of these is tied to the conversation on the screen, which a switch would replace while
    // it is still in use.
    if (activeRun || core.selfTest || debug.adminMode || isCardOpen || core.operations.greetingInFlight())
      return refusal('execution_mode_busy');
    if (mode === core.modes.mode) return { ok: true, unchanged: true };
    // The type doesn't protect at run time, so an unknown mode is turned away here.
    if (!isOneOf(mode, EXECUTION_MODES)) return refusal('execution_mode_forbidden');
    const isCurrent = core.fence();
    const result = await core.operations.loadModeHistory('execution_mode_switch', mode, true);
    // A failed or outdated switch leaves the preference as it was. Saving isn't awaited, and if it
    // fails the switch still stands and a warning is logged.
    if (result.ok && isCurrent()) {
      core.preferredMode = mode;
      core.preferences.save(core.modes.userId, mode).catch(console.warn);
    }
    return result;
  };

  return {
    setMessageReaction,
    setAdminMode,
    setExecutionMode,

    setSelfTestActive(on) {
      const isBusy = core.isSupported && (core.view.busy || core.state.debug.adminMode);
      // Only switching on can be refused; switching off succeeds even while busy. Any value but
      // `true` counts as off.
      if (on === true && isBusy) return refusal('execution_mode_busy');
      core.selfTest = on === true;
      core.publish();
      return { ok: true };
    },

    async loadLegacyHistory() {
      const other = await core.operations.refuseOther();
      if (other) return other;
      const isCurrent = core.fence();
      const answer = await core.api.getConversation({ historyScope: 'legacy' });
      if (!isCurrent()) return refusal('stale_history_response');
      if (!answer.ok) return answer;
      const { data } = answer;
      // Accepts only an answer that declares itself legacy and read-only and carries no actions.
      // It is returned to the caller without entering the core state, so the current conversation
      // stays.
      const isLegacy =
        isRecord(data) &&
        data.history_scope === 'legacy' &&
        data.read_only === true &&
        Array.isArray(data.actions) &&
        data.actions.length === 0 &&
        Array.isArray(data.messages);
      return isLegacy ? answer : refusal('schema_invalid');
    },

    clearSearchLogs: () => core.dispatch({ type: 'SEARCH_LOGS_CLEARED' }),

    listReferralSelfTestScenarios: () => core.api.listReferralSelfTestScenarios(),
    createReferralSelfTest: async (id) =>
      isSelfTestId(id) ? core.api.createReferralSelfTest(id) : refusal('invalid_scenario_id'),
    getReferralSelfTestStatus: async (id) =>
      isSelfTestId(id) ? core.api.getReferralSelfTestStatus(id) : refusal('invalid_self_test_run_id'),
    deleteReferralSelfTest: async (id) =>
      isSelfTestId(id) ? core.api.deleteReferralSelfTest(id) : refusal('invalid_self_test_run_id'),
  };
}
