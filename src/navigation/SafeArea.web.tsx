import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** The CSS in `public/index.html` already leaves the edges free. */
export const SafeArea = ({ children }: { children: ReactNode }) => (
  <View style={styles.fill}>{children}</View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
