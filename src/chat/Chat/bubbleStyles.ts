import { StyleSheet } from 'react-native';
import { themeConstants } from '../../theme';

/** Background and text of the bubbles. The member's own are blue with white text. */
export const bubbleStyles = StyleSheet.create({
  bubble: {
    flexShrink: 1,
    maxWidth: 240,
    minHeight: 42,
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: 8,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  own: { backgroundColor: '#5b99fa' },
  text: { fontSize: themeConstants.SUBTITLE_FONT, lineHeight: 24, color: themeConstants.TEXT_COLOR },
  ownText: { color: themeConstants.WHITE_COLOR },
});
