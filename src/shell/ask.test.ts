/*
 * Checks where `ask` sends the member's token and how it names the outcome of a request.
 * `answerSilently` takes the place of the network: its callback gives the answer, and the list it
 * returns holds the requests, with their tokens. A member signs in before each test, so a missing
 * token is due to the address and not to a missing sign-in.
 */
import { answerSilently } from '../../test/silent';
import { settings } from '../settings';
import { request } from '../store/request';
import { ask } from './ask';
import { fetchDetailLegacy } from './detailV2Loader';
import { http } from './http';
import { member } from './member';
import { send } from './store';

beforeEach(() => member.enter({ token: 'T', id: '7', number: '660007' }));

// The last address begins with the service's address, but what stands before the "@" is only user
// information, so its host is elsewhere.example. Comparing beginnings alone would give the token
// away.
test.each([
  ['/things', 'Bearer T'],
  [`${settings.restApi}/things`, 'Bearer T'],
  ['https://elsewhere.example/things', undefined],
  [`${settings.restApi}@elsewhere.example/things`, undefined],
])('%s gets the token %s', async (path, token) => {
  const asked = answerSilently(() => ({ body: {} }));
  await ask('GET', path);
  expect(asked[0]!.token).toBe(token);
});

test('the token isn’t sent to other hosts, neither by store requests nor by detail pages', async () => {
  const elsewhere = 'https://elsewhere.example/things';
  const sent: string[] = [];
  // Store requests go through `http`, so its adapter is replaced to record the complete address.
  http.defaults.adapter = async (config) => {
    sent.push(http.getUri(config));
    return { data: {}, status: 200, statusText: '', headers: {}, config };
  };
  await send(request('test/LOAD', 'GET', elsewhere));
  // A full address doesn't replace the host here: the single request still goes to the service.
  expect(sent.map((url) => new URL(url).origin)).toEqual([settings.restApi]);

  const asked = answerSilently(() => ({ body: {} }));
  await fetchDetailLegacy(elsewhere);
  expect(asked[0]!.token).toBeUndefined();
});

// `ok` is derived from the third column: without a failure it must be true. An `undefined` answer
// stands for no connection.
test.each([
  ['a record', { body: { data: 1 } }, undefined],
  ['nothing, which is enough for a change', { status: 204, body: '' }, undefined],
  ['the page of a public network', { body: '<html>' }, 'unreadable'],
  ['a refusal', { status: 422, body: { error: '太长' } }, 'refused'],
  ['an expired sign-in', { status: 401, body: {} }, 'signedOut'],
  ['no connection', undefined, 'offline'],
])('%s', async (_, given, failure) => {
  answerSilently(() => given);
  expect(await ask('POST', '/things', { data: {} })).toMatchObject({ ok: !failure, failure });
});

test('an empty answer to a read counts as a failure', async () => {
  answerSilently(() => ({ body: '' }));
  expect(await ask('GET', '/things')).toMatchObject({ ok: false, failure: 'unreadable' });
});

test('a request without an answer fails, and so does a cancelled one', async () => {
  // This answer never comes, so only the time limit or the signal can end the requests.
  answerSilently(() => new Promise(() => {}));
  const end = new AbortController();
  const asked = [ask('GET', '/a', { timeout: 10 }), ask('GET', '/b', { signal: end.signal })];
  // `ask` first waits for `member.ready`, so the signal is already aborted when the request is
  // about to start.
  end.abort();
  expect((await Promise.all(asked)).map(({ failure }) => failure)).toEqual(['timeout', 'cancelled']);
});
