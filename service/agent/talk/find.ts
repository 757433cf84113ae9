import { relations } from '../../relations';
import type { Member, World } from '../../world';
import type { Talk } from './memory';
import { LIKELY, skillOf } from './skills';
import { type Kind, texts } from './texts';
import { type Thing, thingsFor } from './things';
import type { Term } from './words';

/** The member who searches. */
type Seeker = Pick<Talk, 'world' | 'me'>;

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

export interface Found {
  thing: Thing;
  score: number;
  /** Whether it really is what was asked for, and not only close to it. */
  fits: boolean;
  /** The reasons why it fits, the strongest first. */
  why: Why[];
}

export const nameOf = ({ thing }: Found) => `${thing.kind} ${thing.id}`;

/** A key of `reasons` in the texts, with the values for its placeholders. */
export interface Why {
  reason: string;
  values: Record<string, string | number>;
}

type Fit = Why & { score: number };

/**
 * Whether the condition names a skill, role, trade or kind of person. A search without one finds nearly everything.
 */
export const saysWhat = ({ group }: Term) =>
  group === 'tag' || group === 'role' || group === 'kind' || group === 'industry';

export const saysWhere = ({ group, value }: Term) =>
  group === 'city' || group === 'area' || (group === 'near' && value !== 'verified');

/**
 * Whether the search is for investors. Only their amounts are known; other people state no price that could be
 * compared.
 */
export const isForMoney = (wish?: Wish) => Boolean(wish?.want.some(({ value }) => value === 'investor'));

const cityWords = new Map(texts.words.cities.map((one) => [one.city, one]));

export const isNear = (a: string, b: string) =>
  Boolean(cityWords.get(a)?.near.includes(b) || cityWords.get(b)?.near.includes(a));

const PART_TIME = ['晚上和周末', '每周 10 小时', '每周两天', '按项目', '兼职'];

function keepsTime(member: Member, wanted: string) {
  const time = member.need?.time;
  if (!time) return false;
  return time === wanted || (wanted === '兼职' && PART_TIME.includes(time));
}

const yearsOf = (member: Member) =>
  member.experience.endsWith('以下') ? 0 : Number.parseInt(member.experience, 10);

/**
 * Whether the thing meets a condition that must be met, such as the city. Skills and trades always pass here and are
 * scored later.
 */
function holds({ world, me }: Seeker, { owner, city, kind, more }: Thing, term: Term): boolean {
  const person = kind === 'people' ? owner : undefined;
  // Articles can be read anywhere, and things without a city aren't tied to a place.
  if (saysWhere(term) && (kind === 'articles' || !city)) return true;
  switch (term.group) {
    case 'city':
    case 'area':
      return term.cities!.includes(city);
    case 'near':
      return (
        term.value === 'remote' || city === me.city || (/近|周边/.test(term.said) && isNear(city, me.city))
      );
    case 'time':
      if (kind === 'events') return !/周末|双休/.test(term.said) || Boolean(more.weekend);
      return !person || keepsTime(person, term.value);
    case 'gender':
      return !owner || owner.gender === term.value;
    case 'exp':
      return !person || yearsOf(person) >= (term.from ?? 0);
    case 'more':
      if (!owner) return true;
      return term.value === 'today'
        ? world.hoursSince(owner.activeAt) < 24
        : owner.verified.realname === 'approved';
    case 'money':
      if (person) {
        const { investor } = person;
        return !investor || (investor.min <= (term.to ?? Infinity) && investor.max >= (term.from ?? 0));
      }
      return Number(more.from ?? 0) <= (term.to ?? Infinity);
    case 'transfer':
      return kind !== 'opportunities' || more.type === 'asset';
    case 'service':
      return kind !== 'opportunities' || more.type === 'service';
    case 'stage':
      return kind !== 'projects' || more.stage === term.value;
    case 'kind':
      // Only "investor" is strict. People of any other kind may fit as well.
      return !person || term.value !== 'investor' || person.kind === 'investor';
    default:
      return true;
  }
}

