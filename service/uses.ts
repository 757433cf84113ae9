import { dayText } from '../src/shell/commonUtils/dayText';
import { content } from './content';
import { limitOf } from './limits';
import { Refusal } from './route';
import type { Member, World } from './world';

// Checks what members may have or do only a limited number of times, and counts what they do on a day.

/** For members who have reached a limit: what it is, and what lets them go on with or without a membership. */
const TEXTS = content.service.limits;

type Limited = keyof typeof TEXTS;

/** Returns what the limit is and how the member can go on. */
export function limitTexts(member: Member, what: Limited): { limit: string; way?: string } {
  const { limit, upgrade, wait }: { limit: string; upgrade?: string; wait?: string } = TEXTS[what];
  return {
    limit: limit.replace('{count}', String(limitOf(member, what))),
    way: member.vip ? wait : (upgrade ?? wait),
  };
}

export function limitText(member: Member, what: Limited): string {
  const { limit, way } = limitTexts(member, what);
  return way ? `${limit}，${way}` : limit;
}

/** Fails if the member already has or did as many as allowed. */
export function checkLimit(member: Member, what: Limited, count: number) {
  if (count >= limitOf(member, what)) throw new Refusal(422, { info: limitText(member, what) });
}

const noUses = () => new Map<string, number>();

/** `of` is the id of the project that is refreshed. */
const today = (world: World, member: Member, what: Limited, of?: number) =>
  [member.id, what, of, dayText(world.now())].join(' ');

const usesToday = (world: World, member: Member, what: Limited, of?: number) =>
  world.table(noUses).get(today(world, member, what, of)) ?? 0;

export const allowed = (world: World, member: Member, what: Limited, of?: number): boolean =>
  usesToday(world, member, what, of) < limitOf(member, what);

/** Counts one use. Fails if the limit is reached. */
export function use(world: World, member: Member, what: Limited, of?: number) {
  const before = usesToday(world, member, what, of);
  checkLimit(member, what, before);
  world.table(noUses).set(today(world, member, what, of), before + 1);
}

/** Raises today's limit by `count`. */
export function allowMore(world: World, member: Member, what: Limited, count: number) {
  world.table(noUses).set(today(world, member, what), usesToday(world, member, what) - count);
}
