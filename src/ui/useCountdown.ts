import { type RefObject, useReducer } from 'react';
import type { View } from 'react-native';
import { useTick } from './useTick';

const secondsUntil = (end: number) => Math.max(0, Math.round((end - Date.now()) / 1000));
const sameMinute = (one: number, other: number) => Math.floor(one / 60) === Math.floor(other / 60);

/**
 * Returns the seconds until `end`. Calculated from the clock, because the timer stops while the view isn't
 * visible. `write` can show them without rendering and then returns true. The component then only renders each
 * minute and at the end, which gives a browser much less work.
 */
export function useCountdown(
  end: number,
  view: RefObject<View | null>,
  write: (seconds: number) => boolean = () => false,
): number {
  const [, render] = useReducer((count: number) => count + 1, 0);
  const left = secondsUntil(end);
  const tick = () => {
    const now = secondsUntil(end);
    const written = write(now);
    if (!written || now === 0 || !sameMinute(now, left)) render();
  };
  useTick(view, tick, 1000, left > 0);
  return left;
}
