/*
 * Drives a whole terminal through a fake agent and a fake clock. Subscribing stores the terminal's
 * listener in `tell`, so a test pushes an agent state, lets time pass, and then reads
 * `terminal.get()` or the calls on the fake. Each test gets a new terminal, but the fake agent is
 * shared, so a test that counts calls clears the mock first.
 */
import { run, talk } from '../../../test/terminal';
import type { GroupAgentFacade, GroupAgentState } from '../../agent/types';
import type { Navigation } from '../../shell/navigation';
import { sendInput } from './input';
import { venueOf } from './screenState';
import { createTerminal, type Terminal } from './terminal';

const MINUTE = 60_000;
/**
 * Ten minutes before six in the evening. The string has no zone, so it is local time, and the day
 * turns to night at the same point wherever the tests run.
 */
const START = new Date('2026-03-10T17:50:00').getTime();

let terminal: Terminal;
let tell: (state: GroupAgentState) => void;
const facade = {
  // Answers with a first state during the subscription itself, so the terminal has already
  // received one before a test calls `tell`.
  subscribe(listener: typeof tell) {
    tell = listener;
    listener(talk());
    return () => {};
  },
  enterVenue: jest.fn(() => ({ ok: true })),
  refreshChatAccess: jest.fn(async () => ({ ok: true })),
  send: jest.fn(() => ({ ok: true, errorCode: null as string | null })),
  setAdminMode: jest.fn(async () => ({ ok: true })),
  setSelfTestActive: jest.fn(),
  bootstrap: async () => ({ ok: true }),
  enterPage: async () => ({ ok: true }),
  leaveVenue() {},
  destroy() {},
};

beforeEach(() => {
  // The fake clock has to be in place before the terminal starts, because its tick once a second
  // and its calls of `Date.now()` must both follow it.
  jest.useFakeTimers({ now: START });
  const navigation = { addListener: () => () => {}, isFocused: () => true, navigate() {} };
  terminal = createTerminal(navigation as unknown as Navigation, facade as unknown as GroupAgentFacade);
  terminal.start();
});
afterEach(() => {
  // Stops the terminal while the fake clock is still installed, since its timers were created
  // there.
  terminal.destroy();
  jest.useRealTimers();
});

const isNight = () => venueOf(terminal.get()).isNight;

test('at six the bar opens with a drink of its own, even if the café’s host has greeted', () => {
  // Carries the id of the current visit, so that it counts as the greeting of this visit and not
  // of an earlier one.
  const greeting = {
    ...talk().greeting,
    visitId: terminal.get().visitCursor.visitId,
    runId: 'g',
    hostAgentId: 'community_barista' as const,
  };
  tell(talk({ greeting }));
  terminal.set({ drinkKey: 'dirty', drinkMenuOpen: true });
  // Nine minutes lead to 17:59, still day. The tenth reaches 18:00, where the tick drops the mode
  // that the greeting had set.
  jest.advanceTimersByTime(9 * MINUTE);
  expect([isNight(), terminal.get().drinkKey]).toEqual([false, 'dirty']);
  jest.advanceTimersByTime(MINUTE);
  // The same greeting arrives again after six. It must not bring the day back, because a host is
  // applied only when its token is new.
  tell(talk({ greeting }));
  expect([isNight(), terminal.get().drinkKey]).toEqual([true, 'founder-highball']);
  expect(terminal.get().drinkMenuOpen).toBe(false);
});

