/*
 * Checks how `WechatAuth` deals with consent and refusal, with WeChat's consent and the server's
 * answers simulated. The sign-in cases count code exchanges and alerts, and the binding cases
 * check which app ids get registered and in what order.
 */
import { answerSilently } from '../../test/silent';
import { dialogs } from '../platform/dialogs';
import { WechatError, wechat } from '../platform/wechat';
import { settings } from '../settings';
import { WechatAuth } from './WechatAuth';

const registered = jest.spyOn(wechat, 'registerApp');
const asked = jest.spyOn(wechat, 'sendAuthRequest');
let exchanged: unknown[];

beforeEach(() => {
  exchanged = answerSilently(() => ({ body: { openid: 'openid' } }));
  // The list of dialogs is shared between tests, so an alert left open by one row would be counted
  // in the next.
  for (const dialog of dialogs.get()) dialog.close();
});

const agrees = async () => ({ code: 'code' });
const cancels = async () => {
  throw new WechatError('用户取消授权', -2);
};

test.each([
  ['an agreement', agrees, true, 1, 0],
  ['a refusal', cancels, true, 0, 1],
  ['an agreement for which nobody waits any more', agrees, false, 0, 0],
  ['a refusal after which nobody waits', cancels, false, 0, 0],
])('%s', async (_, answer, waiting, exchanges, alerts) => {
  asked.mockImplementationOnce(answer);
  const identity = await WechatAuth.login(() => waiting);
  expect(identity).toEqual(exchanges ? { openid: 'openid' } : undefined);
  expect(exchanged).toHaveLength(exchanges);
  expect(dialogs.get()).toHaveLength(alerts);
});

test.each([
  ['agrees', agrees],
  ['cancels', cancels],
])('after a binding that the member %s, WeChat knows the app by its own id again', async (_, answer) => {
  asked.mockImplementationOnce(answer);
  const config = { app_id: 'wx0123456789abcdef', bind_api: '' };
  await WechatAuth.authorizeBinding(config).catch(() => {});
  // Only the last two registrations belong to this binding. The second isn't awaited by
  // `authorizeBinding`, but its call has already been made when the promise settles.
  expect(registered.mock.calls.slice(-2).flat()).toEqual([config.app_id, settings.wechatAppId]);
});
