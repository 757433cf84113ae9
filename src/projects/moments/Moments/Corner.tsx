/*
 * Chooses between two floating buttons by watching the scroll position. Normally the publish
 * button is shown; a scroll event beyond FAR swaps in the button to the top for SHOWN
 * milliseconds, after which the publish button returns. The timer ref is both the handle for
 * cleaning up and the sign that the swap is already running.
 */
import { useEffect, useRef, useState } from 'react';
import { type Animated, StyleSheet } from 'react-native';
import arrow from '../../../image/upArrow.png';
import type { Navigation } from '../../../shell/navigation';
import { themeConstants } from '../../../theme';
import { Picture } from '../../../ui/Picture';
import { Touch } from '../../../ui/Touch';
import { PublishMoment } from './PublishMoment';

/** Scrolling beyond this distance shows the button to the top for a while. */
const FAR = 1500;
const SHOWN = 3000;

interface CornerProps {
  offset: Animated.Value;
  navigation: Navigation;
  onTop: () => void;
}

/** The button in the lower right corner: it publishes or, far down in the feed, leads back to the top. */
export function Corner({ offset, navigation, onTop }: CornerProps) {
  const [far, setFar] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    const watcher = offset.addListener(({ value }) => {
      // A position of 1500 does nothing, 1501 triggers the swap. While a timer runs further events
      // are ignored, so continued scrolling does not extend the three seconds.
      if (value <= FAR || timer.current) return;
      setFar(true);
      timer.current = setTimeout(() => {
        // Emptying the ref lets the next scroll event beyond the limit start a new round.
        timer.current = undefined;
        setFar(false);
      }, SHOWN);
    });
    // Without this the listener would outlive the component, and a pending timer would still set
    // its state.
    return () => {
      offset.removeListener(watcher);
      clearTimeout(timer.current);
    };
  }, [offset]);
  if (!far) return <PublishMoment navigation={navigation} />;
  return (
    <Touch label="回到顶部" style={styles.button} onPress={onTop}>
      <Picture source={arrow} style={styles.arrow} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 15,
    bottom: 90,
    zIndex: 10,
    width: 50,
    height: 50,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeConstants.WHITE_COLOR,
    boxShadow: '0 4px 14px rgba(27, 42, 80, 0.2)',
  },
  arrow: { width: 22, height: 22 },
});
