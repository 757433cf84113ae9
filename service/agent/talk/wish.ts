import { saysWhat, saysWhere, type Wish } from './find';
import type { Kind } from './texts';
import type { Reading, Term } from './words';

// How a line changes the current search.

/** Returns the subject of a condition. A search has one condition for each. */
const slotOf = (term: Term) =>
  saysWhere(term) ? 'where' : saysWhat(term) && term.group !== 'kind' ? 'what' : term.group;

/** Joins several places into one condition: somebody in any of them fits. */
function joined(places: Term[]): Term[] {
  const all = places.filter(({ cities }) => cities);
  if (!all.length) return places.slice(-1);
  // "Near Shanghai" includes the neighbouring cities.
  const isAround = places.some(({ said }) => /附近|周边/.test(said));
  const cities = new Set(all.flatMap(({ cities, near = [] }) => [...cities!, ...(isAround ? near : [])]));
  const names = new Set(all.map(({ show, value }) => show ?? value));
  return [{ ...all[0]!, cities: [...cities], show: [...names].join('、') }];
}

const isSame = (a: Term, b: Term) => a.group === b.group && a.value === b.value;
const distinct = (terms: Term[]) =>
  terms.filter((term, at) => terms.findIndex((one) => isSame(one, term)) === at);

/** Conditions that only one of them can meet. For the other, the agent mustn't claim that he has applied them. */
const OF_PEOPLE = /^(benefit|kind|gender|exp|more)$/;
const OF_THINGS = /^(benefit|stage|transfer|service)$/;

/** Returns the search after a line. New conditions replace older ones about the same subject. The others stay. */
export function wishAfter(old: Wish | undefined, kind: Kind, reading: Reading): Wish {
  const { text, want, bare, have, any } = reading;
  const other = kind === 'people' ? OF_THINGS : OF_PEOPLE;
  const fresh = [...want, ...bare].filter(({ group }) => !other.test(group));
  const slots = new Set(fresh.map(slotOf));
  const isNew = slots.has('what') || old?.kind !== kind;
  // 不是刺绣,是贴纸 corrects the subject, and rules nobody out.
  const not = reading.not.filter((term) => !(slots.has('what') && saysWhat(term) && text.includes('不是')));
  const isGone = (term: Term) =>
    slots.has(slotOf(term)) ||
    // 我缺钱,[找投资人]: nobody must be both.
    (term.value === '融资' && fresh.some(({ value }) => value === 'investor')) ||
    [...not, ...any].some(
      (one) => slotOf(one) === slotOf(term) && (one.value === term.value || !saysWhat(one)),
    );
  // A new subject begins a new search, but the place and the time stay.
  const kept = (old?.want ?? []).filter(
    (term) => !isGone(term) && (!isNew || saysWhere(term) || term.group === 'time'),
  );
  // For a new search, the old place is only a preference.
  const all = [...fresh, ...(isNew ? kept.map((term) => ({ ...term, soft: true })) : kept)];
  return {
    kind,
    want: [
      ...distinct(all.filter((term) => !saysWhere(term))),
      ...joined([...all, ...any].filter(saysWhere)),
    ],
    // 都不是广州的,有没有广州的: the first part only complains.
    not: [
      ...not.filter((term) => !fresh.some((one) => isSame(one, term))),
      ...(isNew ? [] : (old?.not ?? []).filter((term) => !isGone(term))),
    ],
    have: distinct([...have, ...(old?.have ?? [])]),
  };
}

/** Words for the conditions that a member may want to relax. */
const LOOSE: [RegExp, string][] = [
  [/城市|地点|同城|远/, 'where'],
  [/时间|全职/, 'time'],
  [/价|钱|预算|贵/, 'money'],
  [/经验/, 'exp'],
  [/性别|男女/, 'gender'],
];

/** Returns the search without the condition that the line names, or else without the one that hinders most. */
export function loosened(wish: Wish, { text, want, bare, not, any }: Reading, drop?: Term): Wish {
  const named = [...want, ...bare, ...not, ...any].map(slotOf);
  const slots = named.length ? named : LOOSE.flatMap(([words, slot]) => (words.test(text) ? [slot] : []));
  const last = drop ?? wish.want.findLast((term) => !saysWhat(term));
  const stays = (term: Term) => !slots.includes(slotOf(term)) || saysWhat(term);
  const wanted = wish.want.filter(slots.length ? stays : (term) => term !== last);
  return { ...wish, not: wish.not.filter(stays), want: wanted };
}
