import { useEffect } from 'react';
import { AppState } from 'react-native';
import { assistantRuntime } from './core';

const PERIOD = 5000;

/**
 * Refreshes the open panel regularly while the app is in front. A new round begins only after the last one has ended.
 */
export function usePolling(active: boolean, afterwards: () => void): void {
  useEffect(() => {
    if (!active) return;
    let running = false;
    async function tick() {
      if (running || AppState.currentState !== 'active') return;
      running = true;
      try {
        await assistantRuntime.pollTasks();
        await assistantRuntime.refresh();
        await assistantRuntime.refreshCircle();
        await assistantRuntime.refreshNotifications();
        afterwards();
      } finally {
        running = false;
      }
    }
    tick();
    const timer = setInterval(tick, PERIOD);
    const app = AppState.addEventListener('change', (state) => void (state === 'active' && tick()));
    return () => {
      clearInterval(timer);
      app.remove();
    };
  }, [active, afterwards]);
}
