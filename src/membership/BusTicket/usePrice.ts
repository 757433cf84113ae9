import { DropDownHolder } from '../../shell/DropDownHolder';
import { store, useAppSelector, useSend } from '../../shell/store';
import { fetchCouponList, fetchProductPrice, removeCoupon } from '../../store/actions/profileActions';
import type { PriceQuoteRecord } from '../../store/records/payment';
import { bodyOf, rowsOf } from '../../store/request';
import { useAnswer } from '../../ui/useAnswer';
import { isUsable } from '../money';
import { tellFailure } from './tellFailure';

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

  /**
   * Returns whether the shown amount is still right: the price may have changed, and the coupon may be used up.
   * If it isn't, the page shows the new amount, and the member decides again.
   */
  async function stillHolds(): Promise<boolean> {
    const chosen = store.getState().Profile.selectedCoupon;
    const [price, coupons] = await Promise.all([
      send(ask()),
      chosen && send(fetchCouponList({ product_name: product, quantity })),
    ]);
    const body = bodyOf(price);
    const now = priced(body?.data);
    const mine = coupons && bodyOf(coupons);
    if (!body || !now || (chosen && !mine)) {
      tellFailure(price.error ?? coupons?.error);
      return false;
    }
    const without = !!mine && !rowsOf(mine).some((one) => one.id === chosen?.id && isUsable(one));
    const changed = now.total_cost !== quote?.total_cost;
    keep(body);
    if (without) send(removeCoupon());
    if (without) DropDownHolder.showInfo('', '这张优惠券已经不能用了，请看一下新的金额');
    else if (changed) DropDownHolder.showInfo('', '价格有变化，请看一下新的金额');
    return !without && !changed;
  }

  return { quote, coupon, view, stillHolds };
}
