import { needsOf } from '../../recruit/needs';
import { relations } from '../../relations';
import type { Member, World } from '../../world';
import { isNear, saysWhat, saysWhere, type Wish } from './find';
import type { Talk } from './memory';
import type { Values } from './say';
import { texts } from './texts';
import type { Thing } from './things';
import type { Term } from './words';

export const wordOf = (term: Term) =>
  term.show ?? (saysWhere(term) || term.group === 'money' ? term.value : term.said);

/** Conditions as the member has named them, what is looked for first. */
export const inWords = (terms: Term[]) =>
  [...terms.filter(saysWhat), ...terms.filter((term) => !saysWhat(term))]
    .map(wordOf)
    .filter(Boolean)
    .join('、') || undefined;

/** Who is looked for, as it is told to others: 会拍短视频的人. */
export function soughtIn(wish?: Wish): string | undefined {
  const words = inWords(wish?.want ?? []);
  return words && wish?.kind === 'people' && /^(会|懂|能|管|做|写|拍|修|跑|教|搞|带)/.test(words)
    ? `${words}的人`
    : words;
}

/** Members whom an answer may name: not the one who asks, and nobody who has blocked them. */
export function names({ world, me }: Talk): Values {
  const { blocks } = relations(world);
  return Object.fromEntries(
    world.members.flatMap((member) =>
      member === me || blocks.has(member, me) ? [] : [[`@${member.slug}`, member.name]],
    ),
  );
}

const { places } = texts;

/** One way to say it, another one for each member. */
const sayOf = (ways: string[] | undefined, { id }: Member) => ways?.[id % ways.length];

function seen(member: Member) {
  const { active_hours: hours } = member;
  const { now, today, days, long } = places.seen;
  return sayOf(hours < 1 ? now : hours < 24 ? today : hours < 72 ? days : long, member);
}

/** What somebody asks for their work, where they have written it down. */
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
    seen: seen(person),
    time: person.need?.time,
    deal: priceOf(world, person),
    min: person.investor?.min,
    max: person.investor?.max,
    areas: person.investor?.areas.join('、'),
    verified: sayOf(checked, person),
    distance: city && sayOf(city === me.city ? same : isNear(city, me.city) ? near : far, person),
  };
}

/** What can be said of something. Whatever is unknown stays out of every answer. */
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
