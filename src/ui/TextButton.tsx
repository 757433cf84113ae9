import {
  Image,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import redDot from '../image/need_red.png';

interface TextButtonProps {
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
  /** The most lines that the title may take. */
  line?: number;
  /** Ignores presses; the look stays the caller's. */
  disabled?: boolean;
  showUnread?: boolean;
}

/** A text that can be pressed. */
export function TextButton({
  title,
  titleStyle,
  buttonStyle,
  onPress,
  line,
  disabled,
  showUnread,
}: TextButtonProps) {
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [buttonStyle, pressed && styles.pressed]}
    >
      {showUnread ? <Image source={redDot} style={styles.unread} accessibilityLabel="有新内容" /> : null}
      <Text style={titleStyle} numberOfLines={line || 1}>
        {title}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.9 },
  unread: { position: 'absolute', right: 8, top: 2 },
});
