import { saysWhat } from './find';
import { type Guess, guess } from './learn';
import { learned } from './learned';
import { NO_SKILL, skillNames } from './sayings';
import { type TagWords, texts } from './texts';
import { isKnownWord, type Reading, type Term, unknownSubject, without } from './words';

/** So short a wish names only the craft: 谁会[酿酒]. */
const BRIEF = 5;

/** What is looked for stands after such words: 我开面包店,[想找个]会拍东西的. */
const SEEKS =
  /想找个?|要找个?|在找|找个|找一?[位个]|找|缺个?|差个?|求个?|招个?|[来要拉蹲]个|认识|有没有|谁[会能懂]?|需要|得有个|想要|[要得][会懂]/;

/** What somebody can't do stands before, or in the part before: 儿子说网上能卖,我[不会弄]. */
const LACKS = /不会|不懂|弄不|搞不/;

/** What is asked for in each part of a line. */
const askedIn = (text: string) =>
  text.split(',').flatMap((part, index, parts) => {
    const mark = SEEKS.exec(part);
    if (mark) return [part.slice(mark.index + mark[0].length)];
    return LACKS.test(part) ? [part.length > BRIEF ? part : `${parts[index - 1] ?? ''}${part}`] : [];
  });

/** Below this a line is about no skill in particular. */
const LIKELY = 0.08;

/** What is clearly asked for counts so much more than the story around it. */
const CLEAR = 0.5;
const ASKED = 2;

/** A short line with such a share looks for anybody: 我想找个合伙人. */
const ANYBODY = { share: 0.9, length: 20 };

interface Skill {
  words: TagWords;
  share: number;
}

/** The skills that somebody may be looked for, the likeliest first. What is asked for weighs more than its story. */
function skillsIn(text: string): Skill[] {
  const shares = new Map<string, number>();
  for (const view of [text, ...askedIn(text)]) {
    const guesses = guess(learned().skills, view);
    // A part that says little counts little.
    const [{ meaning: best, share }] = guesses as [Guess];
    const sure = share * (view === text || share < CLEAR ? 1 : ASKED);
    if (view === text && text.length <= ANYBODY.length && best === NO_SKILL && share > ANYBODY.share)
      return [];
    // A longer line tells of some skill, even when it asks for no more than a partner.
    const whole = text.length > ANYBODY.length && best === NO_SKILL ? 1.01 - share : 1;
    for (const one of guesses) {
      shares.set(one.meaning, (shares.get(one.meaning) ?? 0) + (one.share * sure) / whole);
    }
  }
  return [...shares]
    .filter(([name, share]) => name !== NO_SKILL && share > LIKELY)
    .sort(([, a], [, b]) => b - a)
    .map(([name, share]) => ({ words: texts.words.tags[skillNames.indexOf(name)]!, share }));
}

/** How members say it: 找个[会拍短视频]的. */
const DOES = /^(会|懂|能|管|做|写|拍|修|跑|教|搞|带)[^的,]{1,7}(?=的)/;

/** Around what is asked for so many signs tell of nothing else yet. */
const STORY = 10;

/** From this share on the whole line is believed rather than its single words. */
const SURE = 0.2;

const INVESTOR: Term = { group: 'kind', value: 'investor', said: '投资人' };

/** What may stand around a wish that is known word for word: 找[几个做]餐饮[的朋友]. */
const FRAME = /^([一几两][个位])?(会|懂|做|搞|干)?(的|人|师傅|老板|朋友)*$/;

/** The words of a line say all that there is to know of whom it looks for. */
function isPlain({ text, want, bare }: Reading): boolean {
  const known = [...want, ...bare].filter(saysWhat);
  // Money is looked for by amount and trade.
  if (known.some(({ value }) => value === INVESTOR.value)) return true;
  // Nothing is said but conditions: 北京的.
  if (!known.length) return without(text, [...want, ...bare]).length < 3;
  const isBrief = (part: string) => text.length < part.length + STORY;
  const isKnown = (part: string) => want.some((one) => saysWhat(one) && FRAME.test(without(part, [one])));
  return askedIn(text).some((part) => isBrief(part) && isKnown(part));
}

/** The reading of a line that looks for somebody, with the skill that it means as a whole. */
export function withSkill(reading: Reading, isTag: (word: string) => boolean): Reading {
  const { text, want, bare } = reading;
  const isOther = (one: Term) => !saysWhat(one) || one.group === 'kind';
  const craft = unknownSubject(text);
  if (craft && !isKnownWord(craft.value) && isTag(craft.value)) {
    return { ...reading, want: [craft, ...want.filter((one) => !saysWhat(one))] };
  }
  const skills = isPlain(reading) ? [] : skillsIn(text);
  const [first] = skills;
  if (!first) return reading;
  const known = [...want, ...bare].filter((one) => !isOther(one));
  if (first.words.tags.some((tag) => tag.endsWith('投资'))) {
    // Who gives money is found by what they invest in.
    return { ...reading, want: [INVESTOR, ...known, ...want.filter((one) => !saysWhat(one))], bare: [] };
  }

  // What is nearly as likely may be meant as well.
  const meant = skills.filter(({ share }) => share > first.share / 2);
  const tags = meant.flatMap(({ words }) => [...words.tags, ...words.wanted]);
  const named = namedBeside(reading, known, tags);
  const asked = askedIn(text);
  const does = asked.flatMap((part) => DOES.exec(part)?.[0] ?? [])[0];
  // A craft that is named but hardly known is searched for by its name.
  const isNamed = /^[会懂]/.test(does ?? '') || asked.some((part) => part && part.length <= BRIEF);
  const isVague = first.share < SURE && (want.some(saysWhat) || isNamed);
  if (!named.length && isVague) return reading;

  const value = tags[0]!;
  const term: Term = {
    group: 'tag',
    value,
    tags,
    near: meant.flatMap(({ words }) => words.near),
    industry: first.words.industry,
    // Repeated in the member's own words where there are some.
    show: does ?? (named.length ? '' : value),
    said: value,
  };
  // Not what is only a part of a craft that is shown whole: [会写]rust.
  const others = named.filter(({ said }) => !does?.includes(said));
  return {
    ...reading,
    want: [...(does ? [term, ...others] : [...others, term]), ...want.filter(isOther)],
    bare: bare.filter(isOther),
  };
}

/** What the line names beside the skill that was understood. What stands before the wish only tells its story. */
function namedBeside({ text, want }: Reading, known: Term[], tags: string[]): Term[] {
  const mark = SEEKS.exec(text);
  const after = mark ? text.slice(mark.index) : '';
  return known.filter((one) => {
    const isAsked = want.includes(one) && after.includes(one.said);
    if (isAsked && one.group !== 'industry') return true;
    const isTold = mark && !want.includes(one) && !after.includes(one.said);
    return !isTold && one.tags?.some((tag) => tags.includes(tag));
  });
}
