import { type ReactNode, useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * Keeps the app above the system's bar at the lower edge and above the keyboard. Each page leaves the upper
 * edge free itself.
 */
export const SafeArea = ({ children }: { children: ReactNode }) => (
  <SafeAreaProvider initialMetrics={initialWindowMetrics}>
    <Inside>{children}</Inside>
  </SafeAreaProvider>
);

function Inside({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  const [height, setHeight] = useState(0);
  const keyboardTop = useKeyboardTop();
  // Android doesn't make the window smaller for the keyboard, because the app draws from edge to edge. On
  // systems that do, this value is 0 or less.
  const covered = keyboardTop === undefined ? 0 : height - keyboardTop;
  return (
    <View
      style={[styles.fill, { paddingBottom: Math.max(bottom, covered) }]}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
    >
      {children}
    </View>
  );
}

/** Returns the distance from the top of the screen to the open keyboard. */
function useKeyboardTop() {
  const [top, setTop] = useState<number>();
  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) =>
      setTop(endCoordinates.screenY),
    );
    const hidden = Keyboard.addListener('keyboardDidHide', () => setTop(undefined));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);
  return top;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
