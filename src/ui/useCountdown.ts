import { type RefObject, useReducer } from 'react';
import type { View } from 'react-native';
import { useTick } from './useTick';

const secondsUntil = (end: number) => Math.max(0, Math.round((end - Date.now()) / 1000));

/**
 * Returns the seconds until `end`. Calculated from the clock, because the timer stops while the view isn't
 * visible.
 */
export function useCountdown(end: number, view: RefObject<View | null>): number {
  const [, render] = useReducer((count: number) => count + 1, 0);
  const left = secondsUntil(end);
  useTick(view, render, 1000, left > 0);
  return left;
}
