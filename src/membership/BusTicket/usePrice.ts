import { store, useAppSelector, useSend } from '../../shell/store';
import { fetchCouponList, fetchProductPrice, removeCoupon } from '../../store/actions/profileActions';
import type { PriceQuoteRecord } from '../../store/records/payment';
import { bodyOf, rowsOf } from '../../store/request';
import { useAnswer } from '../../ui/useAnswer';
import { isUsable } from '../money';

/** Ignores a quote that lacks its amounts. */
const priced = (quote?: PriceQuoteRecord) =>
  Number.isFinite(quote?.cost) && Number.isFinite(quote?.total_cost) ? quote : undefined;

/** Returns the price of a product, and the coupon that the member has chosen for it. */
export function usePrice(product: string, quantity?: number) {
  const send = useSend();
  const ask = () => fetchProductPrice({ product, quantity });
  const { answer, keep, view } = useAnswer(ask);
  const quote = priced(answer?.data);
  const coupon = useAppSelector(({ Profile }) => Profile.selectedCoupon);

  /** Loads the price again, and forgets a coupon that is used up. */
  async function refresh(): Promise<void> {
    const chosen = store.getState().Profile.selectedCoupon;
    const [price, coupons] = await Promise.all([
      send(ask()),
      chosen && send(fetchCouponList({ product_name: product, quantity })),
    ]);
    const body = bodyOf(price);
    if (priced(body?.data)) keep(body);
    const mine = coupons && bodyOf(coupons);
    if (mine && !rowsOf(mine).some((one) => one.id === chosen?.id && isUsable(one))) send(removeCoupon());
  }

  return { quote, coupon, view, refresh };
}
