import { alert } from '../platform/dialogs';
import { wechat } from '../platform/wechat';
import { settings } from '../settings';
import { ask } from '../shell/ask';
import type { WechatBindingConfig, WechatIdentity } from '../store/records/signIn';

const authorise = () => wechat.sendAuthRequest('snsapi_userinfo', settings.wechatState);

/** Asks WeChat's server who has given consent. The address contains the app's secret, so it is never logged. */
async function fetchWechatAccToken(code: string): Promise<WechatIdentity | undefined> {
  const query = new URLSearchParams({
    appid: settings.wechatAppId,
    secret: settings.wechatAppSecret,
    code,
    grant_type: 'authorization_code',
  });
  const url = `${settings.wechatOAuthHost}/sns/oauth2/access_token?${query}`;
  const { ok, body } = await ask<WechatIdentity>('POST', url, { asGuest: true });
  return ok ? body : undefined;
}

async function register(appId: string) {
  if (!(await wechat.registerApp(appId))) throw new Error('微信授权初始化失败');
}

/**
 * Identifies members through WeChat. WeChat may answer late or never, so `isActive` tells whether the caller
 * still waits.
 */
export const WechatAuth = {
  /** Returns who signs in, or nothing if that fails. The member has then been told why. */
  async login(isActive = () => true): Promise<WechatIdentity | undefined> {
    const tell = (...words: Parameters<typeof alert>) => void (isActive() && alert(...words));
    if (!(await wechat.isWXAppInstalled().catch(() => false))) {
      return tell('提示', '当前设备没有安装微信客户端', [{ text: '知道了' }]);
    }
    try {
      // An unfinished binding may have left another app id registered.
      await register(settings.wechatAppId);
      const { code = '' } = await authorise();
      if (!isActive()) return;
      return (await fetchWechatAccToken(code)) ?? tell('出错了');
    } catch (error) {
      tell('登录授权发生错误：', (error as Error).message, [{ text: '确定' }]);
    }
  },

  /** Returns a code for the server. It is only valid with the app id that the server has named. */
  async authorizeBinding({ app_id }: WechatBindingConfig, isActive = () => true) {
    const goOn = () => {
      if (!isActive()) throw new Error('绑定等待已结束');
    };
    try {
      await register(app_id);
      goOn();
      const installed = await wechat.isWXAppInstalled();
      goOn();
      if (!installed) throw new Error('当前环境无法打开微信');
      const { code } = await authorise();
      if (!code) throw new Error('微信授权未完成');
      return { code, app_id };
    } finally {
      // Registers the app's own id again for the next sign-in.
      register(settings.wechatAppId).catch(console.warn);
    }
  },
};
