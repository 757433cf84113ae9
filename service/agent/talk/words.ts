import { texts } from './texts';

type Mark = 'want' | 'have' | 'lack' | 'not_before' | 'not_after' | 'any';

/** A condition or a property that a line can name. */
export interface Term {
  /** The kind of condition: `tag` for a skill, `role` for a position, `city`, `time`, `money` … */
  group: string;
  value: string;
  /** The members' tags that fit. */
  tags?: string[];
  /** The cities around a city. */
  near?: string[];
  industry?: string;
  sub?: string;
  cities?: string[];
  /** Amounts in units of 10,000 yuan, or years. */
  from?: number;
  to?: number;
  /** The words by which the agent repeats it. Without them, it uses the member's own. */
  show?: string;
  said: string;
  /** No known skill, but a word that somebody may have written. */
  isWord?: boolean;
  /** A preference, which is dropped if nothing meets it. */
  soft?: boolean;
}

type Entry = { mark: Mark } | { term: Omit<Term, 'said'> };

const plain = (text: string) => text.toLowerCase().replace(/[\s_]/g, '');

/** All known phrases. If two entries share a phrase, the first one counts. */
const phrases = new Map<string, Entry>();
function list(entry: Entry, ...says: string[]) {
  for (const say of says.map(plain)) if (say && !phrases.has(say)) phrases.set(say, entry);
}

const { words } = texts;
// Opportunities that are transferred, and those that are paid services.
list({ term: { group: 'transfer', value: '转让' } }, '转让', '转租', '出租', '接手', '二手');
list({ term: { group: 'service', value: '服务' } }, '服务', '报价');
for (const [mark, says] of Object.entries(words.marks)) list({ mark: mark as Mark }, ...says);
for (const term of words.terms) list({ term }, term.value, ...term.say);
for (const { city, say, towns, near } of words.cities) {
  const term = { group: 'city', value: city, cities: [city], near };
  list({ term }, city, ...say);
  // No member lives in these towns, so the nearest city is only a preference.
  for (const town of towns) list({ term: { ...term, show: town, soft: true } }, town);
}
for (const place of words.elsewhere.split(' '))
  list({ term: { group: 'city', value: place, cities: [place] } }, place);
for (const { area, say, cities } of words.areas)
  list({ term: { group: 'area', value: area, cities } }, area, ...say);
for (const { role, say, tags } of words.roles)
  list({ term: { group: 'role', value: role, tags } }, role, ...say);
for (const { tags, wanted, industry, say } of words.tags) {
  const all = [...tags, ...wanted];
  list({ term: { group: 'tag', value: all[0]!, tags: all, industry } }, ...all, ...say);
}
for (const { industry, sub, say } of words.industries) {
  const value = sub || industry;
  list({ term: { group: 'industry', value, industry, sub } }, value, ...say);
}

const LONGEST = Math.max(...[...phrases.keys()].map((phrase) => phrase.length));

const TYPOS = new RegExp(Object.keys(words.typos).join('|'), 'g');

/** Each traditional character with its simplified form. */
const simplified = new Map(words.traditional.match(/../gu)!.map((pair) => [...pair] as [string, string]));
const TRADITIONAL = new RegExp(`[${[...simplified.keys()].join('')}]`, 'gu');

/** Normalises width, case and characters, corrects typing errors, translates words of dialects, and separates the parts by single commas. */
export function tidy(line: string): string {
  return (
    line
      .normalize('NFKC')
      .toLowerCase()
      .replace(TRADITIONAL, (sign) => simplified.get(sign)!)
      // A blank between English words doesn't separate parts.
      .replace(/(?<=[a-z0-9]) +(?=[a-z0-9])/g, '_')
      .replace(/[\s,，。.!！?？;；、:：~…—]+/g, ',')
      .replace(/^,|,$/g, '')
      .replace(TYPOS, (typo) => words.typos[typo]!)
  );
}

export interface Reading {
  text: string;
  want: Term[];
  have: Term[];
  not: Term[];
  /** Named without a word that says whether the member wants or has it. */
  bare: Term[];
  /** Conditions that the member no longer cares about. */
  any: Term[];
  /** The line looks for somebody or something, perhaps named in an earlier part: "…谁懂". */
  seeks: boolean;
}

const AMOUNT = /(\d+(?:\.\d+)?|(?!千)[零一二两三四五六七八九十百千]+)(多|来|几)?(个亿|亿|千万|百万|万)/;

/** Reads a number in digits or Chinese numerals. Short forms such as "一百五" aren't supported. */
function numberOf(text: string): number {
  if (/^\d/.test(text)) return Number(text);
  let sum = 0;
  let digit = 0;
  for (const sign of text.replace('两', '二')) {
    const unit = { 十: 10, 百: 100, 千: 1000 }[sign];
    if (unit) sum += (digit || 1) * unit;
    digit = unit ? 0 : '零一二三四五六七八九'.indexOf(sign);
  }
  return sum + digit;
}

