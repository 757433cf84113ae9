/*
 * Runs bindings on fake timers and compares the callbacks that they make, in order. `start`
 * supplies steps that succeed, and a test replaces those that it wants to fail, hang or change the
 * account. Time moves only when a test advances it, which also lets the pending promises continue.
 */
import { member } from '../shell/member';
import type { ResultAction } from '../store/request';
import { prepareWechatBindingSession, startWechatBinding, type WechatBindingOptions } from './wechatBinding';

type Options = WechatBindingOptions<ResultAction>;

const config = { app_id: 'wx0123456789abcdef', bind_api: '/micro/wechats/bind_wechat' };
const identity = { code: 'code', app_id: config.app_id };
const answer: ResultAction = { type: 'bound' };
/**
 * Throws the value as it is, because the code reads `errCode` from whatever was thrown, not only
 * from an `Error`.
 */
const failing = (error: unknown) => async () => {
  throw error;
};

jest.useFakeTimers();

/**
 * Starts a binding that succeeds except where `options` say otherwise. `heard` lists the calls that it makes.
 */
function start(options: Partial<Options>) {
  const heard: string[] = [];
  const stop = startWechatBinding<ResultAction>({
    loadConfig: async () => config,
    onConfig: ({ app_id }) => heard.push(`config ${app_id}`),
    authorize: async () => identity,
    bind: async () => answer,
    onSuccess: (result) => heard.push(`success ${result.type}`),
    onFailure: (text) => heard.push(text),
    onCancel: () => heard.push('cancel'),
    ...options,
  });
  return { heard, stop };
}

/**
 * The first entry once the configuration has been handed on. An unusable one is handed on too, as
 * in `config wx1`, but a wrong path fails before that and leaves no entry.
 */
const known = `config ${config.app_id}`;
const NOT_AUTHORISED = '当前环境未能完成微信授权，请添加企业微信客服协助关联。';
const REFUSED = '微信关联未成功，请添加企业微信客服协助处理。';

test.each<[string, Partial<Options>, string[]]>([
  ['all goes well', {}, [known, 'success bound']],
  [
    'the configuration can’t be loaded',
    { loadConfig: failing('offline') },
    ['微信关联配置加载失败，请添加企业微信客服协助处理。'],
  ],
  [
    'there is none',
    { loadConfig: async () => undefined },
    ['config undefined', '当前暂时无法直接关联微信，请添加企业微信客服协助关联。'],
  ],
  [
    'its app id is malformed',
    { loadConfig: async () => ({ ...config, app_id: 'wx1' }) },
    ['config wx1', '当前暂时无法直接关联微信，请添加企业微信客服协助关联。'],
  ],
  [
    'it leads elsewhere',
    { loadConfig: async () => ({ ...config, bind_api: '/elsewhere' }) },
    ['微信关联接口配置无效，请联系客服'],
  ],
  ['the member cancels in WeChat', { authorize: failing({ errCode: -2 }) }, [known, 'cancel']],
  ['the member refuses', { authorize: failing({ errCode: -4 }) }, [known, NOT_AUTHORISED]],
  [
    'WeChat answers half',
    { authorize: async () => ({ openid: 'openid' }) },
    [known, '未能获取完整的微信授权信息，请添加企业微信客服协助关联。'],
  ],
  ['the server refuses', { bind: async () => ({ type: 'bound', error: 422 }) }, [known, REFUSED]],
  ['the connection is lost', { bind: failing('offline') }, [known, REFUSED]],
])('exactly one callback when %s', async (_, options, outcome) => {
  const { heard } = start(options);
  // This is twice the default limit of 30 s, so a timer that was left running would add a second
  // outcome to `heard`.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(heard).toEqual(outcome);
});

test('after 30 s without an answer the help is shown, and a later answer is ignored', async () => {
  const bind = jest.fn();
  // A placeholder until `authorize` is called, which puts the promise's `resolve` here. The test
  // can then answer for WeChat at a moment of its choice.
  let answerLate = (_: typeof identity) => {};
  const { heard } = start({ bind, authorize: () => new Promise((resolve) => (answerLate = resolve)) });
  // The timer is due at 30,000 ms. At 29,999 only the configuration has been heard, and one more
  // millisecond brings the failure.
  await jest.advanceTimersByTimeAsync(29_999);
  expect(heard).toEqual([known]);
  await jest.advanceTimersByTimeAsync(1);
  const late = [known, '微信关联等待时间较长，尚未确认成功。您可以添加企业微信客服协助处理。'];
  expect(heard).toEqual(late);
  // The steps go on from here, but `isActive` returns false after the failure, so `bind` isn't
  // reached.
  answerLate(identity);
  await jest.advanceTimersByTimeAsync(1);
  expect(heard).toEqual(late);
  expect(bind).not.toHaveBeenCalled();
});

test('the time limit also counts while timers are paused because WeChat is in front', async () => {
  let answerLate = (_: typeof identity) => {};
  const { heard } = start({ authorize: () => new Promise((resolve) => (answerLate = resolve)) });
  // Lets the promises run up to `authorize`. Without this, the next answer would go to the
  // placeholder and be lost.
  await jest.advanceTimersByTimeAsync(0);
  // Moves the clock without firing timers. The answer then arrives 31 s after the start, and
  // `isActive` itself finds the deadline of 30 s passed. Its text differs from that of the timer,
  // which shows which of the two has ended the binding.
  jest.setSystemTime(Date.now() + 31_000);
  answerLate(identity);
  await jest.advanceTimersByTimeAsync(0);
  expect(heard[1]).toBe('微信关联等待时间较长，尚未确认成功。请添加企业微信客服协助处理。');
});

test('signing out during the request to WeChat cancels the binding', async () => {
  let current = true;
  const bind = jest.fn();
  const authorize = async () => {
    // The account changes before the answer is returned, so the check right after `authorize`
    // settles with `onCancel`.
    current = false;
    return identity;
  };
  const { heard } = start({ authorize, bind, isAccountCurrent: () => current });
  await jest.advanceTimersByTimeAsync(60_000);
  expect(heard).toEqual([known, 'cancel']);
  expect(bind).not.toHaveBeenCalled();
});

test('a stopped binding calls no callback', async () => {
  const { heard, stop } = start({});
  // Stops before the configuration arrives, so not even `onConfig` is called.
  stop();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(heard).toEqual([]);
});

test('a binding uses the signed-in member’s token', async () => {
  await member.enter({ token: 'T', id: '7', number: '660007' });
  expect(await prepareWechatBindingSession()).toBe('T');
  await member.leave();
  await expect(prepareWechatBindingSession()).rejects.toThrow('登录状态已变化，请重新进入绑定页面');
});
