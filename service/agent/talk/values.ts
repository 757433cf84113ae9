import { needsOf } from '../../recruit/needs';
import { relations } from '../../relations';
import type { Member, World } from '../../world';
import type { Thing } from '../things';
import { saysWhat, saysWhere } from './find';
import type { Talk } from './memory';
import type { Values } from './say';
import { texts } from './texts';
import type { Term } from './words';

export const wordOf = (term: Term) =>
  term.show ?? (saysWhere(term) || /^(money|time)$/.test(term.group) ? term.value : term.said);

/** Returns conditions in words, skills and roles first. */
export const inWords = (terms: Term[]) =>
  [...terms.filter(saysWhat), ...terms.filter((term) => !saysWhat(term))].map(wordOf).join('、') || undefined;

/** Returns the names that an answer may contain: not the member's own, and nobody's who has blocked them. */
export function names({ world, me }: Talk): Values {
  const { blocks } = relations(world);
  const others = world.members.filter((member) => member !== me && !blocks.has(member, me));
  return Object.fromEntries(others.map(({ slug, name }) => [`@${slug}`, name]));
}

/** Returns one of several phrasings. It is always the same one for a member. */
const sayOf = (ways: string[] | undefined, { id }: Member) => ways?.[id % ways.length];

/** Returns the price or return that somebody has stated for their work. */
function priceOf(world: World, member: Member) {
  const service = needsOf(world).find(({ owner, type }) => owner === member && type === 'service');
  const price = service?.tags.find((tag) => tag.startsWith('回报方式'))?.split('：')[1];
  return price ?? (member.need?.kind === 'seeking' ? member.need.benefit : undefined);
}

function ofPerson({ world }: Talk, person: Member): Values {
  const { yes, pending, no } = texts.places.verified;
  const { now, today, days, long } = texts.places.seen;
  const hours = world.hoursSince(person.activeAt);
  const checked = { approved: yes, pending, none: no, rejected: no }[person.verified.realname];
  return {
    role: person.role_text,
    years: person.experience.endsWith('以下') ? undefined : person.experience,
    seen: sayOf(hours < 1 ? now : hours < 24 ? today : hours < 72 ? days : long, person),
    time: person.need?.time,
    deal: priceOf(world, person),
    min: person.investor?.min,
    max: person.investor?.max,
    areas: person.investor?.areas.join('、'),
    verified: sayOf(checked, person),
  };
}

/** Returns the values for texts about a result. A text whose value is missing isn't used. */
export function valuesOf(talk: Talk, { kind, name, city, fact, need, tip, owner, more }: Thing): Values {
  const values = kind === 'people' && owner ? ofPerson(talk, owner) : more;
  const ta = owner?.gender === 'female' ? '她' : '他';
  return { ...values, ta, name, city, fact, need, tip, owner: owner?.name };
}
