/*
 * Checks which attempts to send a change carry the same idempotency key. A table of scenarios goes
 * through `wishes`, which sends requests one after another and turns the key of each change into a
 * short label, so that the expected result is a string such as "1 1b 2". Two further tests send
 * requests that overlap, which the table can't express. The list of open changes in `once.ts`
 * outlives a single test, so each test starts on a page key of its own.
 */
import type { Failure } from '../store/failure';
import type { HttpRequest } from '../store/request';
import { member } from './member';
import { frontPage } from './navigation';
import { sendOnce } from './once';

const post = (url: string, data?: object): HttpRequest => ({ method: 'POST', url, data });
const load = (url: string): HttpRequest => ({ method: 'GET', url });
const publish = (title: string) => post('/ideas', { title });
const comment = (text: string) => post('/ideas/7/comment', { comment: text });
const reply = (text: string, comment_id: number) => post('/ideas/7/recomment', { comment: text, comment_id });
const reward = (reward_id: number): HttpRequest => ({
  method: 'PUT',
  url: '/referrals/redeem',
  data: { reward_id },
});
/**
 * The id in the path is that of the member who enters before each test, so loading
 * `/users/profile` counts as loading this record.
 */
const useTopCard: HttpRequest = { method: 'PUT', url: '/users/5/retop', data: { direct_contact: true } };
const upvote: HttpRequest = { method: 'PUT', url: '/moments/7/upvote' };
const follow = post('ideas/7/follow');
const unfollow: HttpRequest = { method: 'DELETE', url: '/ideas/7/unfollow' };
const otherPage = 'another page opens';

/** Comes without a JSON body, from a public network. */
const BLOCKED = 403;

/** The result of a request: a status, or the reason why no answer came. */
type End = number | Failure;

type Act = [request: HttpRequest, end: End] | typeof otherPage;

let pages = 0;
beforeEach(async () => {
  await member.enter({ token: 'a', id: '5', number: '660005' });
  pages += 1;
  // Reads `pages` at each call, so that `otherPage` can change the page in the middle of a
  // scenario.
  frontPage.key = () => `page ${pages}`;
});

const answerOf = (end: End) => {
  const header = () => undefined;
  if (typeof end !== 'number') {
    return { ok: false, status: end === 'unreadable' ? 200 : 0, failure: end, header };
  }
  // A 500 is `refused` here too. For `isFinal` it differs from a 422 by its status, and a 403 by
  // its missing body.
  const failure: Failure | undefined = end === 401 ? 'signedOut' : end > 299 ? 'refused' : undefined;
  return { ok: !failure, status: end, failure, body: end === BLOCKED ? undefined : {}, header };
};

/**
 * Sends the requests and returns for each change as which wish it counts. A letter is added for each change of the
 * form: "1b" is the first wish with other content.
 */
async function wishes(acts: Act[]) {
  const seen: string[] = [];
  const wishes: string[] = [];
  for (const act of acts) {
    if (act === otherPage) {
      pages += 1;
      continue;
    }
    const [request, end] = act;
    await sendOnce(request, async (headers) => {
      // The key is the number, a slash and the count of edits. Loads are sent without one and add
      // no label: nine requests with three loads among them give six labels.
      const [number, edits] = headers['Idempotency-Key']?.split('/') ?? [];
      if (number) {
        if (!seen.includes(number)) seen.push(number);
        wishes.push(`${seen.indexOf(number) + 1}${['', 'b', 'c'][Number(edits)]}`);
      }
      return answerOf(end);
    });
  }
  return wishes.join(' ');
}

