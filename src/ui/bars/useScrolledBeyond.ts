import { useEffect, useState } from 'react';
import type { Animated } from 'react-native';

/** Returns whether the page is scrolled further than this. */
export function useScrolledBeyond(offset: Animated.Value, distance: number): boolean {
  const [beyond, setBeyond] = useState(false);
  useEffect(() => {
    const listener = offset.addListener(({ value }) => setBeyond(value > distance));
    return () => offset.removeListener(listener);
  }, [offset, distance]);
  return beyond;
}
