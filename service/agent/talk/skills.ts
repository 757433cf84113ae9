import type { Member } from '../../world';
import { type Guess, guess } from './learn';
import { learned } from './learned';
import { coreOf, NONE, skillNames, withoutEmpty } from './sayings';
import { type TagWords, texts } from './texts';
import { type Reading, read, type Term, without } from './words';

// The skills that a line asks for. Each one has a share; people are ranked by the shares of their skills.

/** A part of a line counts less than the whole line. */
const PART = 0.8;
/** From this share on, the line asks for the skill and not only for something close to it. */
export const LIKELY = 0.5;
/** A skill that the line names by a known word has at least this share. */
const KNOWN = 0.4;
/** Less likely skills aren't worth comparing. */
const LEAST = 0.03;

const entries = new Map(skillNames.map((name, index) => [name, texts.words.tags[index]!]));
export const skillOf = (name: string): TagWords => entries.get(name)!;

/** Investors are meant only if the line speaks of money. */
const MONEY = /投(?![放流稿影诉])|资|钱|天使|基金|万|入股/;

const isInvestor = ({ value }: Term) => value === 'investor';
const isSubject = ({ group }: Term) => group === 'tag' || group === 'role' || group === 'industry';

/** Returns the skills that the line may ask for, the likeliest first. */
function skillsIn(line: string, named: Term[]): Guess[] {
  const shares = new Map<string, number>();
  const raise = (name: string, share: number) => shares.set(name, Math.max(share, shares.get(name) ?? 0));
  const text = withoutEmpty(line);
  for (const view of new Set([text, ...text.split(',')])) {
    for (const { meaning, share } of guess(learned().skills, view))
      raise(meaning, view === text ? share : share * PART);
  }
  // A position such as 行业合伙人 stands for many skills. It only counts if the line names none of them.
  const isClear = [...shares].some(([name, share]) => name !== NONE && share > LIKELY);
  const tags = named.flatMap(({ group, tags: all = [] }) => (isClear && group === 'role' ? [] : all));
  for (const [name, { tags: can, wanted }] of entries)
    if ([...can, ...wanted].some((tag) => tags.includes(tag))) raise(name, KNOWN);
  return [...shares]
    .map(([meaning, share]) => ({ meaning, share }))
    .filter(({ meaning, share }) => meaning !== NONE && share > LEAST)
    .filter(({ meaning }) => !meaning.endsWith('投资') || MONEY.test(line))
    .sort((a, b) => b.share - a.share);
}

const likeliest = (line: string): Guess => guess(learned().skills, withoutEmpty(line))[0]!;

/** Whether the line clearly names a skill. */
export function namesSkill(line: string): boolean {
  const { meaning, share } = likeliest(line);
  return meaning !== NONE && share > LIKELY;
}

/** Whether somebody has the skill that these words name. */
export const canDo = ({ skills }: Member, words: string) =>
  namesSkill(words) && skills.some((skill) => skillOf(likeliest(words).meaning).tags.includes(skill));

/** Describes somebody by their work, whatever it is. */
const DOES = /^[会懂做搞能开教修]/;
/** A phrase that describes somebody has no such words. */
const STORY = /^[人第]|不是|\d|每|^能投|[聊没我你他她它这那了吗呢吧啊过着也]|什么|怎么|一起|一下/;
const LONGEST_PHRASE = 10;
/** All that stands before the one who is sought: [给我爸找个]护工. */
const SOUGHT = /^.*[找招请缺求差看](一?[个位名些家]|几[个位]|两[个位])(?=.{2})|^.*帮我/;

/**
 * Returns the member's own words for whom they look for, such as 懂日语的财务, or an empty text. Half a phrase is worse
 * than none.
 */
function phraseIn(line: string, terms: Term[]): string {
  const conditions = terms.filter((term) => !isSubject(term) && term.said.length > 1);
  const phrases = without(line, conditions)
    .split(',')
    .map((part) => coreOf(part.replace(SOUGHT, '')))
    .filter((part) => part.length > 1 && part.length <= LONGEST_PHRASE && !STORY.test(part));
  const [best] = phrases
    .map((part) => ({ part, ...likeliest(part) }))
    .filter(({ meaning, share }) => !line.includes(',') || (meaning !== NONE && share > LIKELY))
    .sort((a, b) => b.share - a.share);
  const isWhole = ({ said }: Term) => /^([的人帮给来,]|$)/.test(line.split(said)[1] ?? '-');
  return (best?.part ?? terms.filter(isSubject).find(isWhole)?.said ?? '').replaceAll('_', ' ');
}