/** Returns the first amount in a text, in units of 10,000 yuan: 二十万, 500万. */
export function amountIn(text: string): number | undefined {
  const [, number, , unit = ''] = AMOUNT.exec(text) ?? [];
  return number ? numberOf(number) * ({ 万: 1, 百万: 100, 千万: 1000 }[unit] ?? 10_000) : undefined;
}

/** Whether the position is inside an English word. "AI" must not be found in "Shanghai". */
const isInWord = (text: string, at: number) => /^[a-z]{2}$/.test(text.slice(Math.max(0, at - 1), at + 1));

/** Returns the longest phrase that begins here. */
function phraseAt(text: string, at: number): { entry: Entry; length: number } | undefined {
  const sum = AMOUNT.exec(text.slice(at));
  if (sum?.index === 0) {
    const money = amountIn(sum[0])!;
    const [bound = ''] = /^以[上内下]/.exec(text.slice(at + sum[0].length)) ?? [];
    const [from, to] = bound === '以上' ? [money, Infinity] : [bound ? 0 : money, money];
    const term = { group: 'money', value: `${money} 万${bound}`, from, to };
    return { entry: { term }, length: sum[0].length + bound.length };
  }
  if (text[at] === '_' || isInWord(text, at)) return undefined;
  for (let length = Math.min(LONGEST, text.length - at); length > 0; length--) {
    const end = at + length;
    const entry = phrases.get(plain(text.slice(at, end)));
    if (entry && text[end - 1] !== '_' && !isInWord(text, end)) return { entry, length };
  }
  return undefined;
}

/** Whether a phrase is a condition in this part of a line, before these words. */
function isMeant({ group, cities }: Omit<Term, 'said'>, part: string, rest: string): boolean {
  // 四川话 is no place, 晚上睡不着 no working time, 亏了二十万 no budget, and 小伙子,你好 means the agent.
  if (cities) return !/^[话菜味腔]/.test(rest);
  if (group === 'gender') return !/(^|[叫喊]你|谢谢?)(老|小)?(伙子|兄弟|大哥|大叔|大姐|哥|姐)/.test(part);
  if (group === 'time') return !/^.?[睡难哭想]/.test(rest);
  if (group === 'money') return !/[亏蚀欠赔债罚]|花了|流水|营收|收入|工资/.test(part);
  return group !== 'ignore';
}

/** Speaks of the member: 我沈阳跑冷藏车的. */
const OWN = /^(我|俺|咱)(?!.*[想找要缺求招])/;

type Holder = 'want' | 'have' | 'not' | 'any' | 'bare';

/** Reads the conditions of a tidy line. A word such as "want" applies to the phrases after it, until the next one. */
export function read(text: string): Reading {
  const reading: Reading = { text, want: [], have: [], not: [], any: [], bare: [], seeks: false };
  let holder: Holder = 'bare';
  for (const part of text.split(',')) {
    // "Not" and "have" apply only to their own part of the line.
    if (holder === 'not') holder = 'want';
    if (holder === 'have') holder = 'bare';
    if (OWN.test(part)) holder = 'have';
    const terms: { term: Term; holder: Holder }[] = [];
    let soft = false;
    for (let at = 0; at < part.length; ) {
      const found = phraseAt(part, at);
      at += found?.length ?? 1;
      if (!found) continue;
      const { entry } = found;
      const said = part.slice(at - found.length, at).replaceAll('_', ' ');
      if ('term' in entry) {
        if (!part.includes(`什么${said}`) && isMeant(entry.term, part, part.slice(at)))
          terms.push({ term: { ...entry.term, said, ...(soft && { soft }) }, holder });
        continue;
      }
      const { mark } = entry;
      const last = terms.at(-1);
      soft = said === '最好';
      if (/^(优先|最好)$/.test(said) && last) last.term.soft = true;
      // 不要 may stand before or after: 餐饮不要.
      if (last && (mark === 'not_after' || (mark === 'not_before' && at === part.length)))
        last.holder = 'not';
      // 硬件也行 asks for it.
      else if (mark === 'any' && last)
        last.holder = /tag|role|industry|investor/.test(last.term.group + last.term.value) ? 'want' : 'any';
      else if (mark === 'not_before') holder = 'not';
      else if (mark === 'have') holder = 'have';
      else if (mark === 'want' || mark === 'lack') {
        holder = 'want';
        reading.seeks = true;
      }
    }
    for (const one of terms) reading[one.holder].push(one.term);
  }
  return reading;
}

/** Returns the rest of a tidy text without these conditions. */
export const without = (text: string, terms: Term[]) =>
  terms.reduce((rest, { said }) => rest.replace(said.replaceAll(' ', '_'), ''), text);
