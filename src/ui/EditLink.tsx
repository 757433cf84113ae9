/*
 * Draws a short text with an arrow, and a warning mark before it if needed. The same content goes
 * into a touch area or a plain view, depending on whether the link has a handler of its own.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import arrow from '../image/tabbar_home_acc.png';
import warn from '../image/warn_icon.png';
import { themeConstants } from '../theme';
import { Picture } from './Picture';
import { Touch } from './Touch';

interface EditLinkProps {
  /** Shows the warning mark if the value isn't empty. */
  hasWarning?: unknown;
  /** Missing if the row around the link handles the press. */
  onPress?: () => void;
  buttonStyle?: StyleProp<ViewStyle>;
  /**
   * An empty string counts as missing too and gives 编辑.
   */
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
}

/** Opens the page on which a section is edited. */
export function EditLink({ hasWarning, onPress, buttonStyle, title, titleStyle }: EditLinkProps) {
  const content = (
    <>
      {hasWarning ? <Picture source={warn} label="需要修改" style={styles.warning} /> : null}
      <Text maxFontSizeMultiplier={1.3} style={[styles.title, titleStyle]}>
        {title || '编辑'}
      </Text>
      <Picture source={arrow} style={styles.arrow} />
    </>
  );
  if (!onPress) return <View style={[styles.link, buttonStyle]}>{content}</View>;
  // At the normal font size the text is 20 high, so 12 more above and below make a touch area 44
  // high.
  return (
    <Touch hitSlop={12} style={[styles.link, buttonStyle]} onPress={onPress}>
      {content}
    </Touch>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center' },
  warning: { width: 16, height: 16, marginRight: 3 },
  title: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 20, color: themeConstants.MAIN_COLOR },
  arrow: { width: 8, height: 8, marginLeft: 4 },
});
