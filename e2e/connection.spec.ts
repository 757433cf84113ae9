/*
 * Follows chats, friend requests, announcements and the block list on the page, with the badges
 * that count what is unread. Messages from other members are put straight into the service's
 * chats, while the member under test uses the browser. Accessible names carry most of the checks,
 * because a row's name holds its unread count, the writer and the last text. Several tests finally
 * compare the page with the relations in the service's world.
 */
import type { Page } from '@playwright/test';
import { chats } from '../service/chat/chats';
import { relations } from '../service/relations';
import type { Member, World } from '../service/world';
import { button, expect, open, test } from './journey';

/**
 * Matches a part of the name, because the unread count stands before it, as in "3 条未读 交流".
 */
const tab = (page: Page) => page.getByRole('tab', { name: /交流/ });
/** The rows of the conversations, from top to bottom. */
const conversations = (page: Page) => button(page, /(前|刚刚) /);

/**
 * Shared by the tests in this module and never reset, so message ids don't repeat: test-1, test-2
 * and so on.
 */
let sent = 0;
/**
 * Hands a message to the service as if the sender's app had sent it. The receiver is addressed by
 * chat id, not by member id.
 */
function write(world: World, from: Member, to: Member, text: string) {
  chats(world).take(from, {
    messageId: `test-${++sent}`,
    to: chats(world).chatId(to),
    timestamp: Date.now(),
    text,
    ext: { senderNickName: from.name },
  });
}

test('a new message moves its chat to the top and counts as unread until it is read', async ({
  page,
  service: { world },
}) => {
  const me = world.member('su-he');
  const [first, second] = [world.member('tang-yizhou'), world.member('wang-ruoning')];
  await open(page, me.phone, 'Connection');
  await expect(page.getByRole('img', { name: /还没有对话/ })).toBeVisible();

  write(world, first, me, '周四三点见');
  // The first chat must be in the list before the second message is written. Otherwise the page
  // could pass from none to two, and the test wouldn't see the second chat move above the first.
  await expect(conversations(page)).toHaveCount(1);
  write(world, second, me, '样品到了');
  await expect(conversations(page).first()).toHaveAccessibleName(/^1 条未读 王若宁 .+ 样品到了$/);
  write(world, first, me, '我带样品');
  await expect(conversations(page).first()).toHaveAccessibleName(/^2 条未读 唐一舟 .+ 我带样品$/);
  await expect(conversations(page)).toHaveCount(2);
  await expect(tab(page)).toHaveAccessibleName('3 条未读 交流');

  await conversations(page).first().click();
  await expect(page.getByText('周四三点见')).toBeVisible();
  await button(page, '返回').click();
  // Opening the chat has taken the count out of the row's name. The tab drops by the two messages
  // of this chat, from 3 to 1.
  await expect(conversations(page).first()).toHaveAccessibleName(/^唐一舟/);
  await expect(tab(page)).toHaveAccessibleName('1 条未读 交流');
});

test('a message that the service repeats counts once', async ({ page, service: { world } }) => {
  const [me, writer] = [world.member('su-he'), world.member('tang-yizhou')];
  const all = chats(world);
  all.pace.ping = 200;
  all.pace.again = 0;
  await open(page, me.phone, 'Connection');
  await expect(page.getByRole('img', { name: /还没有对话/ })).toBeVisible();
  await page.getByRole('tab', { name: '合伙人' }).click();
  await page.getByRole('dialog', { name: 'Kinmora会员服务' }).getByRole('button', { name: '取消' }).click();

  let confirmed = 0;
  // Swallows the first three confirmations: the counter gives 1, 2 and 3, which are below 4, and
  // the fourth passes. The counter grows only for frames of type ack; others go through unchanged.
  // While no confirmation arrives, the service repeats the message.
  all.disturb = ({ type }) => (type === 'ack' && ++confirmed < 4 ? { copies: 0 } : undefined);
  write(world, writer, me, '周四三点见');
  // More confirmations may come between two polls, so the count is compared with "at least" and
  // not with exactly 4.
  await expect.poll(() => confirmed).toBeGreaterThanOrEqual(4);
  write(world, writer, me, '我带样品');
  // Wait until nothing is pending for this member, so that the badge is compared after the
  // repetitions. It must show 2, one for each text, although the first message arrived several
  // times.
  await expect.poll(() => all.isWaiting(me)).toBe(false);
  await expect(tab(page)).toHaveAccessibleName('2 条未读 交流');
});

