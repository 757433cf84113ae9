/*
 * Checks what surrounds the screens: the history, the frame on a desktop, the first paint and its
 * size, and the behaviour when files are missing, late or replaced. Most tests change the
 * conditions with Playwright's routes, its clock or the offline switch, and then use the app like
 * a member. The order matters in them, because the app must have loaded its files before the
 * network is cut or changed.
 */
import { expect, open, start, test } from './journey';

test('Back leads to the page before, to the first tab and out of the app', async ({ page }) => {
  const back = () => page.evaluate(() => history.back());
  // Gives the history an entry before the app, so that the last Back has somewhere to go.
  await page.goto('about:blank');
  await open(page, '13800000001', 'AboutKinmora');
  // Browsers skip history entries that a page adds before the first click.
  await page.getByRole('heading', { name: '关于Kinmora' }).click();
  await back();
  await expect(page.getByRole('tab', { name: '我的', selected: true })).toBeVisible();
  await back();
  await expect(page.getByRole('tab', { name: '合伙人', selected: true })).toBeVisible();
  await back();
  await expect(page).toHaveURL('about:blank');
});

test('a desktop window shows one app, in a frame as large as a phone, also through a sign-in', async ({
  page,
}) => {
  const starts: string[] = [];
  page.on('request', (request) => {
    // Frames send navigation requests too, so the list counts the starts of the page and of its
    // frame. The listener is added before `start`, or the first ones would be missed.
    if (request.isNavigationRequest() && new URL(request.url()).pathname === '/') starts.push(request.url());
  });
  await page.setViewportSize({ width: 1280, height: 800 });
  const app = page.frameLocator('#phone');
  await start(page, app.getByRole('button', { name: '跳过' }));
  // The frame is the only element in the body, so the outer page doesn't build the app a second
  // time around it.
  await expect(page.locator('body > *')).toHaveCount(1);
  await app.getByRole('button', { name: '同意', exact: true }).click();
  await app.getByRole('tab', { name: '我的' }).click();
  await app.getByRole('textbox', { name: '手机号' }).fill('13800000001');
  await app.getByRole('textbox', { name: '密码' }).fill('kinmora1');
  await app.getByRole('checkbox', { name: '用户隐私协议' }).click();
  await app.getByRole('button', { name: '我已阅读并同意' }).click();
  await app.getByRole('button', { name: '登录', exact: true }).click();
  await expect(app.getByText('林知夏').first()).toBeVisible();
  // The page and its frame.
  expect(starts).toHaveLength(2);
  expect((await page.locator('#phone').boundingBox())?.width).toBe(390);
});

test('a phone in landscape shows the app without a frame', async ({ page }) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await open(page, '13800000001', 'Connection');
  // Locators of `page` don't look into frames, so finding the tab here proves that the app runs in
  // the page itself.
  await expect(page.getByRole('tab', { name: '交流', selected: true })).toBeVisible();
});

test('the logo shows before any script has run', async ({ page }) => {
  await page.route('**/*.js', (route) => route.abort());
  await page.goto('/');
  await expect(page.getByRole('img', { name: 'Kinmora' })).toBeVisible();
});

test('the scripts for the start are below their size limit', async ({ page }) => {
  await page.goto('/');
  // Adds up the sizes as transferred, before decompression. A script without an address has no
  // entry under its name and adds nothing.
  const bytes = await page.evaluate(() =>
    Array.from(document.scripts)
      .flatMap(({ src }) => performance.getEntriesByName(src) as PerformanceResourceTiming[])
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
  );
  // Without this check, a measurement that finds no script would pass the limit below.
  expect(bytes).toBeGreaterThan(0);
  // Code that the launch screen doesn't need must be loaded by `import()`. `npm run bench -- size` shows
  // details.
  expect(bytes).toBeLessThan(190 * 1024);
});

test('icons that weren’t shown before also appear without a connection', async ({ page, context }) => {
  const fetched = page.waitForResponse(/\/icons\./);
  await open(page, '13800000001', 'Profile');
  await fetched;
  // Everything that the app fetches ahead must have arrived before the connection goes.
  await page.waitForLoadState('networkidle');
  await context.setOffline(true);
  await page.getByRole('tab', { name: '项目' }).click();
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '帮助中心' }).click();
  await expect(page.getByRole('img', { name: '加载失败' })).toBeVisible();
  // Lists the app's own pictures that have no width, which means broken or not loaded yet; the
  // poll below gives the latter time. Pictures from other addresses are left out, as they may well
  // be missing offline.
  const missing = () =>
    page.evaluate(() =>
      Array.from(document.images)
        .filter((one) => /assets|^data:/.test(one.src) && !one.naturalWidth)
        .map(({ src }) => src),
    );
  await expect.poll(missing).toEqual([]);
});

test('if a page’s code was replaced by a new version, the page opens after a reload', async ({ page }) => {
  await open(page, '13800000001', 'Profile');
  await expect(page.getByRole('button', { name: '帮助中心' })).toBeVisible();
  await page.waitForLoadState('networkidle');
  // The address must not name a page, so that the next start doesn't open one by itself.
  await page.evaluate(() => history.replaceState(null, '', '/'));
  await page.route('**/*.js', (route) => route.fulfill({ status: 404 }));
  await page.route('/', async (route) => {
    const answer = await route.fetch();
    // `$&` puts the matched text back, so a build `abc` becomes `nextabc`, and the page looks like
    // a newer version than the one that runs.
    await route.fulfill({ body: (await answer.text()).replace('"kinmoraBuild":"', '$&next') });
  });
  await page.getByRole('button', { name: '帮助中心' }).click();
  const question = page.getByRole('dialog', { name: 'Kinmora 有了新版本' });
  await expect(question).toBeVisible();

  // The reload must get the real page and scripts again. With the routes still in place, it would
  // meet the 404 answers.
  await page.unrouteAll();
  await question.getByRole('button', { name: '刷新' }).click();
  await expect(page.getByText('会员和付款')).toBeVisible();
});

test('a page whose code doesn’t arrive offers another try', async ({ page }) => {
  // Installed before the app starts, so that the app's timers follow this clock and can be skipped
  // below.
  await page.clock.install();
  await open(page, '13800000001', 'Setting');
  const asked = page.waitForRequest(/AboutKinmora/);
  // The first request is never answered.
  await page.route(/AboutKinmora/, () => {}, { times: 1 });
  await page.getByRole('button', { name: '关于Kinmora' }).click();
  // The time may jump only once the request is under way, or the wait for the code might not have
  // begun.
  await asked;
  await page.clock.fastForward(15_000);
  await page.getByRole('button', { name: '点我重试' }).click();
  await expect(page.getByText('版本号V6.2.2')).toBeVisible();
});

test('the browser asks before a reload deletes an unsent text', async ({ page, service: { world } }) => {
  await open(page, world.member('lin-zhixia').phone, 'ComposeIdea');
  const text = page.getByRole('textbox', { name: '项目简介' });
  await text.pressSequentially('写了很久');
  const question = page.waitForEvent('dialog');
  // The timeout lets `evaluate` return before the reload starts. Otherwise the call would hang on
  // the question that it causes.
  await page.evaluate(() => setTimeout(() => location.reload()));
  await (await question).dismiss();
  await expect(text).toHaveValue('写了很久');

  // With the field empty there is nothing unsent left, so this reload goes through.
  await text.clear();
  await page.reload();
  await expect(text).toHaveValue('');
});
