import type { Animated, View } from 'react-native';

/**
 * Moves the view to `x` and then calls `arrived`. Returns a function that ends the animation. It uses the
 * browser's own animation, because React Native's would run JavaScript for each frame.
 */
export function glide(_offset: Animated.Value, view: View | null, x: number, arrived: () => void) {
  const element = view as unknown as HTMLElement;
  const from = element.style.transform || 'none';
  const motion = element.animate(
    { transform: [from, `translateX(${x}px)`] },
    { duration: 250, easing: 'ease-in-out', fill: 'forwards' },
  );
  motion.onfinish = arrived;
  return () => motion.cancel();
}
