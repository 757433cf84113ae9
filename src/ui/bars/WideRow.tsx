import type { ReactNode } from 'react';
import { PixelRatio, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

/** The factor by which the system's settings enlarge texts. */
export const fontScale = PixelRatio.getFontScale();

interface WideRowProps {
  role?: 'tablist';
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A row of captions as wide as its parent. With enlarged texts it can be scrolled sideways. */
export function WideRow({ role, style, children }: WideRowProps) {
  const row = (
    <View role={role} style={[styles.row, style]}>
      {children}
    </View>
  );
  if (fontScale <= 1) return row;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.whole}>
      {row}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 1, flexDirection: 'row' },
  whole: { minWidth: '100%' },
});
