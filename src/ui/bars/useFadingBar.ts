import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import { screenWidth, statusBarHeight } from '../../shell/commonUtils/metrics';

/** So far a tab's large header has scrolled away. */
const HEADER = 0.6 * screenWidth + statusBarHeight;
const BAR = statusBarHeight + 44;

/** Ties the compact bar of a tab to its list: `onScroll` is the list's, `bar` belongs to `AnimatedNavigationBar`. */
export function useFadingBar() {
  const [{ offset, onScroll, ...place }] = useState(() => {
    const offset = new Animated.Value(0);
    const along = (from: number, to: number) =>
      offset.interpolate({ inputRange: [0, HEADER], outputRange: [from, to], extrapolate: 'clamp' });
    return {
      offset,
      onScroll: Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
        useNativeDriver: false,
      }),
      navigationBarOpacity: along(0, 1),
      navigationBarTop: along(-BAR, 0),
    };
  });
  const [hidden, setHidden] = useState(true);
  useEffect(() => {
    const listener = offset.addListener(({ value }) => setHidden(value < HEADER / 2));
    return () => offset.removeListener(listener);
  }, [offset]);
  return { onScroll, bar: { ...place, hidden } };
}
