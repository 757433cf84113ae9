/** Why a request has not worked, so that a page can say the right thing. */
export type Failure =
  /** The service can't be reached. */
  | 'offline'
  /** Nothing came in time. */
  | 'timeout'
  /** The service says no; its body may say why. */
  | 'refused'
  /** Only for members, or the sign-in has expired. */
  | 'signedOut'
  /** What came is not the service's, such as the sign-in page of a public network. */
  | 'unreadable'
  /** Whoever asked has ended it. */
  | 'cancelled';

const texts: Record<Failure, string> = {
  offline: '网络连接不上，请检查网络后重试',
  timeout: '等待时间太长，请稍后重试',
  refused: '暂时无法完成，请稍后重试',
  signedOut: '登录后才能继续',
  unreadable: '当前网络返回了无法识别的内容，请检查网络后重试',
  cancelled: '已取消',
};

/** An error that a member can read. */
export const failed = (failure: Failure) => Object.assign(new Error(texts[failure]), { failure });

/** The kind of a failed answer: of `ask`, or the `error` that a store request leaves in its result and its slice. */
export function failureOf(error: unknown): Failure | undefined {
  const { failure } = (error ?? {}) as { failure?: Failure };
  return failure && Object.hasOwn(texts, failure) ? failure : undefined;
}

/** What a member reads about it: the service's own words where it has given any. */
export function failureText(error: unknown): string {
  const failure = failureOf(error) ?? 'refused';
  const { body } = (error ?? {}) as { body?: { info?: unknown; error?: unknown } };
  const words = [body?.info, body?.error].find((text) => text && typeof text === 'string');
  return failure === 'refused' && words ? String(words) : texts[failure];
}
