import type { DrinkSource } from '../../../src/store/records/groupAgent';
import { othersLike } from './describe';
import { tellThing } from './fields';
import { type Found, saysWhat, saysWhere } from './find';
import { type Heard, hear, type Search } from './hear';
import { intentById } from './intents';
import { askAgain, hasAnswered, tellOf, verdictOnDraft, wantedBy } from './introduce';
import type { Answer, Talk } from './memory';
import { ABOUT, MINOR } from './rank';
import { after, draft, filled, present, reasonFor, search } from './results';
import { choose, fill, marked, type Values } from './say';
import { type IntentText, texts } from './texts';
import { aboutPerson } from './things';
import { inWords, names, valuesOf, wordOf } from './values';

const plain = (text: string, replies: string[] = []): Answer => ({ ...marked(text), replies });

/** Returns the result that the line mentions, otherwise that of the person whom the conversation is about. */
const spokenOf = ({ memory }: Talk, { pointed }: Heard) =>
  pointed.chosen[0] ?? memory.last.find(({ thing }) => !thing.owner || thing.owner === memory.about);

const called = (found: Found[]) => found.map(({ thing }) => thing.name).join('、') || undefined;

const quoted = (text: string) => Array.from(text.matchAll(/「([^」]+)」/g), ([, quote]) => quote!);

/** Reads the member's votes from a line in the app's format: one row for each kind of vote. */
function verdicts(line: string): Values {
  const rows = line.split('\n').slice(1);
  const passage = (against: boolean) =>
    rows.filter((row) => row.split('：')[0]!.includes('不') === against).flatMap(quoted)[0];
  return { agree: passage(false), disagree: passage(true) };
}

/** Returns the values for the placeholders in an intent's answers. */
export function valuesFor(talk: Talk, heard: Heard): Values {
  const { line, reading, intent, pointed, agreed, open } = heard;
  const { me, memory } = talk;
  const { want = [], have = [] } = memory.wish ?? {};
  const wish = inWords(want);
  const values: Values = {
    ...names(talk),
    ...verdicts(line),
    want: wish,
    wish,
    now: wish,
    old: inWords(reading.not),
    have: inWords(have),
    money: inWords(reading.bare.concat(reading.want).filter(({ group }) => group === 'money')),
    topic: inWords([...reading.want, ...reading.bare].filter(saysWhat).slice(0, 1)),
    city: want.find(saysWhere)?.value ?? me.city,
    drop: memory.drop && wordOf(memory.drop),
    quote: quoted(line)[0],
    gone: called(pointed.refused),
    rest: called(memory.last),
    next: heard.next?.replaceAll(',', '，').replaceAll('_', ' '),
    nth: pointed.missing,
    what: pointed.described?.what,
    others: pointed.described && othersLike(pointed.described.what, memory.last),
    count: memory.last.length,
  };
  const found = spokenOf(talk, heard);
  const people = agreed ?? open ?? memory.asksFor ?? [];
  // The question whether to write to somebody must name that person, whoever "she" is in the member's line.
  const who = intent.id.startsWith('introduce') && people.length ? people[0] : memory.about;
  const person = who && aboutPerson(who);
  return {
    ...values,
    ...found?.thing.more,
    ...(person && valuesOf(talk, person)),
    ...(found?.thing.need && { need: found.thing.need }),
    ...(people.length > 1 && { name: people.map(({ name }) => name).join('、'), ta: '他们', tip: undefined }),
    reason: intent.id === 'about.why' && found ? reasonFor(talk, found) : undefined,
    draft: intent.id === 'draft' && person ? draft(talk, person) : undefined,
  };
}

/** Continues the current answer with its next follow-up, or begins a new one. */
function speak(
  talk: Talk,
  heard: Heard,
  { id, replies, [talk.voice]: answers }: IntentText,
): Answer | undefined {
  const { memory } = talk;
  const { theme } = memory;
  const values = valuesFor(talk, heard);
  const next = theme?.id === id ? theme.answer[theme.turn + 1] : undefined;
  const going = next && fill(next, values);
  if (theme && going) {
    theme.turn += 1;
    return plain(going, filled(replies?.[theme.turn], values));
  }
  const chosen = choose(memory, answers, ([text]) => text!, values, heard.line);
  if (!chosen) return undefined;
  if (!MINOR.includes(id)) memory.theme = { id, answer: chosen.one, turn: 0 };
  return plain(chosen.text, filled(replies?.[0], values));
}

const join = (first: Answer | undefined, second: Answer) => (first ? after(first.text, second) : second);

