/*
 * Keeps each member's list of coupons and serves it, with what each coupon means for the product
 * being bought. Dates decide whether a coupon has expired or been used; the state in the sample
 * content merely sets those dates when `couponOf` makes a coupon. `couponsOf` supplies the list,
 * and gifts and redeemed codes go to the front of it. Amounts are in yuan while prices are in fen.
 */
import { dayText } from '../../src/shell/commonUtils/dayText';
import type { CouponRecord } from '../../src/store/records/payment';
import { content } from '../content';
import { Refusal, type Routes, withBody } from '../route';
import { getOrMake, type Member, type World } from '../world';
import { couponForm } from './forms';
import { priceOf } from './prices';

interface CouponContent {
  code: string;
  title: string;
  amount: number;
  unit: string;
  for: string;
  state: 'available' | 'expired' | 'used' | 'redeemable';
  in_days: number;
}

export interface Coupon {
  id: number;
  code: string;
  title: string;
  /** In yuan. */
  amount: number;
  unit: string;
  /** A product, "vip" for any membership, or "all". */
  for: string;
  expires: Date;
  usedAt?: Date;
}

const sample = content.service.coupons as CouponContent[];

/** Returns a coupon that is valid until the end of its last day. `in_days` counts from the given date. */
function couponOf(world: World, { state, in_days, ...coupon }: CouponContent, from: Date): Coupon {
  // `Date` carries days past the end of a month over, so January 31 with a count of 1 gives
  // February 1.
  const day = (count: number) =>
    new Date(from.getFullYear(), from.getMonth(), from.getDate() + count, 23, 59, 59);
  // A used coupon takes `in_days` as the day of its use and expires a day after `from`; for other
  // states `in_days` sets the expiry.
  return {
    ...coupon,
    id: world.newId(),
    expires: day(state === 'used' ? 1 : in_days),
    usedAt: state === 'used' ? day(in_days) : undefined,
  };
}

const start = (world: World) => world.hoursAgo(0);

/** The first sample member has a coupon in each state. Others have only the welcome gift. */
function sampleCoupons(world: World) {
  // Redeemable coupons stay out, since a member gets them with their code.
  const first = sample.filter(({ state }) => state !== 'redeemable');
  return new Map([
    [world.member('lin-zhixia'), first.map((coupon) => couponOf(world, coupon, start(world)))],
  ]);
}

/**
 * The welcome gift is the first coupon of the content, so the order there matters. Its days run
 * from the later of the service's start and the member's joining.
 */
export const couponsOf = (world: World, member: Member): Coupon[] =>
  getOrMake(world.table(sampleCoupons), member, () =>
    sample
      .slice(0, 1)
      .map((coupon) =>
        couponOf(world, coupon, new Date(Math.max(world.startedAt, member.joinedAt.getTime()))),
      ),
  );

/** Gives a coupon of `amount` yuan, valid for any product. */
export function giveCoupon(world: World, member: Member, amount: number) {
  const reward = {
    code: '',
    title: '任务奖励',
    unit: '元',
    for: 'all',
    state: 'available',
    in_days: 60,
  } as const;
  couponsOf(world, member).unshift(couponOf(world, { ...reward, amount }, world.now()));
}

/** Whether a coupon is valid for this purchase. It can't exceed the price, which is in fen. */
const suits = ({ amount, for: meant }: Coupon, product: string, price: number) =>
  amount * 100 <= price &&
  (meant === 'all' || meant === product || (meant === 'vip' && product.startsWith('vip_')));

/**
 * A coupon of 30 yuan fails at a price of 2999 fen, as 30 * 100 is more; at 3000 fen it covers the
 * whole price and suits.
 */
export const isUsable = (world: World, coupon: Coupon, product: string, price: number) =>
  !coupon.usedAt && coupon.expires > world.now() && suits(coupon, product, price);

/**
 * `outprice` is also true when the coupon is meant for another product. A used coupon isn't
 * reported as expired, whatever its date.
 */
const record = (world: World, coupon: Coupon, product: string, price: number): CouponRecord => ({
  id: coupon.id,
  amount: coupon.amount,
  unit: coupon.unit,
  title: coupon.title,
  expired: !coupon.usedAt && coupon.expires <= world.now(),
  expire_at_date: dayText(coupon.expires),
  used: Boolean(coupon.usedAt),
  used_at_date: coupon.usedAt && dayText(coupon.usedAt),
  outprice: !suits(coupon, product, price),
});

export const couponRoutes: Routes = {
  'GET /micro/coupons': ({ world, member, query }) => {
    const me = member();
    const product = String(query.product_name);
    const price = priceOf(world, me, product, query.quantity);
    return { data: couponsOf(world, me).map((coupon) => record(world, coupon, product, price)) };
  },
  'POST /micro/coupons/redeem': withBody(couponForm, ({ world, member, body }) => {
    const me = member();
    const held = couponsOf(world, me);
    const code = body.code.trim().toUpperCase();
    // The typed code has been raised to upper case, so codes in the content must be upper case to
    // be found: "kaimen5" finds KAIMEN5.
    const found = sample.find((one) => one.code === code);
    const coupon = found && couponOf(world, found, start(world));
    if (!coupon || coupon.expires <= world.now())
      throw new Refusal(422, { error: '兑换码不正确或者已经过期' });
    // Redeeming puts the coupon into this list, so a second try with the same code ends here.
    if (held.some((coupon) => coupon.code === code))
      throw new Refusal(422, { error: '这张优惠券已经领过了' });
    held.unshift(coupon);
    const product = body.product_name;
    return { data: record(world, coupon, product, priceOf(world, me, product, 1)) };
  }),
};