/** Tells about the member's own work: [我做瓷砖出口的],想找个货代. */
const OWN = /^(我|俺|咱)(们|家|这边)?(是|做|有|在|开|种|卖|搞|干|学)(?!.*[找缺招求])/;

/** Returns the whole line as one condition: the skills that it may ask for, and its text. */
function subjectOf({ text: whole, want, bare, have, not }: Reading): Term | undefined {
  const terms = [...want, ...bare];
  const named = terms.filter(isSubject);
  const conditions = terms.filter((term) => !isSubject(term));
  const rest = without(whole, conditions);
  // What the members do themselves, or don't want, isn't what they look for: [我会写代码],缺个懂仓储的.
  const others = rest
    .split(',')
    .filter(
      (part) =>
        part.length > 1 && !OWN.test(part) && ![...have, ...not].some(({ said }) => part.includes(said)),
    );
  const clear = others.filter((part) => namesSkill(part) || read(part).seeks);
  const text = clear.length && !terms.some(isInvestor) ? clear.join() : rest;
  const skills = skillsIn(text, named);
  const said = withoutEmpty(text);
  const show = phraseIn(text, terms);
  const isSaid = DOES.test(show) || (/[^,]{2}/.test(said) && likeliest(text).meaning !== NONE);
  if (!isSaid && !named.length && !((skills[0]?.share ?? 0) > LIKELY)) return undefined;
  // Other parts, such as 每周能来三天, would find people who only share these words.
  const naming = said.split(',').filter((part) => likeliest(part).meaning !== NONE);
  const value = skills[0]?.meaning ?? named[0]?.value ?? '';
  const likely = skills
    .filter(({ share }, at) => !at || share >= KNOWN)
    .map(({ meaning }) => skillOf(meaning));
  return {
    group: 'tag',
    value,
    tags: [...likely.flatMap(({ tags, wanted }) => [...tags, ...wanted]), ...named.map((term) => term.value)],
    near: likely.flatMap(({ near }) => near),
    industry: likely[0]?.industry ?? '',
    skills,
    text: naming.join() || said,
    show,
    said: show || value,
  };
}

/** Puts the line's subject in place of the single words that name skills, roles and trades. */
export function withSkill(reading: Reading): Reading {
  const subject = subjectOf(reading);
  const isSum = [...reading.want, ...reading.bare].some(({ group }) => group === 'money');
  const isForMoney = MONEY.test(reading.text) && (isSum || subject?.value.endsWith('投资'));
  // "投" alone has other meanings: 会投抖音的.
  const others = (terms: Term[]) =>
    terms.filter((term) => !isSubject(term) && (!isInvestor(term) || isForMoney || term.said.length > 1));
  return {
    ...reading,
    want: [...(subject ? [subject] : []), ...others(reading.want)],
    bare: others(reading.bare),
  };
}

/** Goods of no particular kind. */
const ANY_GOODS = /[店铺摊]|项目|机会|生意|设备|东西|什么|便宜|最近|不错|合适/;

/** Adds the goods that somebody wants to take over, such as 二手[钢琴]. No list knows them. */
export function withGoods(reading: Reading): Reading {
  const terms = [...reading.want, ...reading.bare];
  const said = withoutEmpty(without(reading.text, terms)).replace(/^的|的$/g, '');
  if (terms.some(isSubject) || !/^\p{sc=Han}{2,4}$/u.test(said) || ANY_GOODS.test(said)) return reading;
  return { ...reading, want: [...reading.want, { group: 'tag', value: said, tags: [said], said }] };
}

/** Reads a line in which the members offer themselves: its subject is their own, only trades are looked for. */
export function withOffer(reading: Reading): Reading {
  const own = [...reading.have, ...reading.bare].filter(isSubject);
  // Besides their own skill, the line names what the project is about: 会画板子,想找个硬件团队.
  if (own.length && reading.want.some(isSubject)) return { ...reading, have: own, bare: [] };
  const subject = subjectOf(reading);
  const isField = ({ group }: Term) => group === 'industry';
  return {
    ...reading,
    have: subject ? [subject] : reading.have,
    want: reading.want.filter((term) => !isSubject(term) || isField(term)),
    bare: reading.bare.filter((term) => !isSubject(term)),
  };
}
