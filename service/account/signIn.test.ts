/** @jest-environment node */
import * as actions from '../../src/store/actions/loginActions';
import * as profile from '../../src/store/actions/profileActions';
import { startService } from '../../test/service';

/**
 * The code is the last four digits of the phone number, which checkCode demands: 13912345678 gives
 * 5678.
 */
const account = { phone: '13912345678', identifying_code: '5678', password: 'secret1' };

test('a newcomer signs up, skips WeChat and signs in again', async () => {
  const { as, withToken } = await startService();
  const guest = as();
  // The wrong code is refused before a member is created, so the number is still free for the next
  // request.
  await expect(guest(actions.signupNewUser({ ...account, identifying_code: '0' }))).rejects.toThrow('验证码');
  const { data, to_wechat } = await guest(actions.signupNewUser(account));
  // Signing up by phone finishes just the `phone` step, so linking WeChat comes next.
  expect(to_wechat).toBe(true);
  const next = await withToken(data?.token.auth_token)(actions.skipWechatLinkedin());
  expect(next.data?.onboarding_status).toBe('profile');
  expect((await guest(actions.loginGetToken(account))).data?.id).toBe(data?.id);
  // The guest sends no token, so the service can't tell that the number is the caller's own.
  await expect(guest(actions.signupNewUser(account))).rejects.toThrow('已经注册');
  // A member who has returned to this step can continue.
  const again = await withToken(data?.token.auth_token)(actions.signupNewUser(account));
  expect(again.data?.id).toBe(data?.id);
});

test('a member who signed up through WeChat adds a phone number to the same account', async () => {
  const { as, withToken } = await startService();
  const wechat = { openid: 'openid', unionid: 'unionid' };
  const { data: first } = await as()(actions.wechatLogin(wechat));
  const send = withToken(first?.token.auth_token);
  // A member created through WeChat starts with that step finished, but `phone` is still open.
  expect((await send(actions.fetchUserStatus())).data).toMatchObject({
    needs_onboarding: true,
    onboarding_status: { wechat_linkedin: true },
  });
  // This member has no phone number yet, so signup fills in the existing account instead of
  // creating one.
  expect((await send(actions.signupNewUser(account))).data?.id).toBe(first?.id);
  expect((await as()(actions.wechatLogin(wechat))).data?.id).toBe(first?.id);
  // A WeChat account can be linked to only one member.
  await expect(as('su-he')(actions.bindWechat(wechat))).rejects.toThrow('已经关联');
});

test('a member who signs in through WeChat and enters the phone number of an older account gets that account', async () => {
  const { world, as, withToken } = await startService();
  const wechat = { openid: 'openid', unionid: 'unionid' };
  const { data } = await as()(actions.wechatLogin(wechat));
  const { id, phone } = world.member('lin-zhixia');
  // Uses the older member's own number, with its last four digits as the code.
  const own = { ...account, phone, identifying_code: phone.slice(-4) };
  const found = await withToken(data?.token.auth_token)(actions.signupNewUser(own));
  // The older account had its other steps finished, and taking over the WeChat link finishes the
  // last one, so nothing is left to open.
  expect(found).toMatchObject({ data: { id }, to_tabbar: true });
  // The link has moved: the same WeChat identity now finds the older account, not the one it
  // created.
  expect((await as()(actions.wechatLogin(wechat))).data?.id).toBe(id);
});

test('each finished step opens the next one', async () => {
  const { world, as, withToken } = await startService();
  const newcomer = world.members.find(({ phone }) => phone === '13800000006')!;
  const send = withToken(world.signIn(newcomer));
  const open = async () => {
    const { needs_onboarding, onboarding_status } = (await send(actions.fetchUserStatus())).data!;
    // Gives the number of steps recorded so far, or false once none is open. It counts keys, so it
    // works here because a finished step adds a key.
    return needs_onboarding && Object.keys(onboarding_status ?? {}).length;
  };
  const base = { user: { name: '沈一诺' }, profile: { province: '浙江', city: '宁波', gender: 1 as const } };
  expect(await open()).toBe(1);
  await send(actions.skipWechatLinkedin());
  expect(await open()).toBe(2);
  await send(profile.updateUserBase(base, newcomer.id));
  expect(await open()).toBe(3);
  // An empty list finishes the step too. The test fills in `required_skills` before `skills`,
  // which the count allows, since it doesn't depend on the order.
  await send(profile.updateProfileTags({ required_skill_ids: [] }));
  expect(await open()).toBe(4);
  await send(profile.updateProfileTags({ skill_ids: [] }));
  expect(await open()).toBe(false);

  const { data } = await as('gao-yuan')(actions.fetchUserStatus());
  // A step stored as false is as open as one that is missing.
  expect(data).toMatchObject({ needs_onboarding: true, onboarding_status: { profile: true, skills: false } });
});
