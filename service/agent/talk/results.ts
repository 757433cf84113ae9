import type { Member } from '../../world';
import { unmetDemand } from './demand';
import {
  type Found,
  find,
  isForMoney,
  isNear,
  isRefused,
  nameOf,
  saysWhat,
  saysWhere,
  type Wish,
} from './find';
import type { Search } from './hear';
import type { Answer, Searched, Talk } from './memory';
import { choose, fill, marked, type Values } from './say';
import { type ReplyText, texts } from './texts';
import { aboutPerson, type Thing } from './things';
import { inWords, valuesOf, wordOf } from './values';
import { isKnownWord, type Term } from './words';

/** The most results that are shown at once. */
const SHOWN = 3;

/** Returns the strongest reason why a result fits, in words that weren't used lately. */
export function reasonFor({ memory }: Talk, { thing, why }: Found): string | undefined {
  for (const { reason, values } of why) {
    const chosen = choose(memory, texts.reasons[thing.kind][reason] ?? [], (text) => text, values);
    if (chosen) return chosen.text;
  }
  return undefined;
}

/** Returns the task that the member needs help with, as a noun: [写代码], not 会写代码的. */
function taskOf(wish?: Wish): string | undefined {
  const tasks = wish?.want.filter(({ group }) => group === 'tag' || group === 'role') ?? [];
  return inWords(tasks)
    ?.replace(/^(会|懂|能)/, '')
    .replace(/的$/, '');
}

/** Drafts a first message to somebody about the member's search. */
export function draft({ world, me, memory }: Talk, { name, fact, need }: Thing): string | undefined {
  const project = world.projects.find(({ owner, state }) => owner === me.slug && state === 'accepted');
  const values = {
    name,
    fact,
    need,
    city: me.city,
    mine: project?.title.split('：')[0] ?? (me.sub_industry || undefined),
    // Investors aren't asked for help with a task.
    task: isForMoney(memory.wish) ? undefined : taskOf(memory.wish),
  };
  return choose(memory, texts.drafts, (text) => text, values)?.text;
}

/** Returns the texts of a card: up to three short reasons, and a first message without quotation marks. */
export function introduction(talk: Talk, { thing, why }: Found) {
  const reasons = why.flatMap(({ reason, values }) => {
    const ways = texts.reasons[thing.kind][reason] ?? [];
    return ways.length ? (fill(ways[thing.id % ways.length]!, values) ?? []) : [];
  });
  return { reasons: reasons.slice(0, 3), draft: draft(talk, thing)?.replace(/^“|”$/g, '') };
}

export const filled = (replies: string[] | undefined, values: Values) =>
  (replies ?? []).flatMap((reply) => fill(reply, values) ?? []);

const applies = (want: Term[]) => (one: ReplyText) =>
  !one.when || want.some(({ group }) => group === one.when);

/** Describes the results. */
export function present(talk: Talk, shown: Found[], line: string): Answer {
  const { memory, voice } = talk;
  const best = shown[0]!;
  const { kind } = best.thing;
  const values = { ...valuesOf(talk, best.thing), reason: reasonFor(talk, best), count: shown.length };
  function items({ item = '' }: ReplyText) {
    const rows = shown.map(({ thing }, index) => fill(item, { ...valuesOf(talk, thing), n: index + 1 }));
    return rows.every(Boolean) ? rows.join('\n') : undefined;
  }
  const all = texts.found[kind][voice][shown.length === 1 ? 'one' : 'some'].filter(
    applies(memory.wish?.want ?? []),
  );
  const chosen = choose(
    memory,
    all,
    ({ text }) => text,
    (one) => ({ ...values, items: items(one) }),
    line,
  )!;
  return { ...marked(chosen.text), replies: filled(chosen.one.replies, values) };
}

