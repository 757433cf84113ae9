import { needsOf } from '../../recruit/needs';
import { relations } from '../../relations';
import type { Member, World } from '../../world';
import type { Thing } from '../things';
import { isNear, saysWhat, saysWhere, type Wish } from './find';
import type { Talk } from './memory';
import type { Values } from './say';
import { texts } from './texts';
import type { Term } from './words';

export const wordOf = (term: Term) =>
  term.show ?? (saysWhere(term) || term.group === 'money' ? term.value : term.said);

/** Returns conditions in the member's own words, skills and roles first. */
export const inWords = (terms: Term[]) =>
  [...terms.filter(saysWhat), ...terms.filter((term) => !saysWhat(term))]
    .map(wordOf)
    .filter(Boolean)
    .join('、') || undefined;

/** Returns whom the member is looking for, in words for others: 会拍短视频的人. */
export function soughtIn(wish?: Wish): string | undefined {
  const words = inWords(wish?.want ?? []);
  const isWork = wish?.kind === 'people' && /^(会|懂|能|管|做|写|拍|修|跑|教|搞|带)[^的]+$/.test(words ?? '');
  return isWork ? `${words}的人` : words;
}

/**
 * Returns the names that an answer may contain: all except the member's own and those of members who have blocked
 * them.
 */
export function names({ world, me }: Talk): Values {
  const { blocks } = relations(world);
  return Object.fromEntries(
    world.members.flatMap((member) =>
      member === me || blocks.has(member, me) ? [] : [[`@${member.slug}`, member.name]],
    ),
  );
}

const { places } = texts;

/** Returns one of several phrasings. It is always the same one for a member. */
const sayOf = (ways: string[] | undefined, { id }: Member) => ways?.[id % ways.length];

function seen(world: World, member: Member) {
  const hours = world.hoursSince(member.activeAt);
  const { now, today, days, long } = places.seen;
  return sayOf(hours < 1 ? now : hours < 24 ? today : hours < 72 ? days : long, member);
}

/** Returns the price or return that somebody has stated for their work. */
function priceOf(world: World, member: Member) {
  const service = needsOf(world).find(({ owner, type }) => owner === member && type === 'service');
  const price = service?.tags.find((tag) => tag.startsWith('回报方式'))?.split('：')[1];
  return price ?? (member.need?.kind === 'seeking' ? member.need.benefit : undefined);
}

function ofPerson({ world, me }: Talk, person: Member): Values {
  const { same, near, far } = places.distance;
  const { yes, pending, no } = places.verified;
  const { city, verified } = person;
  const checked = { approved: yes, pending, none: no, rejected: no }[verified.realname];
  return {
    role: person.role_text,
    ta: person.gender === 'female' ? '她' : '他',
    years: person.experience.endsWith('以下') ? undefined : person.experience,
    seen: seen(world, person),
    time: person.need?.time,
    deal: priceOf(world, person),
    min: person.investor?.min,
    max: person.investor?.max,
    areas: person.investor?.areas.join('、'),
    verified: sayOf(checked, person),
    distance: city && sayOf(city === me.city ? same : isNear(city, me.city) ? near : far, person),
  };
}

/** Returns the values for texts about a result. A text whose value is missing isn't used. */
export function valuesOf(talk: Talk, { kind, name, city, fact, need, tip, owner, more }: Thing): Values {
  return {
    ...(kind === 'people' && owner ? ofPerson(talk, owner) : more),
    ta: owner?.gender === 'female' ? '她' : '他',
    name,
    city,
    fact,
    need,
    tip,
    owner: owner?.name,
  };
}
