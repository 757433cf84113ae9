import type { CouponRecord, PriceQuoteRecord } from '../store/records/payment';

/** Converts fen to yuan as text: 1990 to "19.9", 500 to "5". */
export const yuan = (fen: number) => String(fen / 100);

/** Whether a coupon is neither expired nor used, and valid for this purchase. */
export const isUsable = ({ expired, used, outprice }: CouponRecord) => !(expired || used || outprice);

/** Returns the amount to pay in fen. The quote is the price of one unit, and the coupon's amount is in yuan. */
export const amountDue = (
  { total_cost }: Pick<PriceQuoteRecord, 'total_cost'>,
  count: number,
  coupon?: Pick<CouponRecord, 'amount'> | null,
) => total_cost * count - Math.round((coupon?.amount ?? 0) * 100);
