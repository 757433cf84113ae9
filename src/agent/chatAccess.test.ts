/*
 * Follows a chat access record from the service's JSON through the adapter into the state and the
 * view. The fixtures are altered one path at a time, so a refusal points to a single field. Times
 * are passed in instead of read from the clock. The cup in the fixture starts at 09:00, is empty
 * at 09:30 and its session ends at 09:35.
 */
import { changed, chatAccess, cupAccess } from '../../test/agent';
import {
  chatAccessView,
  createInitialChatAccessState,
  mergeChatAccessProjection,
  reduceChatAccess,
} from './chatAccess';
import { adaptChatAccess, adaptStartDrinkSessionSuccess } from './chatAccessRecord';
import type { ChatAccess, ChatAccessState } from './types';

/**
 * Equals the server time of the cup record, so the clock offset is zero and the view tests can
 * simply add minutes.
 */
const RECEIVED = Date.parse('2026-03-01T09:10:00Z');

/**
 * Throws the refusal's reason, so a fixture that no longer passes the adapter shows which part is
 * at fault.
 */
const adapted = (record: unknown): ChatAccess => {
  const result = adaptChatAccess(record);
  if (!result.success) throw new Error(result.safeReason);
  return result.value;
};

// `communitySearch` and `platformHelp` are not fields of the record; the adapter adds them, the
// first one by the mode.
test('a member with and without a cup', () => {
  expect(adapted(chatAccess())).toMatchObject({
    mode: 'ordinary',
    actions: { nextDrinkSource: 'complimentary' },
    capabilities: { ordinaryChat: true, communitySearch: false, platformHelp: true },
  });
  expect(adapted(cupAccess())).toMatchObject({
    session: { drinkKey: 'coffee', cupEmptyAt: '2026-03-01T09:30:00Z' },
    capabilities: { communitySearch: true },
    pendingSearch: { ref: 'psr_12345678', singleUse: true },
  });
});

// Each row holds a path, its new value and the part named in the refusal, where an empty part
// means the head of the record. Some rows miss a limit by one second: a start at 09:00:01 leaves a
// cup of 29:59 instead of 30 minutes, and an end at 09:35:01 makes the lingering last 5:01. Others
// hit an excluded limit, such as a membership that expires exactly at the server time.
test.each<[string, unknown, string]>([
  ['version', 1, ''],
  ['revision', 1.5, ''],
  ['timezone', 'Asia/Tokyo', ''],
  ['server_time', '2026-03-01 09:10:00', ''],
  ['extra', true, ''],
  ['membership.plan', null, 'membership'],
  ['membership.expires_at', '2026-03-01T09:10:00Z', 'membership'],
  ['daily.complimentary_remaining', 1, 'daily'],
  ['daily.vip_limit', 3, 'daily'],
  ['daily.vip_used', 5, 'daily'],
  ['session.extra', null, 'session'],
  ['session.source', 'gift', 'session'],
  ['session.membership_plan', null, 'session'],
  ['session.phase', 'lingering', 'session'],
  ['session.started_at', '2026-03-01T09:00:01Z', 'session'],
  ['session.expires_at', '2026-03-01T09:35:01Z', 'session'],
  ['capabilities.people_search', false, 'capabilities'],
  ['capabilities.ordinary_chat', false, 'capabilities'],
  ['actions.reason', null, 'actions'],
  ['actions.reason', 'vip_available', 'actions'],
  ['actions.next_drink_source', 'complimentary', 'actions'],
  ['actions.can_start_chat_session', false, 'actions'],
  ['actions.can_upgrade', true, 'actions'],
  ['actions.next_reset_at', '2026-03-01T09:10:00Z', 'actions'],
  ['pending_search.ref', 'psr_1234567', 'pending_search'],
  ['pending_search.expires_at', '2026-03-01T09:10:00Z', 'pending_search'],
])('cups with %s = %j are refused', (path, value, part) => {
  // Dropping the empty part avoids a trailing underscore, so a faulty head gives plain
  // `invalid_chat_access`.
  const safeReason = ['invalid_chat_access', part].filter(Boolean).join('_');
  expect(adaptChatAccess(changed(cupAccess(), path, value))).toEqual({ success: false, safeReason });
});

