/*
 * Slides a coloured message in from the top edge, holds it and slides it out again. On mount the
 * component hands `DropDownHolder` an object whose `show` puts a new message into state. Each new
 * message starts the effect that runs the animation and the timer, and the end of the slide out
 * clears the state, which removes the view.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, Text } from 'react-native';
import errorMark from '../../image/alertView_error.png';
import infoMark from '../../image/alertView_info.png';
import successMark from '../../image/alertView_success.png';
import { statusBarHeight } from '../../platform/device';
import { focusOnField } from '../../platform/focus';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { type DropDown, DropDownHolder } from '../../shell/DropDownHolder';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';

const SHOWN_FOR = 2000;
const looks = {
  error: { backgroundColor: '#ff7366', mark: errorMark },
  success: { backgroundColor: '#52ccb8', mark: successMark },
  info: { backgroundColor: '#fac457', mark: infoMark },
};

interface Message {
  kind: keyof typeof looks;
  text: string;
}

/** Shows the app's messages above all screens. A newer message replaces the current one. */
export function DropDownBanner() {
  const [message, setMessage] = useState<Message>();
  const [shown] = useState(() => new Animated.Value(0));
  const banner = useRef<DropDown>({ show: (kind, text) => setMessage({ kind, text }) }).current;

  useEffect(() => DropDownHolder.setDropDown(banner), [banner]);

  // A message that arrives while another is shown clears the old timer and gets its own full 2000
  // ms, even with the same text, because `show` makes a new object each time.
  useEffect(() => {
    if (!message) return;
    const slide = (toValue: number) =>
      Animated.timing(shown, { toValue, duration: 160, useNativeDriver: nativeDriver });
    slide(1).start();
    if (message.kind === 'error') focusOnField(message.text);
    // The timer starts with the slide in, so the banner rests for about 1840 ms and is gone after
    // about 2160. A new message during the slide out interrupts it, `finished` is false, and the
    // new text isn't cleared.
    const end = setTimeout(
      () => slide(0).start(({ finished }) => finished && setMessage(undefined)),
      SHOWN_FOR,
    );
    return () => clearTimeout(end);
  }, [message, shown]);

  if (!message) return null;
  const { backgroundColor, mark } = looks[message.kind];
  // With reduced motion the banner only fades. Otherwise, when `shown` is 0.5, it is 40 above its
  // place.
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [motionReduced() ? 0 : -80, 0] });
  return (
    <Animated.View
      role="alert"
      style={[styles.banner, { backgroundColor, opacity: shown, transform: [{ translateY }] }]}
    >
      <Mark source={mark} />
      <Text style={styles.text}>{message.text}</Text>
    </Animated.View>
  );
}

/** The first message may say that there is no connection. Then its icon can't be loaded either. */
function Mark({ source }: { source: number }) {
  const [missing, setMissing] = useState(false);
  return missing ? null : <Picture source={source} style={styles.mark} onError={() => setMissing(true)} />;
}

const styles = StyleSheet.create({
  banner: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: statusBarHeight + 44,
    paddingTop: statusBarHeight + 10,
    paddingBottom: 12,
    paddingHorizontal: 15,
    pointerEvents: 'none',
  },
  mark: { width: 20, height: 20 },
  text: { flex: 1, color: themeConstants.WHITE_COLOR, fontSize: 15, lineHeight: 22 },
});
