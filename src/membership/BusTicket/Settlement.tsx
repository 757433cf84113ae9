/*
 * Renders the bar with the amount to pay and its button, and a sheet that lists what the amount
 * consists of. One element, `bar`, is built in each render and placed twice, on the page and at
 * the end of the sheet, so both show the same amount and button. The only state kept here is
 * whether the sheet is open. Quote, count, coupon and stage come from the caller, and a press of
 * the button ends in `onPay`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import down from '../../image/cell_acc_down.png';
import up from '../../image/cell_acc_up.png';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import type { CouponRecord, PriceQuoteRecord } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { Layer } from '../../ui/layers/Layer';
import { Picture } from '../../ui/Picture';
import { RoundButton } from '../../ui/RoundButton';
import { Touch } from '../../ui/Touch';
import { amountDue, yuan } from '../money';
import { isBusy, isPaid, type Stage } from './order';

interface SettlementProps {
  quote: PriceQuoteRecord;
  /**
   * Multiplies the saving, goes into `amountDue` and gets a row of its own above 1. At a checkout
   * with a fixed quantity there is no stepper, so it stays 1.
   */
  count: number;
  coupon?: CouponRecord | null;
  /**
   * In `undelivered` the order is paid but no task is running, so the button can be pressed under
   * its title for continuing, and that repeats only the delivery.
   */
  stage: Stage;
  onPay: () => void;
}

/** The amount to pay with the button for it, and a list of what it consists of. */
export function Settlement({ quote, count, coupon, stage, onPay }: SettlementProps) {
  // The toggle needs both a saving and at least one line item, so without these the sheet can't be
  // opened.
  const [open, setOpen] = useState(false);
  const { total_saving: saving = 0, lineitems = [] } = quote;
  // A copy, because the rows pushed below would otherwise be added to the quote's own array, and
  // once more on every render. Titles become React keys in the sheet, so no two rows should share
  // one.
  const rows = [...lineitems];
  // Without these rows, the list wouldn't add up to the amount.
  if (count > 1) rows.push({ title: '购买数量', desc: `× ${count}` });
  // Printed as it is, without the `yuan` that the bar uses for its amounts: a coupon amount of 5
  // gives `-￥5`.
  if (coupon) rows.push({ title: coupon.title, desc: `-￥${coupon.amount}` });

  // `total_saving` counts for one piece: with a saving of 200 and a count of 3, `yuan` gets 600.
  // Inside the sheet the same toggle closes it, because `open` is true there.
  const bar = (
    <View style={styles.bar}>
      <View style={styles.sum}>
        <Text style={styles.sign}>
          ￥<Text style={styles.amount}>{yuan(amountDue(quote, count, coupon))}</Text>
        </Text>
        {saving ? (
          <View style={styles.row}>
            <Text style={styles.saved}>已优惠{yuan(saving * count)}元</Text>
            {lineitems.length > 0 ? (
              <Touch expanded={open} hitSlop={14} style={styles.row} onPress={() => setOpen(!open)}>
                <Text style={styles.detail}>明细</Text>
                <Picture source={open ? down : up} style={styles.arrow} />
              </Touch>
            ) : null}
          </View>
        ) : null}
      </View>
      <RoundButton
        title={isPaid(stage) ? '已付款，继续提交' : '立即支付'}
        loading={isBusy(stage)}
        disable={stage === 'delivered'}
        buttonStyle={styles.pay}
        titleStyle={styles.payTitle}
        onPress={() => {
          // The button is also inside the sheet, which would otherwise stay open over the checkout
          // during the payment.
          setOpen(false);
          onPay();
        }}
      />
    </View>
  );
  // One `Touch` wraps the heading and the rows, so a tap anywhere on the list closes the sheet.
  // The bar is outside it and keeps its own presses.
  return (
    <>
      {bar}
      <Layer visible={open} kind="sheet" label="结算明细" onRequestClose={() => setOpen(false)}>
        <View style={styles.sheet}>
          <Touch label="关闭明细" onPress={() => setOpen(false)}>
            <Text role="heading" aria-level={2} style={styles.title}>
              结算明细
            </Text>
            {rows.map(({ title, desc }) => (
              <View key={title} style={styles.item}>
                <Text style={styles.itemTitle}>{title}</Text>
                <Text style={styles.itemText}>{desc}</Text>
              </View>
            ))}
          </Touch>
          {bar}
        </View>
      </Layer>
    </>
  );
}

const { DIVISION_BACK_COLOR, LINE_BORDER_COLOR, MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * `sum` may shrink and `pay` may not, so a long amount gives way to the button instead of pushing
 * it out of the bar.
 */
const styles = StyleSheet.create({
  bar: {
    minHeight: 60,
    paddingTop: 8,
    paddingBottom: 8 + bottomSafeHeight,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 15,
    borderTopWidth: 1,
    borderTopColor: LINE_BORDER_COLOR,
    backgroundColor: WHITE_COLOR,
  },
  sum: { flexShrink: 1 },
  sign: { fontSize: 15, fontWeight: 'bold', color: TEXT_COLOR },
  amount: { fontSize: 22, lineHeight: 28 },
  row: { flexDirection: 'row', alignItems: 'center' },
  saved: { marginRight: 8, fontSize: 12, lineHeight: 16, color: palette.inkSoft },
  detail: { fontSize: 12, lineHeight: 16, color: MAIN_COLOR },
  arrow: { width: 12, height: 12, marginLeft: 2 },
  pay: { flexShrink: 0, width: 140, height: 44, borderRadius: 5, backgroundColor: MAIN_COLOR },
  payTitle: { fontWeight: 'bold' },
  sheet: {
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    overflow: 'hidden',
    backgroundColor: WHITE_COLOR,
  },
  title: {
    marginTop: 20,
    marginBottom: 10,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: 'bold',
    color: TEXT_COLOR,
    textAlign: 'center',
  },
  item: {
    minHeight: 40,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 15,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  itemTitle: { flexShrink: 1, fontSize: 15, lineHeight: 22, color: palette.inkSoft },
  itemText: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
});
