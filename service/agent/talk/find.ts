import { relations } from '../../relations';
import type { Member, World } from '../../world';
import { type Kind, texts } from './texts';
import { type Thing, thingsFor } from './things';
import type { Term } from './words';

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
function holds(me: Member, { owner, city, kind, more }: Thing, term: Term): boolean {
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
      return term.value === 'today' ? owner.active_hours < 24 : owner.verified.realname === 'approved';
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

/** Scores how well a person fits a skill, role or trade. Returns undefined if they don't. */
function fitsPerson(member: Member, thing: Thing, term: Term, forInvestment: boolean): Fit | undefined {
  const { skills, need, investor } = member;
  const can = skills.filter((skill) => term.tags?.includes(skill));
  switch (term.group) {
    case 'tag': {
      const { industry } = term;
      if (forInvestment && investor && industry) {
        const invests = investor.areas.includes(industry);
        const values = { area: industry, min: investor.min, max: investor.max };
        return invests ? { score: 3, reason: 'invest', values } : undefined;
      }
      if (can[0]) return { score: 3 + can.length / 4, reason: 'tag', values: { tag: can[0] } };
      const near = skills.find((skill) => term.near?.includes(skill));
      if (near) return { score: 1, reason: 'near', values: { tag: near, want: term.said } };
      return thing.text.includes(term.said) ? { score: 1.5, reason: 'text', values: {} } : undefined;
    }
    case 'role':
      if (need?.kind === 'seeking' && need.role === term.value) {
        return { score: 3 + can.length / 4, reason: 'role', values: { role: term.value } };
      }
      return can[0] ? { score: 2, reason: 'tag', values: { tag: can[0] } } : undefined;
    case 'industry': {
      const values = { industry: term.value };
      if (forInvestment && investor?.areas.includes(term.industry!)) {
        return {
          score: 3,
          reason: 'invest',
          values: { area: term.industry!, min: investor.min, max: investor.max },
        };
      }
      const same = term.sub ? member.sub_industry === term.sub : member.industry === term.industry;
      return same ? { score: 2, reason: 'industry', values } : undefined;
    }
    case 'kind':
      return member.kind === term.value ? { score: 1, reason: 'kind', values: {} } : undefined;
    default:
      return undefined;
  }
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
    if (owner.active_hours < 1) add('today');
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
export function isRefused(me: Member, thing: Thing, term: Term): boolean {
  const person = thing.kind === 'people' ? thing.owner : undefined;
  if (term.group === 'kind' && person) return person.kind === term.value;
  if (!saysWhat(term)) return holds(me, thing, term);
  const fit = person ? fitsPerson(person, thing, term, false) : fitsThing(thing, term);
  return fit !== undefined && fit.score >= 2;
}

/** Returns the results for a search, best first. */
export function find(world: World, me: Member, { kind, want, not, have, joins }: Wish): Found[] {
  const what = want.filter(saysWhat);
  const asked = what.some(({ group }) => group !== 'kind');
  // Without a skill or role to look for, people who need the member's own skills are a good result.
  const own: Term = { group: 'tag', value: '', tags: me.skills, said: '' };
  const isOffer = kind === 'projects' || joins;
  const brings = isOffer ? have.filter(saysWhat) : kind === 'people' && !asked ? [own] : [];
  const remote = want.some(({ value }) => value === 'remote');
  const forInvestment = want.some(({ value }) => value === 'investor');
  // For remote work, it doesn't matter where somebody lives.
  const unwanted = remote ? not.filter((term) => !saysWhere(term)) : not;

  function judge(thing: Thing): Found | undefined {
    if (!want.every((term) => holds(me, thing, term))) return undefined;
    if (unwanted.some((term) => isRefused(me, thing, term))) return undefined;
    const person = kind === 'people' ? thing.owner : undefined;
    const fits = what.flatMap(
      (term) => (person ? fitsPerson(person, thing, term, forInvestment) : fitsThing(thing, term)) ?? [],
    );
    // If a skill is asked for, being an investor or a student isn't enough.
    if (asked ? !fits.some(({ reason }) => reason !== 'kind') : what.length && !fits.length) return undefined;
    const welcome = brings.flatMap((term) => seeksWhat(thing, term) ?? []);
    if (isOffer && brings.length && !asked && !welcome.length) return undefined;
    const all = [...fits, ...welcome].sort((a, b) => b.score - a.score);
    const close = thing.city === me.city ? 0.4 : isNear(thing.city, me.city) ? 0.2 : 0;
    // Groups for several cities have no city of their own, but their texts name them.
    const local =
      kind === 'groups' && want.some((term) => saysWhere(term) && thing.text.includes(term.value));
    const online = remote && person?.need?.remote ? 0.5 : 0;
    return {
      thing,
      score: all.reduce((sum, fit) => sum + fit.score, close + online + Number(local)),
      fits: all.some(({ score }) => score >= 2) && (forInvestment || !person?.investor),
      why: [...all, ...besides(world, me, thing)],
    };
  }

  const found = thingsFor(world, kind, me).flatMap((thing) => judge(thing) ?? []);
  // Results that are only close are shown if there are no better ones.
  const better = found.filter(({ fits }) => fits);
  return (better.length && (asked || kind !== 'people') ? better : found).sort(
    (a, b) => b.score - a.score || b.thing.fresh - a.thing.fresh,
  );
}
