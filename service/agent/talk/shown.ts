import { isOrder } from './consent';
import { fieldAsked } from './fields';
import type { Memory } from './memory';
import type { Pointed } from './point';
import { ABOUT } from './rank';
import type { IntentText } from './texts';

// The meaning of lines that refer to results which the member has seen.

/**
 * Returns the intent of a line that refuses somebody: about the one chosen instead, about those who are left, or a
 * search for others.
 */
export function refusal(
  { chosen, refused, plain }: Pointed,
  { last }: Memory,
  { id }: IntentText,
): string | undefined {
  if (!refused.length) return undefined;
  if (chosen.length) return id === 'introduce' || /约|联系|招呼/.test(plain) ? 'introduce' : 'about';
  return last.length && id !== 'more' ? 'refused' : 'refused.all';
}

/** With these intents, a line that describes a result is probably a question about it. */
const UNSURE =
  /^(correct|loosen|more|topic|idea|else|noise|memory|dunno|no|nod|laugh|food|drink|sport|weather|chat|who|beyond)$/;
/** The most characters of a description. A longer one is probably part of a story. */
const DESCRIPTION = 6;

/** The line only mentions somebody: 换郑可昕, 那第三个呢. */
const ONLY_POINTS = /^(那|就|还是|换|改|要|选|看看?|说说?|,)*他(呢|吧|了|也行|可以|,)*$/;
const OWNER = '(发起人|主办人?|主办方|老板|作者|组织者|召集人|创始人|负责人)';
const ASKS_WHO = new RegExp(`${OWNER}是谁|谁(在)?(主?办|做|写|组织|发起|召集)(的|,|$)`);
const WANTS_OWNER = new RegExp(`(约|找|联系|问|见)(一下|下|见)?(他们)?的?${OWNER}`);
const ASKS_ANSWER =
  /(他|她|对方|人家).{0,2}(咋|怎么|啥|什么)(说|回)|(回|答应|同意|理)(了|我|没)|[有没](动静|消息|回音|下文)/;
const LEAVE_ALONE = /(?<!要)(别|不要|不用|不许)(再|去)*(找|约|问|联系|打扰|催|[跟和给对])[他她]/;

interface Said {
  text: string;
  /** The intent of the line on its own. */
  id: string;
  isSearch: boolean;
}

/** Returns the intent of a question about a result, such as "the medical one" or "what does the second one cost". */
export function questionAbout(
  { described, chosen, plain }: Pointed,
  { shown, last, told, about }: Memory,
  { text, id, isSearch }: Said,
): string | undefined {
  const isUnsure = isSearch || UNSURE.test(id);
  if (id === 'hello' && chosen.length) return 'introduce';
  const { one, phrase = '', what = '' } = described ?? {};
  if (described && !one && shown.size && what.length <= DESCRIPTION && (isUnsure || ABOUT.test(id))) {
    return 'about.absent';
  }
  if (about && (isUnsure || id === 'about') && /(?<!你们?)叫(啥|什么)/.test(text)) return 'about.who';
  const isThing = last.some(({ thing }) => thing.kind !== 'people');
  if (isThing && isUnsure && fieldAsked(text)) return 'about';
  if (isThing && ASKS_WHO.test(text)) return 'about.who';
  if (isThing && WANTS_OWNER.test(text) && !/别|不/.test(text)) return 'introduce';
  if (chosen.length && id !== 'introduce' && ONLY_POINTS.test(plain.split(',').at(-1)!)) return 'about';
  if (told.size && (isUnsure || ABOUT.test(id)) && ASKS_ANSWER.test(text)) return 'help.no_reply';
  if (LEAVE_ALONE.test(text)) return 'introduce.not';
  if (about && isOrder(text)) return 'introduce';
  return one && (isUnsure || text.length < phrase.length + 2) ? 'about' : undefined;
}
