import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { nativeDriver } from '../../platform/motion';
import { between } from '../../shell/commonUtils/between';

/** Milliseconds without scrolling after which the value moves to its nearer end. */
const REST = 120;

/**
 * Returns from 0 to 1 how far the page is scrolled between two offsets. If it stops in between, the value moves
 * on to the nearer end, so that no bar stays half visible.
 */
export function useProgress(offset: Animated.Value, from: number, to: number, native = nativeDriver) {
  const [{ progress, rest }] = useState(() => {
    const rest = new Animated.Value(0);
    const followed = offset.interpolate({
      inputRange: [from, to],
      outputRange: [0, 1],
      extrapolate: 'clamp',
    });
    const progress = Animated.add(followed, rest).interpolate({
      inputRange: [0, 1],
      outputRange: [0, 1],
      extrapolate: 'clamp',
    });
    return { progress, rest };
  });

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const listener = offset.addListener(({ value }) => {
      const followed = between((value - from) / (to - from), 0, 1);
      const toValue = Math.round(followed) - followed;
      clearTimeout(timer);
      timer = setTimeout(
        () => Animated.timing(rest, { toValue, duration: 160, useNativeDriver: native }).start(),
        toValue === 0 ? 0 : REST,
      );
    });
    return () => {
      clearTimeout(timer);
      offset.removeListener(listener);
    };
  }, [offset, from, to, rest, native]);
  return progress;
}
