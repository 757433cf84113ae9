/*
 * Puts the checkout together. `usePrice` supplies the quote and the coupon, `useOrder` the stage
 * of the order and the function that pays, and the component itself holds the chosen count and
 * channel. Each render combines these into one choice, an amount with a request body, so that an
 * order is made from what the page shows at that moment. The stage flows back and locks the
 * inputs.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import unchosen from '../../image/circle_check.png';
import chosen from '../../image/circle_check_selected.png';
import type { ScreenProps } from '../../shell/navigation';
import { useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { removeCoupon } from '../../store/actions/profileActions';
import type { PaymentChannel, PriceQuoteRecord } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { SelectorCell } from '../../ui/forms/SelectorCell';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { StaticCell } from '../../ui/StaticCell';
import { amountDue } from '../money';
import { CHANNELS } from './channels';
import { isBusy, isPaid } from './order';
import { Settlement } from './Settlement';
import { Stepper } from './Stepper';
import { Ticket } from './Ticket';
import { useOrder } from './useOrder';
import { usePrice } from './usePrice';

/** The checkout for everything that can be bought. `BusTicketParams` explains how to open it. */
export default function BusTicket({ navigation, route }: ScreenProps<'BusTicket'>) {
  const { params } = route;
  const { product_name: product, zhima } = params;
  // A quantity of 0 counts as none, and the member then sets the count with the stepper. A fixed
  // quantity goes to `usePrice` and into the request body while `count` stays 1, so with a
  // quantity of 3 `amountDue` still gets 1.
  const fixed = params.quantity || undefined;
  const send = useSend();
  const { quote, coupon, view, refresh } = usePrice(product, fixed);
  const [count, setCount] = useState(1);
  // Has to start with the channel that is shown in every case: with `zhima` the other one is left
  // out of the list, so the member couldn't see it as selected.
  const [channel, setChannel] = useState<PaymentChannel>('alipay_wap');
  // Without a quote the choice is undefined, and an attempt to order ends as failed. The amount is
  // computed with the same arguments as in `Settlement`; if the two differed, the service would
  // get another total than the one on the screen.
  const { stage, pay } = useOrder(
    navigation,
    params,
    quote && {
      amount: amountDue(quote, count, coupon),
      refresh,
      body: { product, channel, quantity: fixed ?? count, coupon_id: coupon?.id },
    },
  );
  // Locks count, coupon and channel while a task runs and once the order is paid. An order that is
  // merely `open` doesn't lock them, because paying again can replace it by one with another
  // choice.
  const still = isBusy(stage) || isPaid(stage);

  // Forgets a coupon that was chosen for an earlier purchase.
  useOnce(() => void send(removeCoupon()));

  // While locked, the coupon row and the channels stay visible, but their `still ||` swallows the
  // tap.
  return (
    <LoadingErrorView {...view} loaded={!!quote}>
      {quote ? (
        <>
          <ScrollView style={styles.page} contentContainerStyle={styles.content}>
            <Ticket
              quote={quote}
              onLink={(uri) => {
                const { params: ztc, eventPage } = params;
                navigation.navigate('WebPage', { uri, ztc, eventPage });
              }}
            />
            {fixed ? null : (
              <StaticCell
                title="购买数量"
                hasBottomBorder
                staticCellStyle={styles.row}
                rightElement={<Stepper count={count} max={quote.max} disabled={still} onChange={setCount} />}
              />
            )}
            {zhima ? null : (
              <StaticCell
                title="可选优惠券"
                hasAccessory
                {...couponTail(quote, coupon?.amount)}
                staticCellStyle={styles.row}
                onPress={() =>
                  still || navigation.navigate('Coupon', { productName: product, quantity: fixed })
                }
              />
            )}
            <Text style={styles.heading}>支付方式</Text>
            <View role="radiogroup" aria-label="支付方式">
              {CHANNELS.map(([name, { title, icon }]) =>
                zhima && name === 'wx_wap' ? null : (
                  <SelectorCell
                    key={name}
                    title={title}
                    leftIcon={icon}
                    selected={channel === name}
                    selectedAccIcon={chosen}
                    accIcon={unchosen}
                    titleStyle={styles.channel}
                    selectorCellStyle={styles.row}
                    onPress={() => still || setChannel(name)}
                  />
                ),
              )}
            </View>
          </ScrollView>
          <Settlement quote={quote} count={count} coupon={coupon} stage={stage} onPay={pay} />
        </>
      ) : null}
    </LoadingErrorView>
  );
}

function couponTail({ coupon_number }: PriceQuoteRecord, amount?: number) {
  // Compared with undefined, not tested for truth, so that a chosen coupon with an amount of 0
  // still appears, as `-￥0`.
  if (amount !== undefined) return { tail: `-￥${amount}`, tailStyle: styles.chosen };
  // Reached only if no coupon is chosen: 3 available ones give `3张可用优惠券`.
  if (coupon_number > 0) return { tail: `${coupon_number}张可用优惠券`, tailStyle: styles.chosen };
  return { tail: '无可用优惠券', tailStyle: styles.none };
}

const { DISABLE_COLOR, DIVISION_BACK_COLOR, MAIN_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The notches of `Ticket` have the same colour as `page` and look cut out only as long as the two
 * match.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: DIVISION_BACK_COLOR },
  content: { paddingBottom: 20 },
  row: { height: 56, paddingHorizontal: 15, backgroundColor: WHITE_COLOR },
  chosen: { color: MAIN_COLOR },
  none: { color: DISABLE_COLOR },
  heading: {
    marginTop: 20,
    marginBottom: 8,
    marginHorizontal: 15,
    fontSize: 13,
    lineHeight: 18,
    color: palette.inkSoft,
  },
  channel: { fontSize: 15, lineHeight: 22 },
});
