import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../../theme';

const secondsTo = (end: number) => Math.max(0, Math.ceil((end - Date.now()) / 1000));

/** The seconds left of a span that began when it was given. */
export function useCountdown(seconds: number): number {
  const [left, setLeft] = useState(seconds);
  useEffect(() => {
    // Counts from the end, so that it is right again after the phone has slept.
    const end = Date.now() + seconds * 1000;
    setLeft(seconds);
    const timer = setInterval(() => {
      setLeft(secondsTo(end));
      if (secondsTo(end) === 0) clearInterval(timer);
    }, 1000);
    return () => clearInterval(timer);
  }, [seconds]);
  return left;
}

const two = (value: number) => String(value).padStart(2, '0');

/** Minutes and seconds that are left. */
export function Countdown({ seconds }: { seconds: number }) {
  const minutes = Math.floor(seconds / 60);
  return (
    <View role="timer" aria-label={`还有${minutes}分${seconds % 60}秒`} style={styles.row}>
      <Text style={styles.digits}>{two(minutes)}</Text>
      <Text style={styles.unit}>MM</Text>
      <Text style={styles.digits}>{two(seconds % 60)}</Text>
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
