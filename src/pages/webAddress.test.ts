import { settings } from '../settings';
import { redirectOf, webAddress } from './webAddress';

const record = { a: 'x&y', b: 1 };

it.each([
  [{ uri: 'kinmora.example/about' }, 'http://kinmora.example/about?from_app=true'],
  [{ uri: 'https://kinmora.example/a?b=1' }, 'https://kinmora.example/a?b=1&from_app=true'],
  [
    { uri: 'http://k', ztc: record, zhima: record, eventPage: true, recruitPage: true },
    'http://k?from_app=true&ztc=%7B%22a%22:%22x&y%22,%22b%22:1%7D' +
      '&zhima=%7B%22a%22%3A%22x%26y%22%2C%22b%22%3A1%7D&eventPage=1&recruitPage=1',
  ],
])('%j', (page, address) => {
  expect(webAddress(page)).toBe(address);
});

it.each([
  ['?check_idea=1&idea_id=5', { check_idea: '1', idea_id: '5' }],
  ['?check_web&web_url=a%3Db+c&x=1&x=2&x=3', { check_web: null, web_url: 'a=b c', x: ['1', '2', '3'] }],
  ['?idea_id=%E0%A4%A&b=1?c=2', { idea_id: '%E0%A4%A', b: '1' }],
])('takes the redirect out of a link into the mobile site: %s', (query, redirect) => {
  expect(redirectOf(`https://${settings.mobileSite}/${query}`)).toEqual(redirect);
});

it('leaves all other links to the page', () => {
  expect(redirectOf(`https://${settings.mobileSite}/about?check_idea=1`)).toBeUndefined();
  expect(redirectOf('https://elsewhere.example/?check_idea=1')).toBeUndefined();
});
