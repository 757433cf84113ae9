import { type RefObject, useReducer } from 'react';
import type { View } from 'react-native';
import { useTick } from './useTick';

/**
 * Returns the seconds until `end`, at least 0. Calculated from the clock, because the timer stops while the
 * view isn't visible.
 */
export function useCountdown(end: number, view: RefObject<View | null>): number {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  const left = Math.max(0, Math.round((end - Date.now()) / 1000));
  useTick(view, tick, 1000, left > 0);
  return left;
}
