import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export const Covers = ({ children }: { children: ReactNode }) => (
  <View style={StyleSheet.absoluteFill}>{children}</View>
);

/** A hidden page keeps its size and scroll position, but the browser doesn't draw it. */
export const Cover = ({ visible, children }: { visible: boolean; children: ReactNode }) => (
  <View style={[StyleSheet.absoluteFill, !visible && styles.hidden]}>{children}</View>
);

const styles = StyleSheet.create({ hidden: { visibility: 'hidden', contentVisibility: 'hidden' } });
