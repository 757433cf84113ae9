import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { palette, themeConstants } from '../theme';

/** The number of unread items on the upper right corner of a picture. Hidden if there are none. */
export function UnreadBadge({ count = 0, style }: { count?: number; style?: StyleProp<ViewStyle> }) {
  if (!(count > 0)) return null;
  return (
    <View style={[styles.badge, style]}>
      <Text aria-label={`${count} 条未读`} style={styles.count}>
        {count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: -3,
    minWidth: 16,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    alignItems: 'center',
    backgroundColor: palette.unread,
  },
  count: { color: themeConstants.WHITE_COLOR, fontSize: 12, lineHeight: 16, fontWeight: 'bold' },
});
