import type { PriceQuoteRecord } from '../../src/store/records/payment';
import { content } from '../content';
import type { Member, World } from '../world';
import { type Offer, offer } from './offers';

// Amounts are in fen.

export interface Purchase {
  id: number;
  by: Member;
  product: string;
  title: string;
  cost: number;
  at: Date;
  balance: string;
}

function samplePurchases(world: World): Purchase[] {
  const samples = content.service.purchases as {
    by: string;
    product: string;
    title: string;
    paid: number;
    days_ago: number;
    balance: string;
  }[];
  return samples.map(({ by, paid, days_ago, ...purchase }, index) => ({
    ...purchase,
    id: 93001 + index,
    by: world.member(by),
    cost: paid * 100,
    at: world.hoursAgo(days_ago * 24),
  }));
}

/** What members have bought, the newest first. */
export const purchases = (world: World) => world.table(samplePurchases);

export const hasBought = (world: World, member: Member, product: string) =>
  purchases(world).some((one) => one.by === member && one.product === product);

const fen = (yuan: number) => Math.round(yuan * 100);
const shown = (amount: number) => `￥${amount / 100}`;

type Bill = Required<Pick<PriceQuoteRecord, 'cost' | 'total_cost' | 'total_saving' | 'lineitems'>>;

/**
 * Returns the price of several units without a coupon. The app multiplies the price of one, so there is no
 * discount for quantity here.
 */
export function bill(world: World, member: Member, product: string, wanted: Offer, quantity: number): Bill {
  const cost = fen(wanted.price);
  const firstDay = product === 'through_train_day' && member.vip && !hasBought(world, member, product);
  const usual = firstDay ? { title: wanted.title, price: wanted.price } : wanted.singly;
  if (!usual) return { cost, total_cost: cost * quantity, total_saving: 0, lineitems: [] };

  const before = fen(usual.price) * quantity;
  const total = (firstDay ? Math.round(cost / 2) : cost) * quantity;
  const times = quantity > 1 ? ` × ${quantity}` : '';
  return {
    cost,
    total_cost: total,
    total_saving: before - total,
    lineitems: [
      { title: `${usual.title}${times}`, desc: shown(before) },
      { title: firstDay ? '会员首次五折' : `${wanted.title}优惠`, desc: `-${shown(before - total)}` },
    ],
  };
}

/** Returns the price for this member in fen, or 0 if there is no such product. */
export function priceOf(world: World, member: Member, product: string, quantity: unknown): number {
  const wanted = offer(world, product);
  return wanted ? bill(world, member, product, wanted, Number(quantity) || 1).total_cost : 0;
}
