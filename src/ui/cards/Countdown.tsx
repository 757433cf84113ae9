/*
 * Splits a number of seconds into minutes and a rest, and shows both as digits and as one spoken
 * label. It runs no timer, so the parent has to pass a new value for each tick.
 */
import { StyleSheet, Text, View } from 'react-native';
import { twoDigits } from '../../shell/commonUtils/dayText';
import { palette, themeConstants } from '../../theme';

/** Shows the remaining minutes and seconds. */
export function Countdown({ seconds }: { seconds: number }) {
  // Minutes aren't wrapped into hours: 125 gives 2 and 5, 3600 gives 60 and 0.
  const minutes = Math.floor(seconds / 60);
  return (
    <View role="timer" aria-label={`还有${minutes}分${seconds % 60}秒`} style={styles.row}>
      <Text style={styles.digits}>{twoDigits(minutes)}</Text>
      <Text style={styles.unit}>MM</Text>
      <Text style={styles.digits}>{twoDigits(seconds % 60)}</Text>
      <Text style={styles.unit}>SS</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 2 },
  digits: {
    minWidth: 18,
    fontSize: 14,
    lineHeight: 20,
    fontWeight: 'bold',
    fontVariant: ['tabular-nums'],
    textAlign: 'right',
    color: themeConstants.TEXT_COLOR,
  },
  unit: { fontSize: 11, lineHeight: 18, color: palette.caption },
});
