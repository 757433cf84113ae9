import { type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';
import redDot from '../image/need_red.png';
import { Picture } from './Picture';
import { Touch, type TouchProps } from './Touch';

interface TextButtonProps {
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
  hitSlop?: TouchProps['hitSlop'];
  /** The largest number of lines for the title. */
  line?: number;
  /** Ignores presses. The caller sets the look of the disabled button. */
  disabled?: boolean;
  /** The largest factor by which the system's text size may enlarge the title, where there is little room. */
  largestScale?: number;
  showUnread?: boolean;
}

/** A text that can be pressed. */
export function TextButton({
  title,
  titleStyle,
  buttonStyle,
  onPress,
  hitSlop,
  line,
  disabled,
  largestScale,
  showUnread,
}: TextButtonProps) {
  return (
    <Touch dim={0.9} disabled={disabled} hitSlop={hitSlop} style={buttonStyle} onPress={onPress}>
      {showUnread ? <Picture source={redDot} style={styles.unread} label="有新内容" /> : null}
      <Text style={titleStyle} numberOfLines={line || 1} maxFontSizeMultiplier={largestScale}>
        {title}
      </Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  unread: { position: 'absolute', right: 8, top: 2 },
});
