/*
 * Fills the screen with the dark page colour, a back arrow and the loading view, so the member can
 * leave before any data has arrived.
 */
import { StyleSheet, View } from 'react-native';
import { useHeader } from '../../shell/navigation';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { BackArrow } from './BackArrow';
import { night } from './centre';

/** Shown while the membership centre loads, with the same dark background. */
export function Waiting({ onBack }: { onBack: () => void }) {
  // Matches the status bar to the page.
  useHeader({ statusColor: night.page });
  return (
    <View style={styles.page}>
      <BackArrow onPress={onBack} />
      <LoadingErrorView loading ground={night.page} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: night.page } });
