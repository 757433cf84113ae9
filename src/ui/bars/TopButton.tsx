import { type ReactNode, useEffect, useState } from 'react';
import { type Animated, StyleSheet } from 'react-native';
import arrow from '../../image/upArrow.png';
import { themeConstants } from '../../theme';
import { ImageButton } from '../ImageButton';
import { floating } from './FloatingTextButton';

const SHOWN = 3000;

interface TopButtonProps {
  /** The list's scroll position. */
  offset: Animated.Value;
  /** Scrolling further than this shows the button for some seconds. */
  far: number;
  onPress: () => void;
  /** The page's floating button, which this one replaces meanwhile. */
  children: ReactNode;
}

/** Leads back to the top of a long list. */
export function TopButton({ offset, far, onPress, children }: TopButtonProps) {
  const [shown, setShown] = useState(false);
  useEffect(() => {
    if (shown) {
      const timer = setTimeout(() => setShown(false), SHOWN);
      return () => clearTimeout(timer);
    }
    const listener = offset.addListener(({ value }) => setShown(value > far));
    return () => offset.removeListener(listener);
  }, [offset, far, shown]);
  if (!shown) return children;
  return <ImageButton image={arrow} label="回到顶部" buttonStyle={styles.button} onPress={onPress} />;
}

const styles = StyleSheet.create({
  button: {
    ...floating,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeConstants.MAIN_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
