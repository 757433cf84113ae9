import { type Member, type World, yearsOf } from '../../world';
import { type Thing, thingsFor } from '../things';
import type { Talk } from './memory';
import type { Values } from './say';
import { type Kind, texts } from './texts';
import type { Term } from './words';

// Finds people and things. Conditions such as the place must be met; the rest are ranked by how well they fit.

/** What the member is looking for. */
export interface Wish {
  kind: Kind;
  want: Term[];
  not: Term[];
  /** The member's own skills and assets that the line mentions. */
  have: Term[];
  /** The members offer their own skills, so only people who need them are found. */
  joins?: boolean;
}

/** A key of `reasons` in the texts, with the values for its placeholders. Without a text, the reason isn't told. */
export interface Why {
  reason: string;
  values: Values;
}

export interface Found {
  thing: Thing;
  score: number;
  /** Whether it really is what was asked for, and not only close to it. */
  fits: boolean;
  /** The reasons why it fits, the strongest first. */
  why: Why[];
}

type Fit = Why & { score: number };

export const nameOf = ({ thing }: Found) => `${thing.kind} ${thing.id}`;

/** Whether the condition names a skill, trade or kind of person. A search without one finds nearly everything. */
export const saysWhat = ({ group }: Term) => /^(tag|role|kind|industry)$/.test(group);
export const saysWhere = ({ group, value }: Term) => /^(city|area|near)$/.test(group) && value !== 'verified';

/** Whether the search is for investors. Nobody else states an amount that could be compared. */
export const isForMoney = (wish?: Wish) => Boolean(wish?.want.some(({ value }) => value === 'investor'));

const nearTo = new Map(texts.words.cities.map(({ city, near }) => [city, near]));
export const isNear = (a: string, b: string) =>
  Boolean(nearTo.get(a)?.includes(b) || nearTo.get(b)?.includes(a));

type Seeker = Pick<Talk, 'world' | 'me'>;

/** What a person must meet, by the group of the condition. */
const OF_PEOPLE: Record<string, (term: Term, person: Member, seeker: Seeker) => boolean> = {
  time: ({ value }, { need }) =>
    need?.time === value || (value === '兼职' && Boolean(need?.time) && need?.time !== '全职'),
  gender: ({ value }, { gender }) => gender === value,
  exp: ({ from = 0 }, person) => yearsOf(person) >= from,
  more: ({ value }, { activeAt, verified }, { world }) =>
    value === 'today' ? world.hoursSince(activeAt) < 24 : verified.realname === 'approved',
  money: ({ from = 0, to = Infinity }, { investor }) =>
    !investor || (investor.min <= to && investor.max >= from),
  kind: ({ value }, { kind }) => kind === value,
};

/** The same for everything else. */
const OF_THINGS: Record<string, (term: Term, thing: Thing) => boolean> = {
  time: ({ said }, { kind, more }) => kind !== 'events' || !/周末|双休/.test(said) || Boolean(more.weekend),
  money: ({ to = Infinity }, { more }) => Number(more.from ?? 0) <= to,
  transfer: (_, { kind, more }) => kind !== 'opportunities' || more.type === 'asset',
  service: (_, { kind, more }) => kind !== 'opportunities' || more.type === 'service',
  stage: ({ value }, { kind, more }) => kind !== 'projects' || more.stage === value,
};

/** Whether the thing meets a condition, or `unknown` if no page tells. Skills and trades are scored later. */
function holds(seeker: Seeker, thing: Thing, term: Term, unknown = true): boolean {
  const { kind, owner, city, more } = thing;
  const { group, value, cities, said } = term;
  if (!saysWhere(term)) {
    const isMet =
      kind === 'people' ? OF_PEOPLE[group]?.(term, owner!, seeker) : OF_THINGS[group]?.(term, thing);
    return isMet ?? unknown;
  }
  // Articles can be read anywhere, and things without a city aren't tied to a place. 哪里都行 asks for nothing.
  if (kind === 'articles' || !city) return true;
  if (value === 'remote') return kind === 'people' || /[不行哪]/.test(said) || Boolean(more.remote);
  if (cities) return cities.includes(city);
  return city === seeker.me.city || (/近|周边/.test(said) && isNear(city, seeker.me.city));
}

/** Something from the right trade whose text doesn't name what was asked for. */
const NEAR = 0.4;

export const pairsOf = (text: string) =>
  new Set([...text.slice(1)].map((sign, at) => text[at] + sign).filter((two) => !/[\s\p{P}]/u.test(two)));

/** Returns how much of the member's words stands on a page, between 0 and 1. */
function likenessOf({ text }: Thing, words: string): number {
  const pairs = [...pairsOf(words.replace(/[会懂做搞开能的]/g, ','))];
  return pairs.filter((pair) => text.toLowerCase().includes(pair)).length / (pairs.length || 1);
}

