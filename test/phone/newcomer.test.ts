/*
 * Plays the first visit of a new person against a fresh service: consent, sign-up, profile,
 * interests and skills. The steps build on each other, so one that fails stops all that follow. In
 * the end the test looks at the service's own record and not just at the screen.
 */
import { back, chooses, press, see, start, startService, type } from './journey';

test('a new person agrees, signs up through all steps and lands in the tabs', async () => {
  const { world } = await startService();
  // The launch screen ends by itself.
  await start();
  await press('同意');
  await press('我的');
  await see('欢迎回来');
  await back();
  await press('我的');
  await press('创建账号');

  await type('手机号', '13912345678');
  await press('获取验证码');
  await see('验证码已发送');
  await type('验证码', '5678');
  await type('密码', 'secret1');
  await press('我已阅读并同意《用户隐私协议》');
  await press('我已阅读并同意');
  await press('创建账号');
  await press('跳过');

  // The picture is named before the album is opened, so that it is there when the app asks for
  // one.
  chooses('pictures/photos/desk.png');
  await press('上传头像');
  await press('相册');
  await type('姓名', '沈一诺');
  await press('女士');
  await press('城市 请选择所在城市');
  await press('浙江');
  await press('宁波');
  await press('确定');
  await press('行业 请选择所在行业');
  await press('餐饮');
  await press('连锁餐饮');
  await press('确定');
  await type('介绍', '做了六年社区面馆，想找懂供应链的伙伴');
  await press('下一步');

  await press('餐饮供应链');
  await press('下一步');
  await see('你提供的技能和资源');
  await press('门店选址');
  await press('提交');

  await see('搜合伙人');
  // Finds the new member by the phone number typed at sign-up.
  const member = world.members.find(({ phone }) => phone === '13912345678');
  expect(member).toMatchObject({
    name: '沈一诺',
    city: '宁波',
    wanted: ['餐饮供应链'],
    skills: ['门店选址'],
  });
  // Checks only that there is a picture, not its address.
  expect(member?.avatar).toBeTruthy();
});