test('an empty cup is announced once, and its end makes one request', () => {
  const at = (minutes: number) => new Date(START + minutes * MINUTE).toISOString();
  // The cup is empty after one minute and expires after six, which gives the five minutes in the
  // toast. The reset lies ten hours ahead, so it can't cause a request of its own.
  const session = { active: true, id: 7, startedAt: at(-29), cupEmptyAt: at(1), expiresAt: at(6) };
  const snapshot = { session, actions: { nextResetAt: at(600) }, pendingSearch: null };
  const chatAccess = { ...talk().chatAccess, snapshot } as unknown as GroupAgentState['chatAccess'];
  const shown: (string | null)[] = [];
  terminal.watch(() => {
    const { toast } = terminal.get();
    // Watchers are told of every change of the state, so a toast is noted only when it differs
    // from the last one noted.
    if (toast !== shown.at(-1)) shown.push(toast);
  });
  tell(talk({ chatAccess }));
  // Forgets requests made while the terminal started. Only those caused by the passing minutes are
  // counted.
  facade.refreshChatAccess.mockClear();
  // Runs past the expiry and repeats the same state every minute, to show that neither ticks nor
  // repeated states announce or request anything twice.
  for (let minute = 0; minute < 8; minute++) {
    jest.advanceTimersByTime(MINUTE);
    tell(talk({ chatAccess }));
  }
  expect(shown.filter(Boolean)).toEqual(['杯子喝空了，搜索能力还会保留 5 分钟']);
  expect(facade.refreshChatAccess.mock.calls).toEqual([['session_expired']]);
});

test('a notice is shown after 45 seconds without progress, until the reply continues', () => {
  const working = (streamText: string) =>
    talk({
      activeRun: { clientMessageId: 'c', runId: 'r', status: 'streaming' },
      runs: { r: run('r', { streamText }) },
    });
  const excused = () => terminal.get().runWatchdogNotice;
  tell(working('一'));
  jest.advanceTimersByTime(30_000);
  // The same text is no progress, so the wait goes on from the first state: 30 and 14 seconds make
  // 44, and one more second brings the notice.
  tell(working('一'));
  jest.advanceTimersByTime(14_000);
  expect(excused()).toBe(false);
  jest.advanceTimersByTime(1000);
  expect(excused()).toBe(true);
  tell(working('一二'));
  expect(excused()).toBe(false);
});

test('each mode of the agent keeps its own unsent text', () => {
  terminal.set({ inputText: '想喝', savedNotes: ['记'] });
  // The new mode has nothing put aside yet, so its field starts empty. Going back finds what was
  // left under the first mode.
  tell(talk({ executionMode: 'group_agent' }));
  expect(terminal.get()).toMatchObject({ inputText: '', savedNotes: [] });
  tell(talk());
  expect(terminal.get()).toMatchObject({ inputText: '想喝', savedNotes: ['记'] });
});

test('a refused text stays in the field, and phrases for the tools are never sent', () => {
  // Refuses only the next call. The second `sendInput` meets the accepting default and clears both
  // the field and the error.
  facade.send.mockReturnValueOnce({ ok: false, errorCode: 'message_too_long' });
  terminal.set({ inputText: ' 你好 ' });
  sendInput(terminal);
  expect(terminal.get()).toMatchObject({ inputText: ' 你好 ', uiError: '消息不能超过 4000 个字符' });
  sendInput(terminal);
  expect(terminal.get()).toMatchObject({ inputText: '', uiError: null });
  expect(facade.send).toHaveBeenLastCalledWith('你好', {
    timezone: expect.any(String),
    modeOverride: 'auto',
  });

  facade.send.mockClear();
  // Without the debug mode a fixed venue mode is ignored. The clock stays at ten to six here, so
  // night can come only from this override.
  terminal.setVenueMode('night');
  expect(isNight()).toBe(false);
  terminal.set({ inputText: '唤出面板' });
  sendInput(terminal);
  terminal.setVenueMode('night');
  expect(isNight()).toBe(true);
  // Ends the debug mode again. The chosen night must go with it, and neither phrase may reach the
  // agent.
  terminal.set({ inputText: 'Drop tools' });
  sendInput(terminal);
  expect([isNight(), terminal.get().debugEnabled]).toEqual([false, false]);
  expect(facade.setAdminMode).toHaveBeenLastCalledWith(false);
  expect(facade.send).not.toHaveBeenCalled();
});
