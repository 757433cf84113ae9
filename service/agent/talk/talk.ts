import { holdBack } from '../heldSearches';
import { tellThing } from '../pages';
import { aboutPerson } from '../things';
import { termsOf } from './context';
import { BEGINNING, isGrave } from './course';
import { type Found, saysWhat, saysWhere } from './find';
import type { Heard, Search } from './hear';
import { answered, askAgain, introduce, verdictOnDraft } from './introduce';
import type { Answer, Talk } from './memory';
import { pointOf, sadnessOf } from './mood';
import { ABOUT, intentById, MINOR, SURE } from './recognise';
import { after, draft, filled, present, search } from './results';
import { choose, fill, marked, type Values } from './say';
import { LIKELY } from './skills';
import { type IntentText, texts } from './texts';
import { inWords, names, valuesOf, wordOf } from './values';
import { tidy } from './words';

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
  const { line, reading, intent, pointed, agreed, open, next } = heard;
  const { me, memory, world } = talk;
  const { want = [], have = [] } = memory.wish ?? {};
  const said = [...reading.want, ...reading.bare];
  const values: Values = {
    ...names(talk),
    ...verdicts(line),
    want: inWords(want),
    have: inWords(have),
    money: inWords(said.filter(({ group }) => group === 'money')),
    topic: inWords(said.filter(saysWhat).slice(0, 1)),
    city: want.filter(saysWhere).map(wordOf)[0] ?? me.city,
    drop: memory.drop && wordOf(memory.drop),
    quote: quoted(line)[0],
    gone: called(pointed.refused),
    rest: called(memory.last),
    next: next?.replaceAll(',', '，').replaceAll('_', ' '),
    nth: pointed.missing,
    count: memory.last.length,
    everybody: world.members.length,
    [memory.about && memory.told.has(memory.about) ? 'asked' : 'unasked']: memory.about?.name,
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
    ...(who === people[0] &&
      people.length > 1 && { name: people.map(({ name }) => name).join('、'), ta: '他们', tip: undefined }),
    draft: intent.id === 'draft' && person ? draft(talk, person, line) : undefined,
  };
}

