import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../shell/navigation';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { BackArrow } from './BackArrow';
import { night } from './centre';

/** The membership centre while it loads, as dark as the page that follows. */
export function Waiting({ onBack }: { onBack: () => void }) {
  useHeader({ statusColor: night.page });
  return (
    <View style={styles.page}>
      <BackArrow onPress={onBack} />
      <LoadingErrorView loading ground={night.page} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: night.page } });
