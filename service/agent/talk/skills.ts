import { afterSeeking, askedIn, describesSomebody, descriptionIn, subjectOf } from './asked';
import { saysWhat } from './find';
import { type Guess, guess } from './learn';
import { learned } from './learned';
import { NO_SKILL, skillNames } from './sayings';
import { type TagWords, texts } from './texts';
import { isKnownWord, type Reading, type Term, unknownSubject, without } from './words';

/** Below this share, the line asks for no particular skill. */
const LIKELY = 0.08;

/** If the request itself is at least this clear, it counts `ASKED` times as much as the whole line. */
const CLEAR = 0.5;
const ASKED = 2;

/** A short line that reaches this share asks for no particular skill: 我想找个合伙人. */
const ANYBODY = { share: 0.9, length: 20 };

interface Skill {
  words: TagWords;
  share: number;
  /** The skill's highest share in any part of the line, between 0 and 1. */
  sure: number;
}

/** Returns the skills that the line may ask for, the likeliest first. */
function skillsIn(text: string): Skill[] {
  const [likeliest] = guess(learned().skills, text) as [Guess];
  const isAnybody = likeliest.meaning === NO_SKILL && likeliest.share > ANYBODY.share;
  if (isAnybody && text.length <= ANYBODY.length) return [];
  const skills = new Map<string, Pick<Skill, 'share' | 'sure'>>();
  const whole = subjectOf(text) || text;
  for (const view of [whole, ...askedIn(text)]) {
    const guesses = guess(learned().skills, view);
    // An uncertain part counts less.
    const [{ meaning: best, share: highest }] = guesses as [Guess];
    const weight = highest * (view === whole || highest < CLEAR ? 1 : ASKED);
    // A longer line usually describes some skill, even if it only asks for a partner.
    const rest = text.length > ANYBODY.length && best === NO_SKILL ? 1.01 - highest : 1;
    for (const { meaning, share } of guesses) {
      const other = skills.get(meaning) ?? { share: 0, sure: 0 };
      skills.set(meaning, {
        share: other.share + (share * weight) / rest,
        sure: Math.max(other.sure, share / rest),
      });
    }
  }
  return [...skills]
    .filter(([name, { share }]) => name !== NO_SKILL && share > LIKELY)
    .sort(([, a], [, b]) => b.share - a.share)
    .map(([name, shares]) => ({ words: texts.words.tags[skillNames.indexOf(name)]!, ...shares }));
}

/** From this share on, a part clearly asks for a skill. */
const CERTAIN = 0.6;

/** Whether these words clearly stand for a skill: 婚礼司仪. */
export function namesSkill(part: string): boolean {
  const [{ meaning, share }] = guess(learned().skills, part) as [Guess];
  return meaning !== NO_SKILL && share > CERTAIN;
}

/** Whether a line asks for a skill, even without naming it: 请个人帮我们[定股份]. */
export const asksForSkill = (text: string) => askedIn(text).some(namesSkill);

/** Whether a line only describes somebody, by their work or by a skill. */
export function describesOne(text: string): boolean {
  const description = descriptionIn(text);
  return describesSomebody(text) || (description !== undefined && namesSkill(description));
}

/** The skill in the member's own words: 找个[会拍短视频]的. */
const DOES = /^(会|懂|能|管|做|写|拍|修|跑|教|搞|带)[^的,]{1,7}(?=的)/;

/** With fewer characters than this around the request, the line tells no story. */
const STORY = 10;

/** Below this share, no member has a skill that is close to the one in the line. */
const DOUBT = 0.5;

const INVESTOR: Term = { group: 'kind', value: 'investor', said: '投资人' };

/** Words that may surround a known request: 找[几个做]餐饮[的朋友]. */
const FRAME = /^([一几两][个位])?(会|懂|做|搞|干)?(的|人|师傅|老板|朋友)*$/;

/** Whether the known words of a line say everything about the person that it looks for. */
function isPlain({ text, want, bare }: Reading): boolean {
  const known = [...want, ...bare].filter(saysWhat);
  // Investors are found by amount and trade, not by skill.
  if (known.some(({ value }) => value === INVESTOR.value)) return true;
  // The line names only other conditions: 北京的.
  if (!known.length) return without(text, [...want, ...bare]).length < 3;
  const isBrief = (part: string) => text.length < part.length + STORY;
  const isKnown = (part: string) => want.some((one) => saysWhat(one) && FRAME.test(without(part, [one])));
  return askedIn(text).some((part) => isBrief(part) && isKnown(part));
}

/** Forms of address for anybody who is good at something: 会吹笛子的[老师]. */
const TEACHER = /^(老师|老?师[傅父])$/;

/** The most characters of a skill's name. */
const CRAFT = 8;

/** Parts that name no skill: 拉个[人一起干]. */
const NO_CRAFT = /^[人个位]|一起|帮|[我你他她这那]/;

/** Returns the skill that a part names: 会[修钟表]的, [木雕]师傅. */
function craftIn(part: string): Term | undefined {
  const craft = part
    .replace(/^(会|懂|能|搞|做过?|干|弄)+/, '')
    .replace(/的?(老?师傅|老师|老?先生|人|老板|前辈|高手)?$/, '');
  if (craft.length < 2 || craft.length > CRAFT || NO_CRAFT.test(craft)) return undefined;
  return { group: 'tag', value: craft, tags: [craft], said: craft };
}