/** Continues the current answer with its next follow-up, or begins a new one. */
function speak(talk: Talk, heard: Heard, { id, replies, [talk.voice]: answers }: IntentText) {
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

/** Returns a question for something that is missing. */
function ask({ memory, voice }: Talk, id: string, line: string): Answer {
  const { [voice]: questions, replies } = texts.ask.find((one) => one.id === id)!;
  return plain(choose(memory, questions, (text) => text, {}, line)!.text, replies);
}

/** Returns an answer in place of a search that isn't allowed now. */
type Gate = (search: Search) => Answer | undefined;

export function answer(talk: Talk, heard: Heard, gate?: Gate): Answer {
  const { memory } = talk;
  // A text can't be used if one of its values is missing: "send it to her", but nobody is known who "she" is.
  const own = respond(talk, heard, gate) ?? speak(talk, heard, intentById('else'))!;
  const first = memory.first && ask(talk, memory.first, heard.line);
  memory.first = undefined;
  const given = join(first, askAgain(talk, heard, own));
  if (memory.close && !/12356|1[12]0/.test(given.text)) given.text += ask(talk, 'number', heard.line).text;
  memory.suggested = given.replies;
  return given;
}

/** Asks the agent to tell somebody something, which it can't: 帮我跟我女儿讲一声. */
const PASSES_ON =
  /(?<!有)[帮替]我(们)?(去|给|打)?([跟和对同].{1,8}[说讲](?!过|了)|告诉|转告|通知|.{0,4}打(个|一个)?电话)/;

function respond(talk: Talk, heard: Heard, gate?: Gate): Answer | undefined {
  const { memory } = talk;
  const { intent, line, share, pointed, reading } = heard;
  const { id } = intent;
  // Whoever sounds glad isn't just listened to, but nobody is congratulated on a guess.
  const isGlad = memory.course.needs.at(-1) === 'glad';
  const say = (name: string) => {
    const isAny = /^(calm|hard|else)(?!\.(thanks|goodbye))/.test(name);
    return speak(talk, heard, intentById(isGlad && isAny ? 'calm.good_news' : name));
  };
  memory.offer = id === 'topic' ? 'people' : undefined;
  const own = `calm.${id}`;
  const isVague = !heard.search || !termsOf(reading).length;
  // An answer that fits any line. Whoever may be sad isn't asked to put it in other words.
  const sad = sadnessOf(tidy(line));
  const unclear = () => {
    memory.first = undefined;
    const point = pointOf(tidy(line));
    if (point && !point.need && point.share > SURE) return say(point.id);
    if (isGrave(memory.course)) return say('calm');
    if (sad > 0.1) return say(sad > 0.4 ? 'hard' : 'else.kind');
    return say(memory.theme?.id === 'else' ? 'else.again' : 'else');
  };
  if (PASSES_ON.test(line) && !/^(introduce|help|draft|people|crisis(?!_))/.test(id))
    return ask(talk, 'pass_on', line);
  if (isGrave(memory.course) && isVague && intentById(own)) return share > SURE ? say(own) : unclear();
  if (heard.search) return lookFor(talk, heard, heard.search, gate);
  const isAbout = ABOUT.test(id);
  const thing = share >= SURE && !isGrave(memory.course) ? spokenOf(talk, heard)?.thing : undefined;
  const told = thing && thing.kind !== 'people' && tellThing(talk, thing, reading.text, id);
  if (told) return told;
  if (isAbout && pointed.missing && !pointed.chosen.length) {
    memory.offer = 'more';
    return say('about.missing');
  }
  const onDraft = verdictOnDraft(memory, heard);
  if (onDraft) return say(onDraft);
  if (share < (HARMLESS.test(id) ? LIKELY : SURE)) return askWhich(talk, heard) || unclear();
  // The line asks about a person, but nobody was found.
  if (isAbout && memory.wish?.want.length && !memory.last.length && !memory.about) {
    memory.offer = memory.drop && 'loosen';
    return say('nobody');
  }
  const whom = () => {
    memory.asked = true;
    return ask(talk, 'role', line);
  };
  switch (id) {
    case 'expand': {
      const known = texts.expand.find(({ mark }) => mark === quoted(line)[0]);
      return known ? plain(known.say) : (say('expand') ?? unclear());
    }
    case 'rework':
      return memory.last.length ? join(say('rework'), present(talk, memory.last, line)) : unclear();
    // The line wants a change, but doesn't say which one.
    case 'correct':
      return ask(talk, 'change', line);
    case 'good_news':
      return say(isGlad ? id : 'calm.good_news');
    case 'resume':
      return holdBack(talk, 'pending_search_unavailable');
    case 'memory':
      return say(id) ?? say('memory_empty');
    case 'about': {
      // Their page is read out once. What else the member asks isn't written there.
      const page = `about ${memory.about?.id}`;
      const isTold = memory.said.has(page);
      memory.said.add(page);
      return (isTold && say('about.unwritten')) || (say(id) ?? whom());
    }
    case 'about.need':
      return say(memory.about?.investor ? 'about.invest' : id) ?? whom();
    case 'about.price':
      return say(memory.about?.investor ? 'about.invest' : id) ?? say('about.price_unknown') ?? whom();
    case 'introduce':
      return introduce(talk, heard, say) ?? whom();
    case 'introduce.not':
      return say(memory.about && memory.told.has(memory.about) ? 'introduce.late' : id);
    case 'help.no_reply':
      return answered(talk, heard, say) ?? say(memory.told.size ? id : 'help.no_reply.none');
    default:
      return say(id) ?? (isAbout && !isGrave(memory.course) ? whom() : unclear());
  }
}

/** Nobody's age is known. */
const AGE = /年轻(一?点|些)|岁数[大小]|\d0后|[二三四五六]十岁/;

/** Searches, or asks for what is missing. */
function lookFor(talk: Talk, heard: Heard, wanted: Search, gate?: Gate): Answer {
  const { me, memory } = talk;
  const { intent, line, next } = heard;
  const { kind, want, joins } = wanted.wish;
  const say = (name: string) => speak(talk, heard, intentById(name));
  const isForMe = /找我/.test(line);
  if (isForMe && !me.skills.length) return ask(talk, 'skills', line);
  const isSaid = want.some((term) => saysWhat(term) || saysWhere(term) || term.group === 'gender');
  const isOpen = isForMe || /随便|有意思|有趣|好玩|都有谁|遇到过|经历过|过来人/.test(line);
  // After one question, a member who still can't say more is shown somebody.
  const isKnown = isSaid || isOpen || joins || memory.asked || (intent.id === 'correct' && memory.last[0]);
  memory.asked = kind === 'people' && !isKnown;
  if (memory.asked) return ask(talk, isGrave(memory.course) ? 'whom' : 'role', line);
  memory.theme = undefined;
  const resumes = intent.id === 'resume';
  const held = gate?.(wanted);
  if (held && !resumes) memory.held = line;
  if (held) return held;
  const results = search(talk, wanted, resumes ? (memory.held ?? '') : line);
  const given = join(intent.id.startsWith('refused') ? say(intent.id) : undefined, results);
  const told = AGE.test(line) && kind === 'people' ? join(ask(talk, 'age', line), given) : given;
  const more = next && say('next');
  if (!more) return told;
  memory.proposal = next;
  const replies = [more.replies[0]!, ...told.replies].slice(0, 3);
  return { ...told, text: `${told.text}\n\n${more.text}`, replies };
}

/** The answers to these do no harm if the member has meant something else. */
const HARMLESS =
  /^(about|introduce(?!\.not)|draft|phone|help\.no_reply|hello|goodbye|thanks|nod|who|human|can|english|drink|memory|beyond|good_news|insult)/;

/** Below this share, asking whether a meaning is right makes no sense. */
const POSSIBLE = 0.35;
/** A second meaning is worth mentioning if it has this part of the first one's share. */
const RIVAL = 0.3;

/** Asks whether the line has the likeliest meaning, or which of two. Not all meanings can be asked for. */
function askWhich({ memory, voice }: Talk, { line, intent, share, or }: Heard): Answer | undefined {
  const meanings = or && or.share > share * RIVAL ? [intent, or.intent] : [intent];
  const replies = meanings.flatMap(({ offer }) => offer ?? []);
  if (share < POSSIBLE || replies.length < meanings.length) return undefined;
  memory.unsure = { line, options: new Map(meanings.map(({ id }, at) => [replies[at]!, id])) };
  if (replies.length === 1) memory.proposal = replies[0];
  const which = replies.map((reply) => `“${reply}”`).join('，还是');
  return plain(choose(memory, intentById('which')[voice], ([text]) => text!, { which })!.text, replies);
}

/** Returns the greeting for a member who comes in. */
export function arrive({ memory, voice }: Talk): { text: string; replies: string[] } {
  // A "yes" after the greeting must not answer a question from the last visit.
  memory.asksFor = undefined;
  memory.proposal = undefined;
  memory.course = BEGINNING;
  const wish = inWords(memory.wish?.want ?? []);
  const id = wish && !memory.last.length ? 'wish' : memory.said.size ? 'back' : 'first';
  const { [voice]: ways } = texts.arrive.find((greeting) => greeting.id === id)!;
  const { one, text } = choose(memory, ways, (way) => way.text, { want: wish })!;
  return { text, replies: one.replies };
}