// In the third row, the 422 for the empty title leaves the change open, because the attempt before
// it was lost and may have been successful. So "b" goes out as 1c, and only its success makes the
// next "a" wish 2. In the row about the opposite, `unfollow` drops wish 2 and the second `follow`
// drops wish 3, but the comment isn't a button and stays wish 1.
test.each<[string, string, Act[]]>([
  [
    'pressed again until an answer is there',
    '1 1 1 1 1 1 1 2',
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
  ],
  [
    'refused, and so asked anew',
    '1 2',
    [
      [publish('a'), 422],
      [publish('a'), 200],
    ],
  ],
  [
    'changed after a lost answer, also if the service refuses the first change',
    '1 1b 1c 2',
    [
      [publish('a'), 'offline'],
      [publish(''), 422],
      [publish('b'), 200],
      [publish('a'), 200],
    ],
  ],
  [
    'filled in again on a new page: the same content is the same wish, another one is not',
    '1 1 2',
    [[publish('a'), 'offline'], otherPage, [publish('a'), 'offline'], otherPage, [publish('b'), 200]],
  ],
  [
    'a text about another record',
    '1 2 1b',
    [
      [reply('a', 1), 'offline'],
      [reply('a', 2), 200],
      [reply('b', 1), 200],
    ],
  ],
  [
    'pressed again after the member has seen what became of it',
    '1 2 3 4 5 6',
    [
      [reward(1), 'offline'],
      [load('/referrals'), 200],
      [reward(1), 200],
      [upvote, 'offline'],
      [load('/moments'), 200],
      [upvote, 200],
      [useTopCard, 'offline'],
      [load('/users/profile'), 200],
      [useTopCard, 200],
    ],
  ],
  [
    'a written text that the member has seen in the list',
    '1 2',
    [
      [comment('a'), 'offline'],
      [load('/ideas/7/comments'), 200],
      [comment('a'), 200],
    ],
  ],
  [
    'pressed again after other things were loaded, or could not be loaded',
    '1 1 2 2',
    [
      [publish('a'), 'offline'],
      [load('/ideas/my_ideas'), 200],
      [load('/users/connection_status'), 200],
      [publish('a'), 200],
      [reward(1), 'offline'],
      [load('/referrals'), 'offline'],
      [reward(1), 200],
    ],
  ],
  [
    'wanted again after the opposite, which takes no comment back',
    '1 2 3 4 1',
    [
      [comment('a'), 'offline'],
      [follow, 'offline'],
      [unfollow, 'offline'],
      [follow, 200],
      [comment('a'), 200],
    ],
  ],
  [
    'another reward than the one without an answer',
    '1 2 1',
    [
      [reward(1), 'offline'],
      [reward(2), 'offline'],
      [reward(1), 200],
    ],
  ],
])('%s', async (_, expected, acts) => {
  expect(await wishes(acts)).toBe(expected);
});

// All three calls reach `send` before one is answered. The second finds the running change by its
// content. The third has the same source, but a running change isn't matched by source, so it gets
// its own number.
test('a second press while the first request is running counts as the same wish, another text doesn’t', async () => {
  const sent: unknown[] = [];
  const send = async (headers: Record<string, string>) => {
    sent.push(headers['Idempotency-Key']);
    await new Promise((resolve) => setTimeout(resolve));
    return answerOf(200);
  };
  await Promise.all([comment('a'), comment('a'), comment('b')].map((one) => sendOnce(one, send)));
  expect(new Set(sent)).toEqual(new Set([sent[0], sent[2]]));
  expect(sent[0]).not.toBe(sent[2]);
});

test('what is loaded while a change is running says nothing about the change', async () => {
  let end = () => {};
  const running = new Promise<void>((resolve) => {
    end = resolve;
  });
  const keys: unknown[] = [];
  const press = (answer: End, until?: Promise<void>) =>
    sendOnce(reward(1), async (headers) => {
      keys.push(headers['Idempotency-Key']);
      await until;
      return answerOf(answer);
    });
  const first = press('timeout', running);
  await sendOnce(load('/referrals'), async () => {
    // Lets the change time out while the load is still under way. `sendOnce` chose the changes to
    // drop before it sent the load, when this one was running, so the successful load leaves it
    // open.
    end();
    await first;
    return answerOf(200);
  });
  await press(200);
  expect(keys[1]).toBe(keys[0]);
});
