/*
 * Checks the panel's actions against a small fake terminal, plus the order in which searches are
 * listed. The fake keeps real screen state and collects toasts, while a single flag decides
 * whether the agent agrees to a request. Each test can thus compare what an action changed and
 * said after consent and after refusal. Clipboard calls are mocked separately, as the export
 * depends on what is read back.
 */
import { talk } from '../../../test/terminal';
import { clipboard } from '../../platform/clipboard';
import { storage } from '../../platform/storage';
import type { ScreenState } from '../AgentTerminal/screenState';
import type { Terminal } from '../AgentTerminal/terminal';
import { exportDebug, startNewEpisode, toggleAdminMode, toggleSelfTest } from './actions';
import { newestFirst } from './searches';

/**
 * The state lives in this closure and set merges into it, so a later get sees what an action
 * changed. Each call gives a separate terminal with its own toasts.
 */
function open(ok: boolean) {
  let state = { debugPanelOpen: true, selfTestActive: false, savedNotes: ['记'] } as unknown as ScreenState;
  const toasts: string[] = [];
  const terminal = {
    facade: {
      getState: () => talk(),
      setAdminMode: async () => ({ ok }),
      setSelfTestActive: () => ({ ok }),
      startEpisode: async () => ({ ok }),
    },
    isOpen: () => true,
    get: () => state,
    set: (change: Partial<ScreenState>) => {
      state = { ...state, ...change };
    },
    toast: (text: string) => toasts.push(text),
  } as unknown as Terminal;
  return { terminal, toasts };
}

// A successful self-test switch shows no toast, so its expected text is undefined, which is also
// what the first entry of an empty list gives.
test.each([
  [startNewEpisode, '已开启全新一轮对话', '新开一轮失败，请稍后重试'],
  [toggleSelfTest, undefined, '请先完成当前对话或退出运营管理员模式'],
])('%p closes the panel only when the agent agrees', async (act, done, refused) => {
  const agreed = open(true);
  await act(agreed.terminal);
  expect([agreed.terminal.get().debugPanelOpen, agreed.toasts[0]]).toEqual([false, done]);
  const denied = open(false);
  await act(denied.terminal);
  // The saved note must survive a refusal, since a new episode clears the notes only after
  // consent.
  expect(denied.terminal.get()).toMatchObject({ debugPanelOpen: true, savedNotes: ['记'] });
  expect(denied.toasts).toEqual([refused]);
});

test('admin mode is stored only if the service has granted it', async () => {
  // The refused attempt has to come first: once the granted one has stored its value, the null
  // check could no longer succeed.
  await toggleAdminMode(open(false).terminal);
  expect(await storage.get('group_agent_admin_mode')).toBeNull();
  await toggleAdminMode(open(true).terminal);
  expect(await storage.get('group_agent_admin_mode')).toBe('true');
});

test('an export that didn’t reach the clipboard is reported as failed', async () => {
  let kept = '';
  jest.spyOn(clipboard, 'set').mockImplementation(async (text) => {
    kept = text;
    return true;
  });
  // Only the first read returns foreign text. Writing reports success throughout, so the failure
  // can be noticed only by comparing what was read.
  const read = jest.spyOn(clipboard, 'get').mockResolvedValueOnce('something else');
  const { terminal, toasts } = open(true);
  expect(await exportDebug(terminal)).toBe(false);
  expect([terminal.get().debugPanelOpen, toasts]).toEqual([true, []]);
  read.mockImplementation(async () => kept);
  expect(await exportDebug(terminal)).toBe(true);
  expect(terminal.get().debugPanelOpen).toBe(false);
});

test('searches are listed newest first; without a time, the last one loaded counts as the newest', () => {
  // The numbers follow the order of loading, starting at 1. In the first case below, the latest
  // date was loaded second, so 2 leads the list.
  const order = (...times: (string | null)[]) =>
    newestFirst(times.map((timestamp) => ({ timestamp }) as never)).map(({ number }) => number);
  expect(order('2026-03-02', '2026-03-03', '2026-03-01')).toEqual([2, 1, 3]);
  expect(order(null, null, null)).toEqual([3, 2, 1]);
});
