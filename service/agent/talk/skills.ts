import { guess } from '../learn';
import { learned } from './learned';
import { sadnessOf } from './mood';
import { NONE, skillNames, withoutEmpty } from './sayings';
import { type TagWords, texts } from './texts';
import { type Reading, type Term, without } from './words';

// The skills that a line asks for.

/** A part of a line counts less than the whole line. */
const PART = 0.8;
/** From this share on, the line asks for the skill and not only for something close to it. */
export const LIKELY = 0.5;
/** Below this share, a line names no skill. */
const KNOWN = 0.4;
/** A second skill must be this clear, and named: 会拍视频,还会写文案. */
const SECOND = 0.65;

const entries = new Map(
  skillNames
    .map((name, index) => [name, texts.words.tags[index]!] as const)
    // Those without a name aren't skills, but kinds of companies.
    .filter(([, { name }]) => name),
);

/** Investors are meant only if the line speaks of money. */
const MONEY = /投(?![放流稿影诉])|资|钱|天使|基金|万|入股/;

const isInvestor = ({ value }: Term) => value === 'investor';
const isSubject = ({ group }: Term) => group === 'tag' || group === 'role' || group === 'industry';

/** Returns the skills that the line asks for. Words that are known count if nothing else does. */
function skillsIn(line: string, terms: Term[]): TagWords[] {
  const text = withoutEmpty(line);
  const shares = new Map<string, number>();
  for (const view of new Set([text, ...text.split(',')]))
    for (const { meaning, share } of guess(learned('skills'), view))
      shares.set(meaning, Math.max(shares.get(meaning) ?? 0, view === text ? share : share * PART));
  const tags = terms.flatMap((term) => (term.group === 'tag' ? [term.tags!] : []));
  const has = (one: TagWords, all = ['']) => all.some((tag) => one.tags.concat(one.wanted).includes(tag));
  const skills = [...shares]
    .filter(([name]) => entries.has(name) && (!name.endsWith('投资') || MONEY.test(line)))
    .sort(([, a], [, b]) => b - a)
    .filter(([, share], at) => share >= (at ? SECOND : KNOWN))
    .map(([name]) => entries.get(name)!)
    .filter((one, at) => !at || has(one, tags.flat()));
  const named = skills.length ? skills : [...entries.values()].filter((one) => has(one, tags[0]));
  return named.slice(0, 2);
}

/** Returns how clearly the line names a skill, on the list or not. */
function clearnessOf(line: string): number {
  const { meaning, share } = guess(learned('skills'), withoutEmpty(line))[0]!;
  return meaning === NONE ? 0 : share;
}

/** Whether the line clearly names a skill. */
export const namesSkill = (line: string) => clearnessOf(line) > LIKELY;

const DOES = /^[的会懂做搞能开教修卖]+|的$/g;
const WORD = /^[\p{sc=Han}a-z]{2,6}$/u;

/** What stands after the request, in a line without punctuation: 我是做鞋的现在想找个[会做跨境的]. */
const SOUGHT = /.*(?:[找招缺求请](?:一?[个位些]|几[个位])|有没有|谁)(.{2,})/;