test('the result for a waiting search must not contradict itself', () => {
  const none = {
    status: 'none',
    search_confirmation_id: null,
    confirmed_search_intent: null,
    code: null,
  };
  const answer = { chat_access: chatAccess(), pending_search_outcome: none };
  expect(adaptStartDrinkSessionSuccess(answer)).toMatchObject({ success: true });
  // Just the status changes while the other fields stay null. `claimed` would need a reference and
  // an intent, `unavailable` its code, so both contradict the rest.
  for (const status of ['claimed', 'unavailable']) {
    const broken = changed(answer, 'pending_search_outcome.status', status);
    expect(adaptStartDrinkSessionSuccess(broken)).toMatchObject({
      safeReason: 'invalid_pending_search_outcome',
    });
  }
  expect(adaptStartDrinkSessionSuccess({ ...answer, more: 1 })).toMatchObject({
    safeReason: 'invalid_start_response',
  });
});

const withCup = () =>
  mergeChatAccessProjection(createInitialChatAccessState(), adapted(cupAccess()), RECEIVED);

test('the record with the highest revision is used; two different ones of the same revision are a conflict', () => {
  const state = withCup();
  // `toBe` demands the same object, since a record that is passed over must not cause a state
  // change.
  expect(mergeChatAccessProjection(state, adapted(chatAccess()), RECEIVED)).toBe(state);

  // At 09:32 the cup is empty but the session still runs, so the adapter accepts this time only
  // together with the phase `lingering`. The revision stays the same, which shows that time and
  // phase alone make no conflict. Received at 09:10 by the device, the record gives an offset of
  // 22 minutes.
  const later = changed(cupAccess(), 'server_time', '2026-03-01T09:32:00Z');
  const lingering = adapted(changed(later, 'session.phase', 'lingering'));
  expect(mergeChatAccessProjection(state, lingering, RECEIVED)).toMatchObject({
    serverClockOffsetMs: 22 * 60_000,
    errorCode: null,
  });
  // Reverses the order of the keys. The adapter sorts them, so the texts compared for a conflict
  // come out equal.
  const daily = Object.fromEntries(Object.entries(cupAccess().daily).reverse());
  const sorted = adapted(changed(cupAccess(), 'daily', daily));
  expect(mergeChatAccessProjection(state, sorted, RECEIVED).errorCode).toBeNull();
  // Same revision and time but another drink: the stored coffee must stay while a refresh is
  // requested.
  const other = adapted(changed(cupAccess(), 'session.drink_key', 'juice'));
  expect(mergeChatAccessProjection(state, other, RECEIVED)).toMatchObject({
    refreshRequested: true,
    errorCode: 'chat_access_conflict',
    snapshot: { session: { drinkKey: 'coffee' } },
  });
});

// At 09:10, 20 of 30 minutes are left, a fill of 2/3. At 09:32 the cup is empty and 3 minutes
// remain until 09:35. At exactly 09:35 the session is over.
test.each([
  [0, 'drinking', 20, 2 / 3],
  [22, 'lingering', 3, 0],
  [25, 'none', 0, 0],
])('the cup %i minutes later is %s', (minutes, phase, left, fill) => {
  const view = chatAccessView(withCup(), RECEIVED + minutes * 60_000);
  expect(view).toMatchObject({ phase, remainingMs: left * 60_000 });
  expect(view.fill).toBeCloseTo(fill);
});

test('a drink whose answer was lost can be retried, whatever is loaded in the meantime', () => {
  const operation = { kind: 'search_confirmation', idempotencyKey: 'key', pendingSearchRef: 'ref' } as const;
  // The order matters: the retry is set by the second action, and the three after it would each
  // clear or replace `http_503` if the reducer did not carry the retry over.
  const lost = [
    { type: 'CHAT_ACCESS_START_BEGIN', operation },
    { type: 'CHAT_ACCESS_START_NETWORK_FAILED', errorCode: 'http_503' },
    { type: 'CHAT_ACCESS_LOADING' },
    { type: 'CHAT_ACCESS_FAILED', errorCode: 'network_error' },
    { type: 'CHAT_ACCESS_RECEIVED', snapshot: adapted(cupAccess()), receivedAtMs: RECEIVED },
  ] as const;
  const state = lost.reduce<ChatAccessState>(reduceChatAccess, createInitialChatAccessState());
  expect(state).toMatchObject({
    status: 'ready',
    pendingOperation: operation,
    action: 'retry_start',
    errorCode: 'http_503',
  });
  const outcome = {
    status: 'none',
    searchConfirmationId: null,
    confirmedSearchIntent: null,
    code: null,
  } as const;
  const snapshot = adapted(cupAccess());
  // A successful start settles the operation, so the retry that outlived the loads must go now.
  expect(
    reduceChatAccess(state, {
      type: 'CHAT_ACCESS_START_SUCCEEDED',
      snapshot,
      outcome,
      receivedAtMs: RECEIVED,
    }),
  ).toMatchObject({ pendingOperation: null, action: null, errorCode: null, lastOutcome: outcome });
});
