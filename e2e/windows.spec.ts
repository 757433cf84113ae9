/*
 * Checks that windows of one browser stay in step when one of them signs in, signs out or reads a
 * message. The second window comes from `context.newPage()`, so it shares cookies and storage with
 * the first, unlike a page made by `browser`. The tests act in the second window and then look at
 * the first, which they don't reload, so the change has to reach it by itself.
 */
import type { Page } from '@playwright/test';
import type { Member } from '../service/world';
import { expect, open, test } from './journey';

/**
 * The space after the name keeps a longer name with the same beginning from matching.
 */
const friend = (page: Page, { name }: Member) => page.getByRole('button', { name: new RegExp(`^${name} `) });

test('two windows of a browser have the same member signed in, and messages read in one are read in the other', async ({
  page,
  context,
  service: { world },
}) => {
  const [lin, chen] = [world.member('lin-zhixia'), world.member('chen-muye')];
  await open(page, lin.phone, 'AddressBook');
  await expect(friend(page, chen)).toBeVisible();

  // After a sign-in in the second window, the first one restarts as that member.
  const second = await context.newPage();
  await open(second, chen.phone, 'Connection');
  // The two members are in each other's lists, so seeing one and not the other tells whose list
  // the first window now shows.
  await expect(friend(page, lin)).toBeVisible();
  await expect(friend(page, chen)).toBeHidden();

  await page.getByRole('button', { name: '返回' }).click();
  // Matches a row with an unread count and an age ending in '刚刚' or '前'. The pattern names no
  // member, so the click needs exactly one such row.
  const unread = (side: Page) => side.getByRole('button', { name: /条未读 .+(刚刚|前) / });
  const badge = (side: Page) => side.getByRole('tab', { name: '交流' }).innerText();
  await expect(unread(page)).toBeVisible();
  await unread(second).click();
  await expect(unread(page)).toBeHidden();
  await second.getByRole('button', { name: '返回' }).click();
  // The windows update independently, so the two badges are compared until they agree. No number
  // is expected, only the same text.
  await expect.poll(async () => (await badge(page)) === (await badge(second))).toBe(true);

  // After a sign-out in the second window, the first one also shows the sign-in page.
  await open(second, chen.phone, 'Setting');
  await second.getByRole('button', { name: '退出登录' }).click();
  await second.getByRole('dialog').getByRole('button', { name: '退出登录' }).click();
  await expect(page.getByRole('button', { name: '创建账号' })).toBeVisible();
});

test('a text stays while the member signs out and in again in another window', async ({
  page,
  context,
  service: { world },
}) => {
  const me = world.member('lin-zhixia');
  const text = '想和你聊聊杭州的小仓，下周方便吗？';
  await open(page, me.phone, 'Contact', { userId: world.member('ye-qinghe').id });
  const field = page.getByRole('textbox', { name: '联系内容' });
  // The text is typed but not sent, so at this point it exists only in the first window.
  await field.fill(text);

  const second = await context.newPage();
  await open(second, me.phone, 'Setting');
  await second.getByRole('button', { name: '退出登录' }).click();
  await second.getByRole('dialog').getByRole('button', { name: '退出登录' }).click();
  await expect(page.getByRole('button', { name: '创建账号' })).toBeVisible();
  // The text must not stay on view while nobody is signed in.
  await expect(field).toBeHidden();
  // Signing in takes place in the second window. The first one has to return to the form by
  // itself, with the text in it.
  await open(second, me.phone, 'Home');
  await expect(field).toHaveValue(text);
  // The restored form must also work: sending leads on to the home page.
  await page.getByRole('button', { name: '确认发送' }).click();
  await expect(page.getByRole('tab', { name: '合伙人' })).toBeVisible();
});
