/*
 * Starts, resets and ends the conversation, and follows the connection and the signed-in account.
 * `bootstrap` checks the account, starts listening, asks for the capability and, if the agent is
 * enabled, opens the connection and loads chat access and history. Other operations ask
 * `hasOtherAccount` or `refuseOther` before they act, so a change of account is noticed on the
 * next request. The last seen identity lives in this closure, while the rest is kept in the core.
 */
import { events } from '../../platform/events';
import { adaptCapability } from '../capability';
import { adaptWebSocketState } from '../events';
import { createInitialGroupAgentState, isReadyToSend } from '../reducer';
import type { FacadeResult, GroupAgentFacade } from '../types';
import { isRecord } from '../values';
import { type Core, refusal } from './core';

type Screen = Pick<GroupAgentFacade, 'subscribe' | 'getState' | 'isReady' | 'resetAccount' | 'destroy'>;

export interface Life extends Screen {
  bootstrap: GroupAgentFacade['bootstrap'];
  /** Whether another member has signed in since the last call. If so, everything starts afresh. */
  hasOtherAccount(): Promise<boolean>;
  /** The refusal for a request that was made before somebody else signed in. */
  refuseOther(): Promise<FacadeResult | undefined>;
  /** Forgets the conversation on the screen, but not what the service allows and the connection. */
  showBlank(): void;
}

/** Start and end of the conversation, its connection, and the signed-in member. */
export function life(core: Core): Life {
  // Undefined until the first check, which therefore never counts as a change of account.
  let identity: string | undefined;
  let ends: (() => void)[] = [];

  function onWebSocketState(payload: unknown) {
    const connection = adaptWebSocketState(payload);
    if (!connection.success) return;
    // Read before the dispatch, which replaces the connection. Only a step from not ready to ready
    // counts as coming back.
    const wasReady = core.state.connection.transportReady;
    core.dispatch({ type: 'CONNECTION_RECEIVED', connection: connection.value });
    const { historyStatus, capability, greeting } = core.state;
    const isBack = !wasReady && connection.value.transportReady;
    if (isBack && historyStatus === 'loaded' && capability.enabled) {
      // Events of the time without a connection are lost.
      core.operations.scheduleReconcile('transport_reconnected');
      core.operations.scheduleChatAccessRefresh('transport_reconnected');
      if (core.visit?.sent && !greeting.terminal) core.operations.recoverVenue();
    }
    core.operations.flushVenueEntry();
  }

  function listen() {
    // `bootstrap` may run many times; a filled list shows that the listeners are already in place,
    // so events aren't handled twice.
    if (ends.length || core.destroyed) return;
    ends = [
      events.on('DidReceiveGroupAgentMessage', (payload) => core.operations.onAgentMessage(payload)),
      events.on('DidReceiveWebSocketState', onWebSocketState),
    ];
  }

  function showBlank() {
    const { capability, connection } = core.state;
    core.replace({ ...createInitialGroupAgentState(), capability, connection });
    core.publish();
  }

  function resetAccount(userId = '') {
    // Raising the history number makes `refresh` drop an answer that was requested for the
    // previous account.
    core.generation += 1;
    core.historySequence += 1;
    // Has to come before `core.visit` is cleared, while there is still a visit to leave.
    core.operations.leaveVenue();
    core.visit = undefined;
    core.visits.clear();
    core.modeCache = {};
    core.buckets = {};
    const { accept, reconcile, retry, poll } = core.timers;
    for (const timer of [accept, reconcile, retry, poll]) timer.clear();
    core.selfTest = false;
    core.preferredMode = 'cafe_host';
    core.applyMode({ type: 'RESET_ACCOUNT', userId });
    const { connection } = core.state;
    // Unlike `showBlank`, this drops the capability too, since it belonged to the previous
    // account. The connection is kept.
    core.replace({ ...createInitialGroupAgentState(), connection });
    core.publish();
  }

  async function hasOtherAccount() {
    const current = await core.api.getAccountIdentity();
    const isOther = identity !== undefined && identity !== current;
    // Stored before the reset, so a change is reported once: the next call compares with the new
    // identity and returns false.
    identity = current;
    if (isOther) resetAccount();
    return isOther;
  }

  async function refuseOther() {
    if (!(await hasOtherAccount())) return;
    // Not awaited: the caller gets its refusal at once while the new start goes on.
    void bootstrap();
    return refusal('account_changed');
  }

  async function bootstrap(): Promise<FacadeResult> {
    await hasOtherAccount();
    if (core.destroyed) return refusal('stale_capability_response');
    const isCurrent = core.fence();
    core.preferredMode = 'cafe_host';
    listen();
    core.dispatch({ type: 'BOOTSTRAP_STARTED' });
    const answer = await core.api.getCapabilities();
    if (!isCurrent()) return refusal('stale_capability_response');
    const { status } = answer;
    const capability = answer.ok ? adaptCapability(answer.data) : undefined;
    if (!capability?.success) {
      const errorCode = capability?.safeReason ?? answer.errorCode;
      core.dispatch({ type: 'CAPABILITY_FAILED', errorCode });
      return capability ? refusal(errorCode, { status, retryable: false }) : answer;
    }
    const { enabled, venueEntry } = capability.value;
    // Support and mode are noted before CAPABILITY is applied, to tell below whether it changed
    // them.
    const wasSupported = core.isSupported;
    const { mode } = core.modes;
    const raw = isRecord(answer.data) ? answer.data.execution_modes : undefined;
    core.applyMode({ type: 'CAPABILITY', raw, enabled });
    core.dispatch({ type: 'CAPABILITY_RECEIVED', capability: capability.value });
    if (core.modes.mode !== mode || (wasSupported && !core.isSupported)) {
      // While modes are supported, only the `cafe_host` conversation is kept in the cache; without
      // support nothing is.
      core.modeCache = core.isSupported ? { cafe_host: core.modeCache.cafe_host } : {};
      showBlank();
    }
    if (core.visit && !(enabled && venueEntry?.enabled)) core.dispatch({ type: 'VENUE_UNAVAILABLE' });
    if (!enabled) return answer;
    core.socket.ensureConnection(() => {});
    // Starts alongside the history and is awaited after it, so neither delays the other's request.
    const access = core.operations.refreshChatAccess('bootstrap');
    const result = await core.operations.refresh('bootstrap');
    await access;
    return result;
  }

  return {
    bootstrap,
    hasOtherAccount,
    refuseOther,
    resetAccount,
    showBlank,
    subscribe: core.subscribe,
    getState: () => core.state,
    // The state alone decides unless `core.isLive` holds; then the view has to allow sending as
    // well.
    isReady: () => isReadyToSend(core.state) && (!core.isLive || core.view.canSend),
    destroy() {
      core.destroy();
      for (const end of ends) end();
      ends = [];
    },
  };
}
