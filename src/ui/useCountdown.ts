import { type RefObject, useReducer } from 'react';
import type { View } from 'react-native';
import { useTick } from './useTick';

/**
 * The seconds left until a moment, 0 after it, for the view that shows them. Counted from the clock, since timers
 * rest while nobody sees the view.
 */
export function useCountdown(end: number, view: RefObject<View | null>): number {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  const left = Math.max(0, Math.round((end - Date.now()) / 1000));
  useTick(view, tick, 1000, left > 0);
  return left;
}