/** Returns the industry that an investor is to invest in, even if no list has the word: 愿意投[饭馆]的人. */
function fieldFor(text: string): Term | undefined {
  const subject = (askedIn(text)[0] ?? text).replace(
    /愿意|肯|会|投资?人?|的?(人|老板|天使|基金|机构)?$/g,
    '',
  );
  const [{ meaning, share }] = guess(learned().skills, subject) as [Guess];
  const industry = share > CERTAIN && texts.words.tags[skillNames.indexOf(meaning)]?.industry;
  return industry ? { group: 'industry', value: industry, industry, said: subject } : undefined;
}

/** Adds the skill that the line describes as a whole. `isTag` tells whether a member has a skill with this name. */
export function withSkill(reading: Reading, isTag: (word: string) => boolean): Reading {
  const { text, want, bare } = reading;
  const isOther = (one: Term) => !saysWhat(one) || one.group === 'kind';
  const craft = unknownSubject(text);
  if (craft && !isKnownWord(craft.value) && isTag(craft.value)) {
    return { ...reading, want: [craft, ...want.filter((one) => !saysWhat(one))] };
  }
  const named = [...want, ...bare].filter(saysWhat);
  const field = named.length && named.every(({ value }) => value === INVESTOR.value) && fieldFor(text);
  if (field)
    return {
      ...reading,
      want: [INVESTOR, field, ...want.filter((one) => !saysWhat(one))],
      bare: bare.filter(isOther),
    };
  const skills = isPlain(reading) ? [] : skillsIn(text);
  const [first] = skills;
  if (!first) return reading;
  const known = [...want, ...bare].filter((one) => !isOther(one));
  if (first.words.tags.some((tag) => tag.endsWith('投资'))) {
    // Investors are found by the trades that they invest in.
    return { ...reading, want: [INVESTOR, ...known, ...want.filter((one) => !saysWhat(one))], bare: [] };
  }

  // Skills that are nearly as likely are included.
  const meant = skills.filter(({ share }) => share > first.share / 2);
  const tags = meant.flatMap(({ words }) => [...words.tags, ...words.wanted]);
  const asked = askedIn(text);
  const beside = namedBeside(reading, known, tags).filter(
    ({ said }) => !TEACHER.test(said) || asked.every((part) => part === said),
  );
  const does = asked.flatMap((part) => DOES.exec(part)?.[0] ?? [])[0];
  // If the skill is named but hardly recognised, the search uses its name.
  const unknown =
    first.sure < DOUBT && !beside.length ? asked.flatMap((part) => craftIn(part) ?? [])[0] : undefined;
  if (unknown)
    return {
      ...reading,
      want: [unknown, ...want.filter((one) => !saysWhat(one))],
      bare: bare.filter(isOther),
    };

  const value = tags[0]!;
  // The skill itself may be a known word: 懂[仓储]的行业合伙人.
  const exact = does && beside.find((one) => FRAME.test(without(does, [one])));
  const term: Term = {
    group: 'tag',
    value,
    tags,
    near: meant.flatMap(({ words }) => words.near),
    industry: first.words.industry,
    ...exact,
    // The agent repeats the member's own words if there are some.
    show: does ?? (beside.length ? '' : value),
    said: exact ? exact.said : value,
  };
  // Leaves out words that are already part of the repeated phrase: [会写]rust.
  const others = beside.filter(({ said }) => !does?.includes(said));
  return {
    ...reading,
    want: [...(does ? [term, ...others] : [...others, term]), ...want.filter(isOther)],
    bare: bare.filter(isOther),
  };
}

/** Returns the other conditions that the line names. Those before the request only belong to the story. */
function namedBeside({ text, want }: Reading, known: Term[], tags: string[]): Term[] {
  const after = afterSeeking(text);
  return known.filter((one) => {
    const isAsked = want.includes(one) && after.includes(one.said);
    if (isAsked && one.group !== 'industry') return true;
    const isTold = after && !want.includes(one) && !after.includes(one.said);
    return !isTold && one.tags?.some((tag) => tags.includes(tag));
  });
}

const TEAM = '初创团队';

/**
 * Reads a line in which the members offer themselves. The skills that it names are their own, not those they look
 * for.
 */
export function withOffer(reading: Reading): Reading {
  const { text, want, bare, have } = reading;
  const isField = (one: Term) => one.group === 'industry';
  const isSkill = (one: Term) => saysWhat(one) && one.group !== 'kind' && !isField(one);
  const isOffer = (one: Term) => isSkill(one) && !one.tags?.includes(TEAM);
  const own = [...have, ...bare].filter(isOffer);
  // In "谁在招会计", the skill is the member's own. If the line also says what the member can do, the rest is the field
  // that they look for.
  const told = own.length ? own : want.filter(isOffer);
  const [first] = told.length ? [] : skillsIn(text);
  const isClear = first && first.sure > CERTAIN && !first.words.wanted.includes(TEAM);
  const value = isClear ? (first.words.tags[0] ?? first.words.wanted[0]!) : '';
  const offer: Term[] = isClear ? [{ group: 'tag', value, tags: first.words.tags, said: value }] : told;
  return {
    ...reading,
    have: [...offer, ...have.filter((one) => !isSkill(one))],
    want: want.filter((one) => !isSkill(one) || (own.length > 0 && isOffer(one))),
    bare: bare.filter((one) => !isSkill(one)),
  };
}
