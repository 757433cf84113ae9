/*
 * Signs in a second member over the first, alone and inside another app, and checks that the
 * profile shows only the new one.
 */
import { open, press, see, startAs, startService, type, wordsInSight } from './journey';

test.each([false, true])(
  'the app restarts when another member signs in, inside another app: %s',
  async (hosted) => {
    phone.device.hosted = hosted;
    await startService();
    await startAs('13800000001');
    open('Login');
    await type('手机号', '13800000002');
    await type('密码', 'kinmora1');
    await press('我已阅读并同意《用户隐私协议》');
    await press('我已阅读并同意');
    await press('登录');
    await press('我的');
    await see('何景川');
    expect(wordsInSight()).not.toContain('林知夏');
  },
);
