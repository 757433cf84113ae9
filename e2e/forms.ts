import { join } from 'node:path';
import type { FileChooser, Page } from '@playwright/test';
import { button, expect } from './journey';

/** Returns the path of one of the sample photos. */
export const photo = (name: string) => join(__dirname, `../service/pictures/photos/${name}.png`);

/** Returns the addresses of the pictures that the member has added to the page. */
const added = (page: Page) =>
  page
    .locator('img[src^="blob:"], [role="textbox"] img')
    .evaluateAll((all) => all.map((one) => (one as HTMLImageElement).src));

/** Adds a picture from the album with the button `adder`, and waits until it shows. */
export async function addPicture(page: Page, adder: string, file: Parameters<FileChooser['setFiles']>[0]) {
  const before = await added(page);
  await button(page, adder).first().click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, '相册').click();
  await (await chooser).setFiles(file);
  await expect.poll(async () => (await added(page)).some((one) => !before.includes(one))).toBe(true);
}

/** Sets a field by its wheel, to `value` or to the first choice. */
export async function choose(page: Page, field: string, value?: string) {
  await button(page, `${field} 请选择`).click();
  if (value) await page.getByText(value, { exact: true }).last().click();
  await button(page, '确定').click();
  await expect(button(page, `${field} 请选择`)).toBeHidden();
}

/** Adds a PDF of this device to the open form. */
export async function addPlan(page: Page, file: string) {
  const chooser = page.waitForEvent('filechooser');
  await button(page, '选择本机的 PDF 文件').click();
  await (await chooser).setFiles(file);
}

/** Creates an account from the sign-in page and skips linking WeChat. The form for the profile is then open. */
export async function createAccount(page: Page, phone: string) {
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  await button(page, '创建账号').click();
  await field('手机号').fill(phone);
  await button(page, '获取验证码').click();
  await field('验证码').fill(phone.slice(-4));
  await field('密码').fill('secret1');
  await page.getByRole('checkbox', { name: '用户隐私协议' }).click();
  await button(page, '我已阅读并同意').click();
  await button(page, '创建账号').click();
  await button(page, '跳过').click();
}
