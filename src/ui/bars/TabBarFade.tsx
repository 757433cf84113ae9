import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet } from 'react-native';
import { themeConstants } from '../../theme';

/**
 * Lets the page fade out behind the floating tab bar, where nobody sees it happen: above the bar it would smear dark
 * cards. The first page of a tab draws it over its list and under its own floating buttons; `color` is the page's
 * ground.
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

/** What the list of such a page keeps free at its end. */
export const TAB_BAR_SPACE = 98;

const styles = StyleSheet.create({
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 78 },
});
