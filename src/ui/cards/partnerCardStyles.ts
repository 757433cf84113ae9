import { StyleSheet } from 'react-native';
import { palette, themeConstants } from '../../theme';

const { WHITE_COLOR, BLACK_BACK_COLOR, YELLOW_BACK_COLOR } = themeConstants;

/** The styles of a partner card. The preview of a paid promotion uses them too. */
export const partnerCardStyles = StyleSheet.create({
  itemContainer: { width: '100%', backgroundColor: WHITE_COLOR },
  card: {
    padding: 10,
    paddingVertical: 15,
    borderRadius: 10,
    backgroundColor: BLACK_BACK_COLOR,
  },
  /** The promotion label, which extends beyond the right edge. */
  cardIcon: { position: 'absolute', top: 2, right: -6, zIndex: 1, width: 65, height: 30 },
  cardYellowColor: { color: YELLOW_BACK_COLOR },
  cardTagText: { backgroundColor: '#4b4646', color: '#ccaa70' },
  cardComponyJobText: { flexShrink: 1 },
  avatar: { width: 45, height: 45, borderRadius: 22.5, backgroundColor: palette.skeleton },
  memberIcon: { width: 15, height: 15 },
  nameIcon: { width: 16, height: 11 },
  tagsContainer: { marginTop: 6 },
  userInfoContainer: { flex: 1, marginTop: 6, marginLeft: 15 },
});
