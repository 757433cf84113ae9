import { webAddress } from './webAddress';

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
