import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { themeConstants } from '../../theme';

/**
 * Fades the page out behind the floating tab bar. Tabs render it above their list and below their floating
 * buttons. `color` is the page's background.
 */
export function TabBarFade({ color = themeConstants.WHITE_COLOR }: { color?: string }) {
  return (
    <LinearGradient
      pointerEvents="none"
      style={styles.fade}
      colors={[`${color}00`, color]}
      locations={[0, 0.25]}
    />
  );
}

/** The space that lists on such pages leave free at their end. */
export const TAB_BAR_SPACE = 98;

const styles = StyleSheet.create({
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: TAB_BAR_SPACE },
});