/** A skill that is only close to the one asked for counts this much. */
const NEAR = 0.3;
/** Likeness to what is written about somebody counts this much. */
const LIKENESS = 1;
/** Below this score, nobody fits. */
const LEAST = 0.3;
/** Whoever fits less than this part as well as the best one isn't found. */
const WORTH = 0.4;
/** Below this score, somebody is only close to what was asked for. */
const CLOSE = 0.6;

export const pairsOf = (text: string) =>
  new Set(
    Array.from(text.slice(1), (sign, at) => text[at] + sign).filter((pair) => !/[\s\p{P}]/u.test(pair)),
  );

/** Returns a function that says how much of a line is written about each of these things. Rare words count more. */
function likenessTo(things: Thing[], line: string): (thing: Thing) => number {
  const pages = new Map(things.map((thing) => [thing, thing.text.toLowerCase()]));
  const pairs = [...pairsOf(line.replace(/[会懂做搞开能的]/g, ','))].map((pair) => {
    const count = [...pages.values()].filter((page) => page.includes(pair)).length;
    return { pair, rarity: Math.log(1 + things.length / (count || 0.5)) };
  });
  const sum = (those: typeof pairs) => those.reduce((all, { rarity }) => all + rarity, 0);
  return (thing) => sum(pairs.filter(({ pair }) => pages.get(thing)!.includes(pair))) / (sum(pairs) || 1);
}

/** Scores how well a person fits what a line asks for. */
function fitsPerson(
  { skills, investor }: Member,
  term: Term,
  alike: number,
  isForMoney: boolean,
): Fit | undefined {
  const { industry } = term;
  if (isForMoney && investor && industry && investor.areas.includes(industry)) {
    return { score: 1, reason: 'invest', values: { area: industry, min: investor.min, max: investor.max } };
  }
  let score = LIKENESS * alike;
  let why: Why = { reason: 'text', values: {} };
  for (const { meaning, share } of [...(term.skills ?? [])].reverse()) {
    const { tags, wanted, near } = skillOf(meaning);
    const can = skills.find((skill) => tags.includes(skill) || wanted.includes(skill));
    const close = skills.find((skill) => near.includes(skill));
    score += can ? share : close ? NEAR * share : 0;
    if (can && share > LIKELY / 2) why = { reason: 'tag', values: { tag: can } };
    else if (close && share > LIKELY) why = { reason: 'near', values: { tag: close, want: term.said } };
  }
  return score < LEAST ? undefined : { ...why, score };
}

/** Scores how well the text of anything else fits. Returns undefined if it doesn't. */
function fitsThing({ text, industry, more }: Thing, term: Term): Fit | undefined {
  const names = [term.said, term.value, ...(term.tags ?? [])].filter((name) => name.length > 1);
  if (names.some((name) => text.toLowerCase().includes(name))) {
    const reason = term.industry === industry ? 'industry' : 'topic';
    return { score: 2, reason, values: { industry, topic: term.said } };
  }
  if (term.group === 'role' && more.role === term.value) {
    return { score: 3, reason: 'need', values: { role: term.value } };
  }
  const near = term.industry !== undefined && term.industry !== '' && term.industry === industry;
  const score = term.group === 'industry' ? 2 : 1;
  return near ? { score, reason: 'industry', values: { industry } } : undefined;
}

/** Returns further good reasons that weren't asked for. */
function besides(world: World, me: Member, { kind, owner, city, more }: Thing): Why[] {
  const why: Why[] = [];
  const add = (reason: string, values: Why['values'] = {}) => why.push({ reason, values });
  if (city && city === me.city) add('city', { city });
  else if (kind === 'people' && isNear(city, me.city)) add('near_city', { city });
  if (kind === 'people' && owner) {
    const known = relations(world);
    const friends = known.friendsOf(owner);
    const friend = known.friendsOf(me).find((one) => friends.includes(one));
    if (friend) add('friend', { friend: friend.name });
    if (owner.need?.remote) add('remote');
    if (world.hoursSince(owner.activeAt) < 1) add('today');
    if (owner.verified.realname === 'approved') add('verified');
    if (yearsOf(owner) >= 3) add('years', { years: owner.experience });
  }
  if (more.stage === '已有收入') add('income');
  if (more.stage === '试点中') add('trial');
  if (more.followers) add('follow', { followers: more.followers });
  if (more.interested) add('few', { interested: more.interested });
  if (more.remote) add('remote');
  if (more.up) add('votes', { up: more.up });
  if (more.left) add('seats', { left: more.left });
  if (more.day) add('soon', { day: more.day });
  return why;
}

