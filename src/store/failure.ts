/** The reasons why a request can fail, so that a page can explain it. */
export type Failure =
  /** The service can't be reached. */
  | 'offline'
  /** No answer came in time. */
  | 'timeout'
  /** The service has refused the request. The body may say why. */
  | 'refused'
  /** The request needs a signed-in member, or the sign-in has expired. */
  | 'signedOut'
  /** The answer doesn't come from the service, but for example from the sign-in page of a public network. */
  | 'unreadable'
  /** The caller has cancelled the request. */
  | 'cancelled';

const texts: Record<Failure, string> = {
  offline: '网络连接不上，请检查网络后重试',
  timeout: '等待时间太长，请稍后重试',
  refused: '暂时无法完成，请稍后重试',
  signedOut: '登录后才能继续',
  unreadable: '当前网络返回了无法识别的内容，请检查网络后重试',
  cancelled: '已取消',
};

/** Creates an error with a text for members. */
export const failed = (failure: Failure) => Object.assign(new Error(texts[failure]), { failure });

/** Returns the reason of a failure. `error` is a failed answer of `ask`, or the `error` of a store request. */
export function failureOf(error: unknown): Failure | undefined {
  const { failure } = (error ?? {}) as { failure?: Failure };
  return failure && Object.hasOwn(texts, failure) ? failure : undefined;
}

/** Returns the text for the member: the service's own message if there is one. */
export function failureText(error: unknown): string {
  const failure = failureOf(error) ?? 'refused';
  const { body } = (error ?? {}) as { body?: { info?: unknown; error?: unknown } };
  const words = [body?.info, body?.error].find((text) => text && typeof text === 'string');
  return failure === 'refused' && words ? String(words) : texts[failure];
}
