/*
 * Reads the member's cups from the service and carries out the two orders around them, starting a
 * drink and confirming a pending search. Results are dispatched to the shared state, and
 * `core.state.chatAccess` then decides what the next call may do. An order first passes its
 * checks, is then recorded as pending and is sent by `submit`; while it is open, a new order is
 * refused and a retry sends the same one again. Answers that arrive after `core.generation` has
 * changed are dropped. Records that come with events are taken over too, and unreadable or
 * conflicting ones lead to a fresh read.
 */
import { chatAccessView, mapAppearanceToDrinkKey, usablePendingSearch } from '../chatAccess';
import { adaptChatAccess, adaptStartDrinkSessionSuccess } from '../chatAccessRecord';
import type { ChatAccessOperation, FacadeResult, GroupAgentApiResult, GroupAgentFacade } from '../types';
import { isRecord } from '../values';
import { type Core, refusal } from './core';
import { idFactory } from './ids';

const DEBOUNCE = 500;

type Screen = Pick<GroupAgentFacade, 'startChatSession' | 'confirmPendingSearch' | 'retryStartChatSession'>;

export interface Drinks extends Screen {
  refreshChatAccess: GroupAgentFacade['refreshChatAccess'];
  /** Takes over the member's cups from an event or a conversation. */
  applyChatAccessRecord(record: unknown): void;
  /** Asks for the cups in a moment; further calls until then change nothing. */
  scheduleChatAccessRefresh(reason: string): void;
}

const isUnavailable = ({ status, errorCode }: GroupAgentApiResult) =>
  status === 404 || errorCode === 'not_available';

/** Reads a definite refusal of the service, with its reason and the member's cups; undefined for other failures. */
function refusalOf(answer: GroupAgentApiResult) {
  if (!isRecord(answer.data) || !isRecord(answer.data.error)) return;
  const { code, retryable, action } = answer.data.error;
  const access = adaptChatAccess(answer.data.chat_access);
  // `retryable` must be exactly `false`: an error without the flag isn't a definite refusal. The
  // cups must be readable as well, because the caller passes them on as the new snapshot.
  if (typeof code !== 'string' || retryable !== false || !access.success) return;
  return {
    snapshot: access.value,
    errorCode: code,
    action: typeof action === 'string' ? action : null,
  };
}

