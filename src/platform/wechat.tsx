import { settings } from '../settings';
import { deviceId } from './deviceId';
import { showOverlay } from './dialogs';
import { handOver } from './handOver';
import { openURL } from './links';
import { notice } from './notice';

/** The error with which a request for consent rejects. */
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

/** Whether the local service stands in for WeChat's server. The app then asks for consent itself. */
const played = settings.wechatOAuthHost === settings.restApi;

let registeredApp = '';

export const wechat = {
  ...handOver('WeChatModule', {
    /** Sets the app id for all later requests. Resolves with false if WeChat refuses it. */
    async registerApp(appId: string): Promise<boolean> {
      const accepted = /^wx[0-9a-f]{16}$/.test(appId);
      if (accepted) registeredApp = appId;
      return accepted;
    },

    /** Whether members can be identified through WeChat here. */
    isWXAppInstalled: async (): Promise<boolean> => played,

    /**
     * Asks the member to let the app identify them. Rejects with a `WechatError`, whose code is -2 if they
     * cancel.
     */
    async sendAuthRequest(scope: string, state: string): Promise<{ code?: string; state?: string }> {
      if (!played || !registeredApp) throw new WechatError('当前环境无法打开微信', REFUSED);
      const { WechatConsent } = await import('./WechatConsent');
      // Each device stands for one WeChat account.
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

    /** Opens the chat with the customer service in WeChat. */
    openCustomerServiceChat: ({ url }: { url: string; corp_id: string }): Promise<void> => openURL(url),
  }),

  /** Opens WeChat, where the member pastes or scans something. */
  open: (): Promise<void> => openURL('weixin://').catch(() => notice('没有找到微信，请手动打开它')),
};
