/*
 * Keeps a row of buttons folded behind an icon and slides it out on a tap. One animated value,
 * from 0 for folded to 1 for out, drives both position and opacity, while `unfolded` decides
 * whether the buttons are rendered at all. Opening renders them first, then animates and sets a
 * timer that folds them; they leave the tree only when the slide back to 0 has finished.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import more from '../../image/tool_more.png';
import { clipped } from '../../platform/clipped';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { themeConstants } from '../../theme';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';

export interface FoldingButton {
  /**
   * Also the React key, so titles must differ within a bar.
   */
  title: string;
  /** How many members have done it. */
  number: number;
  /** Whether this member has done it too. */
  highlight?: boolean;
  /**
   * The bar doesn't fold on this tap; it waits for the timer or the icon.
   */
  onPress: () => void;
}

const WIDTH = 60;
/**
 * Milliseconds from the tap, so the time of sliding out is included.
 */
const SHOWN = 3000;

/** Buttons that slide out from an icon and fold away after some seconds. */
export function FoldingButtonBar({ buttons }: { buttons: readonly FoldingButton[] }) {
  const [out] = useState(() => new Animated.Value(0));
  // A plain copy of the animated value, which a listener keeps current, because an Animated.Value
  // has no public way to read it synchronously.
  const place = useRef(0);
  // Folded buttons aren't rendered: a feed has hundreds of them.
  const [unfolded, setUnfolded] = useState(false);
  // Collects the timers so that unmounting can clear them; otherwise one could start a slide on a
  // bar that is gone.
  const timers = useRef<ReturnType<typeof setTimeout>[]>([]);

  useEffect(() => {
    const watcher = out.addListener(({ value }) => {
      place.current = value;
    });
    return () => {
      out.removeListener(watcher);
      timers.current.forEach(clearTimeout);
    };
  }, [out]);

  const slide = (toValue: 0 | 1) =>
    Animated.timing(out, {
      toValue,
      duration: motionReduced() ? 0 : 250,
      easing: Easing.linear,
      useNativeDriver: nativeDriver,
    }).start(({ finished }) => {
      // `finished` is false when another slide has interrupted this one. Without the check,
      // opening the bar again during a fold would remove the buttons.
      if (finished && toValue === 0) setUnfolded(false);
    });

  function toggle() {
    // A tap in the middle of a slide folds too, as the place is then above 0.
    if (unfolded && place.current > 0) return slide(0);
    setUnfolded(true);
    slide(1);
    // setTimeout passes the 0 on to `slide` as its target.
    timers.current.push(setTimeout(slide, SHOWN, 0));
  }

  // Three buttons give 240, so they start 248 to the right and end at 0. Opacity stays 0 for the
  // first 70% of the way and reaches one half at 0.85.
  const from = WIDTH * buttons.length + WIDTH;
  const moved = {
    opacity: out.interpolate({ inputRange: [0, 0.7, 1], outputRange: [0, 0, 1] }),
    transform: [{ translateX: out.interpolate({ inputRange: [0, 1], outputRange: [from + 8, 0] }) }],
  };
  return (
    <View style={styles.bar}>
      <View style={styles.window}>
        {unfolded ? (
          <Animated.View style={[styles.buttons, moved]}>
            {buttons.map(({ title, number, highlight, onPress }) => (
              <Touch key={title} selected={highlight} style={styles.button} onPress={onPress}>
                <Text numberOfLines={1} style={[styles.title, highlight && styles.highlight]}>
                  {`${title}-${number}`}
                </Text>
              </Touch>
            ))}
          </Animated.View>
        ) : null}
      </View>
      <Touch label="顶、踩、评论" expanded={unfolded} hitSlop={12} onPress={toggle}>
        <Picture source={more} style={styles.more} />
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flex: 1, height: 28, flexDirection: 'row', alignItems: 'center' },
  window: { flex: 1, height: 28, ...clipped },
  buttons: { position: 'absolute', left: 0, right: 8, flexDirection: 'row', justifyContent: 'flex-end' },
  button: {
    width: WIDTH,
    // Lets the buttons shrink on the narrowest phones.
    flexShrink: 1,
    height: 28,
    borderWidth: 1,
    borderColor: themeConstants.WHITE_COLOR,
    borderRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#5c6173',
  },
  title: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: themeConstants.WHITE_COLOR },
  highlight: { fontWeight: 'bold' },
  more: { width: 20, height: 20 },
});