test('accepting a friend request adds the friend and clears the badge', async ({
  page,
  service: { world },
}) => {
  const me = world.member('he-jingchuan');
  const [request] = relations(world).requests.filter((one) => one.to === me && one.state === 'pending');
  await open(page, me.phone, 'Connection');
  await button(page, '1 条未读 通讯录').click();
  await button(page, /好友请求/).click();
  await button(page, '接受').click();
  await expect(page.getByText('已经成功添加Ta为好友')).toBeVisible();
  await expect(button(page, '接受')).toBeHidden();
  expect(relations(world).areFriends(me, request!.by)).toBe(true);

  await button(page, '返回').click();
  // The text must equal the bare label, so a count that is still in the button fails the test.
  await expect(button(page, '好友请求')).toHaveText('好友请求');
  await expect(button(page, new RegExp(`^${request!.by.name}`))).toBeVisible();
  await button(page, '返回').click();
  await expect(button(page, '通讯录')).toHaveText('通讯录');
});

test('a deleted chat and its unread messages don’t come back after a restart', async ({
  page,
  service: { world },
}) => {
  await open(page, world.member('he-jingchuan').phone, 'Connection');
  await expect(conversations(page)).toHaveCount(4);
  const row = button(page, /^1 条未读 金夏/);
  await expect(tab(page)).toHaveAccessibleName('3 条未读 交流');
  // A message that arrives in another chat moves the row, also in the middle of the drag.
  await expect(async () => {
    // The position is measured again in each attempt, since the row may have moved. The drag runs
    // from the middle to a quarter of the width: for a row 400 wide that starts at 0, from 200 to
    // 100. The steps in between make it a movement instead of a jump.
    const { x, y, width, height } = (await row.boundingBox())!;
    await page.mouse.move(x + width / 2, y + height / 2);
    await page.mouse.down();
    await page.mouse.move(x + width / 4, y + height / 2, { steps: 5 });
    await page.mouse.up();
    // Dragging the row aside uncovers this button.
    await button(page, '删除：金夏').click({ timeout: 2000 });
  }).toPass();
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click();
  await expect(row).toBeHidden();
  await expect(tab(page)).toHaveAccessibleName('2 条未读 交流');

  await page.goto('/');
  await tab(page).click();
  // While the list is loading, the deleted row is hidden too. Only when another chat is visible
  // does the next check mean anything.
  await expect(conversations(page).first()).toBeVisible();
  await expect(row).toBeHidden();
  await expect(tab(page)).toHaveAccessibleName('2 条未读 交流');
});

test('several announcements are deleted at once, and the link of another one works', async ({
  page,
  service: { world },
}) => {
  await open(page, world.member('lin-zhixia').phone, 'SystemMessage');
  await button(page, '批量删除').click();
  for (const title of ['认证通过了', '周四晚饭提醒']) {
    await button(page, `删除：${title}`).click();
    await page.getByRole('dialog').getByRole('button', { name: '删除' }).click();
    await expect(page.getByText(title)).toBeHidden();
  }
  // The wait starts only now, after both deletions, and expects one request with two ids. So the
  // deletions are collected and sent with 完成.
  const request = page.waitForRequest(/archive_system_notifications/);
  await button(page, '完成').click();
  expect((await request).postDataJSON().ids).toHaveLength(2);

  await button(page, /^这周的互动/).click();
  await expect(button(page, /韩昱 关注了你/)).toBeVisible();
  await button(page, '返回').click();
  await expect(button(page, /^这周的互动/)).toBeVisible();
});

test('a friend is found by name and removed together with the chat', async ({ page, service: { world } }) => {
  const me = world.member('he-jingchuan');
  const friend = world.member('lin-zhixia');
  await open(page, me.phone, 'Connection');
  await expect(button(page, /^林知夏/)).toBeVisible();
  await button(page, '查找好友').click();
  const field = page.getByRole('searchbox');
  await field.fill('没有这个人');
  await field.press('Enter');
  await expect(page.getByText('没有找到符合的好友')).toBeVisible();
  await field.fill('知夏');
  // No Enter this time: the result follows the typing. The text is only a part of the friend's
  // name.
  await expect(page.getByText('共找到1个和搜索有关的人')).toBeVisible();

  // Here the button is reached by focus and pressed with a key, without dragging the row aside.
  await button(page, '删除：林知夏').focus();
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click();
  await expect(page.getByText('没有找到符合的好友')).toBeVisible();
  expect(relations(world).areFriends(me, friend)).toBe(false);
  await button(page, '返回').click();
  await expect(conversations(page).first()).toBeVisible();
  await expect(button(page, /^林知夏/)).toBeHidden();
});

test('a member who is unblocked on their page leaves the block list', async ({
  page,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  await open(page, me.phone, 'BlockList');
  await button(page, /楼向荣/).click();
  await button(page, '更多').click();
  await button(page, '移除黑名单').click();
  await button(page, '解除').click();
  await expect(page.getByText('已经成功解除拉黑')).toBeVisible();
  // The list was loaded while the member was still blocked, so it has to take over the change that
  // was made on the profile page.
  await button(page, '返回').click();
  await expect(page.getByText('你还没有拉黑过任何人')).toBeVisible();
});
