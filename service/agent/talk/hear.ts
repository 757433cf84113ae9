import type { SearchIntent } from '../../../src/store/records/groupAgent';
import { saysWhat, saysWhere, type Wish } from './find';
import { compare, intentById, urgent } from './intents';
import type { Memory } from './memory';
import type { IntentText, Kind } from './texts';
import { type Reading, read, type Term, tidy } from './words';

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

/** Below this a line shares too little with an intent to go by it alone. */
const CLEAR = 0.3;

/** Questions about a person, and what can be done with them. */
const ABOUT = /^(about|introduce|draft|phone)/;

/** Small talk: as part of a longer line it means little, and it ends no theme. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];

function recognise({ text, want, bare, not, any, seeks }: Reading, memory: Memory): IntentText {
  const heavy = urgent(text);
  if (heavy) return heavy;
  const { theme, wish, about } = memory;
  // Heavy talk goes on until it has turned; other themes end with their last question.
  const goesOn = theme && (theme.id === 'crisis' || theme.turn + 1 < theme.answer.length);
  const weighed = (part: string) =>
    compare(part)
      .filter(({ intent }) => !intent.after || intent.after === theme?.id)
      .map(({ intent, score }) => ({
        intent,
        score: MINOR.includes(intent.id) ? score * Math.min(1, 5 / part.length) : score,
      }))
      .sort((a, b) => b.score - a.score);
  const ranked = weighed(text);
  const clear = ranked[0] && ranked[0].score >= CLEAR ? ranked[0].intent : undefined;
  const terms = [...want, ...bare, ...not, ...any];

  // A question about "him" is about whom they spoke of.
  if (about && /^那?[他她]/.test(text)) {
    const asked = ranked.find(({ intent }) => ABOUT.test(intent.id));
    if (asked) return asked.intent;
  }
  // Once something is looked for, a condition alone changes it.
  const alone = !terms.some(saysWhat) || not.some(saysWhat);
  const talks =
    clear && (ABOUT.test(clear.id) || (clear.intent === 'conversation' && !MINOR.includes(clear.id)));
  if (wish && terms.length && alone && !talks && !want.some(saysWhat)) return intentById('correct');
  if (clear) return clear;
  const person = bare.some(({ group }) => group === 'kind' || group === 'role');
  if (want.some(saysWhat) || person || (seeks && bare.some(saysWhat))) return intentById('people');
  // One part may be clear where the whole is not.
  const parts = text.split(',').flatMap((part) => weighed(part)[0] ?? []);
  const [clearest] = parts.sort((a, b) => b.score - a.score);
  if (parts.length > 1 && clearest!.score >= 2 * CLEAR) return clearest!.intent;
  if (goesOn) return intentById(theme.id);
  if (bare.some(saysWhat)) return intentById('topic');
  return intentById('else');
}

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

/** New conditions take the place of older ones about the same; the others go on. */
function wishAfter(old: Wish | undefined, kind: Kind, reading: Reading, brings = false): Wish {
  const { want, bare, have, not, any } = reading;
  // Beside what is sought, other things only tell the story; who wants to join brings them along.
  const told = brings || want.some(saysWhat) ? bare.filter(saysWhat) : [];
  const fresh = [...want, ...bare.filter((term) => !told.includes(term))];
  const slots = new Set(fresh.map(slotOf));
  const anew = slots.has('what');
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

/** Understands a line by what was said before, and remembers what it asks for. */
export function hear(memory: Memory, line: string): Heard {
  const reading = read(tidy(line));
  const intent = recognise(reading, memory);
  const { wish: old, offer } = memory;
  const searching = (wish: Wish, more = false): Heard => {
    memory.wish = wish;
    return { line, reading, intent, search: { intent: SEARCHES[wish.kind], wish, more } };
  };
  // A "yes" means what was offered.
  const id = intent.id === 'nod' && offer ? offer : intent.id;
  const kind = KINDS[id];
  if (kind) return searching(wishAfter(old, kind, reading, id === 'join'));
  if (old && (id === 'correct' || id === 'resume')) return searching(wishAfter(old, old.kind, reading));
  if (old && id === 'loosen') return searching(loosened(old, reading.text, memory.drop));
  if (old && id === 'more') return searching(wishAfter(old, old.kind, reading), true);
  // What somebody talks about may become what they look for.
  if (id === 'topic' || id === 'idea') memory.wish = wishAfter(old, 'people', reading);
  return { line, reading, intent: intentById(id) };
}
