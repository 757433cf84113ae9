/*
 * Tells a list when to show a button to the top, and draws that button. The owner passes onScroll
 * to its list and renders the button while shown is true.
 */
import { useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet } from 'react-native';
import upArrow from '../../image/upArrow.png';
import { themeConstants } from '../../theme';
import { ImageButton } from '../../ui/ImageButton';

/**
 * Scroll offset that must be exceeded: 500 is not enough, 501 is.
 */
const FAR = 500;
/**
 * In milliseconds.
 */
const SHOWN_FOR = 3000;

/** Shows the button to the top for some seconds when the list is scrolled far down. */
export function useTopButton() {
  const [shown, setShown] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Stops a pending timer on unmount, so it cannot set state afterwards.
  useEffect(() => () => clearTimeout(timer.current), []);
  return {
    shown,
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      // Scrolling while the button shows does not extend its time. Once it is hidden, the next
      // scroll event beyond the limit brings it back.
      if (shown || nativeEvent.contentOffset.y <= FAR) return;
      setShown(true);
      timer.current = setTimeout(() => setShown(false), SHOWN_FOR);
    },
  };
}

/** Covers the page's floating button. */
export const TopButton = ({ onPress }: { onPress: () => void }) => (
  <ImageButton image={upArrow} label="回到顶部" buttonStyle={styles.button} onPress={onPress} />
);

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 15,
    bottom: 90,
    zIndex: 11,
    width: 50,
    height: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeConstants.MAIN_COLOR,
    borderRadius: 25,
    backgroundColor: themeConstants.WHITE_COLOR,
    boxShadow: '0 0 0 3px #ffffff, 0 4px 14px rgba(27, 42, 80, 0.2)',
  },
});
