/*
 * Draws the tab's icon, filled or resting, with the unread total from the store as its badge.
 */
import { StyleSheet, View } from 'react-native';
import resting from '../image/tabbar_message.png';
import selected from '../image/tabbar_message_selected.png';
import { useAppSelector } from '../shell/store';
import { Picture } from '../ui/Picture';
import { UnreadBadge } from './UnreadBadge';

/** The icon of the tab 交流 with the number of unread messages and notifications. */
export function ConnectionTabIcon({ active }: { active: boolean }) {
  // Selects just the total, so a change that leaves it the same doesn't redraw the icon.
  const unread = useAppSelector((state) => state.Connection.unreadMessage.total);
  return (
    <View>
      <Picture source={active ? selected : resting} style={styles.icon} />
      <UnreadBadge count={unread} style={styles.badge} />
    </View>
  );
}

const styles = StyleSheet.create({
  icon: { width: 25, height: 25 },
  badge: { left: 15 },
});
