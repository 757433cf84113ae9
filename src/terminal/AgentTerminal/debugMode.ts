/*
 * Turns typed phrases into switches for the operators' tools and keeps the debug and admin flags
 * in device storage. On start, `restore` reads both flags and either resumes the visit's entry at
 * once or leaves that to `observe`. That method waits for a usable agent state, asks for admin
 * mode and only then resumes the entry. The two share `isAdminAwaited`, which `close` also has to
 * settle.
 */
import type { GroupAgentFacade, GroupAgentState } from '../../agent/types';
import { storage } from '../../platform/storage';
import type { VenueMode } from './presentation';
import type { ScreenState } from './screenState';

const DEBUG_MODE_STORAGE_KEY = 'group_agent_debug_mode';
export const ADMIN_MODE_STORAGE_KEY = 'group_agent_admin_mode';

const PHRASES: Record<string, 'open' | 'close'> = {
  唤出面板: 'open',
  'show tools': 'open',
  收起面板: 'close',
  'drop tools': 'close',
};

/** Typed phrases open and close the operators' tools. What the tools may do is checked by the service. */
export function matchDebugPhrase(text: string): 'open' | 'close' | undefined {
  const phrase = text.trim().toLowerCase();
  // A plain lookup would also find inherited names: 'constructor' would return a function instead
  // of undefined.
  return Object.hasOwn(PHRASES, phrase) ? PHRASES[phrase] : undefined;
}

/**
 * Nobody waits for the write. If it fails, it is only logged, and the running screen goes on with
 * its own state.
 */
const keep = (entries: Record<string, string>) => void storage.multiSet(entries).catch(console.warn);

interface Owner {
  facade: Pick<GroupAgentFacade, 'setAdminMode' | 'setSelfTestActive'>;
  visits: { resumeEntry: () => void };
  get: () => ScreenState;
  set: (change: Partial<ScreenState>) => void;
  isOpen: () => boolean;
  toast: (text: string) => void;
  setVenueMode: (mode: VenueMode) => void;
}

/** Stores debug and admin mode on the device. The host greets only after they have been restored. */
export function createDebugMode({ facade, visits, get, set, isOpen, toast, setVenueMode }: Owner) {
  // While this is true, a call of `resumeEntry` is still owed.
  let isAdminAwaited = false;

  async function observe({ capability, historyStatus }: GroupAgentState) {
    // Switching while the first conversation loads would lose both.
    const isReading = historyStatus === 'idle' || historyStatus === 'loading';
    if (!isAdminAwaited || !capability.enabled || isReading) return;
    // Cleared before the first await, so that another notification during the switch can't start a
    // second one.
    isAdminAwaited = false;
    // This runs inside the agent's own notification: let it finish first.
    await undefined;
    const { ok } = await facade.setAdminMode(true);
    if (!ok) keep({ [ADMIN_MODE_STORAGE_KEY]: 'false' });
    if (isOpen()) visits.resumeEntry();
  }

  return {
    observe,
    async restore() {
      const keys = [DEBUG_MODE_STORAGE_KEY, ADMIN_MODE_STORAGE_KEY] as const;
      const flags = await storage.multiGet(keys).catch(() => undefined);
      if (!isOpen()) return;
      const debugEnabled = flags?.group_agent_debug_mode === 'true';
      if (debugEnabled) set({ debugEnabled });
      // After a failed read `flags` is undefined, so both modes count as off and the entry resumes
      // below.
      isAdminAwaited = debugEnabled && flags.group_agent_admin_mode === 'true';
      if (isAdminAwaited) await observe(get().groupAgentState);
      else visits.resumeEntry();
    },
    open() {
      keep({ [DEBUG_MODE_STORAGE_KEY]: 'true' });
      set({ inputText: '', debugEnabled: true });
      toast('调试模式已开启');
    },
    close() {
      keep({ [DEBUG_MODE_STORAGE_KEY]: 'false', [ADMIN_MODE_STORAGE_KEY]: 'false' });
      // Has to come before the flag is cleared, or the owed entry would be lost.
      if (isAdminAwaited) visits.resumeEntry();
      isAdminAwaited = false;
      void facade.setAdminMode(false);
      facade.setSelfTestActive(false);
      set({ inputText: '', debugEnabled: false, selfTestActive: false });
      setVenueMode('auto');
      toast('调试模式已隐藏');
    },
  };
}
