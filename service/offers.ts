import { content } from './content';
import { takePaidPlace } from './investorGroups';
import { meetups } from './meetups';
import { listings } from './recruits';
import type { Member, World } from './world';

/** Something to buy that belongs to one record; the product's name ends in the record's id. */
export interface Offer {
  title: string;
  /** Yuan. */
  price: number;
  unit: string;
  /** Gives the member what was paid for. */
  deliver(member: Member): void;
}

const DAY = 86_400_000;

interface Product {
  title: string;
  price: number;
  unit: string;
}

const general = (name: string): Product =>
  (content.service.products.other as (Product & { product: string })[]).find((one) => one.product === name)!;

/** The offer behind a product name such as "event_30003", or nothing for the general products. */
export function offer(world: World, product: string): Offer | undefined {
  const [, kind, number] = /^(event|funders_group|recruit_top_(?:7|30))_(\d+)$/.exec(product) ?? [];
  const id = Number(number);
  if (kind === 'event') {
    const meetup = meetups(world).find((one) => one.id === id);
    if (!meetup?.price) return undefined;
    return {
      title: meetup.title,
      price: meetup.price,
      unit: '位',
      deliver(member) {
        const registrant = meetup.registrants.find((one) => one.member === member);
        if (registrant) registrant.paid = true;
        else meetup.registrants.push({ member, answers: [], paid: true });
      },
    };
  }
  if (kind === 'funders_group') {
    return { ...general('investor_group_seat'), deliver: (member) => takePaidPlace(world, id, member) };
  }
  const listing = kind && listings(world).find((one) => one.id === id);
  if (!listing) return undefined;
  const days = kind === 'recruit_top_7' ? 7 : 30;
  return {
    ...general(kind),
    deliver() {
      listing.status = 'active';
      listing.toppedUntil = new Date(world.now().getTime() + days * DAY);
    },
  };
}
