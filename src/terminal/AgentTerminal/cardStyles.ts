/*
 * Gives the cards one frame and one set of text sizes, with the text colours taken from look.
 * names takes the width left over in a head row, so its neighbours keep their own size.
 */
import { StyleSheet } from 'react-native';
import { look } from './look';

const { ACCENT, INK, SOFT } = look;

/** The common styles of the cards of people and of other results. */
export const cardStyles = StyleSheet.create({
  card: {
    width: '100%',
    padding: 15,
    gap: 12,
    borderWidth: 1,
    borderColor: '#F0E8DD',
    borderRadius: 10,
    backgroundColor: '#ffffff',
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  names: { flex: 1 },
  title: { fontSize: 17, lineHeight: 24, fontWeight: 'bold', color: INK },
  soft: { fontSize: 14, lineHeight: 20, color: SOFT },
  text: { fontSize: 15, lineHeight: 22, color: INK },
  link: { fontSize: 14, lineHeight: 20, color: ACCENT },
});
