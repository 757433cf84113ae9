import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { screenWidth } from '../shell/commonUtils/metrics';
import { themeConstants } from '../theme';

const { TEXT_COLOR, MAIN_COLOR, ASSIST_COLOR, WHITE_COLOR } = themeConstants;

type Along = 'flex-start' | 'center' | 'flex-end' | 'space-between';
type Across = 'flex-start' | 'center' | 'flex-end';

const column = (justifyContent: Along, alignItems: Across) =>
  ({ flexDirection: 'column', justifyContent, alignItems }) as const;
const row = (justifyContent: Along, alignItems: Across) =>
  ({ flexDirection: 'row', justifyContent, alignItems }) as const;
const font = (fontSize: number, fontWeight: 'normal' | 'bold', color: string) => ({
  fontSize,
  fontWeight,
  color,
});

const s = 'flex-start';
const e = 'flex-end';
const ctr = 'center';
const sb = 'space-between';
const fills = { flex: 1 };
const wide = { width: '100%' } as const;
const bigTitle = font((screenWidth * 32) / 375, 'bold', TEXT_COLOR);

/**
 * The shared styles. A layout's name reads: direction, placing along it, placing across it (start, end, centre,
 * space between). A column fills its parent and a row is as wide as it, unless the name ends in `_flex` or `_nw`.
 */
export const commonStyles = StyleSheet.create({
  column_s_ctr: { ...column(s, ctr), ...fills },
  column_sb_s: { ...column(sb, s), ...fills },
  // Laid out against its name; screens rely on it.
  column_s_sb: { ...column(sb, s), ...fills },
  column_s_ctr_nw: column(s, ctr),
  column_ctr_s_nw: column(ctr, s),
  column_ctr_s: { ...column(ctr, s), ...fills },
  column_sb_ctr: { ...column(sb, ctr), ...fills },
  column_ctr_ctr_nw: column(ctr, ctr),
  column_ctr_e_nw: column(ctr, e),
  column_s_e_nw: column(s, e),
  column_s_s: { ...column(s, s), ...fills },
  column_s_s_nw: column(s, s),
  column_sb_e_nw: column(sb, e),

  row_sb_ctr: { ...row(sb, ctr), ...wide },
  row_e_ctr_flex: { ...row(e, ctr), ...fills },
  row_sb_ctr_flex: { ...row(sb, ctr), ...fills },
  row_sb_ctr_nw: row(sb, ctr),
  row_sb_s: { ...row(sb, s), ...wide },
  row_sb_e: { ...row(sb, e), ...wide },
  row_s_s: { ...row(s, s), ...wide },
  row_s_s_nw: row(s, s),
  row_s_e: { ...row(s, e), ...wide },
  row_ctr_ctr: { ...row(ctr, ctr), ...wide },
  row_ctr_ctr_nw: row(ctr, ctr),
  row_s_ctr: { ...row(s, ctr), ...wide },
  row_s_ctr_flex: { ...row(s, ctr), ...fills },
  row_s_ctr_nw: row(s, ctr),
  row_e_ctr: { ...row(e, ctr), ...wide },
  // Also against its name.
  row_ctr_s: { ...row(s, ctr), ...wide },
  row_e_ctr_nw: row(e, ctr),

  font_16_500_blk: font(16, 'bold', TEXT_COLOR),
  font_12_nrl_blk: font(12, 'normal', TEXT_COLOR),
  font_13_nrl_mlr: font(13, 'normal', MAIN_COLOR),
  font_13_nrl_gry: font(13, 'normal', ASSIST_COLOR),
  font_13_nrl_blk: font(13, 'normal', TEXT_COLOR),
  font_14_nrl_blk: { ...font(14, 'normal', TEXT_COLOR), lineHeight: 22 },
  font_15_nrl_blk: { ...font(15, 'normal', TEXT_COLOR), lineHeight: 22 },
  font_16_nrl_blk: { ...font(16, 'normal', TEXT_COLOR), lineHeight: 23.36 },
  font_16_bold_blk: font(16, 'bold', TEXT_COLOR),
  font_18_nrl_blk: font(18, 'normal', TEXT_COLOR),
  font_11_nrl_gry: font(11, 'normal', ASSIST_COLOR),
  font_11_nrl_blk: font(11, 'normal', TEXT_COLOR),

  container: { ...column(s, ctr), ...fills, ...wide, backgroundColor: WHITE_COLOR },
  listView: { ...wide, backgroundColor: WHITE_COLOR },
  scrollView: { ...fills, backgroundColor: WHITE_COLOR },
  big_title_text: { ...bigTitle, ...wide },
  big_title_text_nw: bigTitle,
  s_big_title_text: font((screenWidth * 20) / 375, 'bold', TEXT_COLOR),
  big_title_container: { marginLeft: (screenWidth * 25) / 375 },
  big_title_second: { marginTop: 3750 / screenWidth },
  debugBorder: { borderWidth: 1, borderColor: 'red' },
});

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

/** The wide button under a form; `filled` false draws it outlined. */
export const confirmButton = (extra?: StyleProp<ViewStyle>, filled = true): ViewStyle =>
  StyleSheet.flatten([confirm.base, extra, !filled && confirm.outlined]);
