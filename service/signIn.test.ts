/** @jest-environment node */
import * as actions from '../src/store/actions/loginActions';
import { startService } from '../test/service';

test('a newcomer signs up, continues at the open step and signs in again', async () => {
  const { as } = await startService();
  const guest = as();
  const account = { phone: '13912345678', password: 'secret1' };
  await guest(actions.fetchLoginCode(account));
  await expect(guest(actions.signupNewUser({ ...account, identifying_code: '0000' }))).rejects.toThrow(
    '验证码',
  );
  const { data, to_wechat } = await guest(actions.signupNewUser({ ...account, identifying_code: '5678' }));
  expect(to_wechat).toBe(true);
  const again = await guest(actions.loginGetToken(account));
  expect(again.data?.id).toBe(data?.id);
  expect(again.data?.number).not.toBe(again.data?.id);
});
