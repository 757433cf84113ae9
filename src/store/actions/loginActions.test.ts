/*
 * Checks that `bindWechat` uses its own path by default and throws when given another host.
 */
import { bindWechat } from './loginActions';

test('a code for linking WeChat is only sent to the service’s own path', () => {
  const proof = { code: 'c', app_id: 'wx0000000000000000' };
  expect(bindWechat(proof).payload.request.url).toBe('/micro/wechats/bind_wechat');
  expect(() => bindWechat(proof, '//elsewhere.example')).toThrow('微信关联接口配置无效');
});
