import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Screen, ScreenContainer } from 'react-native-screens';

/** Contains the pages. The phone removes hidden ones from the native view tree. */
export const Covers = ({ children }: { children: ReactNode }) => (
  <ScreenContainer style={StyleSheet.absoluteFill}>{children}</ScreenContainer>
);

export const Cover = ({ visible, children }: { visible: boolean; children: ReactNode }) => (
  <Screen enabled activityState={visible ? 2 : 0} style={StyleSheet.absoluteFill}>
    {children}
  </Screen>
);
