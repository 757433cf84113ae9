import type { Member } from '../../world';
import { guess } from '../learn';
import type { Heard } from './hear';
import { learned } from './learned';
import type { Pointed } from './point';
import { type Meaning, SURE } from './recognise';
import { tidy } from './words';

// The agent writes to somebody only after a clear yes. What that is, it has learned from answers to its question.

/** A yes must be this clear: nobody wants to be written to by mistake. */
const CLEAR = 0.93;

/** Returns how likely an answer is a yes, and how likely a yes that wants something particular said. */
function agreementIn(text: string) {
  const shares = guess(learned('answers'), text.replace(/[他她]们?|人家|对方|\bta\b/g, '他'));
  const shareOf = (one: string) => shares.find(({ meaning }) => meaning === one)!.share;
  return { yes: shareOf('yes'), words: shareOf('words') };
}

/** A yes that is a question or a doubt: 嗯？ 好…… */
const DOUBT = /(^|\P{L})\p{L}{1,4}([?？…]|\.\.|。。)/u;

/** Whether the line is a clear yes, whatever else it tells: 去去去,我说三遍了. `text` has "他" for all people. */
export const isYes = (line: string, text = tidy(line)) => !DOUBT.test(line) && agreementIn(text).yes > CLEAR;

/** Whether the line is probably a yes, but says something else as well. */
export function soundsLikeYes(text: string) {
  const { yes, words } = agreementIn(text);
  return yes + words > SURE;
}

/** Asks whether somebody has answered. */
export const ASKS_ANSWER =
  /([他她]|对方|人家).{0,2}(咋|怎么|啥|什么)(说|回(?![来家去]))|((?<![一头这那上下])回(?![来家去])[复信话]?|答应|同意|理)(了|我|没|过)|问[他她]?(了|没|过)|[有没](动静|消息|回音)|多久.{0,4}回|说没说|说过了吗/;

/** Tells the agent to stop, or says that the member will write: 算了, 我自己去问. */
const REFUSES = new RegExp(
  '(^|,)(那|还是|先|你|就|都|请|但)*(别|不(用|要|必|了|去|问|约|发)|算了|停|免了|取消)|' +
    '(?<![帮替给让])我(自己(来|去|问|说|发|找|约|联系)|来(吧|$)|(来|去)?(问|约|联系)([他她吧]|$)|[跟和][他她]说)',
);
/** Intents that are no answer to the question. */
const UNCLEAR = /^(nod|later|dunno|introduce|else|noise|hello|laugh|correct|loosen|english|resume|beyond)$/;
/** Intents that end the question. */
const GRAVE = /^(crisis|check|unlawful|improper|insult)$/;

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
  const isClear = isYes(line, pointed.plain) && !REFUSES.test(text) && (!hasMention || chosen.length > 0);
  // For another person, the agent must ask first.
  if (chosen.some((person) => !people.includes(person))) {
    const isInstead =
      isClear || /(^|,)(那|就)*(换|改|我?说的是|应该是|是)成?他[吧啊呀]*$/.test(pointed.plain);
    return { id: isInstead ? 'introduce' : UNCLEAR.test(id) && id !== 'introduce' ? 'about' : undefined };
  }
  const isMeant = !isAside || /去|问|约|联系|说|敲/.test(text);
  const isThem = !text.split(',')[0]!.includes('她') || people.some(({ gender }) => gender === 'female');
  if (isClear && isMeant && isThem) return { id: 'introduce', agreed: chosen.length ? chosen : people };
  // 不要问于海泊,只问谭勇
  if (pointed.refused.length && chosen.length) return { id: 'introduce' };
  if (isSearch || pointed.refused.length || (isSure && GRAVE.test(id))) return {};
  if (REFUSES.test(text)) return { id: 'introduce.not' };
  // The agent answers a question about the person first, then asks again.
  if (/^(about|phone|thanks)/.test(id)) return { open: people };
  if (agreementIn(pointed.plain).words > 0.5) return { id: 'introduce.words', open: people };
  const isOther = id === 'draft' || (isSure && !UNCLEAR.test(id));
  return { id: isOther ? undefined : 'introduce.wait', open: people };
}
