/*
 * Drives createVisits with a fake facade and a fake navigation, so that focus, blur and the
 * service's answers are under the test's control. enter() starts the visits and hands back the
 * fired calls, the registered listeners and the latest cursor. The tests then feed states through
 * observe and ask for the greeting with resumeEntry and flush, because a greeting needs focus,
 * permission and a settled state together. The last table checks the keys by which messages from
 * before a visit are recognised.
 */
import { said, talk } from '../../../test/terminal';
import { createVisits, type VisitCursor, visitMessageKey } from './visit';

function enter(isFocused = true) {
  const heard: Record<string, () => void> = {};
  const calls: string[] = [];
  const seen: VisitCursor[] = [];
  // Logs the call by name and succeeds, so the order of calls can be compared as one list.
  const note = (name: string) => () => {
    calls.push(name);
    return Promise.resolve({ ok: true });
  };
  // Left out of calls on purpose of counting: the tests check its number of calls and its request
  // directly, and can change its answer.
  const enterVenue = jest.fn((_request?: object) => ({ ok: true, errorCode: null as string | null }));
  const visits = createVisits({
    facade: {
      enterPage: note('enterPage'),
      leaveVenue: () => void calls.push('leaveVenue'),
      enterVenue,
      recoverVenue: note('recoverVenue'),
    },
    navigation: {
      addListener(event, listener) {
        heard[event] = listener;
        // Removing a listener is logged too, which lets a test see that destroy() unsubscribes
        // from both events.
        return () => void calls.push(`no ${event}`);
      },
      isFocused: () => isFocused,
    },
    getVenueContext: () => ({ timezone: 'Asia/Shanghai' }),
    onVisit: (visit) => seen.push(visit),
    onFocus: () => calls.push('onFocus'),
  });
  visits.start();
  // A function, because each change reports a new cursor object; a value taken here would stay at
  // the first one.
  return { visits, heard, calls, enterVenue, last: () => seen.at(-1)! };
}

test('a visit is greeted once, after everything has loaded and greetings are allowed', () => {
  const { visits, enterVenue, last } = enter();
  visits.observe(talk({ historyStatus: 'loading' }));
  // Permission alone isn't enough: the history is still loading, so flush returns without marking
  // the visit as attempted, and a later flush can still greet.
  visits.resumeEntry();
  expect(last()).toMatchObject({ ready: false });
  visits.observe(talk());
  visits.flush();
  // The first flush has set attempted, so this one must do nothing.
  visits.flush();
  expect(enterVenue).toHaveBeenCalledTimes(1);
  // The visit's id is reported before the facade is called, so the last cursor and the request
  // carry the same one.
  expect(enterVenue).toHaveBeenCalledWith({
    visitId: last().visitId,
    spaceId: 'community_cafe',
    timezone: 'Asia/Shanghai',
  });
});

test.each([
  ['an earlier conversation continues', talk({ messages: [said('user', '在吗', { id: 'm' })] }), null],
  ['operators are alone', talk({ debug: { adminMode: true, switching: false } }), 'unsupported_bucket'],
  [
    'the service greets nobody',
    talk({ capability: { ...talk().capability, venueEntry: undefined } }),
    'venue_entry_disabled',
  ],
])('nobody is greeted when %s', (_, state, lastError) => {
  const { visits, enterVenue, last } = enter();
  visits.resumeEntry();
  visits.observe(state);
  visits.flush();
  expect(enterVenue).not.toHaveBeenCalled();
  // All three cases count as decided, so later flushes don't try again. An earlier conversation is
  // no error and leaves null; the other two name their reason.
  expect(last()).toMatchObject({ attempted: true, lastError });
});

test('coming back begins a new visit, leaving ends it, and closing the screen ends everything', async () => {
  const { visits, heard, calls, enterVenue, last } = enter(false);
  expect(calls).toEqual([]);
  heard.focus?.();
  // A repeated focus without a blur between them must not begin a second visit, so enterPage
  // appears once for both calls.
  heard.focus?.();
  const first = last().visitId;
  enterVenue.mockReturnValue({ ok: false, errorCode: 'busy' });
  visits.resumeEntry();
  visits.observe(talk());
  visits.flush();
  expect(last().lastError).toBe('busy');
  // The last state and the permission outlive a visit, so the new one takes its baselines and asks
  // for a greeting at once, without another observe or resumeEntry.
  visits.greetAgain();
  expect(last().visitId).not.toBe(first);
  visits.destroy();
  // Still callable, since the fake keeps the listener after its removal; the destroyed flag alone
  // makes it do nothing.
  heard.focus?.();
  expect(calls).toEqual([
    'enterPage',
    'onFocus',
    'leaveVenue',
    'enterPage',
    'onFocus',
    'leaveVenue',
    'no focus',
    'no blur',
  ]);
  // Answered without asking the facade, whose fake would have returned ok.
  expect(await visits.recover()).toMatchObject({ errorCode: 'not_ready' });
});

// The order of precedence: the client's id beats the run, the run beats the message id, and role
// with text is the last resort. A sender other than 'user' counts as the assistant.
test.each([
  [{ clientMessageId: 'c1', runId: 'r1' }, 'client:c1'],
  [{ runId: 'r1', sender: 'agent' }, 'run:r1:assistant'],
  [{ sender: 'user', text: 'hi' }, 'id:user:hi'],
  [{ role: 'assistant', id: 'm1' }, 'id:m1'],
])('%o has the key %s', (message, key) => {
  expect(visitMessageKey(message)).toBe(key);
});
