/*
 * Tests what a member can do on another's page: follow, ask for friendship, contact, report and
 * block. The buttons are pressed in the app, while `relations(world)` shows what the service has
 * stored, so a changed label alone isn't enough to pass. The last test opens one partner's page
 * from another's and delays an answer, to prove that each page acts on its own member.
 */
import type { Page } from '@playwright/test';
import { relations } from '../service/relations';
import { use } from '../service/uses';
import { addPicture, photo } from './forms';
import { button, expect, open, test } from './journey';

const pageOf = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

test('a member follows a partner, asks for friendship and meets the limit of speed contacts', async ({
  page,
  service: { world },
}) => {
  const me = world.member('chen-muye');
  const partner = world.member('ye-qinghe');
  // Three contacts use up the day's limit, so the first press on 极速联系 already meets it.
  for (let time = 0; time < 3; time++) use(world, me, 'introductions');
  await open(page, me.phone, 'HomeDetail', { userId: partner.id });

  await button(page, '关注').click();
  await expect(page.getByText('已经成功关注')).toBeVisible();
  await expect(button(page, '已关注')).toBeVisible();
  await button(page, '加好友').click();
  await expect(button(page, '等待通过')).toBeDisabled();
  expect(relations(world).follows.has(me, partner)).toBe(true);
  expect(relations(world).status(me, partner)).toBe('waiting');

  await button(page, '极速联系').click();
  await expect(pageOf(page, '今日极速联系次数已达上限')).toBeVisible();
  await button(page, '去认证').click();
  await expect(pageOf(page, partner.name)).toBeHidden();
});

test('a member reports another with a picture, and only once', async ({ page, service: { world } }) => {
  const me = world.member('chen-muye');
  const other = world.member('tan-yong');
  await open(page, me.phone, 'HomeDetail', { userId: other.id });
  const report = async () => {
    await button(page, '更多').click();
    await button(page, '举报').click();
  };

  await report();
  await page.getByRole('radio', { name: '存在欺诈骗钱的行为' }).click();
  // Spaces at the ends don't count: these are 8 characters, but only 4 remain after trimming,
  // fewer than the 5 required.
  await page.getByRole('textbox', { name: '举证补充说明' }).fill('  让我先转  ');
  await button(page, '提交举报').click();
  await expect(page.getByText('补充说明为5~100字')).toBeVisible();
  await page.getByRole('textbox', { name: '举证补充说明' }).fill(' 见面前让我先转账 ');
  await addPicture(page, '添加图片', photo('desk'));
  // Must listen before the press, because the body of this request is what gets compared. The text
  // in it has lost its outer spaces, and the picture is sent as an address.
  const sent = page.waitForRequest(/\/flag/);
  await button(page, '提交举报').click();
  expect((await sent).postDataJSON()).toEqual({
    category: '存在欺诈骗钱的行为',
    description: '见面前让我先转账',
    image: expect.stringMatching(/^http/),
  });
  await expect(page.getByText('感谢您的举报，我们会积极处理')).toBeVisible();

  // The second report is turned away on opening, before a reason can be chosen.
  await report();
  await expect(page.getByText('您此前的举报我们已经收到')).toBeVisible();
});

test('a member is warned before accepting a flagged partner’s friend request, and blocks them later', async ({
  page,
  service: { world },
}) => {
  const me = world.member('chen-muye');
  const other = world.member('tan-yong');
  const known = relations(world);
  // The direction matters: the other member asks, so this one sees 接受好友 and not 加好友.
  known.ask(other, me);
  await open(page, me.phone, 'HomeDetail', { userId: other.id });

  await button(page, '接受好友').click();
  await expect(page.getByText(/^友情提示：系统在该用户的个人资料中发现了敏感信息/)).toBeVisible();
  // Cancelling must leave the request open, as the next step accepts it after all.
  await button(page, '取消').click();
  await button(page, '接受好友').click();
  await button(page, '确认').click();
  await expect(button(page, '发私信')).toBeVisible();
  expect(known.areFriends(me, other)).toBe(true);

  // Each row names the menu entry, the button that confirms it and the state expected afterwards.
  // Blocking comes first, because only a blocked member can be released.
  for (const [entry, confirm, blocked] of [
    ['拉黑', '拉黑', true],
    ['移除黑名单', '解除', false],
  ] as const) {
    await button(page, '更多').click();
    await button(page, entry).click();
    await button(page, confirm).click();
    // The press returns before the service has handled the request, so the state is asked for
    // repeatedly.
    await expect.poll(() => known.blocks.has(me, other)).toBe(blocked);
  }
});

test('two open partners’ pages show their own member, even if answers arrive late', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('chen-muye');
  const first = world.member('gao-yuan');
  await open(page, me.phone, 'HomeDetail', { userId: first.id });
  // Picks somebody else from the same industry, whose name the first partner's page then offers as
  // a link.
  const second = world.members.find((one) => one !== first && one.industry === first.industry)!;
  await expect(pageOf(page, first.name)).toBeVisible();

  let arrive = () => {};
  const late = new Promise<void>((done) => {
    arrive = done;
  });
  // Delays only the second partner's data. The first page is already loaded and stays usable.
  faults.add({ on: new RegExp(`GET /users/${second.id}`), until: late });
  await page.getByText(second.name, { exact: true }).click();
  await expect(page.getByRole('progressbar', { name: '加载中' })).toBeVisible();
  await button(page, '返回').click();
  const answered = page.waitForResponse(new RegExp(`/users/${second.id}`));
  arrive();
  // The late answer now arrives while the first partner's page is in front. The friend request
  // that follows must still go to the first partner.
  await answered;
  await button(page, '加好友').click();
  await expect(button(page, '等待通过')).toBeVisible();

  await page.getByText(second.name, { exact: true }).click();
  await expect(pageOf(page, second.name)).toBeVisible();
  await button(page, '关注').click();
  await expect(button(page, '已关注')).toBeVisible();
  await button(page, '返回').click();
  // Following the second partner must not change the button on the first one's page.
  await expect(button(page, '关注')).toBeVisible();

  const known = relations(world);
  // Each action reached one partner only: the friend request the first, the follow the second.
  expect([known.status(me, first), known.status(me, second)]).toEqual(['waiting', 'none']);
  expect([known.follows.has(me, first), known.follows.has(me, second)]).toEqual([false, true]);
});
