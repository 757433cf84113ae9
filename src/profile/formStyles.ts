import { StyleSheet } from 'react-native';
import { palette, themeConstants } from '../theme';

/** Styles for the pages on which members edit and verify their profile. */
export const formStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  content: { paddingHorizontal: 15 },
  /** Leaves room for the floating back arrow on pages without a bar. */
  belowArrow: { paddingHorizontal: 15, paddingTop: 54 },
  heading: {
    marginTop: 6,
    fontSize: 24,
    lineHeight: 32,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
  },
  subheading: {
    marginTop: 25,
    fontSize: themeConstants.SUBTITLE_FONT,
    lineHeight: 22,
    fontWeight: 'bold',
    color: themeConstants.TEXT_COLOR,
  },
  hint: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: palette.inkSoft },
  submit: { marginTop: 35 },
});
