/*
 * Turns a found person or thing into sentences that say why it is worth a look. The reasons that
 * the search itself found come first, followed by those that besides derives from the member, the
 * owner and the page.
 */
import { relations } from '../relations';
import { yearsOf } from '../world';
import { type Found, isNear, type Why } from './talk/find';
import type { Talk } from './talk/memory';
import { fill } from './talk/say';
import { texts } from './talk/texts';
import type { Thing } from './things';

/** Returns further good reasons to meet somebody that weren't asked for. */
function besides({ world, me }: Talk, { kind, owner, city, more }: Thing): Why[] {
  // For other kinds this is undefined, which switches off the reasons that depend on a person.
  const person = kind === 'people' ? owner : undefined;
  const known = relations(world);
  const friends = person ? known.friendsOf(person) : [];
  const friend = known.friendsOf(me).find((one) => friends.includes(one))?.name;
  // The keys select the texts, and their order is the order of the reasons. A false or empty
  // value, such as 0 seats left, gives no reason.
  const reasons = {
    city: city && city === me.city,
    near_city: person && isNear(city, me.city),
    friend,
    remote: person?.need?.remote || more.remote,
    today: person && world.hoursSince(person.activeAt) < 1,
    verified: person?.verified.realname === 'approved',
    years: person && yearsOf(person) >= 3,
    income: more.stage === '已有收入',
    trial: more.stage === '试点中',
    follow: more.followers,
    few: more.interested,
    votes: more.up,
    seats: more.left,
    soon: more.day,
  };
  const values = { city, friend, years: person?.experience, ...more };
  return Object.entries(reasons).flatMap(([reason, isTrue]) => (isTrue ? [{ reason, values }] : []));
}

/** Returns the reasons why somebody is worth meeting, the strongest first. */
export const reasonsFor = (talk: Talk, { thing, why }: Found): string[] =>
  [...why, ...besides(talk, thing)].flatMap(({ reason, values }) => {
    const ways = texts.reasons[thing.kind][reason] ?? [];
    // The id picks the wording, so a thing keeps the same one: id 7 with 3 ways gives index 1. A
    // text that fill returns nothing for is dropped.
    return ways.length ? (fill(ways[thing.id % ways.length]!, values) ?? []) : [];
  });
