/*
 * Walks through the ways into an account: sign-up with its steps, sign-in, a forgotten password,
 * WeChat, a restart and an expired session. Small helpers find the controls by role and accessible
 * name, and some tests then compare the service's world with what was typed. With an empty phone
 * number, open leads to the sign-in form; with a member's number it shows the route for that
 * member.
 */
import type { Page } from '@playwright/test';
import { addPicture, photo } from './forms';
import { button, expect, open, start, storedKeys, test } from './journey';

/**
 * Matches the tab only while it is selected, so an expectation on it proves that the app has
 * switched there, not just that the tab bar is visible.
 */
const tab = (page: Page, name: string) => page.getByRole('tab', { name, selected: true });
/**
 * The name must match exactly. Otherwise 登录 would also find 微信登录, and Playwright refuses to click
 * when several elements match.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const write = (page: Page, field: string, text: string) =>
  page.getByRole('textbox', { name: field }).fill(text);

/**
 * Consent takes two clicks, the checkbox and then the button 我已阅读并同意. Callers do this before they
 * press the button that signs in or creates the account.
 */
async function agree(page: Page) {
  await page.getByRole('checkbox', { name: '用户隐私协议' }).click();
  await press(page, '我已阅读并同意');
}

async function signIn(page: Page, phone: string, password = 'kinmora1') {
  await write(page, '手机号', phone);
  await write(page, '密码', password);
  await agree(page);
  await press(page, '登录');
}

/**
 * For 城市 the title is 请选择所在城市, the button is named 城市 请选择所在城市, and the two columns carry the title
 * followed by 1 and 2. The first column is set before the second, as with 浙江 and then its city 宁波.
 */
async function choose(page: Page, field: string, first: string, second: string) {
  const title = `请选择所在${field}`;
  await press(page, `${field} ${title}`);
  const picker = page.getByRole('dialog', { name: title });
  await picker
    .getByRole('slider', { name: `${title} 1` })
    .getByText(first, { exact: true })
    .click();
  await picker
    .getByRole('slider', { name: `${title} 2` })
    .getByText(second, { exact: true })
    .click();
  await picker.getByRole('button', { name: '确定' }).click();
}

test('a new person signs up through all steps and lands in the tabs', async ({ page, service }) => {
  await start(page);
  await press(page, '同意');
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(page.getByRole('heading', { name: '欢迎回来' })).toBeVisible();
  // Leaves the sign-in page through the history and opens it again, so a cancelled attempt must
  // not keep the tab from leading there a second time.
  await page.evaluate(() => history.back());
  await page.getByRole('tab', { name: '我的' }).click();
  await press(page, '创建账号');

  await write(page, '手机号', '13912345678');
  await page.getByRole('button', { name: '获取验证码' }).click();
  await expect(page.getByText('验证码已发送')).toBeVisible();
  // The accepted code is the end of the phone number here: 5678 for 13912345678.
  await write(page, '验证码', '5678');
  await write(page, '密码', 'secret1');
  await agree(page);
  await press(page, '创建账号');
  await press(page, '跳过');

  await addPicture(page, '上传头像', photo('desk'));
  await write(page, '姓名', '沈一诺');
  await page.getByRole('radio', { name: '女士' }).click();
  await choose(page, '城市', '浙江', '宁波');
  await choose(page, '行业', '餐饮', '连锁餐饮');
  await write(page, '介绍', '做了六年社区面馆，想找懂供应链的伙伴');
  await press(page, '下一步');

  await page.getByRole('checkbox', { name: '餐饮供应链' }).click();
  await press(page, '下一步');
  await expect(page.getByRole('heading', { name: '你提供的技能和资源' })).toBeVisible();
  await page.getByRole('checkbox', { name: '门店选址' }).click();
  await press(page, '提交');

  await page.getByRole('dialog', { name: 'Kinmora会员服务' }).getByRole('button', { name: '取消' }).click();
  await expect(tab(page, '合伙人')).toBeVisible();
  // This lookup neither waits nor retries. It can come only after the tabs are visible, when the
  // steps of the sign-up have been saved.
  const member = service.world.members.find(({ phone }) => phone === '13912345678');
  expect(member).toMatchObject({
    name: '沈一诺',
    city: '宁波',
    wanted: ['餐饮供应链'],
    skills: ['门店选址'],
  });
  expect(member?.avatar).toBeTruthy();
});

test('a member with an unfinished sign-up continues at the next step', async ({ page }) => {
  await open(page, '', 'Login');
  await signIn(page, '13800000004');
  await expect(page.getByRole('heading', { name: '你需要的技能和资源' })).toBeVisible();
  await expect(page.getByRole('button', { name: '返回' })).toHaveCount(0);
});

