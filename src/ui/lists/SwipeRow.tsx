import { type ReactNode, useEffect, useState } from 'react';
import { Animated, PanResponder, Pressable, StyleSheet, Text, View } from 'react-native';
import { clipped } from '../../platform/clipped';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { swallowClick } from '../../platform/swallowClick';
import { between } from '../../shell/commonUtils/between';
import { palette, themeConstants } from '../../theme';
import { Touch } from '../Touch';

interface SwipeRowProps {
  onDelete: () => void;
  /** The name of the entry for screen readers. */
  name: string;
  title?: string;
  children: ReactNode;
}

const WIDTH = 76;

/** Closes the open row. Only one row in the whole app can be open. */
let closeOpenRow: (() => void) | undefined;

/** A row that is swiped to the left to show its delete button. The Tab key reaches the button too. */
export function SwipeRow({ onDelete, name, title = '删除', children }: SwipeRowProps) {
  const [offset] = useState(() => new Animated.Value(0));
  const [open, setOpen] = useState(false);

  const [{ pan, move }] = useState(() => {
    let resting = 0;
    const close = () => move(false);
    const move = (opens: boolean) => {
      if (opens && closeOpenRow !== close) {
        closeOpenRow?.();
        closeOpenRow = close;
      } else if (!opens && closeOpenRow === close) closeOpenRow = undefined;
      resting = opens ? -WIDTH : 0;
      setOpen(opens);
      const duration = motionReduced() ? 0 : 160;
      Animated.timing(offset, { toValue: resting, duration, useNativeDriver: nativeDriver }).start();
    };
    const end = (dx: number, speed: number) => {
      swallowClick();
      // A quick swipe counts by its direction, a slow one by its end position.
      move(Math.abs(speed) > 0.3 ? speed < 0 : resting + dx < -WIDTH / 2);
    };
    const pan = PanResponder.create({
      onMoveShouldSetPanResponderCapture: (_, { dx, dy }) =>
        Math.abs(dx) > 8 && Math.abs(dx) > 2 * Math.abs(dy) && (dx < 0 || resting < 0),
      onPanResponderMove: (_, { dx }) => offset.setValue(between(resting + dx, -WIDTH, 0)),
      onPanResponderRelease: (_, { dx, vx }) => end(dx, vx),
      onPanResponderTerminate: () => end(0, 0),
      onPanResponderTerminationRequest: () => false,
    });
    return { pan, move };
  });
  // Hides the button below a closed row, where it would show as a thin red line.
  const [shown] = useState(() =>
    offset.interpolate({ inputRange: [-1, 0], outputRange: [1, 0], extrapolate: 'clamp' }),
  );
  // A row that is removed from the list while open no longer counts as the open one.
  useEffect(() => () => move(false), [move]);

  return (
    <View style={styles.container} {...pan.panHandlers}>
      <Animated.View style={[styles.row, { transform: [{ translateX: offset }] }]}>
        {children}
        {open ? (
          <Pressable aria-label="收起" style={StyleSheet.absoluteFill} onPress={() => move(false)} />
        ) : null}
      </Animated.View>
      <Animated.View style={[styles.under, { opacity: shown }]}>
        <Touch
          label={`${title}：${name}`}
          style={styles.button}
          onFocus={() => move(true)}
          onPress={() => {
            move(false);
            onDelete();
          }}
        >
          <Text style={styles.title}>{title}</Text>
        </Touch>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { ...clipped, zIndex: 0, touchAction: 'pan-y' },
  row: { zIndex: 1 },
  under: { position: 'absolute', top: 0, right: 0, bottom: 0, width: WIDTH },
  button: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.unread,
  },
  title: { fontSize: 15, lineHeight: 22, color: themeConstants.WHITE_COLOR },
});
