import { Animated, type View } from 'react-native';

/** Moves the view, whose place `offset` holds, to `x` and calls `arrived` there. Returns what lets go of it. */
export function glide(
  offset: Animated.Value,
  _view: View | null,
  x: number,
  arrived: () => void,
): () => void {
  const motion = Animated.timing(offset, { toValue: x, duration: 250, useNativeDriver: true });
  motion.start(arrived);
  return () => motion.stop();
}
