import type { ReactionSpan } from '../../../src/store/records/groupAgent';
import type { Member } from '../../world';
import { aboutPerson, type Thing } from '../things';
import { type Found, find, isRefused, nameOf, saysWhat, type Wish } from './find';
import type { Search } from './hear';
import type { Answer, Searched, Talk } from './memory';
import { choose, fill, marked, type Values } from './say';
import { type ReplyText, texts } from './texts';
import { inWords, valuesOf, wordOf } from './values';
import type { Term } from './words';

/** The most results that are shown at once. */
const SHOWN = 3;

/** Drafts a first message. It says only what is certain, and each further one is shorter. */
export function draft({ memory }: Talk, { name, fact }: Thing, line = ''): string | undefined {
  const shortest = texts.drafts.at(-1)!;
  const isShort = /短/.test(line) && memory.said.has(shortest);
  return choose(memory, isShort ? [shortest] : texts.drafts, (text) => text, { name, fact })?.text;
}

export const filled = (replies: string[] | undefined, values: Values) =>
  (replies ?? []).flatMap((reply) => fill(reply, values) ?? []);

/** Chooses the text that is closest to the member's line, with its suggested replies. */
function reply({ memory }: Talk, ways: ReplyText[], values: (one: ReplyText) => Values, line: string) {
  const chosen = choose(memory, ways, ({ text }) => text, values, line);
  return chosen && { ...marked(chosen.text), replies: filled(chosen.one.replies, values(chosen.one)) };
}

/** Describes the results and names what was searched for, so that the member sees what was understood. */
export function present(talk: Talk, shown: Found[], line: string, flaw?: string, lost?: string): Answer {
  const { memory, voice } = talk;
  const { thing: best } = shown[0]!;
  const want = inWords(memory.wish?.want ?? []);
  const have = inWords(memory.wish?.have ?? []);
  const known = { ...valuesOf(talk, best), count: shown.length, want, have, lost };
  const values = ({ item = '' }: ReplyText) => {
    const rows = shown.map(({ thing }, index) => fill(item, { ...valuesOf(talk, thing), n: index + 1 }));
    return { ...known, items: rows.every(Boolean) ? rows.join('\n') : undefined };
  };
  const all = flaw
    ? texts.close[voice].filter(({ when }) => when === flaw)
    : texts.found[best.kind][voice][shown.length === 1 ? 'one' : 'some'];
  const named = want ? all.filter(({ text }) => text.includes('{want}')) : [];
  return reply(talk, named.length ? named : all, values, line)!;
}

/** Returns the condition whose removal gives the most results that fit. */
function wayOut({ world, me, memory }: Talk, wish: Wish, isNew: (found: Found) => boolean) {
  const foundWithout = (dropped: Term) =>
    find(world, me, { ...wish, want: wish.want.filter((term) => term !== dropped) });
  // Without its only skill, a search would find nearly everything.
  const [best] = wish.want
    .filter((term) => !saysWhat(term) && !/^(transfer|service)$/.test(term.group))
    .map((term) => ({ term, left: foundWithout(term).filter((one) => one.fits && isNew(one)).length }))
    .filter(({ left }) => left > 0 && (wish.kind !== 'people' || wish.want.some(saysWhat)))
    .sort((a, b) => b.left - a.left);
  memory.drop = best?.term;
  return best;
}

/** Says that there are no results, or no more, and suggests what could help. */
function regret(talk: Talk, wish: Wish, isNew: (found: Found) => boolean, line: string, isEnd: boolean) {
  const { memory, voice } = talk;
  const way = wayOut(talk, wish, isNew);
  // A word that nobody has written isn't repeated: it may be half of what the member has said.
  const want = wish.joins || wish.want.some(({ isWord }) => isWord) ? undefined : inWords(wish.want);
  const values = () => ({ want, drop: way && wordOf(way.term), left: way?.left });
  const all = (isEnd ? texts.end : texts.none[wish.kind])[voice].filter(
    ({ text }) => isEnd || text.includes('{want}') === Boolean(want),
  );
  // Texts that suggest something are preferred.
  const ways = all.filter(({ text }) => text.includes('{drop}') && !memory.said.has(text));
  memory.offer = way && 'loosen';
  return reply(talk, ways, values, line) ?? reply(talk, all, values, line)!;
}

