import type { CouponRecord, PriceQuoteRecord } from '../store/records/payment';

/** An amount in fen as it is read: 1990 as "19.9", 500 as "5". */
export const yuan = (fen: number) => String(fen / 100);

/** Neither over nor used, and good for this purchase. */
export const isUsable = ({ expired, used, outprice }: CouponRecord) => !(expired || used || outprice);

/** What is to be paid, in fen. The quote is for one step of the quantity, a coupon is in yuan. */
export const amountDue = (
  { total_cost }: Pick<PriceQuoteRecord, 'total_cost'>,
  count: number,
  coupon?: Pick<CouponRecord, 'amount'> | null,
) => total_cost * count - Math.round((coupon?.amount ?? 0) * 100);