export function drinks(core: Core): Drinks {
  // The number of the latest read. If reads 1 and 2 overlap, the answer to 1 is dropped even when
  // it comes last, since its `own` is 1 and `newest` is 2.
  let newest = 0;

  const refreshChatAccess: Drinks['refreshChatAccess'] = async (reason = 'manual') => {
    if (core.destroyed || core.state.debug.adminMode) return refusal('not_available');
    const isCurrent = core.fence();
    newest += 1;
    const own = newest;
    core.dispatch({ type: 'CHAT_ACCESS_LOADING', reason });
    const answer = await core.api.getChatAccess();
    if (!isCurrent() || own !== newest) return refusal('stale_chat_access_response');
    if (!answer.ok) {
      if (isUnavailable(answer)) core.dispatch({ type: 'CHAT_ACCESS_UNAVAILABLE' });
      else core.dispatch({ type: 'CHAT_ACCESS_FAILED', errorCode: answer.errorCode });
      return answer;
    }
    const access = adaptChatAccess(answer.data);
    if (!access.success) {
      core.dispatch({ type: 'CHAT_ACCESS_FAILED', errorCode: access.safeReason });
      return refusal(access.safeReason, { status: answer.status, retryable: false });
    }
    // `refreshRequested` isn't looked at here, unlike in `applyChatAccessRecord`. A record that
    // still conflicts after a read therefore doesn't start an endless chain of reads.
    core.dispatch({ type: 'CHAT_ACCESS_RECEIVED', snapshot: access.value, receivedAtMs: Date.now() });
    return { ...answer, data: access.value };
  };

  function applyChatAccessRecord(record: unknown) {
    if (!isRecord(record)) return;
    const access = adaptChatAccess(record);
    if (!access.success) return scheduleChatAccessRefresh('invalid_projection');
    core.dispatch({ type: 'CHAT_ACCESS_RECEIVED', snapshot: access.value, receivedAtMs: Date.now() });
    if (core.state.chatAccess.refreshRequested) scheduleChatAccessRefresh('revision_conflict');
  }

  function scheduleChatAccessRefresh(reason: string) {
    const { access } = core.timers;
    // A timer that is set isn't moved, so a stream of events can't put the read off. Calls at 0
    // and 300 ms give one read at 500 ms, with the reason of the first.
    if (core.destroyed || access.isSet()) return;
    access.set(DEBOUNCE, () => void refreshChatAccess(reason));
  }

  const startChatSession: Drinks['startChatSession'] = async ({
    appearanceKey,
    replaceActive = false,
    includePendingSearch = false,
  }) => {
    // `refusalNow` has to run after the wait. From there to the dispatch in `submit` nothing else
    // is awaited, so the second of two simultaneous calls already finds the order of the first.
    const blocked = (await core.operations.refuseOther()) ?? refusalNow('start_in_progress');
    if (blocked) return blocked;
    const drinkKey = mapAppearanceToDrinkKey(appearanceKey);
    if (!drinkKey) return refusal('invalid_drink');
    const view = chatAccessView(core.state.chatAccess);
    if (view.active && !replaceActive)
      return refusal('active_session_confirmation_required', { action: 'confirm_replace' });
    // A search that is no longer usable doesn't stop the drink: the order then goes out with a
    // null reference.
    const search = includePendingSearch ? usablePendingSearch(view) : undefined;
    return submit({
      kind: 'drink',
      appearanceKey,
      drinkKey,
      idempotencyKey: idFactory(),
      replaceActive: replaceActive === true,
      pendingSearchRef: search?.ref ?? null,
    });
  };

  const confirmPendingSearch: Drinks['confirmPendingSearch'] = async () => {
    const blocked = (await core.operations.refuseOther()) ?? refusalNow('confirmation_in_progress');
    if (blocked) return blocked;
    const view = chatAccessView(core.state.chatAccess);
    if (!view.active) return refusal('chat_session_required', { action: 'start_chat_session' });
    const search = usablePendingSearch(view);
    if (!search) return refusal('pending_search_unavailable');
    return submit({
      kind: 'search_confirmation',
      idempotencyKey: idFactory(),
      pendingSearchRef: search.ref,
    });
  };

  /** The refusal while another order is open. The order must follow at once, or two calls would both get through. */
  function refusalNow(busyCode: string): FacadeResult | undefined {
    if (core.destroyed) return refusal('not_available');
    return core.state.chatAccess.pendingOperation ? refusal(busyCode) : undefined;
  }

  function request(operation: ChatAccessOperation) {
    const { idempotencyKey: idempotency_key, pendingSearchRef: pending_search_ref } = operation;
    if (operation.kind === 'search_confirmation')
      return core.api.confirmPendingSearch({
        pending_search_ref: operation.pendingSearchRef,
        idempotency_key,
      });
    const { drinkKey: drink_key, replaceActive: replace_active } = operation;
    return core.api.startDrinkSession({ drink_key, idempotency_key, replace_active, pending_search_ref });
  }

  /** Sends an order. Without a clear answer of the service it stays open, and can be sent again unchanged. */
  async function submit(operation: ChatAccessOperation): Promise<FacadeResult> {
    const name = operation.kind === 'drink' ? 'start' : 'confirmation';
    const isCurrent = core.fence();
    core.dispatch({ type: 'CHAT_ACCESS_START_BEGIN', operation });
    const answer = await request(operation);
    // Nothing is dispatched for a late answer, as the state may belong to another member by now.
    if (!isCurrent()) return refusal(`stale_${name}_response`);
    const receivedAtMs = Date.now();
    if (answer.ok) {
      const change = adaptStartDrinkSessionSuccess(answer.data);
      // An unreadable success doesn't tell what became of the order. It is handled like a lost
      // answer, and a read of the cups is scheduled.
      if (!change.success) {
        core.dispatch({ type: 'CHAT_ACCESS_START_NETWORK_FAILED', errorCode: change.safeReason });
        scheduleChatAccessRefresh(`invalid_${name}_response`);
        return refusal(change.safeReason, { retryable: true });
      }
      const { chatAccess: snapshot, pendingSearchOutcome: outcome } = change.value;
      core.dispatch({ type: 'CHAT_ACCESS_START_SUCCEEDED', snapshot, outcome, receivedAtMs });
      return { ...answer, data: change.value };
    }
    const refused = refusalOf(answer);
    if (refused) {
      core.dispatch({ type: 'CHAT_ACCESS_START_BUSINESS_FAILED', ...refused, receivedAtMs });
      return { ...answer, errorCode: refused.errorCode, action: refused.action };
    }
    const { errorCode } = answer;
    // The order of the checks matters: a 404 that is marked as retryable still counts as a lost
    // answer, not as a missing feature.
    if (answer.retryable) core.dispatch({ type: 'CHAT_ACCESS_START_NETWORK_FAILED', errorCode });
    else if (isUnavailable(answer)) core.dispatch({ type: 'CHAT_ACCESS_UNAVAILABLE' });
    else core.dispatch({ type: 'CHAT_ACCESS_START_FAILED', errorCode: errorCode || `${name}_failed` });
    return answer;
  }

  const retryStartChatSession: Drinks['retryStartChatSession'] = async () => {
    const { pendingOperation, action } = core.state.chatAccess;
    // A pending operation alone isn't enough, as it also exists while the first request is
    // running. The stored order keeps its idempotency key, so the service can recognise the
    // repetition.
    if (!pendingOperation || action !== 'retry_start') return refusal('no_retryable_start');
    return submit(pendingOperation);
  };

  return {
    refreshChatAccess,
    startChatSession,
    confirmPendingSearch,
    retryStartChatSession,
    applyChatAccessRecord,
    scheduleChatAccessRefresh,
  };
}
