/*
 * Draws a filled or outlined button whose text gives way to a spinner while loading is set. The
 * caller holds the loading state and handles the press.
 */
import { ActivityIndicator, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { themeConstants } from '../theme';
import { Touch } from '../ui/Touch';

/**
 * The const assertion keeps the values as 0 and 1, so the type prop accepts just these two
 * numbers.
 */
export const ButtonType = { ButtonTypePrimary: 0, ButtonTypeGhost: 1 } as const;

interface ChatCardButtonProps {
  text: string;
  type?: (typeof ButtonType)[keyof typeof ButtonType];
  /**
   * Applied last, so it overrides the size and colours of both looks.
   */
  buttonStyle?: StyleProp<ViewStyle>;
  loading?: boolean;
  onPress?: () => void;
}

/** The small button of the exchange cards. */
export function ChatCardButton({ text, type = 0, buttonStyle, loading, onPress }: ChatCardButtonProps) {
  const ghost = type === ButtonType.ButtonTypeGhost;
  return (
    <Touch
      label={text}
      hitSlop={reach}
      style={[styles.button, ghost && styles.ghost, buttonStyle]}
      onPress={onPress}
    >
      {loading ? (
        <ActivityIndicator size="small" color={WHITE_COLOR} />
      ) : (
        <Text style={[styles.text, ghost && styles.ghostText]}>{text}</Text>
      )}
    </Touch>
  );
}

/**
 * Adds 8 above and below the height of 28, which makes the touch area 44 high.
 */
const reach = { top: 8, bottom: 8 };

const { MAIN_COLOR, WHITE_COLOR, SUNTEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  button: {
    width: 72,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: MAIN_COLOR,
    backgroundColor: MAIN_COLOR,
  },
  ghost: { backgroundColor: WHITE_COLOR },
  text: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: WHITE_COLOR },
  ghostText: { color: '#5b99fa' },
});
