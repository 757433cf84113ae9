/** @jest-environment node */
import * as actions from '../src/store/actions/loginActions';
import { startService } from '../test/service';

/**
 * The code equals the last four digits of the phone number. The tests share this account, but each
 * starts its own service, so the number is free again every time.
 */
const account = { phone: '13912345678', identifying_code: '5678', password: 'secret1' };

test('a newcomer signs up, skips WeChat and signs in again', async () => {
  const { as, withToken } = await startService();
  const guest = as();
  // The refused attempt must leave nothing behind, since the same phone number signs up right
  // after it.
  await expect(guest(actions.signupNewUser({ ...account, identifying_code: '0' }))).rejects.toThrow('验证码');
  const { data, to_wechat } = await guest(actions.signupNewUser(account));
  expect(to_wechat).toBe(true);
  const next = await withToken(data?.token.auth_token)(actions.skipWechatLinkedin());
  expect(next.data?.onboarding_status).toBe('profile');
  // The same id shows that signing in finds the account made above.
  expect((await guest(actions.loginGetToken(account))).data?.id).toBe(data?.id);
  await expect(guest(actions.signupNewUser(account))).rejects.toThrow('已经注册');
});

test('who came through WeChat adds a phone number to the same account', async () => {
  const { as, withToken } = await startService();
  const wechat = { openid: 'openid', unionid: 'unionid' };
  const { data: first } = await as()(actions.wechatLogin(wechat));
  // Carries the token of the WeChat account. With it, the sign-up below adds the phone number to
  // this member; `guest` in the test above has no token and gets a new account.
  const send = withToken(first?.token.auth_token);
  expect((await send(actions.fetchUserStatus())).data).toMatchObject({
    needs_onboarding: true,
    onboarding_status: { wechat_linkedin: true },
  });
  expect((await send(actions.signupNewUser(account))).data?.id).toBe(first?.id);
  // WeChat still leads to the same member after the phone number was added.
  expect((await as()(actions.wechatLogin(wechat))).data?.id).toBe(first?.id);
  // One WeChat account belongs to one member.
  await expect(as('su-he')(actions.bindWechat(wechat))).rejects.toThrow('已经关联');
});

test('the sample member with an open onboarding continues at the wanted tags', async () => {
  const { as } = await startService();
  const { data } = await as('gao-yuan')(actions.fetchUserStatus());
  // The profile step is done and the skills step is open.
  expect(data).toMatchObject({ needs_onboarding: true, onboarding_status: { profile: true, skills: false } });
  expect((await as('lin-zhixia')(actions.fetchUserStatus())).data?.needs_onboarding).toBe(false);
});
