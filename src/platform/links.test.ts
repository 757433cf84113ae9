/*
 * Checks that openURL rejects before it reaches either way out, a new window or a frame.
 */
import { openURL } from './links';

// `new URL` lowercases the protocol, so the mixed-case address is caught too.
test.each([
  'javascript:alert(1)',
  'JavaScript:alert(1)',
  'data:text/html,<script>alert(1)</script>',
  'blob:http://localhost/1',
])('%s opens nothing', async (url) => {
  const open = jest.spyOn(window, 'open').mockReturnValue(null);
  await expect(openURL(url)).rejects.toThrow('不能打开这个地址');
  expect([open.mock.calls.length, document.querySelectorAll('iframe').length]).toEqual([0, 0]);
});
