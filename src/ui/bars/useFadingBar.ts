import { useState } from 'react';
import { Animated } from 'react-native';
import { screenWidth, statusBarHeight } from '../../shell/commonUtils/metrics';
import { useProgress } from './useProgress';
import { useScrolledBeyond } from './useScrolledBeyond';

/** The scroll position at which a tab's large header is no longer visible. */
const HEADER = 0.6 * screenWidth + statusBarHeight;
const BAR = statusBarHeight + 44;

/** Shows a tab's compact bar as its list is scrolled. `bar` contains props for `AnimatedNavigationBar`. */
export function useFadingBar() {
  const [{ offset, onScroll }] = useState(() => {
    const offset = new Animated.Value(0);
    const scrolled = [{ nativeEvent: { contentOffset: { y: offset } } }];
    return { offset, onScroll: Animated.event(scrolled, { useNativeDriver: false }) };
  });
  const navigationBarOpacity = useProgress(offset, 0, HEADER, false);
  const [navigationBarTop] = useState(() =>
    navigationBarOpacity.interpolate({ inputRange: [0, 1], outputRange: [-BAR, 0] }),
  );
  const hidden = !useScrolledBeyond(offset, HEADER / 2);
  return { onScroll, bar: { navigationBarOpacity, navigationBarTop, hidden } };
}
