/*
 * Carries out what the operator's panel offers: switching modes, starting an episode, opening old
 * history and copying exports. The actions take what they need from the terminal, ask the facade
 * first where the agent has a say, and change the screen only after it agrees. A refusal ends in a
 * toast and leaves the screen state as it was. Those that wait for the facade check isOpen
 * afterwards, because the terminal may have closed in the meantime.
 */
import { isRecord } from '../../agent/values';
import { clipboard } from '../../platform/clipboard';
import { storage } from '../../platform/storage';
import { ADMIN_MODE_STORAGE_KEY } from '../AgentTerminal/debugMode';
import type { LegacyMessage } from '../AgentTerminal/screenState';
import type { Terminal } from '../AgentTerminal/terminal';
import { buildSafeDebugPack } from './debugPack';
import { exportText } from './exportText';

/**
 * Spread into larger changes, so that the panel closes in the same update as the rest.
 */
const closePanel = { debugPanelOpen: false };

/** Switches between the host's conversation and the operators' own one. */
export async function toggleAdminMode({ facade, isOpen, toast }: Terminal) {
  // The wanted value is fixed before waiting, so the request, the stored value and the toast agree
  // even if the state changes in between.
  const on = !facade.getState().debug.adminMode;
  const { ok } = await facade.setAdminMode(on);
  if (!isOpen()) return;
  if (!ok) return toast('切换失败，请确认管理员权限与网络状态');
  // A storage failure is only logged. The service has already switched, so the success toast still
  // follows.
  await storage.set(ADMIN_MODE_STORAGE_KEY, String(on)).catch(console.warn);
  toast(on ? '已开启运营管理员模式' : '已关闭运营管理员模式');
}

export async function startNewEpisode({ facade, isOpen, set, toast }: Terminal) {
  const { ok } = await facade.startEpisode();
  if (!isOpen()) return;
  if (!ok) return toast('新开一轮失败，请稍后重试');
  set({
    ...closePanel,
    savedNotes: [],
    selectedNote: null,
    selectedCandidateId: null,
    selectedProjectResultId: null,
    reactionPicker: null,
  });
  toast('已开启全新一轮对话');
}

export async function openLegacyHistory({ facade, isOpen, set, toast }: Terminal) {
  const { ok, data } = await facade.loadLegacyHistory();
  if (!isOpen()) return;
  // The shape is checked before messages is read, and entries that aren't records are dropped
  // afterwards. A list made up of such entries therefore counts as no history.
  if (!ok || !isRecord(data) || !Array.isArray(data.messages)) return toast('旧聊天记录暂时无法读取');
  const legacyHistory: LegacyMessage[] = data.messages.filter(isRecord);
  if (!legacyHistory.length) return toast('没有旧聊天记录');
  set({ ...closePanel, legacyHistory, historyOpen: true });
}

/** Returns whether the self-test is on now. */
export function toggleSelfTest({ facade, get, set, toast }: Terminal): boolean {
  const selfTestActive = !get().selfTestActive;
  if (facade.setSelfTestActive(selfTestActive).ok) set({ ...closePanel, selfTestActive });
  else toast('请先完成当前对话或退出运营管理员模式');
  // Read again after the attempt, so a refusal returns the old value.
  return get().selfTestActive;
}

/** Returns whether the conversation is on the clipboard. It is read back, since some devices report success wrongly. */
export async function exportDebug({ facade, set, toast }: Terminal): Promise<boolean> {
  const state = facade.getState();
  const text = exportText(buildSafeDebugPack(state, state.debug.adminMode));
  await clipboard.set(text);
  // No toast appears here; the caller learns of the failure from false, and the panel stays open
  // for another try.
  if ((await clipboard.get()) !== text) return false;
  set(closePanel);
  toast('调试日志已复制，可直接粘贴发送');
  return true;
}

export async function copyReport({ toast }: Terminal, report: object, name: string) {
  toast(
    (await clipboard.set(exportText(report))) ? `${name}自测报告已复制` : '复制失败，请重试或检查剪贴板权限',
  );
}
