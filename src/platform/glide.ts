import { Animated, type View } from 'react-native';

/** Moves the view to `x` and then calls `arrived`. Returns a function that ends the animation. */
export function glide(offset: Animated.Value, _view: View | null, x: number, arrived: () => void) {
  const motion = Animated.timing(offset, { toValue: x, duration: 250, useNativeDriver: true });
  motion.start(arrived);
  return () => motion.stop();
}
