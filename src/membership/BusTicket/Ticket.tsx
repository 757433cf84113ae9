/*
 * Draws the product card of the checkout: the name with the price per unit, an optional
 * description, and numbered instructions below a dashed tear line. All content comes from the
 * quote, and the component holds no state. A tap on an instruction's link is handed to the caller
 * through `onLink`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { pressKey } from '../../platform/pressKey';
import type { PriceQuoteRecord } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { yuan } from '../money';

interface TicketProps {
  quote: PriceQuoteRecord;
  /** Opens the page behind a link in the instructions. */
  onLink: (url: string) => void;
}

/** Describes the product that is being bought. */
export function Ticket({ quote, onLink }: TicketProps) {
  // A quote without instructions gets an empty list here, which leaves out the tear line as well
  // as the rows.
  const { subject, cost, unit, description, instructions = [] } = quote;
  // The link is nested in the instruction's text, so it wraps along with the sentence. Its
  // `onPress` and `pressKey` get the same call and have to change together.
  return (
    <View style={styles.ticket}>
      <View style={styles.title}>
        <Text style={styles.subject}>{subject}</Text>
        <Text style={styles.price}>
          ￥{yuan(cost)}
          <Text style={styles.unit}>/{unit}</Text>
        </Text>
      </View>
      {description ? <Text style={styles.text}>{description}</Text> : null}
      {instructions.length > 0 ? (
        <View style={styles.cut}>
          <View style={[styles.notch, styles.left]} />
          <View style={styles.dashes} />
          <View style={[styles.notch, styles.right]} />
        </View>
      ) : null}
      {instructions.map(({ description: text, link }, index) => (
        <View key={text} style={styles.instruction}>
          <Text style={styles.text}>{index + 1}. </Text>
          <Text style={[styles.text, styles.words]}>
            {text}
            {link ? (
              <Text
                role="link"
                style={styles.link}
                onPress={() => onLink(link.url)}
                {...pressKey(() => onLink(link.url))}
              >
                {link.title}
              </Text>
            ) : null}
          </Text>
        </View>
      ))}
    </View>
  );
}

const { DIVISION_BACK_COLOR, LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The margin of -18 on `cut` cancels the card's padding of 18, so its ends lie on the card's
 * edges. An offset of -8 then puts half of each 16 wide notch outside, where `overflow` clips it,
 * and the other half looks punched out in the page's colour. A new padding needs the same change
 * in `cut` and `dashes`.
 */
const styles = StyleSheet.create({
  ticket: {
    margin: 15,
    marginTop: 12,
    padding: 18,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: WHITE_COLOR,
  },
  title: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 15 },
  subject: { flexShrink: 1, fontSize: 18, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  price: { flexShrink: 0, fontSize: 18, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  unit: { fontSize: 13, fontWeight: 'normal', color: palette.inkSoft },
  text: { fontSize: 13, lineHeight: 20, color: palette.inkSoft },
  cut: { height: 16, marginVertical: 8, marginHorizontal: -18, justifyContent: 'center' },
  dashes: { marginHorizontal: 18, borderTopWidth: 1, borderStyle: 'dashed', borderColor: LINE_BORDER_COLOR },
  notch: {
    position: 'absolute',
    width: 16,
    height: 16,
    borderRadius: 8,
    backgroundColor: DIVISION_BACK_COLOR,
  },
  left: { left: -8 },
  right: { right: -8 },
  instruction: { flexDirection: 'row', marginTop: 4 },
  words: { flex: 1 },
  link: { color: MAIN_COLOR },
});
