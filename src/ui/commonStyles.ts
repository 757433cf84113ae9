/*
 * Turns the theme's colours into shared styles: a fixed set for layouts and texts, and a function
 * that merges the style of a form's main button. The large title grows with the screen, so its
 * size of 32 at a width of 375 becomes 64 at 750.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { screenWidth } from '../shell/commonUtils/metrics';
import { themeConstants } from '../theme';

const { TEXT_COLOR, MAIN_COLOR, ASSIST_COLOR, WHITE_COLOR } = themeConstants;

/** Layouts and text styles that many screens use. */
export const commonStyles = StyleSheet.create({
  container: { flex: 1, width: '100%', alignItems: 'center', backgroundColor: WHITE_COLOR },
  scrollView: { flex: 1, backgroundColor: WHITE_COLOR },
  column_s_ctr: { flex: 1, alignItems: 'center' },
  row_sb_ctr: { width: '100%', flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },

  font_12_nrl_blk: { fontSize: 12, color: TEXT_COLOR },
  font_13_nrl_gry: { fontSize: 13, color: ASSIST_COLOR },
  font_16_bold_blk: { fontSize: 16, fontWeight: 'bold', color: TEXT_COLOR },
  big_title_text_nw: { fontSize: (screenWidth * 32) / 375, fontWeight: 'bold', color: TEXT_COLOR },
});

/**
 * `outlined` is merged after `base` and the caller's `extra`, so its white background wins over
 * both. For a filled button that entry is `false`, which `flatten` skips.
 */
const confirm = StyleSheet.create({
  base: {
    width: 260,
    height: 44,
    borderRadius: 5,
    marginLeft: 'auto',
    marginRight: 'auto',
    backgroundColor: MAIN_COLOR,
  },
  outlined: { borderWidth: 1, borderColor: MAIN_COLOR, backgroundColor: WHITE_COLOR },
});

/** Returns the style of the wide button below a form. If `filled` is false, the button is outlined. */
export const confirmButton = (extra?: StyleProp<ViewStyle>, filled = true): ViewStyle =>
  StyleSheet.flatten([confirm.base, extra, !filled && confirm.outlined]);
