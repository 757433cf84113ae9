import { type ReactNode, useEffect, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider, useSafeAreaInsets } from 'react-native-safe-area-context';

/**
 * Keeps the app above the phone's own bar at the lower edge and above the keyboard. The top is kept free by each
 * page.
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
  // The app draws from edge to edge, so Android doesn't make its window smaller for the keyboard. Where a system
  // does so all the same, nothing of the app lies below the keyboard's upper edge.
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

/** Where the open keyboard begins, from the top of the screen. */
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
