/*
 * Checks which addresses yield a redirect and how their query is parsed.
 */
import { settings } from '../settings';
import { redirectOf } from './siteLink';

// A key without `=` gives null, repeated keys collect into one list, undecodable text stays as it
// is, and a second `?` ends the query.
it.each([
  ['?check_idea=1&idea_id=5', { check_idea: '1', idea_id: '5' }],
  ['?check_web&web_url=a%3Db+c&x=1&x=2&x=3', { check_web: null, web_url: 'a=b c', x: ['1', '2', '3'] }],
  ['?idea_id=%E0%A4%A&b=1?c=2', { idea_id: '%E0%A4%A', b: '1' }],
])('takes the redirect out of a link into the mobile site: %s', (query, redirect) => {
  expect(redirectOf(`https://${settings.mobileSite}/${query}`)).toEqual(redirect);
});

it('ignores all other links', () => {
  expect(redirectOf(`https://${settings.mobileSite}/about?check_idea=1`)).toBeUndefined();
  expect(redirectOf('https://elsewhere.example/?check_idea=1')).toBeUndefined();
});
