import { member } from '../shell/member';
import type { WechatBindingConfig, WechatIdentity } from '../store/records/signIn';
import type { ResultAction } from '../store/request';

/** The member's identity at WeChat, or a code that the server exchanges for it. */
type WechatBindRequest = { code: string; app_id: string } | Pick<WechatIdentity, 'openid' | 'unionid'>;

export interface WechatBindingOptions<Result extends ResultAction<object>> {
  loadConfig: () => Promise<WechatBindingConfig | undefined>;
  /** Called with the configuration, even if it is unusable: it may still contain texts for the help. */
  onConfig: (config: Partial<WechatBindingConfig>) => void;
  authorize: (
    config: WechatBindingConfig,
    isActive: () => boolean,
  ) => Promise<Partial<WechatBindRequest> | undefined>;
  bind: (request: WechatBindRequest, config: WechatBindingConfig) => Promise<Result>;
  onSuccess: (result: Result) => void;
  onFailure: (text: string) => void;
  /** Called when the member cancels, or when another member has signed in meanwhile. */
  onCancel: () => void;
  isAccountCurrent?: () => boolean;
  timeoutMs?: number;
}

const texts = {
  noAnswer: '微信关联等待时间较长，尚未确认成功。您可以添加企业微信客服协助处理。',
  tooLate: '微信关联等待时间较长，尚未确认成功。请添加企业微信客服协助处理。',
  noConfig: '微信关联配置加载失败，请添加企业微信客服协助处理。',
  notHere: '当前暂时无法直接关联微信，请添加企业微信客服协助关联。',
  wrongPath: '微信关联接口配置无效，请联系客服',
  notAuthorised: '当前环境未能完成微信授权，请添加企业微信客服协助关联。',
  incomplete: '未能获取完整的微信授权信息，请添加企业微信客服协助关联。',
  refused: '微信关联未成功，请添加企业微信客服协助处理。',
};

/**
 * Links the member's WeChat account. Exactly one of `onSuccess`, `onFailure` and `onCancel` is called, even if
 * WeChat never answers or the member signs out. After calling the returned function, none is.
 */
export function startWechatBinding<Result extends ResultAction<object>>(
  options: WechatBindingOptions<Result>,
): () => void {
  const { onCancel, isAccountCurrent = () => true, timeoutMs = 30_000 } = options;
  const deadline = Date.now() + timeoutMs;
  let running = true;

  function stop() {
    running = false;
    clearTimeout(timer);
  }
  function settle(outcome: () => void) {
    if (!running) return;
    stop();
    if (isAccountCurrent()) outcome();
    else onCancel();
  }
  const failure = (text: string) => () => options.onFailure(text);
  const timer = setTimeout(() => settle(failure(texts.noAnswer)), timeoutMs);

  /**
   * Checked before acting on an answer. It also checks the time, because timers stop while WeChat is in front.
   */
  function isActive() {
    if (!isAccountCurrent()) settle(onCancel);
    else if (Date.now() >= deadline) settle(failure(texts.tooLate));
    return running;
  }

  /** Runs the steps and returns the outcome, which counts only if the binding is still running. */
  async function bind(): Promise<() => void> {
    let trouble = texts.noConfig;
    try {
      const config = await options.loadConfig();
      if (!isActive()) return onCancel;
      const known = /^wx[0-9a-f]{16}$/.test(config?.app_id ?? '');
      if (known && config?.bind_api !== '/micro/wechats/bind_wechat') return failure(texts.wrongPath);
      options.onConfig(config ?? {});
      if (!config || !known) return failure(texts.notHere);

      trouble = texts.notAuthorised;
      const identity = await options.authorize(config, isActive);
      if (!isActive()) return onCancel;
      if (!isComplete(identity)) return failure(texts.incomplete);

      trouble = texts.refused;
      const result = await options.bind(identity, config);
      return result && !result.error ? () => options.onSuccess(result) : failure(texts.refused);
    } catch (error) {
      return trouble === texts.notAuthorised && isCancelled(error) ? onCancel : failure(trouble);
    }
  }
  bind().then((outcome) => isActive() && settle(outcome));
  return stop;
}

function isComplete(identity: Partial<WechatBindRequest> | undefined): identity is WechatBindRequest {
  const { code, app_id, openid, unionid } = (identity ?? {}) as Record<string, string | undefined>;
  return Boolean((code && app_id) || (openid && unionid));
}

function isCancelled(error: unknown) {
  const { errCode, code } = (error ?? {}) as { errCode?: unknown; code?: unknown };
  return Number(errCode ?? code) === -2;
}

/** Returns the token for the binding's requests. */
export async function prepareWechatBindingSession(): Promise<string> {
  if (!member.token) throw new Error('登录状态已变化，请重新进入绑定页面');
  return member.token;
}
