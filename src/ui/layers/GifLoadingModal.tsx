import { StyleSheet, View } from 'react-native';
import { CloudLoading } from '../CloudLoading';
import { Layer } from './Layer';

/** Blocks the whole screen while something like a sign-in runs. */
export function GifLoadingModal({ loading }: { loading?: boolean }) {
  return (
    <Layer visible={!!loading} label="加载中">
      <View style={styles.container}>
        <CloudLoading />
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
