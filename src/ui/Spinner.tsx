/*
 * Turns a ring picture by driving one animated value from 0 to 1 again and again and mapping it to
 * an angle.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import ring from '../image/loading.png';
import { motionReduced, nativeDriver } from '../platform/motion';
import { Picture } from './Picture';

/** The large rotating ring shown while a page first loads. */
export function Spinner({ white }: { white?: boolean }) {
  // The initializer function runs only for the first render, so later renders keep the same value
  // and don't interrupt the turning.
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // Without a started animation the value stays 0, so the ring is shown upright and still.
    if (motionReduced()) return;
    const round = Animated.timing(turn, {
      toValue: 1,
      duration: 800,
      easing: Easing.linear,
      useNativeDriver: nativeDriver,
    });
    const turning = Animated.loop(round);
    turning.start();
    return () => turning.stop();
  }, [turn]);
  // A quarter of a round, 200 of the 800 ms, gives 0.25 and so 90deg. As 360deg looks like 0deg,
  // the restart of the loop can't be seen.
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View
      role="progressbar"
      aria-label="加载中"
      style={[{ transform: [{ rotate }] }, white && whitened]}
    >
      <Picture source={ring} style={size} />
    </Animated.View>
  );
}

const size = { width: 50, height: 50 };
const whitened = { filter: 'brightness(0) invert(1)' };
