import { useEffect, useReducer } from 'react';

/** The seconds left until a moment, 0 after it. Counted from the clock, since timers rest while a phone sleeps. */
export function useCountdown(end: number): number {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  const left = Math.max(0, Math.round((end - Date.now()) / 1000));
  const running = left > 0;
  useEffect(() => {
    if (!running) return;
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [running]);
  return left;
}
