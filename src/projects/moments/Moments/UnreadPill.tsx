import { Animated, StyleSheet, Text } from 'react-native';
import { useAppSelector } from '../../../shell/store';
import { themeConstants } from '../../../theme';
import { useScrolledBeyond } from '../../../ui/bars/useScrolledBeyond';
import { Touch } from '../../../ui/Touch';

/** Scroll positions at which the pill begins to appear and is fully visible. */
const [FROM, WHOLE] = [250, 400];

/** Shows, over a scrolled feed, the number of unread notifications about the member's moments. */
export function UnreadPill({ offset, onPress }: { offset: Animated.Value; onPress: () => void }) {
  const unread = useAppSelector(({ Home }) => Home.unreadMomentNotifications ?? 0);
  const over = useScrolledBeyond(offset, FROM);
  if (unread <= 0 || !over) return null;
  const opacity = offset.interpolate({
    inputRange: [FROM, WHOLE],
    outputRange: [0, 0.8],
    extrapolate: 'clamp',
  });
  return (
    <Animated.View style={[styles.pill, { opacity }]}>
      <Touch hitSlop={8} onPress={onPress}>
        <Text style={styles.text}>{`您有${unread}条未读通知 >`}</Text>
      </Touch>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  pill: {
    position: 'absolute',
    top: 64,
    alignSelf: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 16,
    backgroundColor: '#1f2126',
  },
  text: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: themeConstants.WHITE_COLOR },
});
