import type { Found } from './find';

// Whom a line means of those who lie on the table: by number, by name, or as "him".

export interface Pointed {
  /** In the order of the line. */
  chosen: Found[];
  refused: Found[];
  /** A number that nobody has: 第三个, where two were shown. */
  missing?: number;
}

const DIGITS = '一二三四五六';
const ORDER = `第([${DIGITS}1-6])|(头一|首位)|(最后|末尾)`;

/** Right before and right after somebody who isn't wanted: [不要]第一个, 他[不行]. */
const REFUSED_BEFORE =
  /(不要|不想要|别要|除了|去掉|划掉|排除|不考虑|不想见|别(再)?(给我)?推(荐)?|不是)(的是|掉|了|那|这)?$/;
const REFUSED_AFTER =
  /^(个|位|名|人|那个|的|就|也|我)*(不要|不行|不合适|不考虑|不喜欢|不想见|不对路|算了|免了|免谈|pass|划掉|去掉|排除|认识了?(,|$))/;

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

/** `others` aren't on the table, but may be named; `about` is who was spoken of last. */
export function pointedAt(text: string, last: Found[], others: Found[], about?: Found): Pointed {
  const known = [...last, ...others];
  const names = known.map(({ thing }) => escaped(thing.name.toLowerCase())).join('|');
  const mentions = [...text.matchAll(new RegExp(`${ORDER}|(${names || '^$'})`, 'g'))];
  // "He" is who was spoken of, unless the line says itself who is meant.
  const all = mentions.length ? mentions : [...text.matchAll(/[他她]|这个|这位|这人/g)].slice(0, 1);
  const pointed: Pointed = { chosen: [], refused: [] };
  for (const mention of all) {
    const [word, number, first, final, name] = mention;
    const index = number ? DIGITS.indexOf(number) : -1;
    const place = first ? 0 : final ? last.length - 1 : index < 0 ? Number(number) - 1 : index;
    const one = name
      ? known.find(({ thing }) => thing.name.toLowerCase() === name)
      : mentions.length
        ? last[place]
        : about;
    const isRefused =
      REFUSED_BEFORE.test(text.slice(0, mention.index)) ||
      REFUSED_AFTER.test(text.slice(mention.index + word.length));
    if (one) pointed[isRefused ? 'refused' : 'chosen'].push(one);
    else if (number && last.length) pointed.missing = place + 1;
  }
  return pointed;
}
