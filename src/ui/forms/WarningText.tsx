/*
 * Shows an icon and a message in a row, or nothing at all, so a form can always include it and
 * just pass the current warning.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import warnIcon from '../../image/warn_icon.png';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';

interface WarningTextProps {
  warningText?: string | null;
  warningStyle?: StyleProp<ViewStyle>;
}

/** A red line that says what is wrong with a field. */
export function WarningText({ warningText, warningStyle }: WarningTextProps) {
  if (!warningText) return null;
  return (
    <View style={[styles.row, warningStyle]} role="alert">
      <Picture source={warnIcon} style={styles.icon} />
      <Text style={styles.text}>{warningText}</Text>
    </View>
  );
}

/**
 * The text lines are 16 high and the icon is 12. Moving the text up by 2 puts the middle of its
 * first line at 6, level with the middle of the icon, even if the message wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  icon: { width: 12, height: 12 },
  text: {
    flex: 1,
    marginTop: -2,
    marginLeft: 6,
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 16,
    color: themeConstants.RED_COLOR,
  },
});
