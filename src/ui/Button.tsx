/*
 * Renders one of four looks from a single set of props: filled, outlined, muted, or a bare touch
 * area around custom content. `type` picks the branch, and each branch returns early. The filled,
 * outlined and content looks share the `touch` props, so label, disabled state, busy state and
 * press handling agree among them, while the muted look sets its own.
 */
import type { ReactNode } from 'react';
import {
  ActivityIndicator,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { themeConstants } from '../theme';
import { Touch } from './Touch';

/**
 * The values only need to differ from each other; `as const` lets `type` accept exactly 1, 2 or 3.
 */
export const ButtonType = { primary: 1, ghost: 2, muted: 3 } as const;

interface ButtonProps {
  /** If missing, the button shows `content`. */
  type?: (typeof ButtonType)[keyof typeof ButtonType];
  title?: string;
  rounded?: boolean;
  buttonStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  onPress?: () => void;
  loading?: boolean;
  disable?: boolean;
  content?: ReactNode;
  /**
   * Without it the spinner is white on a filled button and in the main colour on an outlined one;
   * for `content` no colour is chosen here.
   */
  indicatorColor?: string;
  /** The name for screen readers, if the content has no text. */
  label?: string;
}

const { MAIN_COLOR, WHITE_COLOR, DISABLE_COLOR, DIVISION_BACK_COLOR, LIGHT_GRAY } = themeConstants;

/** The small button of list rows and tool bars. */
export function Button(props: ButtonProps) {
  const { type, title, rounded, buttonStyle, titleStyle, onPress, loading, disable, content } = props;
  const touch = { label: props.label ?? title, disabled: disable, busy: loading, onPress };

  if (type === ButtonType.primary || type === ButtonType.ghost) {
    const filled = type === ButtonType.primary;
    // Only the filled button turns grey; a disabled outlined one keeps its colours.
    const faded = filled && disable;
    const look = filled ? styles.primary : styles.ghost;
    // Later styles win: `rounded` replaces a corner radius from `buttonStyle` with 15, half of the
    // minimum height of 30, and the disabled grey covers a background from `buttonStyle`.
    return (
      <Touch
        {...touch}
        hitSlop={reach}
        style={[styles.base, look, buttonStyle, rounded && styles.rounded, faded && styles.disabled]}
      >
        {loading ? (
          <ActivityIndicator
            size="small"
            color={props.indicatorColor ?? (filled ? WHITE_COLOR : MAIN_COLOR)}
          />
        ) : (
          <Text
            numberOfLines={1}
            maxFontSizeMultiplier={1.2}
            style={[
              styles.title,
              filled ? styles.primaryTitle : styles.ghostTitle,
              titleStyle,
              faded && styles.disabledTitle,
            ]}
          >
            {title}
          </Text>
        )}
      </Touch>
    );
  }
  // Ignores `onPress`, `loading` and `label`: this look shows a state and can't be pressed.
  if (type === ButtonType.muted) {
    return (
      <Touch
        label={title}
        disabled
        style={[styles.base, styles.muted, buttonStyle, rounded && styles.rounded]}
      >
        <Text
          numberOfLines={1}
          maxFontSizeMultiplier={1.2}
          style={[styles.title, styles.mutedTitle, titleStyle]}
        >
          {title}
        </Text>
      </Touch>
    );
  }
  // Without `type`, a `title` alone draws nothing; it only serves as the label for `content`.
  if (!content) return null;
  return (
    <Touch {...touch} style={buttonStyle}>
      {loading ? (
        <View style={[buttonStyle, styles.busy]}>
          <ActivityIndicator size="small" color={props.indicatorColor} />
        </View>
      ) : (
        content
      )}
    </Touch>
  );
}

/** Extends the touch area of an outlined button to 44 points, its border included. */
const reach = { top: 8, bottom: 8 };

const styles = StyleSheet.create({
  base: {
    width: 60,
    minHeight: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: WHITE_COLOR,
  },
  primary: { backgroundColor: MAIN_COLOR, borderColor: MAIN_COLOR, borderRadius: 3 },
  ghost: { borderWidth: 1, borderColor: MAIN_COLOR, borderRadius: 3 },
  muted: { backgroundColor: LIGHT_GRAY, borderWidth: 1, borderColor: DIVISION_BACK_COLOR, borderRadius: 3 },
  rounded: { borderRadius: 15 },
  disabled: { backgroundColor: DISABLE_COLOR },
  title: { lineHeight: 30, fontSize: themeConstants.SMALLTITLE_FONT, textAlign: 'center' },
  primaryTitle: { width: '100%', color: WHITE_COLOR },
  ghostTitle: { color: MAIN_COLOR },
  mutedTitle: { fontSize: themeConstants.MINITEXT_FONT, color: DIVISION_BACK_COLOR },
  disabledTitle: { color: DIVISION_BACK_COLOR },
  busy: { alignItems: 'center', justifyContent: 'center' },
});
