import { type ReactNode, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { tapGuard } from '../../platform/swallowClick';
import { onDemand } from '../../shell/onDemand';
import { layers, reach } from './Layer';

/** No layer is open at start, so the animation code loads later. */
export const Layers = onDemand(() => import('./Layers'), { patient: true });

const anyOpen = () => layers.top() !== undefined;

/** Renders the app and, above it, all open layers, alerts and action sheets. There is only one host. */
export function LayerHost({ children }: { children: ReactNode }) {
  const covered = useSyncExternalStore(layers.watch, anyOpen, anyOpen);
  return (
    <View style={styles.host} {...tapGuard}>
      <View style={styles.host} {...reach(!covered)}>
        {children}
      </View>
      <Layers />
    </View>
  );
}

const styles = StyleSheet.create({ host: { flex: 1 } });
