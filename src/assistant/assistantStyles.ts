/*
 * Gives the assistant's views one set of colours and one StyleSheet, built once on import from the
 * app's theme values and the height of the status bar. The bordered shapes share one base. `own`
 * sets just a side and colours, so it has to follow `bubble` in a style array to win over it. The
 * numbers in `badge` depend on each other: a height of 20 less two borders of 1.5 leaves 17, the
 * line height.
 */
import { StyleSheet } from 'react-native';
import { statusBarHeight } from '../platform/device';
import { palette, themeConstants } from '../theme';

/** The assistant's colours. */
export const colors = {
  ground: '#fffcf5',
  own: '#fff0cd',
  line: '#f1e7d3',
  main: '#fac457',
  mainText: '#654513',
  plain: '#b47b16',
  small: '#8f6112',
  alert: '#e74040',
};

/**
 * Read once, when the module loads, so a theme value that changes later doesn't reach the styles
 * below.
 */
const { MINITEXT_FONT, SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, TEXT_FONT, WHITE_COLOR } = themeConstants;
/**
 * Spread first in `card`, `bubble` and `input`, so that the keys after it can override it.
 */
const box = { borderWidth: 1, borderColor: colors.line, borderRadius: 10, backgroundColor: WHITE_COLOR };

/** The common styles of the panel, its overlays and the conversations. */
export const assistantStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.ground },
  overlay: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    paddingTop: statusBarHeight,
    backgroundColor: colors.ground,
  },
  row: { flexDirection: 'row', alignItems: 'center' },
  fill: { flex: 1 },
  card: { ...box, padding: 14 },
  title: { fontSize: 18, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  heading: { fontSize: SUBTITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: TEXT_FONT, lineHeight: 23, color: TEXT_COLOR },
  small: { fontSize: SMALLTITLE_FONT, lineHeight: 19, color: palette.caption },
  notice: { fontSize: MINITEXT_FONT, lineHeight: 17, textAlign: 'center', color: palette.caption },
  bubble: {
    ...box,
    maxWidth: '94%',
    alignSelf: 'flex-start',
    paddingHorizontal: 12,
    paddingVertical: 10,
    gap: 8,
  },
  /** The number of unread items, white on red. */
  badge: {
    flexShrink: 0,
    minWidth: 20,
    height: 20,
    paddingHorizontal: 5,
    borderWidth: 1.5,
    borderColor: WHITE_COLOR,
    borderRadius: 10,
    overflow: 'hidden',
    pointerEvents: 'none',
    fontSize: 11,
    lineHeight: 17,
    fontWeight: 'bold',
    textAlign: 'center',
    color: WHITE_COLOR,
    backgroundColor: colors.alert,
  },
  own: { alignSelf: 'flex-end', borderColor: colors.own, backgroundColor: colors.own },
  input: {
    ...box,
    paddingHorizontal: 12,
    paddingVertical: 10,
    fontSize: TEXT_FONT,
    lineHeight: 22,
    textAlignVertical: 'top',
    color: TEXT_COLOR,
    outlineWidth: 0,
  },
});
