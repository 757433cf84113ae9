import { StyleSheet } from 'react-native';
import { palette, themeConstants } from '../../theme';

/** Shared by the cards of received and sent speed contacts. */
export const cardStyles = StyleSheet.create({
  card: {
    marginTop: 15,
    marginHorizontal: 15,
    padding: 15,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeConstants.WHITE_COLOR,
    boxShadow: '0 0 0 1px #f0f2f6, 0 2px 8px rgba(31, 33, 38, 0.05)',
  },
  member: { minHeight: 44, flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flexShrink: 1 },
  avatar: { width: 35, height: 35, borderRadius: 17.5 },
  content: { fontSize: themeConstants.TEXT_FONT, lineHeight: 22, color: themeConstants.TEXT_COLOR },
  time: {
    marginTop: 8,
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 16,
    color: palette.caption,
  },
});
