/*
 * Follows moments through the list, from writing, voting and commenting to deletion and the
 * loading of each tab. The first test uses two pages at once: what the friend does on one has to
 * turn up among the author's notifications on the other. The others watch or replace the app's
 * requests in the browser, to make a deletion fail or to record which lists were asked for. Such
 * listeners and routes must be set before the action that sends the request.
 */
import type { Page } from '@playwright/test';
import { button, expect, open, test } from './journey';

/** Earlier tabs stay in the page before the current one, so the last match is the visible one. */
const inTab = (page: Page, text: string) => page.getByText(text).last();

test('a member writes a moment; a friend votes and answers, and the author hears of it', async ({
  page,
  browser,
  service: { world },
}) => {
  const [author, friend] = [world.member('lin-zhixia'), world.member('chen-muye')];
  const text = '先把报价单写短，客户才会把它看完。';
  await open(page, author.phone, 'Moments');
  await page.getByRole('tab', { name: '我的' }).click();
  await button(page, '+发布').click();
  await button(page, '写一条经验').click();
  await page.getByRole('textbox').first().fill(text);
  await button(page, '提交').click();
  await expect(page.getByRole('heading', { name: '今天想说点什么？' })).toBeVisible();
  // Either button may close the editor, so the first one found is pressed.
  await button(page, '返回').or(button(page, '关闭')).first().click();
  // The list contains the moment without loading again.
  await expect(inTab(page, text)).toBeVisible();

  const other = await browser.newPage();
  await open(other, friend.phone, 'Moments');
  await other.getByRole('tab', { name: '干货' }).click();
  const card = inTab(other, text);
  await expect(card).toBeVisible();
  await card.click();
  await button(other, '来谈谈你的想法').click();
  await other.getByRole('textbox', { name: '评论' }).fill('我改成一页了');
  await button(other, '发表评论').click();
  await expect(button(other, '1人评')).toBeVisible();
  await button(other, '0人顶').click();
  await expect(button(other, '1人顶')).toBeVisible();
  await other.getByRole('button', { name: '返回' }).last().click();
  await expect(inTab(other, '陈牧野：我改成一页了')).toBeVisible();

  await open(page, author.phone, 'MomentNotificationList');
  await expect(page.getByText('我改成一页了')).toBeVisible();
  await expect(page.getByRole('img', { name: '顶了您的动态' }).first()).toBeVisible();
  await button(page, '批量删除').click();
  // The vote is newer than the comment, so the comment's button is the second.
  await button(page, '删除通知').nth(1).click();
  await button(page, '删除').click();
  // Listens before the press and is awaited after it, so the list isn't opened again before the
  // service has answered.
  const archived = page.waitForResponse(/archive_notifications/);
  await button(page, '完成').click();
  await archived;
  await open(page, author.phone, 'MomentNotificationList');
  // Checked first because a missing text also counts as hidden: the list must have loaded before
  // the absence of the comment means anything.
  await expect(page.getByRole('img', { name: '顶了您的动态' }).first()).toBeVisible();
  await expect(page.getByText('我改成一页了')).toBeHidden();
});

test('a moment that couldn’t be deleted stays in the list', async ({ page, service: { world } }) => {
  await open(page, world.member('lin-zhixia').phone, 'Moments');
  const moment = page.getByText('第三家试点厂今天把白板擦了');
  const remove = async () => {
    await button(page, '删除动态').first().click();
    await button(page, '确定').click();
  };
  // Fits a single moment such as /moments/12, but not the list at /moments, which must go on
  // working. The same pattern is needed again to remove the route.
  const refuse = /\/moments\/\d+$/;
  await page.route(refuse, (route) => route.fulfill({ status: 500, json: { error: '请稍后再试' } }));
  await remove();
  await expect(page.getByText('请稍后再试')).toBeVisible();
  await expect(moment).toBeVisible();
  await page.unroute(refuse);
  await remove();
  await expect(moment).toBeHidden();
});

test('a tab loads its moments when it opens, not when the member only swipes past it', async ({
  page,
  service: { world },
}) => {
  const asked: (string | null)[] = [];
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url());
    if (pathname === '/moments') asked.push(searchParams.get('type'));
  });
  await open(page, world.member('lin-zhixia').phone, 'Moments');
  await expect(button(page, '删除动态').first()).toBeVisible();
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(inTab(page, '第三家试点厂今天把白板擦了')).toBeInViewport();
  // The order and the number both matter. A tab that was only passed on the way would add its own
  // type between these two.
  expect(asked).toEqual(['Idea', 'my_moments']);
});
