import { fieldsAsked } from '../pages';
import { ASKS_ANSWER } from './consent';
import { isGrave } from './course';
import { isForMoney, saysWhat } from './find';
import type { Memory } from './memory';
import type { Pointed } from './point';
import { ABOUT, knownAs, type Meaning, SURE } from './recognise';
import { namesSkill, withSkill } from './skills';
import { type Reading, read, tidy, without } from './words';

// The meaning that a line has because of what was said or shown before. The rules look only at its form.

/** Below this share, the agent searches for nothing. */
export const GUESSED = 0.35;

export const termsOf = ({ want, bare, not, any }: Reading) => [...want, ...bare, ...not, ...any];

/** Asks for more people like the one just shown: 有没有像他一样的. */
const ALIKE = /[像跟和]他.*一样|像他|他这样的/;
const ASKS_NAME =
  /(?<!你们?|游戏|项目|产品|公司|店)叫(啥|什么)|谁(在)?(主办|办|组织|发起)的|(老板|主办|发起人|作者)是谁/;

/** Whether the line only denies what was looked for. Then the results are wrong, not the search: 这些都不是硬件. */
export function saysWrong(text: string, { wish }: Memory) {
  const [whole = '', denied] = /(?<!是)不是([^,]{2,})$/.exec(text) ?? [];
  const subjects = denied && !namesSkill(text.replace(whole, '')) ? withSkill(read(denied)).want : [];
  return subjects.some(({ tags = [] }) => wish?.want.some((term) => term.tags?.includes(tags[0]!)));
}

/** Returns the meaning of a line about a person or a thing that was shown. */
function aboutShown({ text, want }: Reading, pointed: Pointed, memory: Memory, { intent, share }: Meaning) {
  const { chosen, refused, plain, isDescribed } = pointed;
  const { last, wish, told, about } = memory;
  const { id } = intent;
  if (refused.length && !want.some(saysWhat)) return last.length && id !== 'more' ? 'refused' : 'refused.all';
  if (told.size && ASKS_ANSWER.test(plain) && !/^introduce/.test(id)) return 'help.no_reply';
  const isThing = last.some(({ thing }) => thing.kind !== 'people');
  if (wish && !isGrave(memory.course) && ALIKE.test(plain)) return 'more';
  if ((chosen.length || about) && isDescribed !== false && ASKS_NAME.test(text)) return 'about.who';
  if (chosen.length && isDescribed && !ABOUT.test(id)) return 'about';
  // Whatever it says about somebody by name, their story is no bad answer: 高远凶不凶.
  if (chosen.length && plain !== text && share < SURE && !/^(thanks|goodbye)/.test(id)) return 'about';
  if (isThing && share < SURE && fieldsAsked(text).length) return 'about';
  return undefined;
}

/** If only these words are left besides the conditions, the line says nothing else: 那[苏州]有吗. */
const FILLERS =
  /^(那|就|太远|能|不(?=,|$)|最好|优先|在|或者?|和|要|有|没|的|话|呢|吗|吧|啊|也|行|可以|换|改|成|看看|只|再|,|_)*$/;
const BUDGET = /预算|只有|以内|左右|不超过|最多|出得?起|^[^,]{0,6}$/;
/** Removes a condition by name: [不限]长沙了. */
const FREES = /不(限|卡|管|必|用|一定)/;
const ASKS = /吗|么|几|谁|哪|多|怎|呢|不$|没$|还是|(.)不\1/;

/** Returns the meaning of a line that names conditions. */
function conditional(reading: Reading, pointed: Pointed, { wish }: Memory, { intent }: Meaning) {
  const { text } = reading;
  const { id } = intent;
  const terms = termsOf(reading);
  if (!terms.length) return undefined;
  const isSum = BUDGET.test(text) && id !== 'introduce' && terms.every(({ group }) => group === 'money');
  if (isSum && wish?.kind === 'people' && !isForMoney(wish)) return 'budget';
  if (FREES.test(text) && !terms.some(saysWhat)) return 'loosen';
  // 医疗的那个再讲讲: nobody shown is meant.
  if (id.startsWith('about') && pointed.isDescribed === false && !ASKS.test(text)) return 'correct';
  if (id === 'about.city' && text.startsWith('在')) return id;
  if (!FILLERS.test(without(text, terms))) return undefined;
  // Without a search before, conditions can only describe people: 女创业者, 苏州的.
  if (!wish) return 'people';
  return id === 'loosen' ? id : 'correct';
}

/** Returns the current subject if the line answers the agent's question about it. */
function goesOn({ text }: Reading, { theme, suggested }: Memory, { intent: { intent }, share }: Meaning) {
  const isReply = intent === 'conversation' && suggested.some((one) => tidy(one) === text) && !knownAs(text);
  const isOpen = theme && theme.turn + 1 < theme.answer.length;
  const isShort = share < SURE && text.length <= 8 && !ASKS.test(text);
  return isOpen && (isReply || isShort) ? theme.id : undefined;
}

/** Returns the meaning that a line has after all that was said and shown, or undefined if that doesn't matter. */
export const meantNow = (reading: Reading, pointed: Pointed, memory: Memory, own: Meaning) =>
  aboutShown(reading, pointed, memory, own) ??
  conditional(reading, pointed, memory, own) ??
  goesOn(reading, memory, own);
