/*
 * Draws the durations of a membership as a row of radio cards, one for each plan that has a
 * product on offer. `offersOf` pairs the page's plans with the loaded products, so the cards
 * follow the order of the plans, and a plan without a product leaves no gap. Nothing is remembered
 * here: the choice comes in as `selected`, and a press hands the product's name to `onSelect`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { MembershipPage } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';
import { type Centre, night } from './centre';
import { offersOf } from './membershipPage';

interface PlansProps extends Pick<Centre, 'products' | 'selected' | 'onSelect'> {
  page: MembershipPage;
}

/** The durations of a membership to choose from. */
export const Plans = ({ page, products, selected, onSelect }: PlansProps) => (
  <View role="radiogroup" style={styles.row}>
    {offersOf(page, products).map(({ plan, product: { product, price, unselectable } }) => {
      // The page's texts for this product replace the plan's as a pair. If they have a `tip` but
      // no `hint`, the card shows no hint, even if the plan has one.
      const { hint, tip } = page.product_copy?.[product] ?? plan;
      // Without a selection the right side is undefined, so no named product is checked. An
      // unselectable product can still be chosen here; it only gets an extra label.
      const chosen = product === selected?.product;
      return (
        <Touch
          key={plan.term}
          role="radio"
          checked={chosen}
          dim={0.7}
          style={[styles.plan, chosen && styles.chosen]}
          onPress={() => onSelect(product)}
        >
          {tip ? (
            <View style={styles.tip}>
              <Text numberOfLines={1} maxFontSizeMultiplier={1.1} style={styles.tipText}>
                {tip}
              </Text>
            </View>
          ) : null}
          <Text style={styles.title}>{plan.title}</Text>
          <Text style={styles.sign}>
            {page.price_prefix}
            <Text style={styles.price}>{price}</Text>
          </Text>
          {hint ? <Text style={styles.hint}>{hint}</Text> : null}
          {unselectable ? <Text style={styles.subscribed}>{page.subscribed_label}</Text> : null}
        </Touch>
      );
    })}
  </View>
);

const { BLACK_BACK_COLOR, YELLOW_BACK_COLOR } = themeConstants;
/**
 * `chosen` changes colours only. The border is 1.5 wide in both states, so choosing a card does
 * not shift the row. The tip is 20 high and begins 11 above the card, so it lies across the upper
 * edge and takes no room from the texts.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10, marginTop: 22 },
  plan: {
    flex: 1,
    minHeight: 120,
    paddingVertical: 18,
    paddingHorizontal: 4,
    alignItems: 'center',
    borderWidth: 1.5,
    borderColor: BLACK_BACK_COLOR,
    borderRadius: 10,
    backgroundColor: BLACK_BACK_COLOR,
  },
  chosen: { borderColor: YELLOW_BACK_COLOR, backgroundColor: night.chosen },
  tip: {
    position: 'absolute',
    top: -11,
    height: 20,
    paddingHorizontal: 8,
    borderRadius: 10,
    backgroundColor: YELLOW_BACK_COLOR,
  },
  tipText: { fontSize: 11, lineHeight: 20, fontWeight: 'bold', color: palette.onGold },
  title: { fontSize: 14, lineHeight: 20, color: night.title },
  sign: { marginTop: 4, fontSize: 14, fontWeight: 'bold', color: night.accent },
  price: { fontSize: 26, lineHeight: 36 },
  hint: { marginTop: 4, fontSize: 12, lineHeight: 16, color: night.plain, textAlign: 'center' },
  subscribed: { marginTop: 4, fontSize: 12, lineHeight: 16, color: night.accent },
});
