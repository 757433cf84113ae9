import { content } from '../content';
import { isRegistered, meetups } from '../events/meetups';
import { groupById, takePaidPlace } from '../projects/investorGroups';
import { listings } from '../recruit/recruits';
import { prolongVip, standing } from '../standing';
import type { Member, World } from '../world';

/** Something to buy. */
export interface Offer {
  title: string;
  /** Yuan. */
  price: number;
  unit: string;
  /** Highest quantity. */
  max: number;
  hint?: string;
  /** What as much would cost in the smallest units; in yuan. */
  singly?: { title: string; price: number };
  /** Gives the member what was paid for. */
  deliver(member: Member, quantity: number): void;
}

const DAY = 86_400_000;

export interface Product {
  product: string;
  title: string;
  price: number;
  unit: string;
  max?: number;
  hint?: string;
  tip?: string;
  button?: string;
  unselectable?: boolean;
}

/** The products that have a page of their own, and the others. */
export const products = content.service.products as Record<'vip' | 'top_card' | 'other', Product[]>;

const VIP_DAYS: Record<string, number> = { vip_month: 30, vip_quarter: 90, vip_year: 365 };
/** They come with the membership. */
const CARDS_A_MONTH = 2;
const TOP_CARDS: Record<string, number> = { top_card_1: 1, top_card_5: 5 };

/** What belongs to the buyer alone. */
function personal(world: World, name: string): Offer['deliver'] | undefined {
  const days = VIP_DAYS[name];
  if (days) {
    return (member, quantity) => {
      prolongVip(world, member, days * quantity);
      standing(world, member).topCards += CARDS_A_MONTH * Math.floor(days / 30) * quantity;
    };
  }
  const cards = TOP_CARDS[name];
  if (cards) {
    return (member, quantity) => {
      standing(world, member).topCards += cards * quantity;
    };
  }
  if (name === 'through_train_day') {
    return (member, quantity) => {
      standing(world, member).trainDays += quantity;
    };
  }
  if (name === 'speed_verify') {
    return (member, quantity) => {
      standing(world, member).quickChecks += quantity;
    };
  }
  return undefined;
}

/** On their own pages the products leave out what they are. */
const FAMILIES = { vip: 'VIP会员 ', top_card: '置顶卡 ', other: '' };

function withPrice(name: string, deliver: Offer['deliver']): Offer {
  const family = (Object.keys(FAMILIES) as (keyof typeof FAMILIES)[]).find((one) =>
    products[one].some(({ product }) => product === name),
  )!;
  const { title, price, unit, hint, max = 12 } = products[family].find(({ product }) => product === name)!;
  return { title: FAMILIES[family] + title, price, unit, hint, max, singly: singly(name), deliver };
}

/** The larger packs of membership and top cards are measured by the smallest one. */
function singly(name: string): Offer['singly'] {
  const months = Math.floor((VIP_DAYS[name] ?? 0) / 30);
  if (months > 1) return { title: `月卡 ${months} 个月`, price: months * products.vip[0]!.price };
  const cards = TOP_CARDS[name] ?? 0;
  if (cards > 1) return { title: `单张 × ${cards}`, price: cards * products.top_card[0]!.price };
  return undefined;
}

/** The offer behind a product name, which for a thing of one record ends in its id: "event_30003". */
export function offer(world: World, product: string): Offer | undefined {
  const own = personal(world, product);
  if (own) return withPrice(product, own);
  const [, kind, number] = /^(event|funders_group|recruit_top_(?:7|30))_(\d+)$/.exec(product) ?? [];
  const id = Number(number);
  if (kind === 'event') {
    const meetup = meetups(world).find((one) => one.id === id);
    if (!meetup?.price) return undefined;
    return {
      title: meetup.title,
      price: meetup.price,
      unit: '位',
      max: 1,
      deliver(member) {
        if (isRegistered(meetup, member)) return;
        meetup.registrants.push({ member, answers: meetup.unpaid.get(member) ?? [] });
        meetup.unpaid.delete(member);
      },
    };
  }
  if (kind === 'funders_group') {
    groupById(world, id);
    return withPrice('investor_group_seat', (member) => takePaidPlace(world, id, member));
  }
  const listing = kind && listings(world).find((one) => one.id === id);
  if (!listing) return undefined;
  const days = kind === 'recruit_top_7' ? 7 : 30;
  return withPrice(kind, () => {
    Object.assign(listing, { status: 'active', paid: true });
    listing.toppedUntil = new Date(world.now().getTime() + days * DAY);
  });
}
