/*
 * Draws a pressable text by handing `Touch` its press handler, label and test id unchanged, while
 * the styles come from the two flags. `primary` changes both the box and the text; `disabled` dims
 * the box and is also passed on to `Touch`.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';
import { themeConstants } from '../theme';
import { Touch } from '../ui/Touch';
import { colors } from './assistantStyles';

interface AssistantButtonProps {
  title: string;
  onPress: () => void;
  /** Draws a filled button. Meant for the main action of a page. */
  primary?: boolean;
  disabled?: boolean;
  label?: string;
  testID?: string;
  /**
   * Comes last in the list of box styles, so a value given here wins over the button's own, even
   * over the dimming.
   */
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
}

/** The button of the assistant's pages: plain text, or filled. */
export const AssistantButton = ({
  title,
  primary,
  disabled,
  style,
  titleStyle,
  ...does
}: AssistantButtonProps) => (
  <Touch
    {...does}
    disabled={disabled}
    style={[styles.button, primary && styles.primary, disabled && styles.off, style]}
  >
    <Text style={[styles.title, primary && styles.primaryTitle, titleStyle]}>{title}</Text>
  </Touch>
);

const styles = StyleSheet.create({
  button: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  primary: { paddingHorizontal: 18, borderRadius: 8, backgroundColor: colors.main },
  off: { opacity: 0.45 },
  title: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 20, color: colors.plain },
  primaryTitle: { fontWeight: 'bold', color: colors.mainText },
});
