/*
 * Checks what the phone's Back key and the page's back arrow close, and in which order.
 * `device.left` tells whether the app was left, and `device.clock` holds the style of the status
 * bar.
 */
import { back, gone, open, press, quiet, see, startAs, startService, type, until } from './journey';

test('clock and battery are light above a picture, and dark again after it', async () => {
  await startService();
  await startAs('13800000001');
  open('EventDetail', { eventId: 30001 });
  await press('查看第 1 张场地照片');
  await until(() => phone.device.clock === 'light-content', 'light clock');
  await back();
  await until(() => phone.device.clock === 'dark-content', 'dark clock');
});

test('Back leads through layers, pages, an unsaved text and the tabs out of the app', async () => {
  await startService();
  await startAs('13800000001');
  await press('项目');
  open('HomeDetail', { userId: 1002 });
  await press('更多');
  await see('举报');
  await back();
  await gone('举报');
  await see('合伙人主页');
  await back();
  await gone('合伙人主页');

  open('EditIdea', { itemId: 20001 });
  await type('项目名称', '三十秒交接班');
  // The first press closes the keyboard, the second asks, and the third doesn't close the question.
  for (let times = 0; times < 3; times++) await back();
  await press('放弃');
  await see('快招募');

  // From the second tab, Back first returns to the first tab; only the next press leaves the app.
  await back();
  await see('搜合伙人');
  expect(phone.device.left).toBe(false);
  await back();
  expect(phone.device.left).toBe(true);
});

test('a double tap on the back arrow closes one page', async () => {
  await startAs('13800000001');
  // Two pages lie above the tabs, so that a second close would be noticed.
  open('EliteHistory');
  open('EventAllIdeas', { eventId: 30001 });
  await press('返回');
  await see('操作记录');
  // This touch comes 200 ms after the last instead of the usual 1000, which makes it a double tap.
  await press('返回', 200);
  // A wrongly closed page would vanish only after a moment, so the check waits.
  await quiet();
  await see('操作记录');
  await press('返回');
  await gone('操作记录');
});
