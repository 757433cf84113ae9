import type { Animated, View } from 'react-native';

const MOVES_FOR = 250;

/**
 * Moves the view to `x` and then calls `arrived`. Returns a function that ends the animation. It uses the
 * browser's own animation, because React Native's would run JavaScript for each frame.
 */
export function glide(
  _offset: Animated.Value,
  view: View | null,
  x: number,
  arrived: () => void,
): () => void {
  const element = view as unknown as HTMLElement;
  const to = `translateX(${x}px)`;
  // The animation lasts longer than the movement: a browser draws several extra frames when one ends by itself.
  const motion = element.animate(
    [
      { transform: element.style.transform || 'none', easing: 'ease-in-out' },
      { transform: to, offset: 0.5 },
      { transform: to },
    ],
    { duration: 2 * MOVES_FOR, fill: 'forwards' },
  );
  const timer = setTimeout(arrived, MOVES_FOR);
  return () => {
    clearTimeout(timer);
    motion.cancel();
  };
}