/** Returns the condition that is best dropped to get results, and a nearby city that has some. */
function waysOut({ world, me, memory }: Talk, wish: Wish, isNew: (found: Found) => boolean) {
  const { want } = wish;
  const left = (terms: Term[]) => find(world, me, { ...wish, want: terms }).filter(isNew).length;
  const without = (term?: Term) => want.filter((one) => one !== term);
  const [drop] = want
    // Without its only skill or role, a search would find nearly everything.
    .filter((term) => !saysWhat(term) || want.filter(saysWhat).length > 1)
    .map((term) => ({ term, left: left(without(term)) }))
    .sort((a, b) => Number(saysWhat(a.term)) - Number(saysWhat(b.term)) || b.left - a.left)
    .filter((one) => one.left > 0);
  memory.drop = drop?.term;
  const where = want.find(saysWhere);
  const [near] = texts.words.cities
    .filter(({ city }) =>
      (where?.cities ?? [me.city]).some((wanted) => wanted !== city && isNear(wanted, city)),
    )
    .map(({ city }) => {
      const place: Term = { group: 'city', value: city, cities: [city], said: city };
      return { city, left: left([...without(where), place]) };
    })
    .sort((a, b) => b.left - a.left)
    .filter((one) => one.left > 0);
  return { drop: drop && { word: wordOf(drop.term), left: drop.left }, near };
}

/** Texts with these words fit only people. */
const OF_PEOPLE = /位|面孔|打招呼|约见/;

/** Texts with these words mention earlier results. They don't fit if all of those were refused. */
const OF_SHOWN = /第一位|刚才|见过|面孔|挑一位/;

/** Says that there are no results, or no more, and suggests what could help. */
function regret(
  talk: Talk,
  wish: Wish,
  isNew: (found: Found) => boolean,
  line: string,
  more: boolean,
): Answer {
  const { me, memory, voice } = talk;
  const { drop, near } = waysOut(talk, wish, isNew);
  const common = { want: inWords(wish.want), city: wish.want.find(saysWhere)?.value ?? me.city };
  const values = ({ text }: ReplyText): Values => ({
    ...common,
    drop: drop?.word,
    near: near?.city,
    left: text.includes('{near}') ? near?.left : drop?.left,
  });
  const isOpen = (text: string) => memory.last.length > 0 || !OF_SHOWN.test(text);
  const all = (more ? texts.end : texts.none[wish.kind])[voice]
    .filter(applies(wish.want))
    .filter(({ text }) => !more || wish.kind === 'people' || !OF_PEOPLE.test(text))
    .filter(({ text }) => isOpen(text));
  // Texts that suggest something are preferred.
  const ways = all.filter(({ text }) => /\{(drop|near)\}/.test(text) && !memory.said.has(text));
  const chosen =
    choose(memory, drop || near ? ways : [], ({ text }) => text, values, line) ??
    choose(memory, all, ({ text }) => text, values, line)!;
  memory.offer = drop && 'loosen';
  return { ...marked(chosen.text), replies: filled(chosen.one.replies, values(chosen.one)).filter(isOpen) };
}

/** The search has changed but has found the same results, so they aren't described again. */
function stillThere(talk: Talk, line: string): Answer {
  const { memory, voice } = talk;
  const [best] = memory.last;
  const values = {
    ...valuesOf(talk, best!.thing),
    now: inWords(memory.wish?.want ?? []),
    count: memory.last.length,
  };
  const sort = best!.thing.kind !== 'people' ? 'things' : memory.last.length === 1 ? 'one' : 'some';
  const ways = texts.same[voice].filter(({ when }) => when === sort);
  const { one, text } = choose(memory, ways, (way) => way.text, values, line)!;
  return { ...marked(text), replies: filled(one.replies, values) };
}

/** Returns a check whether the member has refused a person, by name or by a condition. */
export const isUnwanted =
  ({ me, memory }: Talk) =>
  (person: Member) =>
    memory.refused.has(`people ${person.id}`) ||
    Boolean(memory.wish?.not.some((term) => isRefused(me, aboutPerson(person), term)));

/** Removes the praise for having the right skill. Used if the people don't meet all demands. */
const withoutPraise = (one: Found): Found => ({
  ...one,
  why: one.why.filter(({ reason }) => reason !== 'tag' && reason !== 'role'),
});

