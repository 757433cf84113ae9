/*
 * Shows the loading ring with a CSS animation instead of a value that JavaScript updates, and
 * hands its element to `restOutOfSight` after mounting.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import ring from '../image/loading.png';
import { motionReduced } from '../platform/motion';
import { restOutOfSight } from '../platform/restOutOfSight';
import { Picture } from './Picture';

/** The large ring shown while a page first loads. The browser rotates it even while the app is busy. */
export function Spinner({ white }: { white?: boolean }) {
  const view = useRef<View>(null);
  // The empty list runs this once per mount. What `restOutOfSight` returns becomes the effect's
  // cleanup, so the arrow function must keep returning it.
  useEffect(() => restOutOfSight(view.current), []);
  const look = [!motionReduced() && styles.turning, white && styles.white];
  return (
    <View ref={view} role="progressbar" aria-label="加载中" style={look}>
      <Picture source={ring} style={styles.ring} />
    </View>
  );
}

/**
 * The keyframes name only the end, so each round starts from the element's own unrotated state.
 */
const styles = StyleSheet.create({
  ring: { width: 50, height: 50 },
  white: { filter: 'brightness(0) invert(1)' },
  turning: {
    animationKeyframes: { '100%': { transform: [{ rotate: '360deg' }] } },
    animationDuration: '800ms',
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  },
});
