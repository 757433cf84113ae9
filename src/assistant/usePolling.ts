/*
 * Runs four assistant requests in sequence and then `afterwards`, repeating while `active` holds.
 * A new `afterwards` function restarts the repetition, so callers need to keep its identity stable
 * between drawings.
 */
import { useEffect } from 'react';
import { repeatInFront } from '../shell/repeatInFront';
import { assistantRuntime } from './core';

const PERIOD = 5000;

/** Refreshes the open panel regularly while the app is in front. */
export function usePolling(active: boolean, afterwards: () => void): void {
  useEffect(() => {
    if (!active) return;
    return repeatInFront(async () => {
      await assistantRuntime.pollTasks();
      await assistantRuntime.refresh();
      await assistantRuntime.refreshCircle();
      await assistantRuntime.refreshNotifications();
      afterwards();
    }, PERIOD);
  }, [active, afterwards]);
}
