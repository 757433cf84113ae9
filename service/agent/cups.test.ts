/** @jest-environment node */
import { adaptChatAccess } from '../../src/agent/chatAccessRecord';
import { prolongVip } from '../standing';
import { World } from '../world';
import { cups } from './cups';

const MINUTE = 60_000;

const order = { drink_key: 'coffee', replace_active: false, pending_search_ref: null } as const;

/** A member's cups, and a clock that only the test moves. */
function table(slug: string, start = '2026-03-04T10:00:00+08:00') {
  // The mock reads `time` at each call, so `pass` moves the clock for all code that asks
  // `Date.now`, without real waiting.
  let time = Date.parse(start);
  jest.spyOn(Date, 'now').mockImplementation(() => time);
  const world = new World(time);
  const own = cups(world, world.member(slug));
  let key = 0;
  return {
    world,
    own,
    pass: (minutes: number) => {
      time += minutes * MINUTE;
    },
    /** The record after the app's own check. */
    read() {
      // A record that the app would reject fails the test here, whatever the test itself is about.
      const result = adaptChatAccess(own.record());
      if (!result.success) throw new Error(result.safeReason);
      return result.value;
    },
    // Each start gets a fresh key, since a repeated one would return the first result. `more` is
    // spread last so that a test can set its own key.
    start: (more: object = {}) => own.start({ ...order, idempotency_key: String(++key), ...more }),
  };
}

afterEach(() => jest.restoreAllMocks());

/** Returns the code of the refusal. */
function refusal(work: () => unknown) {
  try {
    work();
  } catch (error) {
    return (error as { body: { data: { error: { code: string } } } }).body.data.error.code;
  }
  return undefined;
}

test('a cup lasts half an hour and can still be used for five more minutes', () => {
  const { read, start, pass } = table('su-he');
  start();
  // The steps add up to minutes 0, 29, 30, 34 and 35. Both limits are exact: lingering begins at
  // 30, and at 35 the cup is gone.
  const phases = [0, 29, 1, 4, 1].map((minutes) => {
    pass(minutes);
    return read().session.phase;
  });
  expect(phases).toEqual(['drinking', 'drinking', 'lingering', 'lingering', 'none']);
  expect(read().actions).toMatchObject({ reason: 'membership_required', canUpgrade: true });
  expect(refusal(start)).toBe('membership_required');
});

test('a second cup adds its time to the rest of the first', () => {
  const { read, start, pass } = table('lin-zhixia');
  start();
  pass(20);
  expect(refusal(start)).toBe('active_session_confirmation_required');
  start({ replace_active: true });
  const { session, serverTime } = read();
  expect(session.source).toBe('vip');
  // After 20 minutes 10 are left, and the second cup adds 30.
  expect(Date.parse(session.cupEmptyAt!) - Date.parse(serverTime)).toBe(40 * MINUTE);
});

test.each([
  ['nobody', 0, 1],
  ['a month', 31, 4],
  ['a quarter', 92, 6],
  ['a year', 365, 11],
])('a member for %s has a limited number of cups, and new ones from midnight', (_, days, total) => {
  const { world, read, start, pass } = table('su-he', '2026-03-04T10:00:00+08:00');
  if (days) prolongVip(world, world.member('su-he'), days);
  for (let cup = 0; cup < total; cup++) {
    start();
    // 36 minutes outlast the 35 of a cup, so no start needs `replace_active`. Even eleven cups end
    // at 16:36, on the same day.
    pass(36);
  }
  expect(refusal(start)).toBe(days ? 'daily_drink_limit_reached' : 'membership_required');
  expect(Date.parse(read().actions.nextResetAt)).toBe(Date.parse('2026-03-05T00:00:00+08:00'));
  // Fourteen hours lead past midnight in every row: from 10:36 to 00:36 after one cup, from 16:36
  // to 06:36 after eleven. The total includes the complimentary cup, hence `total - 1`.
  pass(14 * 60);
  expect(read().daily).toMatchObject({ complimentaryRemaining: 1, vipRemaining: total - 1 });
});

test('a repeated start uses up no second cup, and another order with the same key is refused', () => {
  const { read, start } = table('lin-zhixia');
  const first = start({ idempotency_key: 'same' });
  expect(start({ idempotency_key: 'same' })).toEqual(first);
  // The first cup is the complimentary one. Had the repeat counted, it would have used a member's
  // cup and made this 1.
  expect(read().daily.vipUsed).toBe(0);
  expect(refusal(() => start({ idempotency_key: 'same', drink_key: 'juice' }))).toBe('idempotency_conflict');
});

test('a search that was requested without a cup must be confirmed once there is one', () => {
  const { own, read, start, pass } = table('lin-zhixia');
  expect(own.admit('people_search', false)).toBe('chat_session_required');
  const { ref } = read().pendingSearch!;
  const confirm = () => own.confirm({ pending_search_ref: ref, idempotency_key: 'confirm' });
  expect(refusal(confirm)).toBe('chat_session_required');
  start();
  // This start named no pending search, so having a cup isn't enough to resume it.
  expect(own.admit('people_search', true)).toBe('search_confirmation_required');
  expect(confirm().data.pending_search_outcome).toMatchObject({ status: 'claimed' });
  expect(own.admit('people_search', true)).toBeUndefined();

  // The cup is over after 40 minutes, so the next search has to wait again.
  pass(40);
  own.admit('startup_digest', false);
  const waiting = read().pendingSearch!.ref;
  pass(31);
  // After 31 minutes the waiting search can't be claimed any more, but the cup itself is still
  // served.
  expect(start({ pending_search_ref: waiting }).data.pending_search_outcome.status).toBe('unavailable');
});

test('only a change makes a new revision', () => {
  const { read, start, pass } = table('su-he');
  // The first read gives 1 and the start makes it 2. Passing into lingering after 31 minutes
  // changes nothing; the end of the cup, at 36, makes it 3.
  const revisions = [() => {}, () => pass(1), start, () => pass(31), () => pass(5)].map((step) => {
    step();
    return read().revision;
  });
  expect(revisions).toEqual([1, 1, 2, 2, 3]);
});
