import { createRef, useRef, useSyncExternalStore } from 'react';
import type { TextInput } from 'react-native';
import { chatAccessView } from '../../agent/chatAccess';
import { createGroupAgentFacade } from '../../agent/facade';
import { createTimer } from '../../agent/timer';
import type { FacadeResult, GroupAgentState } from '../../agent/types';
import { watchKeyboard } from '../../platform/keyboard';
import { storage } from '../../platform/storage';
import { createWatchers } from '../../platform/watchers';
import type { Navigation } from '../../shell/navigation';
import { createDebugMode } from './debugMode';
import { drinkOf } from './drinks';
import { buildVenuePresentation, serverHost, type VenueMode } from './presentation';
import { createScreenState, type ScreenState, venueOf } from './screenState';
import { createSession } from './session';
import { buildTerminalView, type TerminalView } from './view';
import type { VisitCursor } from './visit';
import { createWatchdog } from './watchdog';

const TOAST_TIME = 2200;
const REPLY_FONT_KEY = 'group_agent_reply_font';
/** A closing layer gives the focus back to an earlier element first. */
const FOCUS_DELAY = 350;

/** Passed to every part of the screen: the shared state, the agent, and common actions. */
export type Terminal = ReturnType<typeof createTerminal>;

export function createTerminal(navigation: Navigation, facade = createGroupAgentFacade()) {
  let state = createScreenState();
  let view: { of: GroupAgentState; visit: VisitCursor; view: TerminalView } | undefined;
  let isOpen = false;
  const watchers = createWatchers();
  const toastTimer = createTimer();
  const focusTimer = createTimer();
  const input = createRef<TextInput>();
  let ends: (() => void)[] = [];

  /** The unsent text and the notes of each of the agent's modes. */
  const left: Partial<Record<string, Pick<ScreenState, 'inputText' | 'savedNotes'>>> = {};
  /** The last host, cup and day that were handled, so that each is handled only once. */
  const done: { host?: string; lingering?: number; ended?: number; reset?: string } = {};
  let isBackFromMembership = false;

  function set(change: Partial<ScreenState>) {
    const keys = Object.keys(change) as (keyof ScreenState)[];
    if (keys.every((key) => Object.is(state[key], change[key]))) return;
    state = { ...state, ...change };
    watchers.tell();
  }

  function toast(text: string) {
    set({ toast: text });
    toastTimer.set(TOAST_TIME, () => set({ toast: null }));
  }

  /** Chooses another drink if the current one isn't served any more. */
  function syncDrink() {
    const { key } = drinkOf(venueOf(state).isNight, state.drinkKey);
    if (key !== state.drinkKey) set({ drinkKey: key, drinkMenuOpen: false });
  }

  function announceLingering() {
    const { phase, snapshot } = chatAccessView(state.groupAgentState.chatAccess);
    const id = snapshot?.session.id;
    if (phase !== 'lingering' || !id || id === done.lingering) return;
    done.lingering = id;
    toast('杯子喝空了，搜索能力还会保留 5 分钟');
  }

  /** Puts the unsent text and the notes of one mode aside and brings back those of the other. */
  function switchMode(from: string, to: string): Partial<ScreenState> {
    const { inputText, savedNotes } = state;
    left[from] = { inputText, savedNotes };
    return {
      ...(left[to] ?? { inputText: '', savedNotes: [] }),
      selectedNote: null,
      selectedCandidateId: null,
      selectedProjectResultId: null,
      legacyHistory: null,
    };
  }

  const watchdog = createWatchdog((runWatchdogNotice) => set({ runWatchdogNotice }));

  function receive(next: GroupAgentState) {
    if (!isOpen) return;
    watchdog.observe(next);
    debugMode.observe(next);
    const host = serverHost(next, state.visitCursor);
    const isNewHost = !!host && host.token !== done.host;
    const from = state.groupAgentState.executionMode;
    set({
      groupAgentState: next,
      uiError: null,
      ...(from !== next.executionMode && switchMode(from, next.executionMode)),
      ...(isNewHost && { resolvedVenueMode: host.mode }),
    });
    if (isNewHost) {
      done.host = host.token;
      syncDrink();
    }
    announceLingering();
  }

  /** Runs once a second: switches between day and night, and fetches the cups when one or the day has ended. */
  function tick() {
    const { chatAccess } = state.groupAgentState;
    const before = chatAccessView(chatAccess, state.venueNow);
    const now = Date.now();
    const after = chatAccessView(chatAccess, now);
    // At six the other host takes over, even if the service has named one before.
    const isTurn = buildVenuePresentation(state.venueNow) !== buildVenuePresentation(now);
    set({ venueNow: now, ...(isTurn && { resolvedVenueMode: null }) });
    syncDrink();
    announceLingering();
    const id = before.snapshot?.session.id;
    if (before.active && !after.active && id && id !== done.ended) {
      done.ended = id;
      void facade.refreshChatAccess('session_expired');
    }
    const resetAt = after.snapshot?.actions.nextResetAt;
    const reset = Date.parse(resetAt ?? '');
    if (resetAt !== done.reset && before.serverNow! < reset && after.serverNow! >= reset) {
      done.reset = resetAt;
      void facade.refreshChatAccess('entitlement_date_changed');
    }
  }

  const venueContext = () => ({
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone || 'Asia/Shanghai',
    modeOverride: state.debugEnabled ? state.venueMode : 'auto',
  });

  const { visits, ...session } = createSession({
    facade,
    navigation,
    getVenueContext: venueContext,
    getFocusReason() {
      const reason = isBackFromMembership ? 'purchase_return' : 'page_focus';
      isBackFromMembership = false;
      return reason;
    },
    onVisit(visitCursor) {
      if (!isOpen) return;
      const isNew = visitCursor.visitId !== state.visitCursor.visitId;
      set({ visitCursor, ...(isNew && { resolvedVenueMode: null }) });
    },
    onState: receive,
  });

  const terminal = {
    navigation,
    facade,
    visits,
    input,
    get: () => state,
    set,
    watch: watchers.watch,
    isOpen: () => isOpen,
    /** The conversation with the host as the screen shows it. Computed only after a change. */
    view(): TerminalView {
      const { groupAgentState: of, visitCursor: visit } = state;
      if (view?.of !== of || view.visit !== visit) view = { of, visit, view: buildTerminalView(of, visit) };
      return view.view;
    },
    toast,
    /** Focuses the field after the layers above it have closed. */
    focusInput: () => focusTimer.set(FOCUS_DELAY, () => input.current?.focus()),

    sendThroughVenue(text: string): FacadeResult {
      const { capability, debug } = state.groupAgentState;
      const isVenue = capability.venueEntry?.supported && !debug.adminMode;
      return facade.send(text, isVenue ? venueContext() : undefined);
    },
    setVenueMode(venueMode: VenueMode) {
      if (venueMode !== 'auto' && !state.debugEnabled) return;
      set({ venueMode, resolvedVenueMode: null, venueNow: Date.now() });
      syncDrink();
    },
    setReplyFont(replyFontSize: ScreenState['replyFontSize']) {
      storage.set(REPLY_FONT_KEY, replyFontSize).catch(console.warn);
      set({ replyFontSize });
    },
    openMembership() {
      isBackFromMembership = true;
      set({ vipModalVisible: false });
      navigation.navigate('Elite', { version: 'short' });
    },

    start() {
      isOpen = true;
      const clock = setInterval(tick, 1000);
      ends = [watchKeyboard((keyboardVisible) => set({ keyboardVisible })), () => clearInterval(clock)];
      session.start();
      void debugMode.restore();
      storage.get(REPLY_FONT_KEY).then((size) => {
        if (isOpen && size === 'large') set({ replyFontSize: size });
      }, console.warn);
    },
    destroy() {
      isOpen = false;
      for (const end of ends) end();
      for (const timer of [toastTimer, focusTimer, watchdog]) timer.clear();
      session.destroy();
    },
  };
  const debugMode = createDebugMode(terminal);
  return { ...terminal, debugMode };
}

/** Returns a value of the shared state. The component is drawn again only if the value changes. */
export function useScreen<Value>(
  terminal: Pick<Terminal, 'get' | 'watch'>,
  select: (state: ScreenState) => Value,
  isSame: (a: Value, b: Value) => boolean = Object.is,
): Value {
  const last = useRef<{ value: Value } | undefined>(undefined);
  const read = () => {
    const value = select(terminal.get());
    if (!last.current || !isSame(last.current.value, value)) last.current = { value };
    return last.current.value;
  };
  return useSyncExternalStore(terminal.watch, read, read);
}

export const saysTheSame = (a: unknown, b: unknown) => a === b || JSON.stringify(a) === JSON.stringify(b);

/** Returns a part of the conversation's view. The component is drawn again only if its content changes. */
export const useView = <Value>(terminal: Terminal, select: (view: TerminalView) => Value): Value =>
  useScreen(terminal, () => select(terminal.view()), saysTheSame);
