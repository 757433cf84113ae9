import { StyleSheet, View } from 'react-native';
import { CloudLoading } from '../CloudLoading';
import { Layer } from './Layer';

/** Blocks the whole screen during a task such as signing in. Back and Escape cancel it. */
export function GifLoadingModal({ loading, onCancel }: { loading?: boolean; onCancel?: () => void }) {
  return (
    <Layer visible={!!loading} label="加载中" onRequestClose={onCancel}>
      <View style={styles.container}>
        <CloudLoading />
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
