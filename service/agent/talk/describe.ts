import type { Member } from '../../world';
import { type Found, isRefused } from './find';
import { read, without } from './words';

// Members often refer to something that was shown by a description: 那个做小票的, 医疗的那个.

export interface Described {
  /** The part of the line that refers to it. */
  phrase: string;
  /** The description itself. */
  what: string;
  /** The result that fits the description, if there is one. */
  one?: Found;
}

const THAT = '(?:这|那)(?:个|位|场|家|条|篇|款)';
const CALLS = '我|想|要|帮|替|请|给|约|找|问|说|讲|看|聊|联系|介绍|一下|还是|就|换|选|不要|[跟和]';
const LATELY = '刚才|刚刚|前面|上面|(?<!我)之前';
const END = '(?=的|叫|是|在|再|怎|多|有|什|能|会不|呢|吗|吧|讲|说|靠|收|贵|远|不|也|还|打|约|问|联系|,|$)';
/** The description comes first: 医疗的[那个], 杭州[那个]呢. */
const BEFORE = new RegExp(`([^,]{2,10}?)(?:的${THAT}|${THAT}(?:人|老板|项目)?${END})`);
/** The description comes after: [那个]小票[的], 刚才[那个]律师. */
const AFTER = new RegExp(`(?:^|,|${CALLS}|${LATELY})${THAT}(男|女|[^,的]{2,8}?)${END}的?`);
const CALL = new RegExp(`^(${CALLS}|${LATELY})+`);
const DOES = /^(是|在|做|搞|会|懂|开|卖|干|弄|办)+/;
/** Words that describe nothing. */
const VAGUE =
  /^(人.*|项目|活动|东西|事情?|问题|机会|老板|合适|便宜|最.*|第.*|你.*|我.*|他.*|她.*|推荐|好|近|远|新|老|中间|旁边|[左右]边|老师|师傅|先生|女士|朋友|[哥姐叔]+|大[哥姐叔]|[男女]的|.*[吗吧呢].*|(为什么|怎么|不会|是不是|给我).*)?$/;

interface Description extends Pick<Described, 'phrase' | 'what'> {
  /** Whether its form alone shows a description. Otherwise it may be part of a sentence such as 这位可以. */
  isMarked: boolean;
}

/** Returns the first description in a tidy line. */
function descriptionIn(text: string): Description | undefined {
  for (const pattern of [BEFORE, AFTER]) {
    const [whole, said] = pattern.exec(text) ?? [];
    const called = said?.replace(CALL, '');
    if (!whole || !called || VAGUE.test(called)) continue;
    const what = called.replace(DOES, '');
    const phrase = pattern === BEFORE ? whole.slice(whole.indexOf(called)) : whole.slice(whole.search(THAT));
    return {
      phrase,
      what: what.length > 1 ? what : called,
      isMarked: pattern === BEFORE || whole.endsWith('的'),
    };
  }
  return undefined;
}

/** Finds the result that a tidy line describes. `shown` begins with the latest results. */
export function describedIn(text: string, shown: Found[], me: Member): Described | undefined {
  const description = descriptionIn(text);
  if (!description) return undefined;
  const { what, isMarked } = description;
  const { want, have, bare } = read(what);
  const terms = [...want, ...have, ...bare];
  const isNamed = ({ thing: { name, fact = '', need = '', text: page } }: Found) =>
    what.length > 1 &&
    // A name may be shortened: 量房 stands for 量好房.
    (`${fact} ${need} ${page}`.toLowerCase().includes(what) ||
      Array.from(what).every((sign) => name.toLowerCase().includes(sign)));
  const isSo = ({ thing }: Found) => terms.every((term) => isRefused(me, thing, term));
  const isWhole = terms.length > 0 && without(what, terms).length < 2;
  if (!isMarked && !isWhole) return undefined;
  return { ...description, one: shown.find(isNamed) ?? (isWhole ? shown.find(isSo) : undefined) };
}

const TITLE = '(?:总|哥|姐|老师|师傅|老板|先生|女士|经理|厂长|律师|医生)';

/** Replaces forms of address such as 顾总 or 老顾 by the full names of the people who were shown. */
export const withNames = (text: string, table: Found[]) =>
  table
    .filter(({ thing }) => thing.kind === 'people')
    .reduce((named, { thing: { name } }) => {
      const [surname] = name;
      return named.replace(new RegExp(`[老小]${surname}|${surname}${TITLE}`, 'g'), name);
    }, text);

/** Returns a search to suggest when no shown result fits the description. */
export function othersLike(what: string, [first]: Found[]) {
  if (first?.thing.kind === 'projects') return `${what}的项目`;
  if (first?.thing.kind === 'events') return `${what}的活动`;
  if (first?.thing.kind === 'opportunities') return `转让${what}的`;
  return /[师员手人家]$/.test(what) ? what : `做${what}的人`;
}
