/*
 * Turns a product and a quantity into a price, then an order and, once that is paid, a delivery.
 * quote() and order() both price through bill(), so the app can show an amount and order() can
 * refuse it when it has changed since. Orders are kept per world under their number. settle()
 * marks one as paid, uses up its coupon, delivers and writes the purchase that history() lists.
 * whyClosed() guards that step, because places, coupons or products may go while an order waits.
 */
import { randomBytes } from 'node:crypto';
import { dayText } from '../../src/shell/commonUtils/dayText';
import type {
  OrderBody,
  OrderState,
  PaymentOrderRecord,
  PriceQuoteRecord,
  PurchaseRecord,
} from '../../src/store/records/payment';
import { content } from '../content';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { dayAndTime } from '../show';
import { vipEnd } from '../standing';
import type { Member, World } from '../world';
import { type Coupon, couponsOf, isUsable } from './coupons';
import { orderForm } from './forms';
import { type Offer, offer } from './offers';
import { bill, purchases } from './prices';

// Amounts are in fen.

interface Order {
  number: string;
  member: Member;
  product: string;
  offer: Offer;
  quantity: number;
  cost: number;
  coupon?: Coupon;
  paid: boolean;
}

const makeOrders = (_world: World) => new Map<string, Order>();
const orders = (world: World) => world.table(makeOrders);

export const orderByNumber = (world: World, number: string) => orNotFound(orders(world).get(number), '订单');

/**
 * A missing product becomes the text "undefined", which matches no offer.
 */
const offerOf = (world: World, product: unknown) => orNotFound(offer(world, String(product)), '商品');

const instructions = content.service.products.instructions as Record<Offer['family'], string[]>;

/**
 * An absent, zero or unreadable quantity counts as one. Coupons are counted against the total for
 * that quantity, not against the price of one unit.
 */
function quote({ world, member, query }: Call): { data: PriceQuoteRecord } {
  const me = member();
  const product = String(query.product);
  const wanted = offerOf(world, product);
  const price = bill(world, me, product, wanted, Number(query.quantity) || 1);
  return {
    data: {
      ...price,
      subject: wanted.title,
      unit: wanted.unit,
      description: wanted.hint,
      instructions: instructions[wanted.family].map((description) => ({ description })),
      max: wanted.max,
      coupon_number: couponsOf(world, me).filter((coupon) =>
        isUsable(world, coupon, product, price.total_cost),
      ).length,
    },
  };
}

function order({ world, member, body, url, once }: Call<OrderBody>): PaymentOrderRecord {
  const me = member();
  // The rest must be empty for the satisfies below to compile, so a field added to OrderBody can't
  // be overlooked here.
  const { product, quantity, coupon_id, total_cost, channel: _unused, ...forgotten } = body;
  forgotten satisfies Record<string, never>;
  const wanted = offerOf(world, product);
  const closed = wanted.closedTo?.(me);
  if (closed) throw new Refusal(422, { info: closed });
  if (!Number.isInteger(quantity) || quantity < 1 || quantity > wanted.max) {
    throw new Refusal(422, { error: '购买数量不正确' });
  }
  const { total_cost: total } = bill(world, me, product, wanted, quantity);
  const coupon = coupon_id ? couponsOf(world, me).find(({ id }) => id === coupon_id) : undefined;
  if (coupon_id && !(coupon && isUsable(world, coupon, product, total))) {
    throw new Refusal(422, { info: '这张优惠券已经不能用了，请看一下新的金额' });
  }
  // The coupon's amount is in yuan. Two months at 6800 fen with a coupon of 20 yuan cost 13600 -
  // 2000 = 11600.
  const cost = total - Math.round((coupon?.amount ?? 0) * 100);
  // Without a total_cost in the request there is nothing to compare, and the computed cost stands.
  if ((total_cost ?? cost) !== cost) throw new Refusal(422, { info: '价格有变化，请看一下新的金额' });
  // Comes after the checks, so a refused request takes no number. A repeated request gets its
  // earlier number again, and the order stored below then replaces the first one.
  const number = once(() => `KM${dayText(world.now()).replaceAll('-', '')}${randomBytes(8).toString('hex')}`);
  orders(world).set(number, {
    number,
    member: me,
    product,
    offer: wanted,
    quantity,
    cost,
    coupon,
    paid: false,
  });
  return { fu_no: number, url: url(`/pages/pay/${number}`) };
}

/**
 * Returns why an order can't be paid any more, or nothing if it can. It may be paid already, its coupon may be
 * used, or the product may be gone.
 */
export function whyClosed(world: World, { paid, coupon, product, member }: Order): string | undefined {
  if (paid) return '这个订单已经付过款了';
  if (coupon?.usedAt) return '优惠券已经用在另一个订单里';
  // Looked up again, because an event or listing may have changed since the order was made.
  const now = offer(world, product);
  return now ? now.closedTo?.(member) : '购买的内容已经不在了';
}

/** Records the payment of an order and delivers. A repeated notice changes nothing. */
export function settle(world: World, order: Order) {
  if (whyClosed(world, order)) return;
  order.paid = true;
  // An order doesn't reserve its coupon, so several open orders can hold the same one. Setting
  // usedAt closes the others.
  if (order.coupon) order.coupon.usedAt = world.now();
  order.offer.deliver(order.member, order.quantity);
  // Read after the delivery, so that the date includes the days just bought.
  const end = vipEnd(world, order.member);
  // Goes in front to keep the newest first. hasBought() reads this table too, so the entry also
  // ends the half price for a first day on the through-train.
  purchases(world).unshift({
    id: world.newId(),
    by: order.member,
    product: order.product,
    title: order.quantity > 1 ? `${order.offer.title} × ${order.quantity}` : order.offer.title,
    cost: order.cost,
    at: world.now(),
    balance: order.product.startsWith('vip_') && end ? `有效期至 ${end}` : '已到账',
  });
}

/**
 * The kind is the start of a product name: "vip_" covers vip_month, vip_quarter and vip_year.
 */
function history({ world, member, query }: Call, kind: string) {
  const me = member();
  const bought = purchases(world).filter(({ by, product }) => by === me && product.startsWith(kind));
  return paged(
    bought.map(
      ({ id, title, at, cost, balance }): PurchaseRecord => ({
        id,
        title,
        updated_at: dayAndTime(at),
        cost,
        balance,
      }),
    ),
    query,
  );
}

export const paymentRoutes: Routes = {
  'GET /micro/payments/price': quote,
  'POST /micro/payments': withBody(orderForm, order),
  'GET /micro/payments/:number': (call): { data: OrderState } => {
    const order = orderByNumber(call.world, call.params.number ?? '');
    if (order.member !== call.member()) throw new Refusal(403, { error: '只能查看自己的订单' });
    return { data: { aasm_state: order.paid ? 'accepted' : 'pending' } };
  },
  'GET /micro/payments/vip_purchases': (call) =>
    history(call, call.query.version === 'user_top_card' ? 'top_card' : 'vip_'),
  'GET /micro/payments/zuzuduvazu_tickets': (call) => history(call, 'through_train'),
};
