import { relations } from '../../relations';
import type { Member } from '../../world';
import { aboutPerson } from '../things';
import { isGrave } from './course';
import { type Found, nameOf, pairsOf } from './find';
import type { Talk } from './memory';
import { read } from './words';

// Finds which of the shown results a line means: by number, by name, as "he" or "she", by a description, or all.

export interface Pointed {
  /** In the order in which the line mentions them. */
  chosen: Found[];
  refused: Found[];
  /** A number beyond the last result: 第三个, where only two were shown. */
  missing?: number;
  /** The line describes a result. If false, it describes none of those shown. */
  isDescribed?: boolean;
  /** The line with "他" in place of everybody it mentions. */
  plain: string;
}

const DIGITS = '一二三四五六123456';
const ORDER = `第([${DIGITS}])(?![次步句天年时件胎炉批笔单])[个位名条场家篇]?|(?:头一|首位)[个位]?|(最后|末尾)(?:一?[个位])?`;
const PRONOUN =
  /[他她]|这个(?!意思|月|星期|礼拜|时候|世界|家|字|词|话题|问题|平台|app)|这位|这人|刚才?那[个位](?=[呢吧了也,]|$)/g;
/** Words directly before and after somebody who is refused: [不要]第一个, 他[不行]. */
const REFUSED_BEFORE =
  /((不必|不用|别)再?提|不要|不想要|别要|除了|去掉|划掉|排除|不考虑|不想见|别(再)?(给我)?推(荐)?|不是)(的是|掉|了|那|这|问|约|联系)?$/;
const REFUSED_AFTER =
  /^(个|位|名|人|那个|的|就|也|我)*(不要|不行|不合适|不考虑|不太?喜欢|不想见|算了|免了|pass|划掉|去掉|排除|认识了?(,|$))/;

const ALL = '(?:[这那前][几些两三俩仨]|[几两三俩仨23]|刚才|[他她]们|全部?|所有|[个位人些的我])*';
const BAD = '不太?(?:要|行|合适|考虑|喜欢|想见|想要|满意|感兴趣|对|好)|没兴趣|算了|pass';
const NONE_GOOD = '没有?一[个位](?:行|合适|喜欢|靠谱|对)';
/** Refuses all results: 这几个都不行, 一个都不要, 没一个合适的. */
const ALL_REFUSED = new RegExp(
  `(^|,)(我|觉得|感觉|一[个位])*${ALL}([都全](${BAD})|${NONE_GOOD})[的了啊吧呀嘛]*(,|$)`,
);
/** Chooses several results at once: 都帮我约一下, 两个都问问, 约他们. */
const ALL_CHOSEN =
  /都([帮替给]我|去)*(约|问|联系|打个?招呼|说一声|见|聊)|(约|问|联系|[跟和给])(一下)?([他她]们|所有人|全部)/;

const asFound = (member: Member): Found => ({ thing: aboutPerson(member), score: 0, fits: false, why: [] });

const TITLE = '(?:小姐|同学|校长|教授|阿姨|叔叔|伯|总|哥|姐|老师|师傅|老板|先生|女士|经理|厂长|律师|医生)';

/** Replaces forms of address such as 顾总 or 老顾 by the full names of the people who were shown. */
const withNames = (text: string, table: Found[]) =>
  table
    .filter(({ thing }) => thing.kind === 'people')
    .reduce((line, { thing: { name } }) => {
      const [surname] = name;
      return line.replace(new RegExp(`[老小]${surname}|那?个?姓${surname}的|${surname}${TITLE}`, 'g'), name);
    }, text);

/** Refers to something that was shown by a description: 医疗的[那个], [那个]做小票的. */
const THAT = /[这那](个|位|家|场|条|篇)/;
/** Words around a description. */
const AROUND = /刚才?|还是|[帮给]我|联系|介绍|打个招呼|怎么样|再?讲讲|[约找问跟说的就]|[人呢吗吧了]$|老板/g;

/** Returns the shown result that a line describes, or null if it describes none of them. */
function describedIn(text: string, shown: Found[]): Found | null | undefined {
  const what = text.replace(AROUND, '').replace(THAT, ',');
  if (!shown.length || !THAT.test(text) || !/[^,]{2}/.test(what) || /[我想]/.test(what)) return undefined;
  const pages = shown.map(({ thing }) => [thing.name, thing.city, thing.fact, thing.text].join(' '));
  // Only words that tell the results apart count. Skills may have other names.
  const tags = read(what).bare.flatMap((term) => term.tags ?? []);
  const words = [...tags, ...pairsOf(what)].filter((word) => pages.some((page) => !page.includes(word)));
  const shared = pages.map((page) => words.filter((word) => page.includes(word)).length);
  const most = Math.max(0, ...shared);
  return most ? shown[shared.indexOf(most)] : null;
}

