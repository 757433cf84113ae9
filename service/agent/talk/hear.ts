import type { SearchIntent } from '../../../src/store/records/groupAgent';
import { relations } from '../../relations';
import { saysWhat, saysWhere, type Wish } from './find';
import { intentById } from './intents';
import type { Talk } from './memory';
import { recognise } from './recognise';
import type { IntentText, Kind } from './texts';
import { type Reading, read, type Term, tidy, unknownSubject } from './words';

/** What the agent has understood. */
export interface Heard {
  line: string;
  reading: Reading;
  intent: IntentText;
  /** The search that this asks for. */
  search?: Search;
}

export interface Search {
  intent: SearchIntent;
  wish: Wish;
  /** Others than were shown before. */
  more: boolean;
}

const KINDS: Record<string, Kind> = {
  people: 'people',
  join: 'projects',
  projects: 'projects',
  opportunities: 'opportunities',
  groups: 'groups',
  articles: 'articles',
  events: 'events',
};

const SEARCHES: Record<Kind, SearchIntent> = {
  people: 'people_search',
  projects: 'project_partnership_search',
  opportunities: 'opportunity_search',
  groups: 'community_search',
  articles: 'startup_digest',
  events: 'community_search',
};

/** Places are alternatives: somebody who is in one of them fits. */
function joined(places: Term[]): Term[] {
  const [first, ...others] = places.filter(({ cities }) => cities);
  if (!first) return places.slice(-1);
  const cities = new Set([first, ...others].flatMap((place) => place.cities!));
  const names = new Set([first, ...others].map(({ value }) => value));
  return [{ ...first, cities: [...cities], value: [...names].join('、') }];
}

const slotOf = (term: Term) => (saysWhere(term) ? 'where' : saysWhat(term) ? 'what' : term.group);

/** The first of each slot; of what is looked for everything, but nothing twice. */
function distinct(terms: Term[]): Term[] {
  const known = new Set<string>();
  return terms.filter((term) => {
    const name = saysWhat(term) ? `${term.group} ${term.value}` : slotOf(term);
    return !known.has(name) && known.add(name);
  });
}

/** Words that carry a topic over to another kind of search. */
const ALIKE = /类似|这方面|这类|相关|也看看|同样/;

/** New conditions take the place of older ones about the same; the others go on. */
function wishAfter(old: Wish | undefined, kind: Kind, reading: Reading, brings = false): Wish {
  const { want, bare, have, not, any } = reading;
  // Beside what is sought, other things only tell the story; who wants to join brings them along.
  const told = brings || want.some(saysWhat) ? bare.filter(saysWhat) : [];
  const fresh = [...want, ...bare.filter((term) => !told.includes(term))];
  const slots = new Set(fresh.map(slotOf));
  const anew = slots.has('what') || (old?.kind !== kind && !ALIKE.test(reading.text));
  const refused = ({ group, value }: Term) =>
    [...not, ...any].some((one) => one.group === group && one.value === value);
  const kept = (old?.want ?? []).filter((term) => {
    const slot = slotOf(term);
    if (slot === 'where') return !slots.has(slot) && !not.some(({ value }) => value === term.value);
    return !slots.has(slot) && !refused(term) && (!anew || slot === 'time');
  });
  const places = [...fresh, ...kept, ...any].filter(saysWhere);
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

/** Which condition a member wants to be less strict about. */
const LOOSE: [RegExp, string][] = [
  [/城市|地点|同城/, 'where'],
  [/时间/, 'time'],
  [/价|钱|预算/, 'money'],
  [/经验/, 'exp'],
];

function loosened(wish: Wish, text: string, drop?: Term): Wish {
  const slot = LOOSE.find(([words]) => words.test(text))?.[1];
  const out = slot ? wish.want.find((term) => slotOf(term) === slot) : drop;
  return {
    ...wish,
    want: wish.want.filter((term) => term !== (out ?? wish.want.findLast((one) => !saysWhat(one)))),
  };
}

const isElse = (term: Term) => !saysWhere(term);
const NEARBY: Term = { group: 'near', value: 'same', show: '同城', said: '同城' };

/** Understands a line by what was said before, and remembers what it asks for. */
export function hear({ world, me, memory }: Talk, line: string): Heard {
  const reading = read(tidy(line));
  const { blocks } = relations(world);
  const named = world.members.find(
    (member) => member !== me && line.includes(member.name) && !blocks.has(member, me),
  );
  if (named) memory.about = named;
  const intent = recognise(reading, memory, named !== undefined);
  const { wish: old, offer } = memory;
  const searching = (wish: Wish, more = false): Heard => {
    memory.wish = wish;
    return { line, reading, intent, search: { intent: SEARCHES[wish.kind], wish, more } };
  };
  // A "yes" means what was offered.
  const id = intent.id === 'nod' && offer ? offer : intent.id;
  const kind = KINDS[id];
  if (kind) {
    const named = [...reading.want, ...reading.bare, ...reading.have].some(saysWhat);
    const subject = named ? undefined : unknownSubject(reading.text);
    if (subject) reading.want.push(subject);
    return searching(wishAfter(old, kind, reading, id === 'join'));
  }
  if (old && id === 'correct') {
    const changes = [...reading.want, ...reading.bare, ...reading.not, ...reading.any].length > 0;
    if (changes) return searching(wishAfter(old, old.kind, reading));
    // "Too far" and "another city" name no condition, but they touch one.
    if (/太远/.test(reading.text)) return searching({ ...old, want: [...old.want.filter(isElse), NEARBY] });
    if (/城市/.test(reading.text)) return searching({ ...old, want: old.want.filter(isElse) }, true);
  }
  if (old && id === 'resume') return searching(old);
  if (old && id === 'loosen') return searching(loosened(old, reading.text, memory.drop));
  if (old && id === 'more') return searching(wishAfter(old, old.kind, reading), true);
  // What somebody talks about may become what they look for.
  if (id === 'topic' || id === 'idea') memory.wish = wishAfter(old, 'people', reading);
  return { line, reading, intent: intentById(id) };
}