/** The search has changed but has found the same results, so they aren't described again. */
function stillThere(talk: Talk, line: string): Answer {
  const { last, wish } = talk.memory;
  const { thing } = last[0]!;
  const values = { ...valuesOf(talk, thing), want: inWords(wish?.want ?? []), count: last.length };
  const sort = thing.kind !== 'people' ? 'things' : last.length === 1 ? 'one' : 'some';
  const ways = texts.same[talk.voice].filter(({ when }) => when === sort);
  return reply(talk, ways, () => values, line)!;
}

/** Returns a check whether the member has refused a person, by name or by a condition. */
export const isUnwanted = (talk: Talk) => (person: Member) =>
  talk.memory.refused.has(`people ${person.id}`) ||
  Boolean(talk.memory.wish?.not.some((term) => isRefused(talk, aboutPerson(person), term)));

/** Returns a `when` of the texts for results that don't meet a skill or a subject. */
function flawOf({ kind, want, joins }: Wish, found: Found[], lost: Term[]) {
  if (joins) return 'joins';
  if (want.some(saysWhat)) return found[0]!.fits ? undefined : 'things.near';
  return lost.length ? 'things.lost' : kind === 'people' ? 'open' : 'things.open';
}

/** Searches, and describes the results. */
export function search(talk: Talk, { wish: whole, more }: Search, line: string): Answer {
  const { world, me, memory } = talk;
  const isNew = (found: Found) =>
    !memory.refused.has(nameOf(found)) && !(more && memory.shown.has(nameOf(found)));
  const look = (want: Term[]) => find(world, me, { ...whole, want }).filter(isNew);
  // If nothing meets all conditions, preferences are dropped. If no event or group is about the subject, those of the
  // place may still be of use.
  const firm = whole.want.filter((term) => !term.soft || saysWhat(term));
  const places = /events|groups/.test(whole.kind) ? [firm.filter((term) => !saysWhat(term))] : [];
  const ways = [whole.want, firm, ...places].slice(0, more ? 1 : 3);
  const want = ways.find((way) => look(way).length) ?? ways[1] ?? whole.want;
  const wish = { ...whole, want };
  // Whoever gives up a condition for more results sees the new ones first.
  const isWider = memory.drop && !whole.want.includes(memory.drop);
  const isOld = (one: Found) => Number(isWider && memory.shown.has(nameOf(one)));
  const fitting = look(want).sort((a, b) => isOld(a) - isOld(b));
  const found = fitting.slice(0, SHOWN);
  memory.drop = undefined;
  const searched: Searched = { wish, query: inWords(want) ?? '', found, total: fitting.length };
  memory.wish = wish;
  if (!found.length) {
    // Earlier results stay only if they still have the right skill.
    const able = new Set(find(world, me, { ...wish, want: want.filter(saysWhat) }).map(nameOf));
    memory.last = memory.last.filter((one) => able.has(nameOf(one)));
    if (!memory.last.some(({ thing }) => thing.owner === memory.about)) memory.about = undefined;
    // There are results, but the member has seen or refused them all.
    const isEnd = find(world, me, { ...wish, not: [] }).some((one) => memory.shown.has(nameOf(one)));
    // What nobody has written is forgotten, so that the next line begins anew.
    memory.wish = { ...wish, want: want.filter(({ isWord }) => !isWord) };
    return { ...regret(talk, wish, isNew, line, isEnd), searched };
  }
  const isSame = String(memory.last.map(nameOf).sort()) === String(found.map(nameOf).sort());
  memory.last = found;
  if (isSame) return { ...stillThere(talk, line), searched };
  for (const one of found) memory.shown.set(nameOf(one), one);
  memory.about = found[0]!.thing.owner;
  const lost = whole.want.filter((term) => saysWhat(term) && !want.includes(term));
  return { ...present(talk, found, line, flawOf(wish, found, lost), inWords(lost)), searched };
}

/** Puts a sentence before an answer. */
export function after(first: string, second: Answer): Answer {
  const before = `${first}\n\n`;
  const by = before.length;
  const moved = (span: ReactionSpan) => ({ ...span, start: span.start + by, end: span.end + by });
  return { ...second, text: before + second.text, spans: second.spans.map(moved) };
}
