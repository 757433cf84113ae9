import type { Member } from '../../world';
import type { Heard } from './hear';
import type { Pointed } from './point';
import { type Meaning, SURE } from './recognise';
import { tidy } from './words';

// The agent writes to somebody only after a clear yes. If the line also holds a condition, a doubt or a question,
// nothing is sent. Only a clear order may be followed by something else, such as a kind word.

const AGREES =
  '好|行|可以?|嗯|恩|对|是|系|中|成|得|妥|整|搞|要|得行|同意|愿意|确定|确认|没问题|没意见|没毛病|阔以|当然|必须|安排' +
  '|走起|冲|敲|ok|okay|yes|yeah|yep|go|sure|go_ahead|do_it|👌|👍|✅';
const YES = `(${AGREES})(的|滴|嘞|哒|头)?([啊呀哈]?(老板|师傅|[大小]?[哥姐]|兄弟|亲))?`;
const PLEASE =
  '那?就?(麻烦|拜托|有劳)你?了?|交给你了?|那?(就|还是)他了?|就这么(办|定了?)|please|我等(着|你)?(消息)?|麻溜的?|赶紧的?|快点?的?';
const BIT = '(一?下|一声|一句|一嘴|看|个)?';
const ORDER =
  `(那|就|还是|你|请|快点?|直接|现在|马上|赶紧|赶快|这就|去|帮我|替我|给我|帮忙|麻烦你?|烦请|劳驾)*` +
  `(去|发|(询?问问?|约|联系|找)${BIT}他?(${BIT}|聊聊|聊一?下|见一?面)|[跟和给对向]他(说|讲|提|打)${BIT}(招呼)?|` +
  `说一声|你?(说|开口)(?=吧)|打个?招呼|牵个?线|敲门|我?想(认识|见见?|约)他?)`;
const PARTICLE = '([吧啊呀哇嘛呗哈哦噢喔啦咯哟咧撒噻_]|谢谢你?)';

const WHOLE = new RegExp(`^${PARTICLE}*((那?(${YES})|${PLEASE}|${ORDER})${PARTICLE}*)+$`);
const THANKS = /^(谢谢你?|多谢|谢[了啦]|辛苦你?了?|thanks|thank_you|thx)[啊呀哈啦]*(哥们|兄弟|老板)?$/;
/** With these signs, a yes is a question or a doubt. */
const DOUBT = /[?？…]|\.\.|。。|[对是]吧$/;
/** The most characters of a yes, and of each of its parts. */
const LONGEST = { line: 60, part: 16 };

/** Whether the line only says yes. `plain` is the tidy line with "他" in place of the people it mentions. */
export function isWholeYes(line: string, plain = tidy(line)): boolean {
  const parts = plain
    .replace(/[他她]们?|人家|对方|\bta\b/g, '他')
    .replace(/[\u{1f600}-\u{1f60d}🙏💪]/gu, '')
    .split(',')
    .filter((part) => !THANKS.test(part));
  const isYes = (part: string) => part.length <= LONGEST.part && WHOLE.test(part);
  return parts.length > 0 && line.length <= LONGEST.line && !DOUBT.test(line) && parts.every(isYes);
}

/** Whether the line only tells the agent to write to somebody: 还是约他吧. */
export const isOrder = (line: string) => /问|约|联系|招呼|可以/.test(line) && isWholeYes(line);

/** Asks whether somebody has answered. */
export const ASKS_ANSWER =
  /([他她]|对方|人家).{0,2}(咋|怎么|啥|什么)(说|回(?![来家去]))|(回(?![来家去])[复信话]?|答应|同意|理)(了|我|没|过)|问(了|没|过)|[有没](动静|消息|回音)|多久.{0,4}回|说没说|说过了吗/;

/** Tells the agent to stop, or says that the member will write: 算了, 我自己去问. */
const REFUSES = new RegExp(
  '(^|,)(那|还是|先|你|就|都|请)*(别|不(用|要|必|了|去|问|约|发)|算了|停|免了|取消)|' +
    '(?<![帮替给让])我(自己(来|去|问|说|发|找|约|联系)|来(吧|$)|(来|去)?(问|约|联系)([他她吧]|$)|[跟和][他她]说)',
);
/** Asks what the message says, wants something added to it, or fears to disturb the other person. */
const WORDS = new RegExp(
  '(说|讲|发|写|问)(些|点)?(啥|什么|哪些)|怎么(说|讲|介绍|问)|(话|内容|消息|信息|发(?!烧)).*看|看.*(话|内容|消息)|' +
    '烦|打扰|冒昧|唐突|介意|尴尬|(问|告诉|转告|提醒)[他她].|[跟和给][他她](说|讲|提).',
);
const WAITS = /等|稍|想想|想一|考虑|商量|合计|再说|回头|晚[点些]|改天|[明后]天|不急|别急|慢着|且慢|先/;
/** Intents that are no answer to the question. */
const UNCLEAR = /^(nod|later|dunno|introduce|else|noise|hello|laugh|correct|loosen|english|resume|beyond)$/;
/** Intents that end the question. */
const GRAVE = /^(crisis|check|unlawful|improper|insult)$/;

