import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import icon from '../../image/agent_terminal_icon.png';
import { Picture } from '../../ui/Picture';

/** Shows the host's sign in front of what comes from the host. */
export const HostRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>
    <Picture source={icon} label="" style={styles.icon} />
    <View style={styles.content}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 9 },
  icon: { width: 34, height: 34, borderRadius: 9 },
  content: { flex: 1, alignItems: 'flex-start' },
});
