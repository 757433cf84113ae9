/*
 * Runs the start against a stubbed server and navigation, then compares what was requested, opened
 * and stored. `send` notes the address of a request in `asked` and returns what `answer` gives at
 * that moment, while the navigation stub notes pages in `opened`. The storage and `answer`
 * therefore have to be prepared before `goOn` or `restoreMember` is called.
 */
import { push } from '../platform/push';
import { storage } from '../platform/storage';
import type { Navigation } from '../shell/navigation';
import type { Send } from '../shell/store';
import { UserToken } from '../shell/UserToken';
import type { RequestAction } from '../store/request';
import { goOn, restoreMember } from './start';

/** The server's answer about the unfinished steps. */
let answer: () => object;
const asked: string[] = [];
const send = (async (action: RequestAction) => {
  asked.push(action.payload.request.url);
  return answer();
}) as unknown as Send;

const opened: string[] = [];
const navigation = {
  // The prefix tells a reset from a plain `navigate`, which is noted by its page name alone.
  reset: (page: string) => opened.push(`only ${page}`),
  navigate: (page: string) => opened.push(page),
  resume: () => opened.push('Tab'),
  isFocused: () => true,
} as Partial<Navigation> as Navigation;

const TOKEN = { user_token: 'token', user_number: '660001' };
const FINISHED = { ...TOKEN, user_profile_finished: 'finished' };

async function stored(values: Record<string, string>) {
  // `multiSet` with `{}` would leave the token of the row before in place, and the guest would be
  // taken for a member.
  await storage.multiRemove(Object.keys(FINISHED));
  await storage.multiSet(values);
  UserToken.setToken(values.user_token);
}

beforeEach(() => {
  asked.length = 0;
  opened.length = 0;
  answer = () => ({ payload: { data: {} } });
});

/**
 * The inner `data` is what `askForStatus` resolves with. The default answer has none, which counts
 * as no status.
 */
const says = (data: object) => () => ({ payload: { data: { data } } });
/**
 * Clears the token before the answer arrives, so `goOn` finds `member.token` empty after waiting
 * and returns without opening a page.
 */
const expired = () => {
  UserToken.setToken('');
  return { error: 401 };
};

test.each([
  ['a guest', {}, says({}), ['Tab'], false],
  ['a member', FINISHED, says({}), ['Tab'], true],
  [
    'a member with an open step',
    TOKEN,
    says({ needs_onboarding: true, onboarding_status: { phone: true, wechat_linkedin: true } }),
    ['only SignupTwo'],
    false,
  ],
  ['a member who has finished elsewhere', TOKEN, says({ needs_onboarding: false }), ['Tab'], true],
  ['a member without a connection', TOKEN, () => ({ error: 'offline' }), ['Tab'], false],
  // The sign-in page opens by other means.
  ['a member whose sign-in has expired', TOKEN, expired, [], false],
])('the next page for %s', async (_, values, reply, pages, finished) => {
  await stored(values);
  answer = reply;
  await goOn(navigation, send);
  expect(opened).toEqual(pages);
  expect(await storage.get('user_profile_finished')).toBe(finished ? 'finished' : null);
});

test('the start continues if the server never answers', async () => {
  await stored(TOKEN);
  // This promise never settles, so only the 10 s timer in `askForStatus` can end the wait.
  answer = () => new Promise(() => {});
  jest.useFakeTimers();
  const gone = goOn(navigation, send);
  await jest.advanceTimersByTimeAsync(10_000);
  await gone;
  jest.useRealTimers();
  expect(opened).toEqual(['Tab']);
});

test('if the storage can’t be read, the tabs open for a guest', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(storage, 'multiGet').mockRejectedValueOnce(new Error('broken'));
  await goOn(navigation, send);
  expect(opened).toEqual(['Tab']);
});

// The last column holds the values passed to `setAuthorised`. It is empty for a finished member,
// whose session is resumed instead.
test.each([
  ['the partner list for a guest', {}, ['/users'], [false]],
  ['nothing for an open step', TOKEN, [], [false]],
  ['all that a member needs', FINISHED, ['/users', '/users/profile', '/users/report_device'], []],
])('the start loads %s', async (_, values, requests, authorised) => {
  await stored(values);
  const authorise = jest.spyOn(push, 'setAuthorised').mockClear();
  await restoreMember(send);
  // `restoreMember` doesn't wait for the device report, which is sent from a callback. This gives
  // it time to arrive in `asked`.
  await storage.keys();
  expect(asked).toEqual(requests);
  expect(authorise.mock.calls.flat()).toEqual(authorised);
});
