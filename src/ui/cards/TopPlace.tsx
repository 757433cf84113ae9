import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { writeText } from '../../platform/writeText';
import { twoDigits } from '../../shell/commonUtils/dayText';
import type { JobDescriptionRecord } from '../../store/records/need';
import { palette, themeConstants } from '../../theme';
import { secondsUntil } from '../useCountdown';
import { useTick } from '../useTick';

/**
 * The end of the time at the top for each answer of the service, so that the countdown continues while the card
 * is scrolled away. The key is the list of tags, which copies of a record share.
 */
const ends = new WeakMap<object, number>();

const minutesOf = (seconds: number) => Math.floor(seconds / 60);

/** Shows how much longer a need stays at the top, and disappears when the time is over. */
export function TopPlace({ need, seconds }: { need: JobDescriptionRecord; seconds: number }) {
  const answer = Array.isArray(need.tags) ? need.tags : need;
  const end = ends.get(answer) ?? Date.now() + seconds * 1000;
  ends.set(answer, end);

  const view = useRef<View>(null);
  const digits = useRef<Text>(null);
  const [left, setLeft] = useState(() => secondsUntil(end));
  const tick = () => {
    const now = secondsUntil(end);
    // Each rendering costs the browser more than the change of the text, so React only renders each minute.
    const written = writeText(digits.current, twoDigits(now % 60));
    if (!written || minutesOf(now) !== minutesOf(left) || now === 0) setLeft(now);
  };
  useTick(view, tick, 1000, left > 0);

  if (left === 0) return null;
  return (
    <View ref={view} style={styles.top}>
      <Text style={styles.title}>置顶中...</Text>
      <View role="timer" aria-label={`还有约${Math.ceil(left / 60)}分钟`} style={styles.row}>
        <Text style={styles.digits}>{twoDigits(minutesOf(left))}</Text>
        <Text style={styles.unit}>MM</Text>
        <View style={styles.seconds}>
          <Text ref={digits} style={[styles.digits, styles.changing]}>
            {twoDigits(left % 60)}
          </Text>
        </View>
        <Text style={styles.unit}>SS</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  top: { flexShrink: 0, marginLeft: 10, alignItems: 'flex-end' },
  title: { fontSize: themeConstants.MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  row: { flexDirection: 'row', height: 20, gap: 2 },
  digits: {
    minWidth: 18,
    fontSize: 14,
    lineHeight: 20,
    fontWeight: 'bold',
    fontVariant: ['tabular-nums'],
    textAlign: 'right',
    color: themeConstants.TEXT_COLOR,
  },
  /** With a fixed size, because the browser would otherwise lay out the whole page each second. */
  seconds: { width: 18, height: 20 },
  changing: { position: 'absolute', width: 18, height: 20, overflow: 'hidden' },
  /** The line height puts the letters on the digits' baseline. */
  unit: { fontSize: 11, lineHeight: 22, color: palette.caption },
});