/** Adds a second answer and its first suggested reply. */
const later = ({ text, replies }: Answer, { text: end, replies: [next] }: Answer) => ({
  text: `${text}\n\n${end}`,
  replies: [next!, ...replies].slice(0, 3),
});

/** Intents whose own answer comes before the results. It says what has changed. */
const OPENINGS = ['correct', 'loosen', 'resume'];

function explain(talk: Talk, heard: Heard): Answer | undefined {
  const [quote] = quoted(heard.line);
  const known = texts.expand.find(({ mark }) => mark === quote);
  const text = known && fill(known.say, valuesFor(talk, heard));
  return text ? plain(text) : undefined;
}

/** The intent that a "yes" to the answer leads to. */
const OFFERS: Record<string, string> = { topic: 'people', check: 'crisis' };

interface Held {
  /** The app's code for the reason. */
  control: string;
  /** The kind of cup that the member could start now; null if there is none. */
  cup?: DrinkSource | null;
}

/** Says why a search can't be made now. */
function holdBack({ memory, voice }: Talk, { control, cup }: Held): Answer {
  const needs = control === 'chat_session_required' && cup === null ? 'no_cup_left' : control;
  const { [voice]: ways } = texts.cup.find(({ id }) => id === needs)!;
  const want = inWords(memory.wish?.want ?? []);
  const gift = cup === 'complimentary' ? '今天第一杯' : undefined;
  return { ...plain(choose(memory, ways, (text) => text, { want, gift })!.text), control };
}

/** Returns a reason if the search isn't allowed now. */
type Gate = (search: Search) => Held | undefined;

export function answer(talk: Talk, heard: Heard, gate?: Gate): Answer {
  const given = askAgain(talk, heard, respond(talk, heard, gate));
  talk.memory.suggested = given.replies;
  if (heard.intent.id === 'about.absent' && !talk.memory.asksFor) [talk.memory.proposal] = given.replies;
  return given;
}

function respond(talk: Talk, heard: Heard, gate?: Gate): Answer {
  const { memory } = talk;
  const { intent, line, search: wanted } = heard;
  const say = (id: string) => speak(talk, heard, intentById(id));
  const ask = () => {
    const { [talk.voice]: questions, replies } = texts.ask.find(({ id }) => id === 'role')!;
    memory.asked = true;
    return plain(choose(memory, questions, (text) => text, {}, line)!.text, replies);
  };
  memory.offer = OFFERS[intent.id];
  const found = wanted ? undefined : spokenOf(talk, heard);
  const told =
    found &&
    isOfTable(talk, heard, found) &&
    tellThing(talk, found.thing, heard.reading.text, intent.id === 'about');
  if (told) return told;
  const question = askWhich(talk, heard);
  if (question) return question;
  if (heard.pointed.missing && !heard.pointed.chosen.length && ABOUT.test(intent.id)) {
    memory.offer = 'more';
    return say('about.missing')!;
  }
  if (wanted) {
    const { kind, want } = wanted.wish;
    // After one question, a member who still can't say more is shown somebody.
    const knows =
      want.some(saysWhat) ||
      wanted.wish.joins ||
      memory.asked ||
      /谁在找我|随便|有意思|有趣|好玩|都有谁|遇到过|经历过|过来人/.test(line) ||
      (intent.id === 'correct' && memory.last.length > 0);
    if (kind === 'people' && !knows) return ask();
    memory.asked = false;
    memory.theme = undefined;
    const held = gate?.(wanted);
    if (held) {
      if (intent.id !== 'resume') memory.held = line;
      return holdBack(talk, held);
    }
    const results = search(talk, wanted, intent.id === 'resume' ? (memory.held ?? '') : line);
    const isNews = results.searched!.found.length > 0 && !results.isSame;
    const opens = intent.id === 'refused.all' || (OPENINGS.includes(intent.id) && isNews);
    const told = join(opens ? say(intent.id) : undefined, results);
    return heard.next ? { ...told, ...later(told, say('next')!) } : told;
  }
  // The line asks about a person, but nobody was found.
  if (ABOUT.test(intent.id) && memory.wish?.want.length && !memory.last.length && !memory.about) {
    memory.offer = memory.drop && 'loosen';
    return say('nobody')!;
  }
  if (intent.id.startsWith('about') && memory.about && PRIVATE.test(line)) return say('about.private')!;
  const onDraft = verdictOnDraft(memory, heard);
  if (onDraft && !heard.agreed) return say(onDraft)!;
  switch (intent.id) {
    case 'expand':
      return explain(talk, heard) ?? say('expand') ?? say('else')!;
    case 'rework':
      return memory.last.length ? join(say('rework'), present(talk, memory.last, line)) : say('else')!;
    // The line wants a change, but doesn't say which one.
    case 'correct':
      return memory.last.length ? say('more')! : ask();
    case 'resume':
      return holdBack(talk, { control: 'pending_search_unavailable' });
    case 'memory':
      return say(memory.wish?.want.length ? 'memory' : 'memory_empty')!;
    case 'about.who':
      return {
        ...say('about.who')!,
        replies: filled(intentById('about').replies![0], valuesFor(talk, heard)),
      };
    case 'about.need':
    case 'about.price':
      if (memory.about?.investor) return say('about.invest')!;
      return intent.id === 'about.need'
        ? (say(intent.id) ?? ask())
        : (say('about.price') ?? say('about.price_unknown') ?? ask());
    case 'introduce':
      return introduce(talk, heard, say) ?? ask();
    case 'introduce.not':
      return say(memory.about && memory.told.has(memory.about) ? 'introduce.late' : 'introduce.not')!;
    case 'help.no_reply':
      return answered(talk, heard, say) ?? say('help.no_reply')!;
    default:
      return say(intent.id) ?? (ABOUT.test(intent.id) ? ask() : say('else')!);
  }
}

