import { answerSilently } from '../../test/silent';
import { settings } from '../settings';
import { ask } from './ask';
import { member } from './member';

beforeEach(() => member.enter({ token: 'T', id: '7', number: '660007' }));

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

test.each([
  ['a record', { body: { data: 1 } }, undefined],
  ['the page of a public network', { body: null }, 'unreadable'],
  ['a refusal', { status: 422, body: { error: '太长' } }, 'refused'],
  ['an expired sign-in', { status: 401, body: {} }, 'signedOut'],
  ['no connection', undefined, 'offline'],
])('%s', async (_, given, failure) => {
  answerSilently(() => given);
  expect(await ask('POST', '/things', { data: {} })).toMatchObject({ ok: !failure, failure });
});

test('an answer that never comes is a failure, and so is a request that its asker has ended', async () => {
  answerSilently(() => new Promise(() => {}));
  const end = new AbortController();
  const asked = [ask('GET', '/a', { timeout: 10 }), ask('GET', '/b', { signal: end.signal })];
  end.abort();
  expect((await Promise.all(asked)).map(({ failure }) => failure)).toEqual(['timeout', 'cancelled']);
});
