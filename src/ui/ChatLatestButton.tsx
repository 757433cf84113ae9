/*
 * Draws a pill that floats in the lower right corner of its parent. It keeps no state: the caller
 * decides through `visible` when it is there and does the scrolling in `onPress`.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Touch } from './Touch';

interface ChatLatestButtonProps {
  visible?: boolean;
  onPress?: () => void;
  testId?: string;
  /**
   * Applied after the button's own styles, so it can move the pill, for example with another
   * `bottom`.
   */
  style?: StyleProp<ViewStyle>;
}

/** Scrolls to the newest message. Only shown while that message isn't visible. */
export function ChatLatestButton(props: ChatLatestButtonProps) {
  if (!props.visible) return null;
  return (
    <Touch
      label="回到底部"
      testID={props.testId ?? 'chat-latest-button'}
      style={[styles.button, props.style]}
      onPress={props.onPress}
    >
      <View style={styles.chevron} />
      <Text style={styles.title}>回到底部</Text>
    </Touch>
  );
}

const BLUE = '#3d68ac';
/**
 * The chevron is a square with lines only on its right and bottom; turned by 45 degrees, their
 * corner points down.
 */
const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: 12,
    bottom: 12,
    height: 44,
    paddingLeft: 14,
    paddingRight: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    borderWidth: 1,
    borderColor: '#e4e8ef',
    borderRadius: 22,
    backgroundColor: '#ffffff',
    boxShadow: '0 2px 4px rgba(0, 0, 0, 0.09)',
  },
  chevron: {
    width: 8,
    height: 8,
    borderRightWidth: 1.6,
    borderBottomWidth: 1.6,
    borderColor: BLUE,
    transform: [{ translateY: -2 }, { rotate: '45deg' }],
  },
  title: { fontSize: 13, lineHeight: 18, fontWeight: '500', color: BLUE },
});