/** Searches, and describes the results. */
export function search(talk: Talk, { wish: whole, more }: Search, line: string): Answer {
  const { world, me, memory } = talk;
  const isNew = (found: Found) =>
    !memory.refused.has(nameOf(found)) && !(more && memory.shown.has(nameOf(found)));
  const look = (wanted: Wish) => ({ wish: wanted, all: find(world, me, wanted).filter(isNew) });
  const strict = look(whole);
  const firm = whole.want.filter((term) => !term.soft || saysWhat(term));
  const yields = !strict.all.length && !more && firm.length < whole.want.length;
  const { wish, all } = yields ? look({ ...whole, want: firm }) : strict;
  memory.wish = wish;
  // If dropping a single condition wouldn't help, people with the right skill are shown anyway.
  const isStuck = !all.length && !more && wish.kind === 'people' && !waysOut(talk, wish, isNew).drop;
  const partly = isStuck ? look({ ...wish, want: wish.want.filter(saysWhat) }).all : [];
  const fitting = all.length ? all : partly;
  const found = fitting.slice(0, SHOWN);
  const searched: Searched = { wish, query: inWords(wish.want) ?? '', found, total: fitting.length };
  // "No more" is only true if there were results before.
  const isEnd = more && find(world, me, wish).length > 0;
  if (!found.length) {
    // Results that the new conditions rule out are removed from the last ones.
    memory.last = memory.last.filter(({ thing }) => !wish.not.some((term) => isRefused(me, thing, term)));
    return { ...regret(talk, wish, isNew, line, isEnd), searched };
  }
  const caveat = caveatFor(talk, line, wish, found, partly.length > 0);
  const told = (answer: Answer) => (caveat ? after(caveat, answer) : answer);
  const isSame =
    memory.last.length === found.length &&
    found.every((one) => memory.last.some((old) => nameOf(old) === nameOf(one)));
  if (isSame) {
    memory.last = found;
    return { ...told(stillThere(talk, line)), searched, isSame };
  }
  for (const one of found) memory.shown.set(nameOf(one), one);
  memory.last = found;
  memory.about = found[0]!.thing.owner;
  return { ...told(present(talk, caveat ? found.map(withoutPraise) : found, line)), searched };
}

/** Returns a remark if the people only come close to what was asked for. */
function caveatFor(
  { memory, voice }: Talk,
  line: string,
  wish: Wish,
  found: Found[],
  /** Whether they meet only some of the conditions. */
  isPartly: boolean,
): string | undefined {
  const word =
    wish.kind === 'people' && !wish.joins
      ? (unknownWord(line, wish, found) ?? unmetDemand(line, wish, found))
      : undefined;
  if (word) return choose(memory, texts.unknown[voice], (text) => text, { word })!.text;
  const what = wish.want
    .filter((term) => saysWhat(term) && term.group !== 'kind')
    .map(wordOf)
    .find(Boolean);
  if (!what || isForMoney(wish)) return undefined;
  const ways = isPartly ? texts.partly : found[0]!.fits ? undefined : texts.nearly;
  return ways && choose(memory, ways[voice], (text) => text, { what })!.text;
}

/** Returns a word in Latin letters from the search that none of the results mentions: 会写[rust]的. */
function unknownWord(line: string, { want }: Wish, found: Found[]): string | undefined {
  // Abbreviations in capitals must be met exactly: FDA.
  const names = line.match(/[A-Z]{3,}/g) ?? [];
  const said = want.map(wordOf).join(' ').toLowerCase();
  return [...(said.match(/[a-z][a-z+#]+/g) ?? []), ...names.map((name) => name.toLowerCase())].find(
    (word) => !isKnownWord(word) && !found.some(({ thing }) => thing.text.toLowerCase().includes(word)),
  );
}

/** Puts a sentence before an answer. */
export function after(first: string, second: Answer): Answer {
  const start = `${first}\n\n`;
  const spans = second.spans.map(({ id, start: from, end, quote }) => ({
    id,
    start: from + start.length,
    end: end + start.length,
    quote,
  }));
  return { ...second, text: start + second.text, spans };
}
