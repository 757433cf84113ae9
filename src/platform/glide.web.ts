import type { Animated, View } from 'react-native';

/**
 * Moves the view, whose place `offset` holds, to `x` and calls `arrived` there. Returns what lets go of it. The
 * browser moves it by itself: React Native's animation would run a script for each frame.
 */
export function glide(
  _offset: Animated.Value,
  view: View | null,
  x: number,
  arrived: () => void,
): () => void {
  const motion = (view as unknown as Element).animate(
    { transform: `translateX(${x}px)` },
    { duration: 250, easing: 'ease-in-out', fill: 'forwards' },
  );
  motion.onfinish = arrived;
  return () => motion.cancel();
}
