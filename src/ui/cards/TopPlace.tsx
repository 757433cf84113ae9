import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { twoDigits } from '../../shell/commonUtils/dayText';
import type { JobDescriptionRecord } from '../../store/records/need';
import { palette, themeConstants } from '../../theme';
import { useCountdown } from '../useCountdown';

/**
 * The end of the time at the top for each answer of the service, so that the countdown continues while the card
 * is scrolled away. The key is the list of tags, which copies of a record share.
 */
const ends = new WeakMap<object, number>();

/** Shows how much longer a need stays at the top, and disappears when the time is over. */
export function TopPlace({ need, seconds }: { need: JobDescriptionRecord; seconds: number }) {
  const answer = Array.isArray(need.tags) ? need.tags : need;
  const end = ends.get(answer) ?? Date.now() + seconds * 1000;
  ends.set(answer, end);

  const view = useRef<View>(null);
  const left = useCountdown(end, view);
  if (left === 0) return null;
  return (
    <View ref={view} style={styles.top}>
      <Text style={styles.title}>置顶中...</Text>
      <View role="timer" aria-label={`还有约${Math.ceil(left / 60)}分钟`}>
        <View aria-hidden style={styles.row}>
          <Text style={styles.digits}>{twoDigits(Math.floor(left / 60))}</Text>
          <Text style={styles.unit}>MM</Text>
          <Text style={styles.digits}>{twoDigits(left % 60)}</Text>
          <Text style={styles.unit}>SS</Text>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  top: { flexShrink: 0, marginLeft: 10, alignItems: 'flex-end' },
  title: { fontSize: themeConstants.MINITEXT_FONT, lineHeight: 16, color: palette.caption },
  row: { flexDirection: 'row', gap: 2 },
  digits: {
    minWidth: 18,
    fontSize: 14,
    lineHeight: 20,
    fontWeight: 'bold',
    fontVariant: ['tabular-nums'],
    textAlign: 'right',
    color: themeConstants.TEXT_COLOR,
  },
  /** The line height puts the letters on the digits' baseline. */
  unit: { fontSize: 11, lineHeight: 22, color: palette.caption },
});
