/*
 * Runs the self-test against simulated answers and checks the verdict it draws from them. The
 * first group signs a member in and varies which requests fail; the last test does without a token
 * and includes the whole records.
 */
import { answerSilently } from '../../test/silent';
import { member } from '../shell/member';
import { runDetailV2Selftest } from './detailV2Selftest';

/**
 * Answers each request with the status of the first entry that its address contains. 0 stands for no answer.
 */
function answer(statuses: Record<string, number>) {
  return answerSilently(({ url }) => {
    // The order of the entries matters because the first match wins. `??` rather than `||` keeps a
    // status of 0, which then becomes a missing answer.
    const status = Object.entries(statuses).find(([part]) => url.href.includes(part))?.[1] ?? 200;
    return status ? { status, body: {} } : undefined;
  });
}

test.each<[string, Record<string, number>, string]>([
  ['everything answers', {}, 'green'],
  ['the service refuses the token', { context: 401 }, 'green'],
  ['the service fails', { context: 500 }, 'yellow'],
  ['one public record is missing', { 'ideas/20001/static': 404 }, 'yellow'],
  ['no public record comes', { static: 0 }, 'red'],
])('%s', async (_, statuses, verdict) => {
  await member.enter({ token: 'token', id: '1', number: '1' });
  answer(statuses);
  expect((await runDetailV2Selftest()).verdict).toBe(verdict);
});

test('for guests it loads only the public parts; whole records don’t change the result', async () => {
  await member.leave();
  // Every address contains a slash, so `/v2/` has to come first. Whole records, whose path lacks
  // it, get the 500.
  const asked = answer({ '/v2/': 200, '/': 500 });
  const { verdict, rows } = await runDetailV2Selftest({ includeLegacy: true });
  expect(verdict).toBe('green');
  expect(asked.slice(0, 2).map(({ url }) => url.pathname)).toEqual([
    '/v2/ideas/20001/static',
    '/ideas/20001',
  ]);
  // Expects the same three rows for each of the three resources, nine in all.
  expect(rows.map(({ kind, status, skipped }) => [kind, status, skipped])).toEqual(
    Array(3)
      .fill([
        ['static', 200, undefined],
        ['context', null, true],
        ['legacy', 500, undefined],
      ])
      .flat(),
  );
});
