/*
 * Follows the first tab from a guest's first run to a member's cached second start, and the count
 * of new messages on the chat tab. The tests read and change the service's data directly and watch
 * the requests of the page, to prove what the screen alone can't show: how many lists were asked
 * for, or that rows appeared before an answer came.
 */
import type { Page } from '@playwright/test';
import { chats } from '../service/chat/chats';
import { expect, start, storedKeys, test } from './journey';

const partners = (page: Page) => page.getByRole('button', { name: '不感兴趣' });

/**
 * Turns the wheel over the list until a button with this text is in view. Each try looks for only
 * 200 ms, so that the next turn follows soon. It scrolls down only, so the button must lie further
 * below.
 */
async function scrollTo(page: Page, text: string) {
  await page.mouse.move(200, 400);
  await expect(async () => {
    await page.mouse.wheel(0, 500);
    await expect(page.getByRole('button', { name: text }).first()).toBeInViewport({ timeout: 200 });
  }).toPass();
}

test('the first run asks for consent; a guest then sees one page and is asked to sign in', async ({
  page,
}) => {
  const lists: string[] = [];
  page.on('request', (request) => new URL(request.url()).pathname === '/users' && lists.push(request.url()));
  await start(page);
  const notice = page.getByRole('dialog', { name: '温馨提示' });
  await notice.getByRole('button', { name: '不同意' }).click();
  await page.getByRole('button', { name: '同意继续' }).click();
  // Reading the policy hides the notice without an answer to it, so it must be there again after
  // going back.
  await notice.getByRole('button', { name: '《隐私协议》' }).click();
  await expect(notice).toBeHidden();
  await page.getByRole('button', { name: '返回' }).click();
  // `exact` is needed, since '不同意' contains '同意' as well.
  await notice.getByRole('button', { name: '同意', exact: true }).click();
  await expect(notice).toBeHidden();

  await page.getByRole('button', { name: '动态' }).click();
  await expect(page.getByText('你当前没有登录，不能访问此页面')).toBeVisible();
  await page.getByRole('button', { name: '取消' }).click();
  await scrollTo(page, '登录后，遇见合伙人');
  await page.getByRole('button', { name: '登录后，遇见合伙人' }).click();
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeVisible();
  expect(lists).toHaveLength(1);
});

test('a member chooses tags, which closes their card, hides a partner and loads more', async ({
  page,
  service,
}) => {
  await page.goto('/?as=13800000003');
  const me = service.world.member('chen-muye');
  const before = me.wanted.length;
  await scrollTo(page, '确定添加');
  const unticked = page.getByRole('checkbox', { checked: false });
  // Fills up to the limit of five: with two tags chosen before, it ticks three. `unticked` is
  // looked up anew for each click, so `first()` is another box every time. The click after the
  // loop is the sixth tag, which must be refused.
  for (let ticked = before; ticked < 5; ticked++) await unticked.first().click();
  await unticked.first().click();
  await page
    .getByRole('dialog', { name: '最多只能添加5个标签' })
    .getByRole('button', { name: '知道了' })
    .click();
  await page.getByRole('button', { name: '确定添加' }).click();
  await expect(page.getByRole('button', { name: '确定添加' })).toBeHidden();
  expect(me.wanted).toHaveLength(5);

  // The list now recommends a member with two of the chosen skills.
  expect(me.wanted).toEqual(expect.arrayContaining(['产品设计', '用户增长']));
  const partner = page.getByRole('button', { name: '林知夏' });
  // The button has the same name on every card, so the search starts from the parent of this
  // partner's button.
  await partner.locator('..').getByRole('button', { name: '不感兴趣' }).click();
  await page.getByRole('button', { name: '重复推荐' }).click();
  await expect(partner).toBeHidden();
  // Scrolling causes this request, so the wait for it has to begin first.
  const nextPage = page.waitForResponse(/next_users/).then((answer) => answer.json());
  await scrollTo(page, '去认证');
  await scrollTo(page, (await nextPage).data[0].name);
});

test('on a second start the first tab shows its cached rows right after the launch screen', async ({
  page,
  service,
}) => {
  await page.goto('/?as=13800000001');
  const { id } = service.world.member('lin-zhixia');
  // The second start can show only what was stored, so the test waits for the rows of this member
  // to be in the storage.
  await expect.poll(() => storedKeys(page)).toContainEqual(expect.stringContaining(`data:home:${id}`));
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // Delays everything except the app's own files.
  service.faults.add({ on: /^\w+ \/(?!$|_expo|assets|pictures)/, until });
  await page.clock.install();
  await page.goto('/');
  await expect(page.locator('#first')).toBeHidden();
  await page.clock.fastForward(6000);
  // The list's request is still held here, so these rows can come only from the storage.
  await expect(partners(page).first()).toBeVisible();
  answer();
});

test('the chat tab shows at once that somebody has written', async ({ page, service: { world } }) => {
  await page.goto('/?as=13800000005');
  const tab = page.getByRole('tab', { name: '交流' });
  await page.getByRole('dialog', { name: 'Kinmora会员服务' }).getByRole('button', { name: '取消' }).click();
  const to = `kinmora${world.member('su-he').number}`;
  for (const text of ['你好', '在吗']) {
    // Hands the messages to the service without a page for the sender. The receiver's page is
    // already open and isn't loaded again.
    chats(world).take(world.member('lin-zhixia'), { messageId: text, to, text });
  }
  // The count stands before the label in the tab's text: two messages give '2交流'.
  await expect(tab).toHaveText('2交流');
});