/** Scores whether a person or a project is looking for what the member offers. */
function seeksWhat({ kind, owner, more }: Thing, brought: Term): Fit | undefined {
  const tags = brought.tags ?? [];
  const sought = kind === 'people' ? owner?.need?.kind === 'hiring' && owner.need.role : more.role;
  const role = texts.words.roles.find(
    (one) =>
      one.role === sought && (one.role === brought.value || one.tags.some((tag) => tags.includes(tag))),
  )?.role;
  if (kind !== 'people') return role ? { score: 3, reason: 'need', values: { role } } : undefined;
  const need = owner?.wanted.find((tag) => tags.includes(tag)) ?? role;
  return need ? { score: 2, reason: 'sought', values: { need } } : undefined;
}

/** Whether the thing meets a condition that the member has ruled out. */
export function isRefused(seeker: Seeker, thing: Thing, term: Term): boolean {
  const person = thing.kind === 'people' ? thing.owner : undefined;
  if (!saysWhat(term)) return holds(seeker, thing, term);
  if (!person) return fitsThing(thing, term) !== undefined;
  if (term.group === 'kind') return person.kind === term.value;
  return person.industry === term.industry || person.skills.some((skill) => term.tags?.includes(skill));
}

/** Returns the results for a search, best first. */
export function find(world: World, me: Member, { kind, want, not, have, joins }: Wish): Found[] {
  const what = want.filter((term) => saysWhat(term) && term.group !== 'kind');
  const kinds = want.filter(({ group }) => group === 'kind');
  const isOffer = kind === 'projects' || joins;
  // Without a skill to look for, people who need the member's own skills are a good result.
  const own: Term = { group: 'tag', value: '', tags: me.skills, said: '' };
  const brings = isOffer ? have.filter(saysWhat) : kind === 'people' && !what.length ? [own] : [];
  // For remote work, it doesn't matter where somebody lives.
  const unwanted = want.some(({ value }) => value === 'remote')
    ? not.filter((term) => !saysWhere(term))
    : not;
  const known = thingsFor(world, kind, me);
  const all = known
    .filter((thing) => want.every((term) => holds({ world, me }, thing, term)))
    .filter((thing) => !unwanted.some((term) => isRefused({ world, me }, thing, term)));
  const alike = likenessTo(known, what.map(({ text = '' }) => text).join());
  return all
    .flatMap((thing): Found[] => {
      const person = kind === 'people' ? thing.owner : undefined;
      const fits = what.flatMap(
        (term) =>
          (person
            ? fitsPerson(person, term, alike(thing), isForMoney({ kind, want, not, have }))
            : fitsThing(thing, term)) ?? [],
      );
      const welcome = brings.flatMap((term) => seeksWhat(thing, term) ?? []);
      if (what.length ? !fits.length : isOffer && brings.length && !welcome.length) return [];
      const reasons = [...fits, ...welcome].sort((a, b) => b.score - a.score);
      const isKind = kinds.some(({ value }) => value === person?.kind);
      const place = thing.city === me.city ? 0.1 : isNear(thing.city, me.city) ? 0.05 : 0;
      const isWanted = person?.skills.some((skill) => me.wanted.includes(skill)) ? 0.2 : 0;
      return [
        {
          thing,
          score: reasons.reduce((sum, { score }) => sum + score, place + isWanted + (isKind ? 0.2 : 0)),
          fits: !what.length || fits.some(({ score }) => score >= CLOSE),
          why: [...reasons, ...besides(world, me, thing)],
        },
      ];
    })
    .sort((a, b) => b.score - a.score || b.thing.fresh - a.thing.fresh)
    .filter(({ score }, _, [best]) => !what.length || score >= best!.score * WORTH);
}
