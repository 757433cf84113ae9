/*
 * Checks in a browser that the app can be used by keyboard and screen reader. For each entry of
 * the page table a test is generated: it opens the route, waits for the text that shows the page
 * has loaded, and expects an empty list from an axe run. Contrast findings for the fixed colour
 * pairs are dropped first, so a new pair of weak colours fails the test. The last two tests press
 * keys and check where the focus goes.
 */
import type { Page } from '@playwright/test';
import axe from 'axe-core';
import { button, expect, open, test } from './journey';

/** Colours of the design, as text on background. They are fixed, although their contrast is below 4.5:1. */
const FIXED = new Set([
  '#4d88ff on #ffffff',
  '#4d88ff on #eff5ff',
  '#4d88ff on #f2f6ff',
  '#4d88ff on #f0f3fa',
  '#ffffff on #4d88ff',
  '#ffffff on #1b7efa',
  '#ffffff on #5b99fa',
  '#ffffff on #ff6c00',
  '#ff6c00 on #ffffff',
  '#828699 on #ffffff',
  '#828699 on #f0f2fc',
  '#828699 on #f0f3fa',
  '#c1c1c1 on #ffffff',
  '#999999 on #37373c',
  '#ccaa70 on #4b4646',
  '#ff661a on #ffffff',
  '#ff4c4c on #ffffff',
]);

/**
 * Injects axe into the page and returns its findings as short strings, so that a failed comparison
 * with an empty array prints them. The injection has to come first, because the second evaluate
 * runs in the browser and reaches axe only through its global there.
 */
async function faultsOf(page: Page) {
  await page.evaluate(axe.source);
  const { violations } = await page.evaluate(() =>
    (globalThis as unknown as { axe: typeof axe }).axe.run({ exclude: ['iframe'] }),
  );
  const faults = violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, any }) => {
      // A contrast finding becomes a pair such as "#828699 on #ffffff", text colour first, which
      // is the form of the entries in FIXED. Other findings keep the rule's id and the element's
      // HTML, so FIXED can't hide them.
      const colours = id === 'color-contrast' && any[0]?.data;
      return colours ? `${colours.fgColor} on ${colours.bgColor}` : `${id}: ${html}`;
    }),
  );
  return faults.filter((fault) => !FIXED.has(fault));
}

/** The pages to check, each with a text that is visible when it has loaded. */
const pages: [route: string, params: Record<string, unknown>, text: string][] = [
  ['Home', {}, '找合伙人'],
  ['SearchUser', {}, '热门搜索'],
  ['Idea', {}, '人已报名'],
  ['ComposeIdea', {}, '确认发布'],
  ['Moments', {}, '青禾智造'],
  ['Event', {}, '参与进度'],
  ['PositionIndex', {}, '投入资金'],
  ['Connection', {}, '人脉'],
  ['Profile', {}, '认证中心'],
  ['CurrentProfile', {}, '最近活跃'],
  ['Setting', {}, '退出登录'],
  ['Elite', {}, '会员中心'],
  ['BusTicket', { product_name: 'vip_year' }, '支付方式'],
  ['Login', {}, '欢迎回来'],
];

for (const [route, params, text] of pages) {
  test(`everybody can use ${route}`, async ({ page }) => {
    await open(page, '13800000001', route, params);
    await expect(page.getByText(text).first()).toBeVisible();
    expect(await faultsOf(page)).toEqual([]);
  });
}

test('everybody can use a chat', async ({ page }) => {
  await open(page, '13800000001', 'Connection');
  await page
    .getByRole('button', { name: /何景川/ })
    .first()
    .click();
  await expect(page.getByText('周末把你的材料又看了一遍')).toBeVisible();
  expect(await faultsOf(page)).toEqual([]);
});

test('a search is filtered by keyboard, and Back leads to the person who was opened', async ({ page }) => {
  const { keyboard } = page;
  const tabTo = async (name: string | RegExp) => {
    const wanted = button(page, name).first();
    // Repeats the block until the button has the focus; the timeout of 50 ms keeps each miss
    // short. Tab is pressed before the first check, so a button that already has the focus is left
    // first.
    await expect(async () => {
      await keyboard.press('Tab');
      await expect(wanted).toBeFocused({ timeout: 50 });
    }).toPass();
  };
  await open(page, '13800000001', 'SearchUser');
  await page.getByRole('searchbox').fill('工');
  await keyboard.press('Enter');
  await expect(page.getByText(/^共找到/)).toBeVisible();

  await tabTo('不限行业');
  await keyboard.press('Enter');
  await expect(button(page, '不限行业').first()).toHaveAttribute('aria-expanded', 'true');
  await keyboard.press('Escape');
  await expect(button(page, '智能制造')).toBeHidden();
  // This opens the list again only if Escape has left the focus on the filter's button.
  await keyboard.press('Enter');
  await tabTo('智能制造');
  await keyboard.press('Enter');
  await expect(button(page, '智能制造')).toBeFocused();

  await tabTo(/^郭振山/);
  await keyboard.press('Enter');
  await expect(page.getByRole('main', { name: '合伙人主页' })).toBeFocused();
  await page.goBack();
  await expect(button(page, /^郭振山/)).toBeFocused();
});

test('a button that can’t be pressed any more passes the focus to its neighbour', async ({ page }) => {
  await open(page, '13800000001', 'BusTicket', { product_name: 'vip_month' });
  // Raising the amount once makes it possible to lower it. The one Enter on 减少 then disables the
  // very button that has the focus.
  await button(page, '增加').click();
  await button(page, '减少').press('Enter');
  await expect(button(page, '减少')).toBeDisabled();
  await expect(button(page, '增加')).toBeFocused();
});
