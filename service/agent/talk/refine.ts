import { isForMoney, saysWhat } from './find';
import type { Memory } from './memory';
import { ABOUT, MINOR, POINTS, type Ranked, REFINED } from './rank';
import { type Reading, without } from './words';

/** A line of at most this length can only change the current search: [律师]呢. */
const SHORT = 7;

/** From this share on, a line is only small talk. */
const SURE = 0.8;

const LOOSENS = /不限|不卡|不管|不一定|不用|无所谓|没关系|放宽|也行|也可以|都行|都可以|都成/;
const ASKS = /吗|么|几|谁|哪|多|怎|呢|吧|不$|没$|还是|(.)不\1/;

const PERSON = /谁|人(?!工|脸|气)|老板|师傅|老师|创始人|朋友|哪位/;

/** If only these words are left besides the conditions, the line says nothing else: 那[苏州]有吗. */
export const FILLERS =
  /^(那|就|最好|优先|今天|在|或者|或|和|要|有没有|有|没|的|话|呢|吗|吧|啊|也|行|可以|换|改|成|看看|只|再|,|_)*$/;

/**
 * Returns the intent of a line that only changes the conditions of the current search. Returns undefined for other
 * lines.
 */
export function refines(
  { text, want, bare, not, any }: Reading,
  { wish }: Memory,
  { intent: clear, share }: Ranked,
  /** Whether an amount of money may be the answer to a question of the agent. */
  isAnswer: boolean,
): string | undefined {
  const terms = [...want, ...bare, ...not, ...any];
  if (!wish) return undefined;
  if (text.length <= SHORT && /^(要|换成|改成).+的$/.test(text)) return 'correct';
  if (text.length <= SHORT && /便宜|太贵/.test(text)) return 'correct';
  if (!terms.length) return undefined;
  if (/^只[看要]/.test(text)) return 'correct';
  // An event or a project with a certain use: 有没有[能认识投资人]的. With a word for a person, it is a search for people.
  if (wish.kind !== 'people' && /^(那|还)?(有没有|没有|要|有)[^,]*的(吗|呢|没有?)?(,|$)/.test(text)) {
    return PERSON.test(text) ? 'people' : 'correct';
  }
  const isShort = text.length <= SHORT && /呢$|^那|^(要|得是|换|改)/.test(text);
  if (isShort && terms.some(saysWhat)) return 'correct';
  const isSum = terms.every(({ group }) => group === 'money');
  if (isSum && wish.kind === 'people' && !isForMoney(wish) && !isAnswer) return 'budget';
  // Another trade or skill begins a new search, unless the line rules it out.
  if (want.some(saysWhat) || (terms.some(saysWhat) && !not.some(saysWhat))) return undefined;
  const isAsked =
    ABOUT.test(clear.id) && (!clear.id.startsWith('about') || ASKS.test(text) || POINTS.test(text));
  const isBare = FILLERS.test(without(text, terms));
  // When somebody has time to work is a condition, even if the line sounds like a search for events.
  const isHours =
    clear.id === 'events' && terms.every(({ group }) => group === 'time') && !/活动|课|局|去|聚/.test(text);
  // Clear small talk changes no condition, even if it contains a word for one, as in "thank you, sister".
  const isMinor = MINOR.includes(clear.id) && share < SURE;
  if (isAsked || !(isBare || isHours || ABOUT.test(clear.id) || isMinor || REFINED.test(clear.id)))
    return undefined;
  const isLoose = clear.id === 'loosen' && (any.length > 0 || LOOSENS.test(text));
  return isLoose && !not.length ? 'loosen' : 'correct';
}