/** Returns whom a pronoun means. "他" can also be a woman whom they have mentioned: many members type it for both. */
function whoIs(pronoun: string, { memory: { last, about, picked, course } }: Talk): Found | undefined {
  // Whoever tells of their own family doesn't mean somebody from the last search.
  if (!about) return isGrave(course) ? undefined : last[0];
  const one = last.find(({ thing }) => thing.owner === about) ?? asFound(about);
  const gender = { 他: 'male', 她: 'female' }[pronoun[0]!];
  const fits = ({ thing }: Found) => !gender || !thing.owner || thing.owner.gender === gender;
  const isMeant = fits(one) || (picked === about && gender === 'male');
  return isMeant ? one : (last.find(fits) ?? one);
}

/** Returns whom the line mentions. `others` aren't among the last results, but the line may name them. */
function mentionedIn(text: string, talk: Talk, others: Found[]): Pointed {
  const { last } = talk.memory;
  if (last.length && ALL_REFUSED.test(text)) return { chosen: [], refused: last, plain: text };
  const known = [...last, ...others];
  const names = known.map(({ thing }) => thing.name.toLowerCase().replace(/\W/g, '\\$&')).join('|');
  const mention = new RegExp(`${ORDER}|(${names || '^$'})`, 'g');
  const mentions = [...text.matchAll(mention)];
  const isAll = last.length > 1 && last.every(({ thing }) => thing.owner) && ALL_CHOSEN.test(text);
  if (isAll && !mentions.length) {
    const isPair = /[两俩2][个位]?人?都/.test(text);
    return { chosen: isPair ? last.slice(0, 2) : last, refused: [], plain: text.replace('都', '') };
  }
  const pointed: Pointed = { chosen: [], refused: [], plain: text.replace(mention, '他') };
  // A pronoun counts only if the line names nobody.
  for (const found of mentions.length ? mentions : [...text.matchAll(PRONOUN)].slice(0, 1)) {
    const [word, number, final, name] = found;
    const place = final ? last.length - 1 : number ? DIGITS.indexOf(number) % 6 : 0;
    const named = name ? known.find(({ thing }) => thing.name.toLowerCase() === name) : last[place];
    const one = mentions.length ? named : whoIs(word, talk);
    const isRefused =
      REFUSED_BEFORE.test(text.slice(0, found.index)) ||
      REFUSED_AFTER.test(text.slice(found.index + word.length));
    const those = pointed[isRefused ? 'refused' : 'chosen'];
    // Many name somebody twice: 第一个吧,陶苒.
    if (one && !those.includes(one)) those.push(one);
    else if (!one && number && last.length) pointed.missing = place + 1;
  }
  const { refused } = pointed;
  if (!text.includes('除了') || !refused.length) return pointed;
  // Who is left out isn't refused: 除了第一个都约, 除了他还有谁.
  return { ...pointed, chosen: isAll ? last.filter((one) => !refused.includes(one)) : [], refused: [] };
}

/** Finds the people that the line mentions. Removes refused ones from the results, and remembers who "he" is. */
export function point(talk: Talk, text: string): Pointed {
  const { world, me, memory } = talk;
  const { last, about, picked, shown } = memory;
  const { blocks } = relations(world);
  const member = world.members.find(
    (one) => one !== me && text.includes(one.name.toLowerCase()) && !blocks.has(one, me),
  );
  const pointed = mentionedIn(withNames(text, last), talk, member ? [asFound(member)] : []);
  const { chosen, refused } = pointed;
  const latest = [...last, ...[...shown.values()].reverse()];
  const described = chosen.length + refused.length ? undefined : describedIn(text, latest);
  if (described) chosen.push(described);
  if (described !== undefined) pointed.isDescribed = described !== null;
  for (const found of refused) memory.refused.add(nameOf(found));
  memory.last = last.filter((found) => !refused.includes(found));
  if (refused.some(({ thing }) => thing.owner === about)) memory.about = undefined;
  if (refused.some(({ thing }) => memory.told.has(thing.owner!))) memory.first = 'late';
  memory.picked = chosen[0]?.thing.owner ?? (refused.length ? undefined : member) ?? picked;
  if (chosen.length || member) memory.about = memory.picked;
  return pointed;
}
