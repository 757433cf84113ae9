/*
 * Drives the profile and settings pages in a browser as a member and checks both what the page
 * shows and what is left behind in storage, in the requests and in the service. A test signs in by
 * passing a phone number to `open` and then moves between pages by the accessible names of
 * buttons. Where a page could look right for the wrong reason, the test compares stored keys,
 * counts requests or reads the member from the service's world.
 */
import type { Page } from '@playwright/test';
import { expect, open, start, storedKeys, test } from './journey';

/**
 * A string matches any part of the accessible name, so '关联微信' would also match '取消关联微信'. A pattern
 * serves for rows whose name also carries a changing value, such as the bound phone number.
 */
const row = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/**
 * The keys that must outlast a sign-out. Their order counts, because `toEqual` compares arrays
 * position by position.
 */
const KEPT = [
  'agreement_agreed',
  'kinmora_assistant_font_size',
  'kinmora_home_search',
  'kinmora_idea_search',
  'kinmora_message_routines',
];

test('signing out removes the member’s data, and the next start is that of a guest', async ({ page }) => {
  await open(page, '13800000001', 'Profile');
  await expect(page.getByText('林知夏', { exact: true }).last()).toBeVisible();
  const before = await storedKeys(page, Object.fromEntries(KEPT.map((key) => [key, 'agreed'])));
  // Without these three keys before the sign-out, their absence afterwards would prove nothing.
  // `arrayContaining` lets other keys be there too, in any order.
  expect(before).toEqual(expect.arrayContaining(['user_token', 'user_id', 'detail_v2_server_default']));

  await row(page, '设置').click();
  await row(page, '退出登录').click();
  // The button that opened the dialog has the same name, so the search is limited to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: '退出登录' }).click();
  await expect(row(page, '创建账号')).toBeVisible();
  // Polls, because the guest's page can appear before the storage is cleared. The comparison is
  // exact: one key too many or too few fails.
  await expect.poll(() => storedKeys(page)).toEqual(KEPT);

  await start(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(row(page, '创建账号')).toBeVisible();
});

test('a member changes the phone number after a first attempt without a connection', async ({
  page,
  context,
  service,
}) => {
  const member = service.world.member('lin-zhixia');
  const sent: string[] = [];
  // Listens before the page opens and collects attempts, not answers, so the attempt without a
  // connection counts too.
  page.on('request', (request) => request.url().endsWith('/bind_phone') && sent.push(request.url()));
  await open(page, '13800000001', 'Setting');
  await row(page, /绑定手机/).click();
  const change = row(page, '确定更换');
  await page.getByRole('textbox', { name: '手机号' }).fill('13700001234');
  await page.getByRole('textbox', { name: '验证码' }).fill('123');
  // Three digits must leave the button disabled. The fourth enables it, which the later click
  // needs.
  await expect(change).toBeDisabled();
  await page.getByRole('textbox', { name: '验证码' }).fill('1234');

  await context.setOffline(true);
  await change.click();
  await expect(page.getByText('请检查当前的网络连接')).toBeVisible();
  await expect(page.getByRole('textbox', { name: '手机号' })).toHaveValue('13700001234');
  await context.setOffline(false);
  // The double click may send one request. With the offline attempt that makes the two in `sent`;
  // a third would mean that both clicks went through.
  await change.dblclick();
  await expect(row(page, /绑定手机/)).toContainText('13700001234');
  expect(sent).toHaveLength(2);
  expect(member.phone).toBe('13700001234');

  // Further requests must use the new token, because the old one may be invalid.
  const newest = [...service.world.tokens.keys()].pop();
  // The wait starts before the click, so a fast request isn't missed. `newest` is the token added
  // last, because a Map keeps its keys in the order of insertion.
  const next = page.waitForRequest(/current_status/);
  await row(page, '提示设置').click();
  expect((await next).headers().authorization).toBe(`Bearer ${newest}`);
});

test('a new member links WeChat and an e-mail address', async ({ page }) => {
  await open(page, '13800000005', 'Profile');
  await row(page, /关联其他账号/).click();
  await row(page, '关联微信').click();
  await row(page, '允许').click();
  await expect(row(page, '取消关联微信')).toBeVisible();

  await row(page, '关联邮箱').click();
  await row(page, '发送验证').click();
  await expect(page.getByText('邮箱不能为空')).toBeVisible();
  const address = page.getByRole('textbox', { name: '邮箱地址' });
  await address.fill('su@localhost');
  await row(page, '发送验证').click();
  await expect(page.getByText('邮箱格式不对')).toBeVisible();
  // The first address fails for its form, having no dot in the domain. This one has spaces at both
  // ends and must still be accepted.
  await address.fill(' su@mail.example ');
  await row(page, '发送验证').click();
  await expect(row(page, '前往邮箱确认')).toBeDisabled();
  await row(page, '返回').click();
  await expect(row(page, '待确认')).toBeVisible();

  await row(page, '取消关联微信').click();
  await row(page, '确定').click();
  await row(page, '返回').click();
  await expect(row(page, /关联其他账号/)).toContainText('去关联');
});

test('a member contacts the customer service and then asks to delete the account', async ({ page }) => {
  await open(page, '13800000001', 'Profile');
  await row(page, '联系客服').click();
  // Waiting for the popup has to begin before the click that opens it.
  const chat = page.waitForEvent('popup');
  await row(page, '转入微信客服').click();
  await expect((await chat).getByRole('heading', { name: 'Kinmora客服' })).toBeVisible();

  await row(page, '设置').click();
  await row(page, '申请注销').click();
  await page.getByRole('dialog').getByRole('button', { name: '申请注销' }).click();
  await expect(page.getByText('注销申请已提交')).toBeVisible();
  await expect(row(page, '已提交注销申请')).toBeVisible();
});