/** With these, what follows a yes may be a condition, a doubt or another wish. */
const CHANGES = /如果|要是|万一|除非|有空|但|不过|骗|靠谱|[钱费找]/;

/** Says goodbye: 我先去开门了. */
const LEAVES = /^(那|行|我|先|就|等[下会]儿?|现在|得|要)*(去|走|忙|撤|睡|下|回)[^,]{0,12}[了啦]$/;

/** Voice input has no punctuation: [对去问吧]那我等着. */
const SPOKEN = /^(对|好|行|嗯)*你?就?去?(问|约)(他|一下)*[吧呀啊呗](?=[^,])/;

/** Returns the yes at the beginning of a line, and what follows it. */
function halves(plain: string): [string, string] {
  const parts = plain.replace(SPOKEN, '$&,').split(',');
  const found = parts.findIndex((part) => !isWholeYes(part));
  const end = found < 0 ? parts.length : found;
  return [parts.slice(0, end).join(), parts.slice(end).join()];
}

export const beginsWithOrder = (plain: string) => isOrder(halves(plain)[0]);

/** Whether the line begins with a clear order, and the rest changes nothing about it: 对,去问,[完事请你撸串]. */
export function isOrderFirst(plain: string): boolean {
  const [order, rest] = halves(plain);
  const said = rest.split(',').filter((part) => !LEAVES.test(part));
  return isOrder(order) && ![CHANGES, REFUSES, WORDS, WAITS].some((words) => words.test(said.join()));
}

/** The member's line after the question whether the agent may write to `people`. */
interface Reply {
  line: string;
  text: string;
  pointed: Pointed;
  /** What the line means without the question before it. */
  own: Meaning;
  /** The line names a search condition or asks for other people. */
  isSearch: boolean;
  /** The agent's last message asked something else as well, so a bare yes may be meant for that. */
  isAside?: boolean;
}

/** `id` is the intent that the line has after this question. Not set if the question doesn't change it. */
export type Decision = { id?: string } & Pick<Heard, 'agreed' | 'open'>;

/** Returns what the line means after the question whether the agent may write to these people. */
export function decide(people: Member[], reply: Reply): Decision {
  const { line, text, pointed, own, isSearch, isAside } = reply;
  const { id } = own.intent;
  const isSure = own.share > SURE;
  const chosen = pointed.chosen.flatMap(({ thing }) => thing.owner ?? []);
  const hasMention = pointed.plain !== text;
  if (pointed.missing && !chosen.length) return { id: 'about' };
  // The agent can't write to anybody if the result has no owner.
  const isClear = isWholeYes(line, pointed.plain) || (!/[?？]./.test(line) && isOrderFirst(pointed.plain));
  const isYes = isClear && (!hasMention || chosen.length > 0);
  // For another person, the agent must ask first.
  if (chosen.some((person) => !people.includes(person))) {
    const isInstead = isYes || /(^|,)(那|就)*(换|改|我?说的是|应该是|是)成?他[吧啊呀]*$/.test(pointed.plain);
    return { id: isInstead ? 'introduce' : UNCLEAR.test(id) && id !== 'introduce' ? 'about' : undefined };
  }
  const isMeant = !isAside || /去|问|约|联系|说|敲/.test(text);
  const isThem = !halves(text)[0].includes('她') || people.some(({ gender }) => gender === 'female');
  if (isYes && isMeant && isThem) return { id: 'introduce', agreed: chosen.length ? chosen : people };
  // 不要问于海泊,只问谭勇
  if (pointed.refused.length && chosen.length) return { id: 'introduce' };
  if (isSearch || pointed.refused.length || (isSure && GRAVE.test(id))) return {};
  if (REFUSES.test(text)) return { id: 'introduce.not' };
  // The agent answers a question about the person first, then asks again.
  if (/^(about|phone|thanks)/.test(id)) return { open: people };
  if (WORDS.test(text)) return { id: 'introduce.words', open: people };
  const isOther = id === 'draft' || (isSure && !UNCLEAR.test(id));
  return { id: isOther ? undefined : 'introduce.wait', open: people };
}
