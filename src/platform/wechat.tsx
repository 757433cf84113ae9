import { settings } from '../settings';
import { deviceId } from './deviceId';
import { showOverlay } from './dialogs';
import { handOver } from './handOver';
import { openURL } from './links';
import { notice } from './notice';

/** What a failed authorisation rejects with. */
export class WechatError extends Error {
  constructor(
    message: string,
    readonly errCode: number,
  ) {
    super(message);
  }
}

const CANCELLED = -2;
const REFUSED = -4;

/** In development the local service answers for WeChat, and a sheet of ours asks the member in its place. */
const played = settings.wechatOAuthHost === settings.restApi;

let registeredApp = '';

export const wechat = {
  ...handOver('WeChatModule', {
    /** All later requests are made under this app id; false when WeChat refuses it. */
    async registerApp(appId: string): Promise<boolean> {
      const accepted = /^wx[0-9a-f]{16}$/.test(appId);
      if (accepted) registeredApp = appId;
      return accepted;
    },

    /** Whether a member can be asked through WeChat here. */
    isWXAppInstalled: async (): Promise<boolean> => played,

    /** Asks the member to let the app know them; rejects with a `WechatError`, -2 when they cancel. */
    async sendAuthRequest(scope: string, state: string): Promise<{ code?: string; state?: string }> {
      if (!played || !registeredApp) throw new WechatError('当前环境无法打开微信', REFUSED);
      const { WechatConsent } = await import('./WechatConsent');
      // One WeChat account for each device.
      const code = await deviceId();
      return new Promise((resolve, reject) => {
        showOverlay({
          as: 'sheet',
          label: '微信授权',
          onClosed: () => reject(new WechatError('用户取消授权', CANCELLED)),
          draw: (close) => (
            <WechatConsent
              profile={scope === 'snsapi_userinfo'}
              onAnswer={(agreed) => {
                if (agreed) resolve({ code, state });
                else reject(new WechatError('用户拒绝授权', REFUSED));
                close();
              }}
            />
          ),
        });
      });
    },

    /** The company's customer service answers in a chat of WeChat's own. */
    openCustomerServiceChat: ({ url }: { url: string; corp_id: string }): Promise<void> => openURL(url),
  }),

  /** Switches to WeChat, where the member pastes or scans something. */
  open: (): Promise<void> => openURL('weixin://').catch(() => notice('没有找到微信，请手动打开它')),
};