/** Returns the skill that the line asks for, under the agent's own name for it, so that the member can correct it. */
function subjectOf({ text: whole, want, bare, have, not }: Reading): Term | undefined {
  const terms = [...want, ...bare];
  const named = terms.filter(isSubject);
  const conditions = terms.filter((term) => !isSubject(term));
  const rest = without(whole, conditions).replace(/(?<=^|,)(不|[他她]们?|[这那]位)是[^,是]{1,9}(,|$)/g, '');
  // What the members do themselves, refuse or suffer from isn't what they look for: 缺个会计,[我妈住院了].
  const isIn = (part: string) => (term: Term) => part.includes(term.said);
  const parts = rest.split(',').filter((part) => part.length > 1 && !not.some(isIn(part)));
  const others = parts.filter((part) => !have.some(isIn(part)) && sadnessOf(part) < 0.8);
  const [, asked = ''] = SOUGHT.exec(rest) ?? [];
  const own = (others.length ? others : parts).join() || (not.length ? '' : rest);
  const [first = ''] = asked.split(',');
  const text = namesSkill(first) && clearnessOf(first) > 0.75 * clearnessOf(own) ? asked : own;
  const said = withoutEmpty(text);
  // A position stands for many skills. It counts if the line says nothing else.
  const role = named.find(({ group }) => group === 'role');
  const isRole = role && said.replace(role.said, '').length < 2;
  const skills = isRole ? [] : skillsIn(text, named);
  // Somebody may have written the very word, whether a skill covers it or not.
  const [word] = said.split(',').flatMap((part) => part.replace(DOES, '').match(WORD) ?? []);
  if (skills.length) {
    const tags = skills.flatMap((skill) => [...skill.tags, ...skill.wanted]).concat(word ?? []);
    const show = skills.map(({ name }) => name).join('、');
    return { group: 'tag', value: tags[0]!, tags, industry: skills[0]!.industry, show, said };
  }
  if (role) return { ...role, said, show: role.value.replace(/^(?!行业|城市)(.+)合伙人$/, '$1') };
  // A trade that isn't on the list takes the place of the one before, even if the agent can't name it.
  const other = word ?? said;
  return other.length > 1 && clearnessOf(other) > 0 && !terms.some(({ group }) => group === 'kind')
    ? { group: 'tag', value: other, tags: [other], said: other, isWord: true }
    : undefined;
}

/** Puts the line's subject in place of the single words that name skills, roles and trades. */
export function withSkill(reading: Reading): Reading {
  const terms = [...reading.want, ...reading.bare];
  const found = subjectOf(reading);
  const isFunding = found?.value.endsWith('投资');
  const isFunded = ({ group, said, industry }: Term) =>
    group === 'money' || (industry && reading.text.includes(`投${said}`));
  const isForMoney = MONEY.test(reading.text) && (isFunding || terms.some(isFunded));
  // "投" alone has other meanings: 会投抖音的.
  const isInvestors = terms.some((term) => isInvestor(term) && (isForMoney || term.said.length > 1));
  // Investors are found by the trades in which they invest.
  const trade = terms.find(({ industry }) => industry);
  const field = isInvestors && trade && { ...trade, show: trade.industry };
  const isSkill =
    !isInvestors || isFunding || (!isForMoney && found?.value !== '融资' && namesSkill(found?.said ?? ''));
  const subject = field || (isSkill ? found : undefined);
  // A word such as 老板 is no condition if the line also says what they do.
  const others = (terms: Term[]) =>
    terms.filter(
      (term) =>
        !isSubject(term) &&
        (isInvestor(term) ? isInvestors : term.group !== 'kind' || !(subject || isInvestors)),
    );
  return {
    ...reading,
    want: [...(subject ? [subject] : []), ...others(reading.want)],
    bare: others(reading.bare),
  };
}

/** Reads a line in which the members offer themselves: its subject is their own, only trades are looked for. */
export function withOffer(reading: Reading): Reading {
  const isHiring = ({ said }: Term) => said.includes('招');
  const own = [...reading.have, ...reading.bare].filter((term) => isSubject(term) && !isHiring(term));
  const subject = own.length ? undefined : subjectOf(reading);
  // Besides their own skill, the line may name what the project is about: 会画板子,想找个硬件团队.
  const isOther = (term: Term) => own.length > 0 && own.every(({ value }) => value !== term.value);
  const isAbout = (term: Term) => term.group === 'industry' || (isOther(term) && !isHiring(term));
  return {
    ...reading,
    have: subject ? [subject] : own,
    want: reading.want.filter((term) => !isSubject(term) || isAbout(term)),
    bare: reading.bare.filter((term) => !isSubject(term)),
  };
}
