/*
 * Draws one purchase as a row, with title and date on the left and cost and balance on the right.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PurchaseRecord } from '../store/records/payment';
import { palette, themeConstants } from '../theme';
import { memoRow } from '../ui/memoRow';
import { yuan } from './money';

/** One purchase with its date and price. */
export const PurchaseRecordRow = memoRow(function PurchaseRecordRow(props: { itemData: PurchaseRecord }) {
  // The cost is in fen and goes through yuan, so 1990 appears as ￥19.9; the balance is shown as it
  // comes. A cost or balance that is zero, empty or absent leaves out its line. The explicit null
  // matters, because React Native can't render a bare 0 outside a Text.
  const { title, updated_at, cost, balance } = props.itemData;
  return (
    <View style={styles.row}>
      <View style={styles.left}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.small}>{updated_at}</Text>
      </View>
      <View style={styles.right}>
        {cost ? <Text style={styles.title}>￥{yuan(cost)}</Text> : null}
        {balance ? <Text style={styles.small}>{balance}</Text> : null}
      </View>
    </View>
  );
});

const { DIVISION_BACK_COLOR, TEXT_COLOR } = themeConstants;
/**
 * The right column doesn't shrink but ends at 45% of the row, so a long title wraps on the left
 * before it can squeeze the price.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    marginHorizontal: 15,
    paddingVertical: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 15,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  left: { flexShrink: 1 },
  right: { flexShrink: 0, maxWidth: '45%', alignItems: 'flex-end' },
  title: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  small: { marginTop: 2, fontSize: 12, lineHeight: 16, color: palette.caption },
});
