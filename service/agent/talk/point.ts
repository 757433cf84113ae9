import type { Described } from './describe';
import type { Found } from './find';

// Finds which of the shown results a line means: by number, by name, as "he" or "she", or all of them.

export interface Pointed {
  /** In the order in which the line mentions them. */
  chosen: Found[];
  refused: Found[];
  /** A number beyond the last result: 第三个, where only two were shown. */
  missing?: number;
  /** The line with "他" in place of everybody it mentions. */
  plain: string;
  /** Set if the line describes a result instead of naming it. */
  described?: Described;
}

/** The person that the conversation was about last. */
export interface Spoken {
  one?: Found;
  /** The member has mentioned this person. Otherwise it is only the first result. */
  isPicked: boolean;
}

const DIGITS = '一二三四五六';
const ORDER = `第([${DIGITS}1-6])(?![次步句天年时件])[个位名条场家篇]?|(头一|首位)[个位]?|(最后|末尾)(?:一?[个位])?`;

/** Words directly before and after somebody who is refused: [不要]第一个, 他[不行]. */
const REFUSED_BEFORE =
  /(不要|不想要|别要|除了|去掉|划掉|排除|不考虑|不想见|别(再)?(给我)?推(荐)?|不是)(的是|掉|了|那|这)?$/;
const REFUSED_AFTER =
  /^(个|位|名|人|那个|的|就|也|我)*(不要|不行|不合适|不考虑|不喜欢|不想见|不对路|算了|免了|免谈|pass|划掉|去掉|排除|认识了?(,|$))/;

const ALL = '(?:[这那前][几些两三俩仨]|[几两三俩仨23]|刚才|他们|她们|全部?|所有|[个位人些的我])*';
/** Refuses all results: 这几个都不行, 一个都不要, 没一个合适的. */
const ALL_REFUSED = new RegExp(
  `(?:^|,)(?:我|觉得|感觉|一[个位])*${ALL}(?:[都全](?:不太?(?:要|行|合适|考虑|喜欢|想见|想要|满意|感兴趣|对|好)|没兴趣|算了|pass)|没有?一[个位](?:行|合适|喜欢|靠谱|对))[的了啊吧呀嘛]*(?:,|$)`,
);
/** Chooses several results at once: 都帮我约一下, 两个都问问, 约他们. */
const ALL_CHOSEN =
  /都(帮我|替我|给我|去)*(约|问|联系|打个?招呼|说一声|见|聊)|(约|问|联系|[跟和给])(一下)?([他她]们|所有人|全部)/;
const COUNTS: Record<string, number> = { 两: 2, 俩: 2, 2: 2, 三: 3, 仨: 3, 3: 3 };

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/**
 * Returns whom a pronoun means. Many members type "他" for women too, so it can also mean a woman whom they have
 * mentioned. "她" means a woman if one was shown.
 */
function whoIs(pronoun: string, last: Found[], { one, isPicked }: Spoken): Found | undefined {
  const gender = { 他: 'male', 她: 'female' }[pronoun[0]!];
  const fits = ({ thing }: Found) => !gender || !thing.owner || thing.owner.gender === gender;
  if (!one || fits(one) || (isPicked && gender === 'male')) return one;
  return last.find(fits) ?? one;
}

/** `last` are the shown results. `others` aren't among them, but the line may name them. */
export function pointedAt(text: string, last: Found[], others: Found[], spoken: Spoken): Pointed {
  if (last.length && ALL_REFUSED.test(text)) return { chosen: [], refused: last, plain: text };
  const known = [...last, ...others];
  const names = known.map(({ thing }) => escaped(thing.name.toLowerCase())).join('|');
  const mention = new RegExp(`${ORDER}|(${names || '^$'})`, 'g');
  const mentions = [...text.matchAll(mention)];
  const isAll = last.length > 1 && last.every(({ thing }) => thing.owner) && ALL_CHOSEN.test(text);
  if (isAll && !mentions.length) {
    const [, count] = /([两俩三仨23])[个位]?人?都/.exec(text) ?? [];
    return { chosen: last.slice(0, COUNTS[count ?? '']), refused: [], plain: text.replace('都', '') };
  }
  // A pronoun counts only if the line names nobody.
  const all = mentions.length ? mentions : [...text.matchAll(/[他她]|这个|这位|这人/g)].slice(0, 1);
  const pointed: Pointed = { chosen: [], refused: [], plain: text.replace(mention, '他') };
  for (const found of all) {
    const [word, number, first, final, name] = found;
    const index = number ? DIGITS.indexOf(number) : -1;
    const place = first ? 0 : final ? last.length - 1 : index < 0 ? Number(number) - 1 : index;
    const one = name
      ? known.find(({ thing }) => thing.name.toLowerCase() === name)
      : mentions.length
        ? last[place]
        : whoIs(word, last, spoken);
    const isRefused =
      REFUSED_BEFORE.test(text.slice(0, found.index)) ||
      REFUSED_AFTER.test(text.slice(found.index + word.length));
    if (one) pointed[isRefused ? 'refused' : 'chosen'].push(one);
    else if (number && last.length) pointed.missing = place + 1;
  }
  // All except the refused ones: 除了第一个都约.
  const { chosen, refused } = pointed;
  return isAll && refused.length && !chosen.length
    ? { ...pointed, chosen: last.filter((one) => !refused.includes(one)) }
    : pointed;
}
