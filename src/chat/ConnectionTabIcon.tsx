import { StyleSheet, Text, View } from 'react-native';
import resting from '../image/tabbar_message.png';
import selected from '../image/tabbar_message_selected.png';
import { useAppSelector } from '../shell/store';
import { palette, themeConstants } from '../theme';
import { Picture } from '../ui/Picture';

/** The icon of the chat tab with everything that is unread there. */
export function ConnectionTabIcon({ active }: { active: boolean }) {
  const unread = useAppSelector((state) => state.Connection.unreadMessage.total);
  return (
    <View>
      <Picture source={active ? selected : resting} style={styles.icon} />
      {unread > 0 ? (
        <View style={styles.badge}>
          <Text aria-label={`${unread} 条未读`} style={styles.count}>
            {unread}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  icon: { width: 25, height: 25 },
  badge: {
    position: 'absolute',
    top: -3,
    left: 15,
    minWidth: 16,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    alignItems: 'center',
    backgroundColor: palette.unread,
  },
  count: { color: themeConstants.WHITE_COLOR, fontSize: 12, lineHeight: 16, fontWeight: 'bold' },
});