test('a wrong password shows the server’s words, and a lost connection leaves what was typed', async ({
  page,
  context,
}) => {
  await open(page, '', 'Login');
  await signIn(page, '13800000001', 'mistaken');
  await expect(page.getByRole('alert')).toHaveText('手机号码或密码不正确');
  // Only the password is written again; the phone number and the consent stay from the first
  // attempt. After the offline attempt nothing is typed at all, so the last press succeeds only if
  // the form has kept its values.
  await write(page, '密码', 'kinmora1');
  await context.setOffline(true);
  await press(page, '登录');
  await expect(page.getByRole('alert')).toHaveText(/请检查当前的网络连接/);
  await context.setOffline(false);
  await press(page, '登录');
  await expect(tab(page, '合伙人')).toBeVisible();
});

test('a member sets a new password after forgetting the old one', async ({ page }) => {
  const phone = '13800000003';
  await open(page, '', 'Login');
  await press(page, '忘记密码');
  await write(page, '手机号', phone);
  // A wrong code comes first, and the form must stay usable after the alert: only the code is
  // replaced before the second press. The right one, 0003, is the end of 13800000003.
  await write(page, '验证码', '1234');
  await write(page, '新密码', 'changed1');
  await press(page, '确认修改');
  await expect(page.getByRole('alert')).toHaveText('验证码不正确');
  await write(page, '验证码', '0003');
  await press(page, '确认修改');
  await expect(page.getByRole('heading', { name: '欢迎回来' })).toBeVisible();
  await signIn(page, phone, 'changed1');
  await expect(tab(page, '合伙人')).toBeVisible();
});

test('the ad on the launch screen opens its page above the first tab, also for a guest', async ({ page }) => {
  await start(page, button(page, '广告'));
  await expect(page.getByRole('button', { name: '返回' })).toBeVisible();
  await page.evaluate(() => history.back());
  // The question for consent is still waiting after the way back, so the ad's page was shown
  // before it had been answered.
  await press(page, '同意');
  await expect(tab(page, '合伙人')).toBeVisible();
});

test('a member who signed up through WeChat adds a phone number to the same account', async ({
  page,
  service,
}) => {
  await open(page, '', 'Login');
  await agree(page);
  await press(page, '微信登录');
  await press(page, '允许');
  await expect(page.getByRole('heading', { name: '欢迎加入Kinmora' })).toBeVisible();
  await write(page, '手机号', '13912345678');
  await write(page, '验证码', '5678');
  await write(page, '密码', 'secret1');
  await agree(page);
  await press(page, '创建账号');
  const introduction = page.getByRole('heading', { name: '简单介绍下自己吧' });
  await expect(introduction).toBeVisible();
  // The account isn't created a second time.
  await press(page, '返回');
  await press(page, '创建账号');
  await expect(introduction).toBeVisible();
  // The newest member must have both the phone number and a WeChat link. The link's value is up to
  // the service, so any string is accepted.
  expect(service.world.members.at(-1)).toMatchObject({
    phone: '13912345678',
    linked: { wechat: expect.any(String) },
  });
});

test('if WeChat can’t be linked, the member sees how to get help and continues without it', async ({
  page,
}) => {
  await open(page, '', 'Login');
  await signIn(page, '13800000006');
  await press(page, '绑定微信');
  await press(page, '拒绝');
  await expect(page.getByRole('dialog', { name: '微信关联帮助' })).toContainText('未能完成微信授权');
  await press(page, '我知道了');
  await press(page, '跳过');
  await expect(page.getByRole('heading', { name: '简单介绍下自己吧' })).toBeVisible();
});

test('a restart opens the tabs without a sign-in', async ({ page }) => {
  await open(page, '', 'Login');
  await signIn(page, '13800000003');
  // The sign-in goes on after the click that ends signIn. A restart before this key is stored
  // could find no finished profile and not open the tabs.
  await expect.poll(() => storedKeys(page)).toContain('user_profile_finished');
  await start(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(tab(page, '我的')).toBeVisible();
});

test('a text that a member has written is still there after an expired sign-in', async ({
  page,
  service: { world, faults },
}) => {
  const me = world.member('lin-zhixia');
  const text = '想和你聊聊杭州的小仓，下周方便吗？';
  await open(page, me.phone, 'Contact', { userId: world.member('ye-qinghe').id });
  await write(page, '联系内容', text);
  // Answers a single request with 401, as if the session had expired. Because of times: 1, the
  // second press after the new sign-in reaches the service normally.
  faults.add({ on: /POST \/introductions/, times: 1, status: 401, body: { error: '登录已过期' } });
  await press(page, '确认发送');
  await signIn(page, me.phone);
  await expect(page.getByRole('textbox', { name: '联系内容' })).toHaveValue(text);
  await press(page, '确认发送');
  await expect(tab(page, '合伙人')).toBeVisible();
});
