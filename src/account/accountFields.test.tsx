/*
 * Tests the checks of the account and profile forms and the countdown of the SMS button. Both
 * tables start from valid values and spoil some of them, so each row shows which message wins. The
 * countdown test renders the real field with fake timers and a replaced HTTP adapter.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { DropDownHolder } from '../shell/DropDownHolder';
import { http } from '../shell/http';
import { store } from '../shell/store';
import { CodeField, mistakeIn } from './accountFields';
import { mistakeInProfile } from './baseProfile';

/**
 * The password has exactly 5 characters, the shortest that is accepted.
 */
const sound = { phone: '13800000001', code: '0001', password: '12345', agreed: true };

// Rows with several wrong fields fix the order of the checks: phone, code, password, consent.
test.each([
  [{}, undefined],
  [{ phone: '1380000000', code: '', password: '', agreed: false }, '手机号码格式不正确'],
  [{ code: '', password: '1234', agreed: false }, '输入正确的验证码'],
  [{ password: '1234', agreed: false }, '密码长度为5~16'],
  [{ agreed: false }, '请阅读并勾选《用户隐私协议》'],
  // A sign-in has no code, and a password reset asks for no consent.
  [{ code: undefined, agreed: undefined }, undefined],
])('an account with %j: %s', (changes, mistake) => {
  expect(mistakeIn({ ...sound, ...changes })).toBe(mistake);
});

const introduced = {
  name: '沈 一诺',
  gender: 1 as const,
  location: '浙江 宁波',
  industry: '餐饮',
  bio: '开面馆',
};

// Blank text counts as empty, so a bio of a space and a line break is refused. 51 characters are
// one more than allowed.
test.each([
  [{}, undefined],
  [{ name: '沈', bio: '' }, '名字2~15不得包含特殊字符'],
  [{ name: '沈-一诺' }, '名字2~15不得包含特殊字符'],
  [{ bio: ' \n', location: '' }, '介绍不能为空'],
  [{ bio: '面'.repeat(51) }, '一句话介绍不能超过50字符'],
  [{ location: '', industry: '' }, '城市不能为空'],
  [{ industry: '' }, '行业不能为空'],
])('an introduction with %j: %s', (changes, mistake) => {
  expect(mistakeInProfile({ ...introduced, ...changes })).toBe(mistake);
});

test('a double tap sends only one code, and the next one is possible after a minute', async () => {
  jest.useFakeTimers();
  // Stands in for the network and counts the requests, each of which succeeds.
  const asked = jest.fn(async (config) => ({ data: {}, status: 200, statusText: '', headers: {}, config }));
  http.defaults.adapter = asked;
  // Advances the timers inside `act`, so React has applied the updates before the next check.
  // `pass(0)` only lets pending promises settle.
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const field = (phone: string) => (
    <Provider store={store}>
      <CodeField phone={phone} value="" onChange={() => {}} />
    </Provider>
  );
  const show = jest.fn();
  DropDownHolder.setDropDown({ show });

  const { rerender } = render(field(''));
  fireEvent.click(screen.getByText('| 获取验证码'));
  expect(show).toHaveBeenCalledWith('error', '请先输入手机号码');
  rerender(field('138'));
  fireEvent.click(screen.getByText('| 获取验证码'));
  // The second tap comes before the first request has been answered, when the button is still on
  // screen.
  fireEvent.click(screen.getByText('| 获取验证码'));
  await pass(0);
  expect(asked).toHaveBeenCalledTimes(1);
  expect(screen.getByText('60')).toBeTruthy();
  await pass(1000);
  expect(screen.getByText('59')).toBeTruthy();
  // The phone sleeps, so no timer runs.
  jest.setSystemTime(Date.now() + 40_000);
  // The clock jumped 40 seconds without any tick. The next second must therefore show 59 - 40 - 1
  // = 18, which a counter that merely subtracts one per tick would miss.
  await pass(1000);
  expect(screen.getByText('18')).toBeTruthy();
  await pass(18_000);
  expect(screen.getByText('| 重新发送')).toBeTruthy();
});
