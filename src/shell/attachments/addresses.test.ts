/*
 * Checks which addresses of attachments are accepted, and how older ones are rewritten. The
 * settings are filled in first, because the functions read the hosts from them on each call. The
 * file's key and the signature are then combined into good and bad addresses.
 */
import { settings } from '../../settings';
import { originalUrl, secureUrl, stripLegacyStyle } from './addresses';

Object.assign(settings.storage, {
  imageHost: 'https://img.example.com',
  thumbnailHost: 'https://small.example.com',
  endpoint: 'https://oss.example.com',
  publicBucket: 'photos',
});

/**
 * The "4" and the "9" that begin the third and fourth groups are required by the pattern for
 * finished files.
 */
const id = '0b8f4c1e-2d3a-4e5f-9a6b-7c8d9e0f1a2b';
const key = `users/7/private-chat/8/${id}.bin`;
/**
 * The last part must have 32 hexadecimal digits, here "0f" 16 times.
 */
const permission = `?auth_key=1700000000-a1-0-${'0f'.repeat(16)}`;

// Without its signature, the address must equal host, slash and key exactly. With "&x=1" at the
// end, the signature isn't recognised and stays, so the comparison fails. The staging address does
// match its key, but that key isn't one of a finished file.
test.each([
  ['on the picture host', `https://img.example.com/${key}`, key, true],
  ['in the bucket, with a permission', `https://photos.oss.example.com/${key}${permission}`, key, true],
  ['on a foreign host', `https://img.example.com.evil.example/${key}`, key, false],
  ['with a name before the host', `https://img.example.com@evil.example/${key}`, key, false],
  ['without encryption', `http://img.example.com/${key}`, key, false],
  ['of another file', `https://img.example.com/${key.replace('/7/', '/9/')}`, key, false],
  ['with a further parameter', `https://img.example.com/${key}${permission}&x=1`, key, false],
  [
    'of a file that was not checked yet',
    `https://img.example.com/staging/${id}.jpg`,
    `staging/${id}.jpg`,
    false,
  ],
])('the address of a file %s', (_, address, place, trusted) => {
  expect(originalUrl(address, place)).toBe(trusted ? address : '');
});

test('the oldest files are loaded from their bucket', () => {
  const old = `assistant-attachments/v1/objects/${id}.pdf`;
  const moved = `https://small.example.com/${old}`;
  // Only an address without a signature on a host other than the picture host is moved to the
  // bucket.
  expect(originalUrl(moved, old)).toBe(`https://photos.oss.example.com/${old}`);
  expect(originalUrl(moved + permission, old)).toBe(moved + permission);
  expect(originalUrl(`https://img.example.com/${old}`, old)).toBe(`https://img.example.com/${old}`);
});

// In the second case, removing the style leaves "1.jpg&v=2", so the "&" has to become "?".
test.each([
  ['https://a.example/1.jpg?x-oss-process=style/thumbnail', 'https://a.example/1.jpg'],
  ['https://a.example/1.jpg?x-oss-process=style/thumbnail&v=2#top', 'https://a.example/1.jpg?v=2#top'],
  ['https://a.example/1.jpg?v=2&x-oss-process=style/thumbnail', 'https://a.example/1.jpg?v=2'],
  ['https://a.example/1.jpg?x-oss-process=style/small', 'https://a.example/1.jpg?x-oss-process=style/small'],
])('the full picture of %s', (address, full) => expect(stripLegacyStyle(address)).toBe(full));

// Hosts are compared in lower case, but the address keeps its spelling.
test.each([
  ['http://IMG.example.com:80/1.jpg', 'https://IMG.example.com:80/1.jpg'],
  ['http://other.example/1.jpg', 'http://other.example/1.jpg'],
  ['file:///1.jpg', 'file:///1.jpg'],
])('%s is fetched from %s', (address, safe) => expect(secureUrl(address)).toBe(safe));
