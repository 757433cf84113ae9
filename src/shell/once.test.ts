import type { Failure } from '../store/failure';
import type { HttpRequest } from '../store/request';
import { sendOnce } from './once';

const publish = (title: string): HttpRequest => ({ method: 'POST', url: '/ideas', data: { title } });
const follow: HttpRequest = { method: 'POST', url: 'ideas/7/follow' };
const unfollow: HttpRequest = { method: 'DELETE', url: '/ideas/7/unfollow' };
const comment: HttpRequest = { method: 'POST', url: '/ideas/7/comment', data: { comment: 'a' } };
const archive: HttpRequest = { method: 'DELETE', url: '/ideas/7/archive' };
const read: HttpRequest = { method: 'POST', url: '/users/7/refresh_friend' };

/** Comes without a JSON body, from a public network. */
const BLOCKED = 403;

/** The result of a request: a status, or the reason why no answer came. */
type End = number | Failure;

/** Sends the requests and returns for each the index of the first one that had the same idempotency key. */
async function numbers(requests: [request: HttpRequest, end: End][]) {
  const seen: unknown[] = [];
  for (const [request, end] of requests) {
    await sendOnce(request, async (headers) => {
      seen.push(headers['Idempotency-Key']);
      const header = () => undefined;
      if (typeof end === 'number') {
        const failure = end === 401 ? 'signedOut' : end > 299 ? 'refused' : undefined;
        return { ok: !failure, status: end, failure, body: end === BLOCKED ? undefined : {}, header };
      }
      return { ok: false, status: end === 'unreadable' ? 200 : 0, failure: end, header };
    });
  }
  return seen.map((number) => number && seen.indexOf(number));
}

test.each<[string, [HttpRequest, End][], unknown[]]>([
  [
    'pressed again until an answer is there',
    [
      [publish('a'), 'offline'],
      [publish('a'), 'timeout'],
      [publish('a'), 'unreadable'],
      [publish('a'), BLOCKED],
      [publish('a'), 500],
      [publish('a'), 401],
      [publish('a'), 200],
      [publish('a'), 200],
    ],
    [0, 0, 0, 0, 0, 0, 0, 7],
  ],
  [
    'refused, and so asked anew',
    [
      [publish('a'), 422],
      [publish('a'), 200],
    ],
    [0, 1],
  ],
  [
    'changed after a lost answer',
    [
      [publish('a'), 'offline'],
      [publish('b'), 'offline'],
      [publish('b'), 200],
    ],
    [0, 1, 1],
  ],
  [
    'wanted again after the opposite',
    [
      [follow, 'offline'],
      [unfollow, 200],
      [follow, 200],
    ],
    [0, 1, 2],
  ],
  [
    'pressed again after something else has been told to the service',
    [
      [publish('a'), 'offline'],
      [read, 200],
      [publish('a'), 200],
    ],
    [0, 1, 0],
  ],
  [
    'written again after a follow and its end, which take no comment back',
    [
      [comment, 'offline'],
      [follow, 200],
      [unfollow, 200],
      [comment, 200],
    ],
    [0, 1, 2, 0],
  ],
  [
    'saved again after another version, or after its deletion',
    [
      [publish('a'), 'offline'],
      [publish('b'), 200],
      [publish('a'), 'offline'],
      [archive, 200],
      [publish('a'), 200],
    ],
    [0, 1, 2, 3, 4],
  ],
  ['only read', [[{ method: 'GET', url: '/ideas' }, 200]], [undefined]],
])('%s', async (_, requests, expected) => {
  expect(await numbers(requests)).toEqual(expected);
});

test('a second press while the first request is running counts as the same request', async () => {
  const sent: unknown[] = [];
  const send = async (headers: object) => {
    sent.push(headers);
    await new Promise((resolve) => setTimeout(resolve));
    return { ok: true, status: 200, header: () => undefined };
  };
  await Promise.all([sendOnce(publish('a'), send), sendOnce(publish('a'), send)]);
  expect(sent[0]).toEqual(sent[1]);
});