/** Whether the line can be a question about the shown thing itself, and not about its owner or another subject. */
function isOfTable({ memory: { theme } }: Talk, { intent, agreed }: Heard, { thing }: Found) {
  const isElsewhere = theme && !/^(about|help|introduce|draft)/.test(theme.id);
  return (
    thing.kind !== 'people' &&
    !agreed &&
    !isElsewhere &&
    !/^(crisis|check|about\.absent|introduce)/.test(intent.id)
  );
}

/** Private matters that don't concern a business partner. */
const PRIVATE =
  /结婚|离婚|单身|对象|男朋友|女朋友|有孩子|几个孩子|多大(了|年纪)|几岁|身高|体重|长得|好看吗|漂亮吗|帅/;

type Say = (id: string) => Answer | undefined;

/** Asks whether the agent may write to somebody. After a "yes", it writes. */
function introduce(talk: Talk, heard: Heard, say: Say): Answer | undefined {
  const { memory } = talk;
  if (heard.agreed) {
    tellOf(talk, heard.agreed);
    return { ...say('introduce')!, asks: heard.agreed };
  }
  const people = wantedBy(talk, heard);
  if (!people.length) return undefined;
  // The agent doesn't write to anybody twice.
  if (people.every((person) => memory.told.has(person))) return answered(talk, heard, say);
  memory.asksFor = people;
  return say('introduce.sure');
}

/** Says whether somebody has answered. Returns undefined if the line asks what to do without an answer. */
function answered(talk: Talk, heard: Heard, say: Say): Answer | undefined {
  const { memory } = talk;
  if (/再发|再问一|怎么办|催|多久/.test(heard.line)) return undefined;
  const told = [...memory.told.keys()];
  const person = heard.pointed.chosen[0]?.thing.owner ?? told.at(-1) ?? memory.about;
  const has = person && hasAnswered(talk, person);
  if (has === undefined) return undefined;
  memory.about = person;
  return say(has ? 'help.no_reply.yes' : 'help.no_reply.not_yet');
}

/** Asks which of the two meanings the line has. */
function askWhich({ memory, voice }: Talk, { line, intent, or }: Heard): Answer | undefined {
  const [first, second] = [intent.offer, or?.offer];
  if (!first || !or || !second) return undefined;
  memory.unsure = {
    line,
    options: new Map([
      [first, intent.id],
      [second, or.id],
    ]),
  };
  const { [voice]: ways } = intentById('between');
  return plain(choose(memory, ways, ([text]) => text!, { first, second })!.text, [first, second]);
}

/** Returns the greeting for a member who comes in. */
export function arrive({ memory, voice }: Talk): { text: string; replies: string[] } {
  // A "yes" after the greeting must not answer a question from the last visit.
  memory.asksFor = undefined;
  memory.proposal = undefined;
  const wish = inWords(memory.wish?.want ?? []);
  const id = wish && !memory.last.length ? 'wish' : memory.said.size ? 'back' : 'first';
  const { [voice]: ways } = texts.arrive.find((greeting) => greeting.id === id)!;
  const { one, text } = choose(memory, ways, (way) => way.text, { wish })!;
  return { text, replies: one.replies };
}

export { hear };
