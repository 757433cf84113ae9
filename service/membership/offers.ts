import { DAY } from '../../src/shell/commonUtils/dates';
import { content } from '../content';
import { closedTo, meetups } from '../events/meetups';
import { LIMITS } from '../limits';
import { closedGroup, groupById, takePaidPlace } from '../projects/investorGroups';
import { type Listing, listings } from '../recruit/recruits';
import { prolongVip, standing } from '../standing';
import type { Member, World } from '../world';

/** The products of the two centres, and all others. */
type Family = 'vip' | 'top_card' | 'other';

/** A product that can be bought. */
export interface Offer {
  family: Family;
  title: string;
  /** In yuan. */
  price: number;
  unit: string;
  /** The most that can be bought at once. */
  max: number;
  hint?: string;
  /** The price of the same amount in the smallest units, in yuan. */
  singly?: { title: string; price: number };
  /** Returns why this member can't buy it now, or nothing if they can. */
  closedTo?(member: Member): string | undefined;
  /** Gives the member what was paid for. */
  deliver(member: Member, quantity: number): void;
}

type Delivery = Pick<Offer, 'closedTo' | 'deliver'>;

export interface Product {
  product: string;
  title: string;
  price: number;
  unit: string;
  max?: number;
  hint?: string;
  /** What a larger pack saves. */
  tip?: string;
  button?: string;
}

const sold = content.service.products as Record<Family, Product[]>;

const VIP_DAYS: Record<string, number> = { vip_month: 30, vip_quarter: 90, vip_year: 365 };
const TOP_CARDS: Record<string, number> = { top_card_1: 1, top_card_5: 5, top_card_old: 1 };
/** The product that each member can buy only once. */
const TRIAL = 'top_card_old';

/** Returns the price of a larger pack if it were bought as single months or cards. */
function singly(name: string): Offer['singly'] {
  const months = Math.floor((VIP_DAYS[name] ?? 0) / 30);
  if (months > 1) return { title: `月卡 ${months} 个月`, price: months * sold.vip[0]!.price };
  const cards = TOP_CARDS[name] ?? 0;
  if (cards > 1) return { title: `单张 × ${cards}`, price: cards * sold.top_card[0]!.price };
  return undefined;
}

/** Adds the texts that follow from the price. */
function withTexts(product: Product): Product {
  const { product: name, price } = product;
  const usual = singly(name);
  const days = VIP_DAYS[name];
  const perUnit = days
    ? `每天约 ${(price / days).toFixed(1)} 元`
    : `每张 ${price / (TOP_CARDS[name] ?? 1)} 元`;
  return { ...product, hint: product.hint ?? perUnit, tip: usual && `省 ${usual.price - price} 元` };
}

export const products: Record<Family, Product[]> = {
  vip: sold.vip.map(withTexts),
  top_card: sold.top_card.map(withTexts),
  other: sold.other,
};

/** Returns the delivery of products that only concern the buyer. */
function personal(world: World, name: string): Delivery | undefined {
  const days = VIP_DAYS[name];
  if (days) {
    return {
      deliver(member, quantity) {
        prolongVip(world, member, days * quantity);
        standing(world, member).topCards += LIMITS.topCards.vip * Math.floor(days / 30) * quantity;
      },
    };
  }
  const cards = TOP_CARDS[name];
  if (cards) {
    return {
      closedTo: (member) =>
        name === TRIAL && standing(world, member).hadTrial ? '体验装每人限买一次' : undefined,
      deliver(member, quantity) {
        const balance = standing(world, member);
        balance.topCards += cards * quantity;
        balance.hadTrial ||= name === TRIAL;
      },
    };
  }
  if (name === 'through_train_day') {
    return {
      deliver(member, quantity) {
        standing(world, member).trainDays += quantity;
      },
    };
  }
  if (name === 'speed_verify') {
    return {
      closedTo(member) {
        if (member.verified.realname === 'approved') return '你已经通过实名认证了';
        return standing(world, member).quickChecks ? '你已经买过极速认证，可以直接使用' : undefined;
      },
      deliver(member, quantity) {
        standing(world, member).quickChecks += quantity;
      },
    };
  }
  return undefined;
}

/** Puts a listing at the top of the list for some days. It also publishes a new listing. */
const topPosition = (world: World, listing: Listing, days: number): Delivery => ({
  closedTo(member) {
    if (listing.owner !== member) return '只能置顶自己的招募';
    const sellable = listing.status === 'active' || listing.status === 'pending_fq';
    return sellable ? undefined : '这个招募现在不能置顶，请等审核通过';
  },
  deliver() {
    const from = Math.max(listing.toppedUntil?.getTime() ?? 0, world.now().getTime());
    Object.assign(listing, { status: 'active', paid: true, toppedUntil: new Date(from + days * DAY) });
  },
});

/** In the two centres the titles omit the kind of product, so bills add it. */
const FAMILIES: Record<Family, string> = { vip: 'VIP会员 ', top_card: '置顶卡 ', other: '' };

function withPrice(name: string, delivery: Delivery): Offer {
  const family = (Object.keys(FAMILIES) as Family[]).find((one) =>
    products[one].some(({ product }) => product === name),
  )!;
  const { title, price, unit, hint, max = 12 } = products[family].find(({ product }) => product === name)!;
  return {
    family,
    title: FAMILIES[family] + title,
    price,
    unit,
    hint,
    max,
    singly: singly(name),
    ...delivery,
  };
}

/**
 * Returns the offer for a product name. Names of products for one record end with its id, such as
 * "event_30003".
 */
export function offer(world: World, product: string): Offer | undefined {
  const delivery = personal(world, product);
  if (delivery) return withPrice(product, delivery);
  const [, kind, number] = /^(event|funders_group|recruit_top_(?:7|30))_(\d+)$/.exec(product) ?? [];
  const id = Number(number);
  if (kind === 'event') {
    const meetup = meetups(world).find((one) => one.id === id);
    if (!meetup?.price) return undefined;
    return {
      family: 'other',
      title: meetup.title,
      price: meetup.price,
      unit: '位',
      max: 1,
      closedTo: (member) => closedTo(meetup, member),
      deliver(member) {
        meetup.registrants.push({ member, answers: meetup.unpaid.get(member) ?? [] });
        meetup.unpaid.delete(member);
      },
    };
  }
  if (kind === 'funders_group') {
    const group = groupById(world, id);
    return withPrice('investor_group_seat', {
      closedTo: (member) => closedGroup(group, member),
      deliver: (member) => takePaidPlace(world, group, member),
    });
  }
  const listing = listings(world).find((one) => one.id === id);
  if (!kind || !listing) return undefined;
  return withPrice(kind, topPosition(world, listing, kind === 'recruit_top_7' ? 7 : 30));
}
