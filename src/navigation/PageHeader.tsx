/*
 * Draws a bar with an optional back arrow, a title and an optional button. It keeps no state: the
 * caller supplies the texts and the handlers, and a missing handler or button leaves its side
 * empty but still in place.
 */
import { StyleSheet, Text, View } from 'react-native';
import backArrow from '../image/navigation_back_black.png';
import type { Header } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

interface PageHeaderProps {
  title: string;
  button?: Header['button'];
  /** Without it the bar has no back arrow. */
  onBack?: () => void;
}

/** The bar of every page that doesn't draw one itself. */
export function PageHeader({ title, button, onBack }: PageHeaderProps) {
  // Both side boxes are rendered even when empty, because they keep the title in the middle. An
  // empty title gets no heading role, so that screen readers don't meet a heading without text.
  return (
    <View style={styles.bar}>
      <View style={styles.side}>
        {onBack ? (
          <Touch label="返回" style={styles.back} onPress={onBack}>
            <Picture source={backArrow} style={styles.arrow} />
          </Touch>
        ) : null}
      </View>
      <Text role={title ? 'heading' : undefined} style={styles.title} numberOfLines={1}>
        {title}
      </Text>
      <View style={[styles.side, styles.right]}>
        {button ? (
          <Touch style={styles.button} onPress={button.onPress}>
            <Text
              maxFontSizeMultiplier={1.3}
              style={[styles.label, button.destructive && styles.destructive, button.filled && styles.filled]}
              numberOfLines={1}
            >
              {button.title}
            </Text>
          </Touch>
        ) : null}
      </View>
    </View>
  );
}

/**
 * Sets the bar's height, the height of both touch areas and the least width of a side.
 */
const HEIGHT = 44;

/**
 * The sides start from a width of 0 and share the free space equally. In a bar 360 wide, a title
 * of 100 leaves 130 for each side; a longer title shrinks and is cut to one line. The filled style
 * comes last in the label's list, so its white text wins over the destructive colour. Its line
 * height of 30 is twice its radius of 15, which rounds the ends fully.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: HEIGHT,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  side: { flexGrow: 1, flexBasis: 0, minWidth: HEIGHT, alignItems: 'flex-start' },
  right: { alignItems: 'flex-end' },
  back: { height: HEIGHT, paddingHorizontal: 15, justifyContent: 'center' },
  arrow: { width: 22, height: 22 },
  title: { flexShrink: 1, color: '#333', fontSize: 18, lineHeight: 24, fontWeight: 'bold' },
  button: { height: HEIGHT, paddingHorizontal: 15, justifyContent: 'center' },
  label: { color: themeConstants.MAIN_COLOR, fontSize: 14, lineHeight: 20 },
  destructive: { color: palette.destructive },
  filled: {
    minWidth: 60,
    borderRadius: 15,
    overflow: 'hidden',
    lineHeight: 30,
    textAlign: 'center',
    color: themeConstants.WHITE_COLOR,
    backgroundColor: themeConstants.MAIN_COLOR,
  },
});
