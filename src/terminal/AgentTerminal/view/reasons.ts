/**
 * Maps reason codes to the text that members see. A missing or unknown code gives undefined, so
 * callers can try another code or their own default, and Object.hasOwn keeps inherited names such
 * as toString from matching.
 */
const REASONS: Record<string, string> = {
  not_available: '群智能体暂未开放',
  maintenance: '群智能体正在维护',
  upgrade_required: '请升级 App 后使用群智能体',
  not_logged_in: '登录已失效，请重新登录',
  network_error: '网络连接失败，请稍后重试',
  http_401: '登录已失效，请重新登录',
  http_429: '请求较频繁，请稍后再试',
  ios_surface_disabled: '群智能体当前不可用',
  android_surface_disabled: '群智能体当前不可用',
  projection_invalid: '推荐状态正在校正，相关动作已关闭',
  timed_out: '本次处理超时，请稍后重试。',
  tool_timed_out: '公开查询超时，请稍后重试。',
  intent_classifier_timeout: '需求理解超时，请稍后重试。',
  cancelled: '本次处理已取消。',
};

/** Returns the text for a code, or undefined if there is none. */
export const reasonText = (code?: string | null): string | undefined =>
  code && Object.hasOwn(REASONS, code) ? REASONS[code] : undefined;
