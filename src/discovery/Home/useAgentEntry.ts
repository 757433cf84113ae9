import { useSyncExternalStore } from 'react';
import { isAgentSurfaceVisible } from '../../agent/capability';
import { aiEntry } from '../../shell/aiEntry';

/** Whoever has the assistant is shown no second way to the AI. */
const isOpen = () =>
  aiEntry.get() === 'cafe_host' && isAgentSurfaceVisible({ ok: true, data: aiEntry.capabilities() ?? null });

/** Whether the member may enter the agent terminal, by what the service has said last. */
export const useAgentEntry = (): boolean => useSyncExternalStore(aiEntry.watch, isOpen, isOpen);
