import { type ReactNode, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { onDemand } from '../../shell/onDemand';
import { layers, reach } from './Layer';

/** No layer is open at the start, so their animation code loads later. */
export const Layers = onDemand(() => import('./Layers'), { patient: true });

const anyOpen = () => layers.top() !== undefined;

/** Draws the app and, above it, every open `Layer`, alert and action sheet. There is one, around the navigator. */
export function LayerHost({ children }: { children: ReactNode }) {
  const covered = useSyncExternalStore(layers.watch, anyOpen, anyOpen);
  return (
    <View style={styles.host}>
      <View style={styles.host} {...reach(!covered)}>
        {children}
      </View>
      <Layers />
    </View>
  );
}

const styles = StyleSheet.create({ host: { flex: 1 } });