/** Scores how well a person fits. Only those with the skill or the trade do; their page decides about the order. */
function fitsPerson(page: Thing, term: Term, isMoney: boolean): Fit | undefined {
  const { skills, investor, industry } = page.owner!;
  const can = skills.filter((skill) => term.tags?.includes(skill));
  const [tag] = can;
  if (isMoney && investor) {
    const { min, max, areas } = investor;
    const isArea = areas.includes(term.industry!) || tag;
    return isArea ? { score: 1, reason: 'invest', values: { area: term.show, min, max } } : undefined;
  }
  const isMet =
    tag ||
    (term.group === 'industry' && industry === term.industry) ||
    (term.isWord && page.text.includes(term.value));
  // An investor is the last one to do the work.
  const score = 1 + likenessOf(page, term.said) + can.length / 10 - (investor ? 0.5 : 0);
  return isMet ? { score, reason: tag ? 'tag' : 'text', values: { tag } } : undefined;
}

/** Scores how well the text of anything else fits. */
function fitsThing({ text, industry, more }: Thing, term: Term): Fit | undefined {
  const names = [term.said, term.value, ...(term.tags ?? [])].filter((name) => name.length > 1);
  const isSame = Boolean(industry) && term.industry === industry;
  if (names.some((name) => text.toLowerCase().includes(name)))
    return { score: 2, reason: isSame ? 'industry' : 'topic', values: { industry, topic: term.said } };
  if (term.group === 'role' && more.role === term.value)
    return { score: 3, reason: 'need', values: { role: term.value } };
  return isSame
    ? { score: term.group === 'industry' && !term.sub ? 2 : NEAR, reason: 'industry', values: { industry } }
    : undefined;
}

/** Scores whether a person or a project is looking for what the member offers. */
function seeksWhat({ kind, owner, more }: Thing, { value, tags = [] }: Term): Fit | undefined {
  const isPerson = kind === 'people';
  const sought = isPerson ? owner?.need?.kind === 'hiring' && owner.need.role : more.role;
  const role = texts.words.roles
    .filter((one) => one.role === value || one.tags.some((tag) => tags.includes(tag)))
    .find((one) => one.role === sought)?.role;
  if (!isPerson) return role ? { score: 3, reason: 'need', values: { role } } : undefined;
  const need = owner?.wanted.find((tag) => tags.includes(tag)) ?? role;
  return need ? { score: 2, reason: 'sought', values: { need } } : undefined;
}

/** Whether the thing meets a condition that the member has ruled out. */
export function isRefused(seeker: Seeker, thing: Thing, term: Term): boolean {
  const person = thing.kind === 'people' ? thing.owner : undefined;
  if (!saysWhat(term)) return holds(seeker, thing, term, false);
  if (!person) return fitsThing(thing, term) !== undefined;
  if (term.group === 'kind') return person.kind === term.value;
  return person.industry === term.industry || person.skills.some((skill) => term.tags?.includes(skill));
}

/** Returns the results for a search, best first. */
export function find(world: World, me: Member, wish: Wish): Found[] {
  const { kind, want, not, have, joins } = wish;
  const seeker = { world, me };
  const what = want.filter((term) => saysWhat(term) && term.group !== 'kind');
  const isOffer = kind === 'projects' || joins;
  // Without a skill to look for, people who need the member's own skills are a good result.
  const own: Term = { group: 'tag', value: '', tags: me.skills, said: '' };
  const brings = isOffer ? have.filter(saysWhat) : kind === 'people' && !what.length ? [own] : [];
  // For remote work, it doesn't matter where somebody lives.
  const isRemote = want.some(({ value }) => value === 'remote');
  const unwanted = not.filter((term) => !isRemote || !saysWhere(term));
  // Who only names a place doesn't mean the groups that belong nowhere.
  const isThere = kind === 'groups' && !what.length && want.some(saysWhere);
  return thingsFor(world, kind, me)
    .filter(({ city }) => city || !isThere)
    .filter((thing) => want.every((term) => holds(seeker, thing, term)))
    .filter((thing) => !unwanted.some((term) => isRefused(seeker, thing, term)))
    .flatMap((thing): Found[] => {
      const scored = (term: Term) =>
        kind === 'people' ? fitsPerson(thing, term, isForMoney(wish)) : fitsThing(thing, term);
      const fits = what.flatMap((term) => scored(term) ?? []);
      const welcome = brings.flatMap((term) => seeksWhat(thing, term) ?? []);
      if (what.length ? !fits.length : isOffer && brings.length && !welcome.length) return [];
      const reasons = [...fits, ...welcome].sort((a, b) => b.score - a.score);
      const isWanted = kind === 'people' && thing.owner!.skills.some((skill) => me.wanted.includes(skill));
      const close = thing.city === me.city ? 0.1 : isNear(thing.city, me.city) ? 0.05 : 0;
      const score = reasons.reduce((sum, one) => sum + one.score, close + (isWanted ? 0.2 : 0));
      const isMet = fits.length === what.length && fits.every((one) => one.score > NEAR);
      return [{ thing, score, fits: isMet, why: reasons }];
    })
    .sort((a, b) => b.score - a.score || b.thing.fresh - a.thing.fresh)
    .filter(({ fits }, _, all) => fits || !all.some((one) => one.fits));
}
