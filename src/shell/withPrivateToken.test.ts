/*
 * Checks which addresses receive the member's token and where it is inserted. Each case signs in
 * or out itself first.
 */
import { settings } from '../settings';
import { member } from '../shell/member';
import { withPrivateToken } from './withPrivateToken';

const own = settings.restApi;
// Changes the shared settings object in place, so the code under test sees these hosts too.
Object.assign(settings.storage, {
  imageHost: 'https://files.kinmora.example',
  endpoint: 'https://oss.kinmora.example',
  publicBucket: 'docs',
});

// The token goes before the fragment, after `&` if there is already a query, and its `+` becomes
// `%2B`. An address that merely begins with `own` can name another host, as the `@` and
// `.elsewhere` cases show.
it.each([
  [`${own}/uploads/plan.pdf`, `${own}/uploads/plan.pdf?private_token=T%2B1`],
  [`${own}/uploads/plan.pdf?v=2#page=3`, `${own}/uploads/plan.pdf?v=2&private_token=T%2B1#page=3`],
  ['https://files.kinmora.example/a.pdf', 'https://files.kinmora.example/a.pdf?private_token=T%2B1'],
  ['https://docs.oss.kinmora.example/a.pdf', 'https://docs.oss.kinmora.example/a.pdf?private_token=T%2B1'],
  ['https://others.oss.kinmora.example/a.pdf', 'https://others.oss.kinmora.example/a.pdf'],
  ['https://elsewhere.example/plan.pdf', 'https://elsewhere.example/plan.pdf'],
  [`${own}@elsewhere.example/plan.pdf`, `${own}@elsewhere.example/plan.pdf`],
  [`${own}.elsewhere.example/plan.pdf`, `${own}.elsewhere.example/plan.pdf`],
  ['blob:plan', 'blob:plan'],
  ['not an address', 'not an address'],
])('%s', async (url, expected) => {
  await member.enter({ token: 'T+1', id: '1', number: '1' });
  expect(await withPrivateToken(url)).toBe(expected);
});

it('doesn’t change the address for a guest', async () => {
  await member.leave();
  expect(await withPrivateToken(`${own}/plan.pdf`)).toBe(`${own}/plan.pdf`);
});
