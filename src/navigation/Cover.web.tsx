import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

export const Covers = ({ children }: { children: ReactNode }) => (
  <View style={StyleSheet.absoluteFill}>{children}</View>
);

/** A hidden page keeps its size and its scrolled place, but the browser neither draws nor lays it out. */
export const Cover = ({ visible, children }: { visible: boolean; children: ReactNode }) => (
  <View style={[StyleSheet.absoluteFill, !visible && styles.hidden]}>{children}</View>
);

const styles = StyleSheet.create({ hidden: { visibility: 'hidden', contentVisibility: 'hidden' } });
