import type { GroupAgentState } from '../../../agent/types';
import { reasonText } from './reasons';

export interface TerminalStatus {
  kind: 'loading' | 'auth' | 'blocked' | 'error' | 'connecting' | 'reconciling' | 'warning' | 'ready';
  message: string;
  action?: 'login' | 'bootstrap' | 'refresh';
}

/** Decisions of the service, which a retry won't change. Any other reason is a failure that may be temporary. */
const DECISIONS = ['not_available', 'upgrade_required', 'ios_surface_disabled', 'android_surface_disabled'];

/**
 * Whether the conversation must be loaded again before the member can continue. An unreadable recommendation only
 * closes its cards, since the service would send the same one again.
 */
export const isOutOfDate = ({ needsReconcile, reconcileReason }: GroupAgentState) =>
  needsReconcile && reconcileReason !== 'projection_invalid';

/** Whether the host can't be reached and waiting alone won't help. */
export const hasFailed = ({ kind }: TerminalStatus) =>
  kind === 'auth' || kind === 'blocked' || kind === 'error';

/** Returns what keeps the member from talking to the host, or "ready". */
export function buildStatus(state: GroupAgentState): TerminalStatus {
  const { capability, banner } = state;
  if (!capability.loaded || state.bootstrapStatus === 'loading')
    return { kind: 'loading', message: '正在恢复群智能体会话…' };
  if (!capability.enabled) {
    const reason = capability.reason || banner || 'not_available';
    const message = reasonText(reason) ?? '群智能体当前不可用';
    if (reason === 'not_logged_in' || reason === 'http_401')
      return { kind: 'auth', message, action: 'login' };
    return { kind: 'blocked', message, action: DECISIONS.includes(reason) ? undefined : 'bootstrap' };
  }
  if (state.historyStatus === 'error')
    return { kind: 'error', message: reasonText(banner) ?? '历史会话暂未恢复', action: 'refresh' };
  if (state.historyStatus !== 'loaded') return { kind: 'loading', message: '正在加载历史会话…' };
  if (!state.connection.transportReady)
    return { kind: 'connecting', message: '正在连接消息通道…', action: 'bootstrap' };
  if (isOutOfDate(state)) return { kind: 'reconciling', message: '正在同步最新状态…' };
  if (banner) return { kind: 'warning', message: reasonText(banner) ?? '上一条消息未完成，请重试。' };
  return { kind: 'ready', message: '已连接' };
}
