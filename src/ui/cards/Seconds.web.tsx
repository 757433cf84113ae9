import { StyleSheet, Text, type TextStyle, View } from 'react-native';
import { twoDigits } from '../../shell/commonUtils/dayText';
import type { SecondsProps } from './secondsProps';

const LINE = 20;
const ALL = Array.from({ length: 60 }, (_, second) => twoDigits(second)).join('\n');

/**
 * The seconds of a countdown, with two digits. All values stand below each other and move behind a window of one
 * line. A browser needs much less time for that than for a new text, which makes it lay out the page.
 */
export const Seconds = ({ ref, value, style }: SecondsProps) => (
  <View style={styles.window}>
    <Text ref={ref} style={[style, styles.all, { transform: [{ translateY: -LINE * value }] }]}>
      {ALL}
    </Text>
  </View>
);

/** Shows another value without rendering. Returns false if that isn't possible. */
export function showSeconds(view: Text | null, value: number): boolean {
  const element = view as unknown as HTMLElement | null;
  if (!element) return false;
  element.style.transform = `translateY(${-LINE * value}px)`;
  return true;
}

const styles = StyleSheet.create({
  window: { height: LINE, overflow: 'hidden' },
  all: { lineHeight: LINE, willChange: 'transform' } as TextStyle,
});
