/*
 * Lists the coupons for one product, redeems a code for a further one, and lets the member pick
 * one. The list loads through usePagedList, and a redeemed coupon is put at its top without
 * loading again. Whether a code is being redeemed is read from the store, which locks the field
 * and swaps the button for a spinner. A tap on a card sends the coupon to the store and leaves the
 * page, so nothing is returned through the route.
 */
import { useRef, useState } from 'react';
import { ActivityIndicator, type FlatList, StyleSheet, Text, TextInput, View } from 'react-native';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { fetchCouponList, redeemCoupon, selectCoupon } from '../store/actions/profileActions';
import { failureOf } from '../store/failure';
import type { CouponRecord } from '../store/records/payment';
import { bodyOf } from '../store/request';
import { themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { memoRow } from '../ui/memoRow';
import { TextButton } from '../ui/TextButton';
import { Touch } from '../ui/Touch';
import { isUsable } from './money';

/** The member's coupons. A tap chooses one for the checkout below this page. */
export default function Coupon({ navigation, route }: ScreenProps<'Coupon'>) {
  // A quantity of 0 is sent as undefined by the request below, the same as a missing one.
  const { productName, quantity } = route.params;
  const send = useSend();
  // Needed only to scroll the list after a code was sent.
  const list = useRef<FlatList<CouponRecord>>(null);
  const { listProps, update } = usePagedList(() =>
    fetchCouponList({ product_name: productName, quantity: quantity || undefined }),
  );
  const redeeming = useAppSelector(({ Profile }) => Profile.redeemLoading);
  const [code, setCode] = useState('');

  // Sends the code and shows the result in the list. The field is cleared after a success or a
  // refusal; after other failures the code stays.
  async function redeem() {
    // The spinner hides the button, but the keyboard's done key calls this too, so a second
    // request has to be stopped here.
    if (!code || redeeming) return;
    const result = await send(redeemCoupon({ code, product_name: productName }));
    // The presence of a coupon in the answer is what counts as success; without one, neither the
    // message nor the new row appears.
    const coupon = bodyOf(result)?.data;
    if (coupon) {
      DropDownHolder.showSuccess('', '兑换成功');
      update((coupons) => [coupon, ...coupons]);
    }
    // The new coupon is the first row, so a list that was scrolled down has to jump up to show it.
    // The jump happens after a failure as well.
    list.current?.scrollToOffset({ offset: 0, animated: false });
    // Keeps a code that didn't reach the service, so that it can be sent again.
    if (coupon || failureOf(result.error) === 'refused') setCode('');
  }

  // The store carries the choice: usePrice reads the selected coupon from there, so the page below
  // needs no callback.
  function choose(coupon: CouponRecord) {
    send(selectCoupon(coupon));
    navigation.goBack();
  }

  return (
    <View style={commonStyles.container}>
      <View style={styles.bar}>
        <TextInput
          aria-label="兑换码"
          value={code}
          placeholder="输入兑换码"
          placeholderTextColor={themeConstants.ASSIST_COLOR}
          editable={!redeeming}
          autoCapitalize="characters"
          autoCorrect={false}
          returnKeyType="done"
          onChangeText={setCode}
          onSubmitEditing={redeem}
          style={styles.input}
        />
        {redeeming ? (
          <ActivityIndicator size="small" color={themeConstants.MAIN_COLOR} style={styles.button} />
        ) : (
          <TextButton title="兑换" titleStyle={styles.redeem} buttonStyle={styles.button} onPress={redeem} />
        )}
      </View>
      <RefreshList
        {...listProps}
        flatRef={list}
        contentContainerStyle={styles.content}
        renderItem={({ item }) => <CouponCard coupon={item} onPress={() => choose(item)} />}
      />
    </View>
  );
}

/** Returns the line about a coupon's dates, or nothing if it never expires. */
export function dateLine({ expired, expire_at_date, used, used_at_date }: CouponRecord) {
  // Being expired wins over being used, so a coupon that is both reads as expired. With the date
  // "2026-03-01" the line is "2026-03-01已过期", and without a date just "已过期".
  if (expired) return `${expire_at_date ?? ''}已过期`;
  if (used) return `${used_at_date ?? ''}已使用`;
  // A missing date comes back as it is, and the card then leaves out the whole line.
  return expire_at_date && `有限期至: ${expire_at_date}`;
}

/**
 * One coupon as a card. isUsable alone decides whether it can be tapped and which colours it gets;
 * usePrice applies the same check before it keeps a chosen coupon.
 */
const CouponCard = memoRow(function CouponCard(props: { coupon: CouponRecord; onPress: () => void }) {
  const { coupon, onPress } = props;
  const off = !isUsable(coupon);
  const text = off ? styles.offText : styles.text;
  const date = dateLine(coupon);
  return (
    <Touch disabled={off} dim={0.7} style={[styles.card, off && styles.off]} onPress={onPress}>
      <Text style={[styles.unit, text]} numberOfLines={1} maxFontSizeMultiplier={1.3}>
        <Text style={styles.amount}>{coupon.amount}</Text> {coupon.unit}
      </Text>
      <View style={[styles.line, off && styles.offLine]} />
      <View style={styles.words}>
        <Text style={[styles.title, text]}>{coupon.title}</Text>
        {date ? <Text style={[styles.date, text]}>{date}</Text> : null}
      </View>
    </Touch>
  );
});

const { BLACK_BACK_COLOR, DISABLE_COLOR, MAIN_COLOR, SELECTABLE_BACK_COLOR, TEXT_COLOR, WHITE_COLOR } =
  themeConstants;
/**
 * The amount has a fixed width, so the dashed lines stand at the same place on all cards. The card
 * has only a minimum height and grows with a long title.
 */
const styles = StyleSheet.create({
  bar: { width: '100%', flexDirection: 'row', alignItems: 'center', paddingTop: 10, paddingLeft: 15 },
  input: {
    flex: 1,
    height: 40,
    paddingHorizontal: 12,
    borderRadius: 5,
    fontSize: 15,
    color: TEXT_COLOR,
    backgroundColor: SELECTABLE_BACK_COLOR,
    outlineWidth: 0,
  },
  button: { width: 60, height: 44, alignItems: 'center', justifyContent: 'center' },
  redeem: { fontSize: 15, lineHeight: 22, color: MAIN_COLOR },
  content: { paddingTop: 15, paddingHorizontal: 15 },
  card: {
    minHeight: 84,
    marginBottom: 12,
    paddingVertical: 15,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 10,
    backgroundColor: MAIN_COLOR,
  },
  off: { backgroundColor: DISABLE_COLOR },
  text: { color: WHITE_COLOR },
  offText: { color: BLACK_BACK_COLOR },
  unit: { width: 111, fontSize: 14, textAlign: 'center' },
  amount: { fontSize: 36, lineHeight: 44, fontWeight: 'bold' },
  line: { height: 48, borderLeftWidth: 1, borderStyle: 'dashed', borderColor: 'rgba(255, 255, 255, 0.6)' },
  offLine: { borderColor: '#8c8c8f' },
  words: { flex: 1, marginHorizontal: 18 },
  title: { fontSize: 16, lineHeight: 22, fontWeight: 'bold' },
  date: { marginTop: 2, fontSize: 13, lineHeight: 18 },
});
