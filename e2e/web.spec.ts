import { expect, open, test } from './journey';

test('a link into the mobile site leads to a page of the app, and back to the web page', async ({
  page,
  service,
}) => {
  const uri = `${service.http.listeningOrigin}/pages/about`;
  await open(page, '13800000001', 'WebPage', { uri });
  // The app can take Back over only after the member has touched it.
  await page.keyboard.press('Shift');
  const web = page.frameLocator('iframe');
  await web.getByRole('link', { name: '看看大家在做的项目' }).click();
  await expect(page.getByTitle('网页')).toBeHidden();
  await page.evaluate(() => history.back());
  await expect(web.getByRole('heading', { name: '关于Kinmora' })).toBeVisible();
});
