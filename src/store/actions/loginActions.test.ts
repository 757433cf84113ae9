import { settings } from '../../settings';
import { bindWechat, fetchWechatAccToken } from './loginActions';

test('a code for linking WeChat goes to no other address than the service’s own', () => {
  const proof = { code: 'c', app_id: 'wx0000000000000000' };
  expect(bindWechat(proof).payload.request.url).toBe('/micro/wechats/bind_wechat');
  expect(() => bindWechat(proof, '//elsewhere.example')).toThrow('微信关联接口配置无效');
});

test('a failed WeChat exchange does not tell the app’s secret', async () => {
  settings.wechatAppSecret = 'the-secret';
  const ask = jest.fn().mockResolvedValue({ ok: false, status: 502 });
  globalThis.fetch = ask;
  const failure = await fetchWechatAccToken('c').catch((error) => error);
  expect(ask.mock.calls[0]?.[0]).toContain('the-secret');
  expect(failure).toBeInstanceOf(Error);
  expect(String(failure.stack) + JSON.stringify(failure)).not.toContain('the-secret');
});
