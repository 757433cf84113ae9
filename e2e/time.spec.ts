/*
 * Checks that open pages keep up as time passes, which takes two clocks: the service's in `world`
 * and the browser's in `page.clock`. The browser's clock is replaced before each test, and `pass`
 * then moves both while the page stays open. The service may jump by hours, but the page gets just
 * over a minute, enough for its regular checks to run. Tests prepare the state in `world` first,
 * open the page, let time pass and look again.
 */
import type { Page } from '@playwright/test';
import { chats } from '../service/chat/chats';
import { meetups } from '../service/events/meetups';
import { standing } from '../service/standing';
import { allowed, use } from '../service/uses';
import type { World } from '../service/world';
import { button, expect, open, test } from './journey';

// Pages that stay open while time passes.

async function pass(page: Page, world: World, hours: number) {
  // The service moves first, so that requests started by the page's timers already get answers for
  // the later time.
  world.skip(hours);
  // The page may have been hidden for the rest of the time.
  await page.clock.fastForward(61_000);
}

// Installed before a page opens, so that the timers set while it loads obey the test as well.
test.beforeEach(({ page }) => page.clock.install());

test('an open event page offers the check-in when the event begins, and nothing when it is over', async ({
  page,
  service: { world },
}) => {
  const me = world.member('chen-muye');
  const event = meetups(world).find(
    ({ status, registrants }) => status === 'recruiting' && registrants.some(({ member }) => member === me),
  )!;
  // `hoursSince` is negative for a date to come: an event two hours away gives -2, so the result
  // is 2.01. The extra 0.01 hours, 36 seconds, carry the clock past the moment itself. The value
  // is worked out at each call, so the second one counts from the time already reached.
  const hoursUntil = (date: Date) => -world.hoursSince(date) + 0.01;
  await open(page, me.phone, 'EventDetail', { eventId: event.id });
  await expect(button(page, '取消报名')).toBeVisible();

  await pass(page, world, hoursUntil(event.start));
  await expect(button(page, '扫码签到')).toBeVisible();
  await expect(button(page, '取消报名')).toBeHidden();
  await pass(page, world, hoursUntil(event.end));
  await expect(button(page, '扫码签到')).toBeHidden();
  await expect(page.getByText('已结束', { exact: true })).toBeVisible();
});

test('who taps “+” on an event that they can’t join any more learns the true reason', async ({
  page,
  service: { world },
}) => {
  const event = meetups(world).find(({ status }) => status === 'happening')!;
  await open(page, world.member('su-he').phone, 'EventDetail', { eventId: event.id });
  await button(page, '以合伙人身份报名').click();
  // The form still opens for an event that is under way; the reason appears after this
  // confirmation.
  await button(page, '确定报名').click();
  await expect(page.getByText('活动已经开始，不能再报名了')).toBeVisible();
});

test('on a member’s page that is open at midnight, the new day’s limits count', async ({
  page,
  service: { world },
}) => {
  const [me, other] = [world.member('chen-muye'), world.member('ye-qinghe')];
  // Uses up the day's introductions, whatever the limit is, so the first tap meets a dialog
  // instead of the form.
  while (allowed(world, me, 'introductions')) use(world, me, 'introductions');
  await open(page, me.phone, 'HomeDetail', { userId: other.id });
  await button(page, '极速联系').click();
  await page.getByRole('dialog').getByRole('button').last().click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // Awaited from before the clock moves. Without it, the next tap could still be judged by
  // yesterday's limits.
  const renewed = page.waitForResponse(`**/users/${other.id}?*`);
  await pass(page, world, 24);
  await renewed;
  await button(page, '极速联系').click();
  await expect(page.getByRole('textbox')).toBeVisible();
});

test('the centre for top cards says so when the card’s time is over', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  const now = world.now().getTime();
  // The card lasts 3,600,000 ms, one hour. Two steps of 0.5 hours leave first 30 minutes and then
  // nothing.
  standing(world, me).topped = { at: new Date(now), until: new Date(now + 3_600_000), openContacts: true };
  await open(page, me.phone, 'Elite', { version: 'user_top_card' });
  await expect(page.getByText('置顶剩余时间: 1小时')).toBeVisible();
  await pass(page, world, 0.5);
  await expect(page.getByText('置顶剩余时间: 30分钟')).toBeVisible();
  await pass(page, world, 0.5);
  await expect(page.getByText('您当前未处于置顶状态')).toBeVisible();
});

test('the list of chats shows how old the messages are now', async ({ page, service: { world } }) => {
  const [me, writer] = [world.member('su-he'), world.member('tang-yizhou')];
  await open(page, me.phone, 'Connection');
  await expect(page.getByRole('img', { name: /还没有对话/ })).toBeVisible();
  const ext = { senderNickName: writer.name };
  chats(world).take(writer, { messageId: 'one', to: chats(world).chatId(me), text: '你好', ext });
  const row = page.getByRole('button', { name: /^1 条未读 唐一舟/ });
  await expect(row).toHaveAccessibleName(/刚刚/);
  await expect.poll(() => chats(world).isWaiting(me)).toBe(false);
  // Zero hours: the service stays where it is and the page alone moves on by 61 seconds, which
  // turns '刚刚' into '1 分钟前'.
  await pass(page, world, 0);
  await expect(row).toHaveAccessibleName(/1 分钟前/);
});
