/*
 * Checks the ways into the app from outside: links inside an embedded web page, shared addresses
 * with query parameters, and messages from a page of another origin. The first and the last test
 * open the app's own web page view with a `uri`; the others load an address directly, as somebody
 * following a link would. Results are read from headings and dialogs, and in the last test also
 * from the tokens in the service's world.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, open, test } from './journey';

test('a link into the mobile site leads to a page of the app, and back to the web page', async ({
  page,
  service,
}) => {
  const uri = `${service.http.listeningOrigin}/pages/about`;
  await open(page, '13800000001', 'WebPage', { uri });
  // Browsers let the app handle Back only after the member has pressed something.
  await page.keyboard.press('Shift');
  const web = page.frameLocator('iframe');
  await web.getByRole('link', { name: '看看大家在做的项目' }).click();
  await expect(page.getByTitle('网页')).toBeHidden();
  // Uses the browser's own history instead of a button of the app, so the app has to react to Back
  // and show the frame again.
  await page.evaluate(() => history.back());
  await expect(web.getByRole('heading', { name: '关于Kinmora' })).toBeVisible();
});

test('a shared link leads a guest to a listing, where joining asks for a sign-in before the form', async ({
  page,
  service: { world },
}) => {
  // No sign-in comes first. The listing must be readable for a guest, and the question about
  // signing in must come after the tap on joining.
  await page.goto(`/?check_project=1&project_id=${world.listing('zhao-pai-chan').id}`);
  await page.getByRole('button', { name: '我要报名' }).click();
  await expect(page.getByText('你当前没有登录，不能访问此页面')).toBeVisible();
  await page.getByRole('button', { name: '取消' }).click();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('dialog', { name: '温馨提示' })).toBeVisible();
});

test('a shared link opens the page of the shared member', async ({ page, service: { world } }) => {
  await page.goto('/?as=13800000003');
  await expect(page.getByRole('heading', { name: '陈牧野' })).toBeVisible();
  await page.goto(`/?check_user=1&user_id=${world.member('gao-yuan').id}`);
  await expect(page.getByRole('heading', { name: '高远' })).toBeVisible();
});

test('a web page can’t fill the app with pages, or sign in another member', async ({ page, service }) => {
  const { http, world } = service;
  const app = http.listeningOrigin;
  const [first, second] = ['he-jingchuan', 'chen-muye'].map((slug) => world.member(slug));
  const link = (id = 0) => `parent.postMessage({ address: '${app}/?check_user=1&user_id=${id}' }, '*');`;
  // The page in the frame asks for two members' pages in a row and then loads the app inside the
  // frame with the first member's phone number. Expected are one opened page, the first, and no
  // new sign-in.
  const script = `${link(first?.id)} ${link(second?.id)} location.href = '${app}/?as=${first?.phone}';`;
  // A server on another port is another origin for the browser, unlike the pages of the service
  // itself.
  const elsewhere = createServer((_request, response) => {
    response.setHeader('content-type', 'text/html').end(`<script>${script}</script>`);
  });
  // Port 0 lets the system pick a free port. It is known only once the server listens, so
  // `address()` has to come after this wait.
  await once(elsewhere.listen(0, '127.0.0.1'), 'listening');
  const { port } = elsewhere.address() as AddressInfo;
  await open(page, '13800000001', 'WebPage', { uri: `http://127.0.0.1:${port}` });
  // The frame shows the app like any other page.
  await expect(page.frameLocator('iframe').getByRole('tab', { name: '合伙人' })).toBeAttached();
  await expect(page.getByRole('heading', { name: first?.name, exact: true })).toBeVisible();
  // Looked for after the first member's page has appeared, so the messages have already begun to
  // take effect.
  await expect(page.getByRole('heading', { name: second?.name, exact: true })).toHaveCount(0);
  // Exact equality: one token in all, and it belongs to the member who signed in at the start.
  expect([...world.tokens.values()]).toEqual([world.member('lin-zhixia')]);
  elsewhere.close();
});
