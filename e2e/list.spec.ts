/*
 * Tests the lists in the app's gallery and on one real screen. Faults added to the service make
 * single requests fail or wait, so that each state of a list can be seen in turn: loading, failed,
 * filled, at its end and refreshed. Since a fault is used up after one request, the next try
 * succeeds, and the order of faults and gestures decides what the list meets.
 */
import { expect, open, test } from './journey';

test('a list loads, fails, recovers, ends and refreshes', async ({ page, service }) => {
  const { faults } = service;
  let release = () => {};
  const until = new Promise<void>((resolve) => {
    release = resolve;
  });
  // The answer waits for `release`, which keeps the progress bar on the screen long enough to be
  // seen, and is then an error.
  faults.add({ on: /GET \/ideas\/search/, times: 1, until, status: 500, body: {} });
  await open(page, '13800000001', 'Gallery', { part: 'Paged' });
  await expect(page.getByRole('progressbar', { name: '加载中' })).toBeVisible();
  release();
  await page.getByRole('button', { name: '点我重试' }).click();
  const rows = page.getByText(/活跃$/);
  await expect(rows.first()).toBeVisible();

  // Added once the first rows are there, so that it hits the request for more rows.
  faults.add({ on: /GET \/ideas\/search/, times: 1, status: 500, body: {} });
  const scrollTo = (text: string) =>
    expect(async () => {
      await page.mouse.move(200, 400);
      await page.mouse.wheel(0, 3000);
      await expect(page.getByText(text)).toBeInViewport({ timeout: 100 });
    }).toPass({ intervals: [50] });
  await scrollTo('点击我重新加载');
  await page.getByText('点击我重新加载').click();
  await scrollTo('这是我的底线了');

  await page.mouse.wheel(0, -99_999);
  await expect(rows.first()).toBeInViewport();
  // After a failed refresh the list can be pulled again.
  faults.add({ on: /GET \/ideas\/search/, times: 1, status: 500, body: {} });
  // The single fault meets the first pull, and the second pull gets a real answer.
  for (const status of [500, 200]) {
    await page.mouse.move(200, 120);
    await page.mouse.down();
    // Pulls down by 180 pixels in ten steps.
    await page.mouse.move(200, 300, { steps: 10 });
    const answered = page.waitForResponse(/ideas\/search/);
    await page.mouse.up();
    const answer = await answered;
    expect(answer.status()).toBe(status);
    // Although more pages were loaded before, a refresh asks for the first one again.
    expect(new URL(answer.url()).searchParams.get('paginate')).toBe('{"page":1,"per":25}');
    // Waits until the refresh has ended, so that the next pull doesn't fall into it.
    await expect(page.getByRole('button', { name: '刷新', disabled: false })).not.toHaveAttribute(
      'aria-busy',
      'true',
    );
  }
});

test('lists side by side change by tab and by wheel, and build only the rows in reach', async ({ page }) => {
  await open(page, '13800000001', 'Gallery', { part: 'Tabs' });
  const rows = page.getByRole('button', { name: '不感兴趣' });
  await expect(rows.first()).toBeInViewport();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 1500);
  await expect(rows.first()).not.toBeInViewport();
  // Far down the list, the number of rows in the page must stay limited, also counting those of
  // the other tabs.
  expect(await rows.count()).toBeLessThan(100);
  await page.getByRole('tab', { name: '找代理' }).click();
  // With `trial` the click only waits until the page has stopped moving.
  await page.getByRole('button', { name: '点我重试' }).click({ trial: true });
  await page.mouse.move(200, 400);
  // A sideways turn to the left leads from '找代理' to the list before it, which shows its picture
  // for no results.
  await page.mouse.wheel(-390, 0);
  await expect(page.getByRole('tab', { name: '找合伙人', selected: true })).toBeVisible();
  await expect(page.getByAltText(/^没有找到/)).toBeInViewport();
});

test('the next page loads even if the first one fits on a tall screen', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 1280 });
  await open(page, '13800000001', 'FollowerUser');
  // Nothing scrolls in this test, so the closing line can appear only if the list asks for more by
  // itself.
  await expect(page.getByText('- 已显示全部关注人 -')).toBeVisible();
});
