import { useSyncExternalStore } from 'react';
import { isAgentSurfaceVisible } from '../../agent/capability';
import { aiEntry } from '../../shell/aiEntry';

/** Members with the assistant get no second entry to the AI. */
const isOpen = () =>
  aiEntry.get() === 'cafe_host' && isAgentSurfaceVisible({ ok: true, data: aiEntry.capabilities() ?? null });

/**
 * Returns whether the member may enter the venue with the AI host, according to the service's latest answer.
 */
export const useAgentEntry = (): boolean => useSyncExternalStore(aiEntry.watch, isOpen, isOpen);
