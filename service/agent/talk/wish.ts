import { saysWhat, saysWhere, type Wish } from './find';
import type { Kind } from './texts';
import { type Reading, type Term, unknownGoods, unknownSubject } from './words';

// How a line changes the current search.

/** Joins several places into one condition: somebody in any of them fits. */
function joined(places: Term[]): Term[] {
  const [first, ...others] = places.filter(({ cities }) => cities);
  if (!first) return places.slice(-1);
  // "Near Shanghai" includes the neighbouring cities.
  const isAround = places.some(({ said }) => /附近|周边/.test(said));
  const cities = new Set(
    [first, ...others].flatMap(({ cities, near = [] }) => [...cities!, ...(isAround ? near : [])]),
  );
  const names = new Set([first, ...others].map(({ value }) => value));
  return [{ ...first, cities: [...cities], value: [...names].join('、') }];
}

/** Returns the subject of a condition. */
export const slotOf = (term: Term) => (saysWhere(term) ? 'where' : saysWhat(term) ? 'what' : term.group);

/** Keeps one condition for each subject, but all skills and roles without duplicates. */
function distinct(terms: Term[]): Term[] {
  const known = new Set<string>();
  return terms.filter((term) => {
    const name = saysWhat(term) ? `${term.group} ${term.value}` : slotOf(term);
    return !known.has(name) && known.add(name);
  });
}

/** Words that carry the subject over to a search of another kind. */
const ALIKE = /类似|这方面|这类|相关|也看看|同样/;

/** Returns the search after a line. New conditions replace older ones about the same subject. The others stay. */
export function wishAfter(old: Wish | undefined, kind: Kind, reading: Reading, brings = false): Wish {
  const { want, bare, have, not, any } = reading;
  // Besides a clear request, other skills in the line only tell the story. If the member wants to join a project,
  // they are the member's own.
  const told = brings || want.some(saysWhat) ? bare.filter(saysWhat) : [];
  const fresh = [...want, ...bare.filter((term) => !told.includes(term))];
  const slots = new Set(fresh.map(slotOf));
  const anew = slots.has('what') || (old?.kind !== kind && !ALIKE.test(reading.text));
  const refused = ({ group, value }: Term) =>
    [...not, ...any].some((one) => one.group === group && one.value === value) ||
    // If part-time is fine too, the time no longer matters.
    (group === 'time' && any.some((one) => one.group === group));
  const kept = (old?.want ?? []).filter((term) => {
    const slot = slotOf(term);
    if (slot === 'where') return !slots.has(slot) && !not.some(({ value }) => value === term.value);
    return !slots.has(slot) && !refused(term) && (!anew || (slot === 'time' && old?.kind === kind));
  });
  // For a search of another kind, the old place is only a preference.
  const still = old?.kind === kind ? kept : kept.map((term) => ({ ...term, soft: true }));
  const places = [...fresh, ...still, ...any].filter(saysWhere);
  const others = [...fresh, ...kept].filter((term) => !saysWhere(term));
  return {
    kind,
    want: [...distinct(others), ...joined(places)],
    not: [
      ...not,
      ...(old?.not ?? []).filter(
        (term) => !slots.has(slotOf(term)) && !any.some(({ group }) => group === term.group),
      ),
    ],
    have: distinct([...have, ...(brings ? told : []), ...(old?.have ?? [])]),
  };
}

/** Returns a search of another kind or about another subject. If no list knows the subject, its name is used. */
export function newWish(old: Wish | undefined, kind: Kind, reading: Reading, brings: boolean): Wish {
  const named = [...reading.want, ...reading.bare, ...reading.have].some(saysWhat);
  const unknown = kind === 'opportunities' ? unknownGoods : unknownSubject;
  const subject = named ? undefined : unknown(reading.text);
  return wishAfter(old, kind, subject ? { ...reading, want: [...reading.want, subject] } : reading, brings);
}

/** The conditions that a member may want to relax, by the words for them. */
const LOOSE: [RegExp, string][] = [
  [/城市|地点|同城/, 'where'],
  [/时间/, 'time'],
  [/价|钱|预算/, 'money'],
  [/经验/, 'exp'],
  [/性别|男女/, 'gender'],
];

/** Removes the condition that follows: [不限]成都了, [不用非得]全职. */
const FREES = /(不限|不卡|不管|不必|不用|不一定)(非得?|说?是|要|在|得)*$/;

/** Returns the search without the conditions that a line removes by name, or undefined if it removes none. */
export function freed(wish: Wish, { text, want, bare, not, any }: Reading): Wish | undefined {
  const slots = [...want, ...bare, ...not, ...any]
    .filter((term) => !saysWhat(term) && FREES.test(text.slice(0, text.indexOf(term.said))))
    .map(slotOf);
  return slots.length
    ? { ...wish, want: wish.want.filter((term) => !slots.includes(slotOf(term))) }
    : undefined;
}

export function loosened(wish: Wish, text: string, drop?: Term): Wish {
  const slot = LOOSE.find(([words]) => words.test(text))?.[1];
  const out = slot ? wish.want.find((term) => slotOf(term) === slot) : drop;
  return {
    ...wish,
    want: wish.want.filter((term) => term !== (out ?? wish.want.findLast((one) => !saysWhat(one)))),
  };
}

const NEARBY: Term = { group: 'near', value: 'same', show: '同城', said: '同城' };

/** Applies a correction to the search. "Too far" and "another city" change the place without naming one. */
export function corrected(old: Wish, reading: Reading): { wish: Wish; more: boolean } | undefined {
  const { text, want, bare, not, any } = reading;
  const changes = [...want, ...bare, ...not, ...any].length > 0;
  if (changes) return { wish: wishAfter(old, old.kind, reading), more: false };
  // Prices are seldom known, so other results are shown.
  if (/太贵|便宜/.test(text)) return { wish: old, more: true };
  const anywhere = old.want.filter((term) => !saysWhere(term));
  if (/太远/.test(text)) return { wish: { ...old, want: [...anywhere, NEARBY] }, more: false };
  return /城市/.test(text) ? { wish: { ...old, want: anywhere }, more: true } : undefined;
}
