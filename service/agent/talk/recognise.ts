import { isForMoney, saysWhat } from './find';
import { compare, intentById, isKnown, urgent } from './intents';
import type { Memory } from './memory';
import type { IntentText } from './texts';
import { type Reading, type Term, tidy } from './words';

/** Below this a line shares too little with an intent to go by it alone. */
const CLEAR = 0.3;

/** A question about somebody who is spoken of shares at least this much. */
const HINT = 0.1;

/** Questions about a person, and what can be done with them. */
export const ABOUT = /^(about|introduce|draft|phone)/;

/** Small talk: as part of a longer line it means little, and it ends no theme. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
const isMinor = ({ id }: IntentText) => MINOR.includes(id);

/** Intents that a condition alone only refines. */
const REFINED = ['people', 'more', 'correct', 'loosen'];

/** What stands after "的" or at the end tells what is looked for: 做硬件的[群]. */
const NAMED: [RegExp, string][] = [
  [/的?(群|圈子|社群)(吗|呢)?(,|$)/, 'groups'],
  [/的(文章|经验)(吗|呢)?(,|$)/, 'articles'],
  [/的(活动|饭局|局)(吗|呢)?(,|$)/, 'events'],
  [/的项目(吗|呢)?(,|$)/, 'projects'],
];

/** Someone is sought, whatever the line is about: 找[律师]. */
const SEEKS = /^(那|我|想|要|帮|请|再|就|给|能|能不能|可以|麻烦|你)*(找|招|缺|求)/;
const isTheme = ({ day }: IntentText) => day.some((answer) => answer.length > 1);

/** Words for whoever does something: 硬件工程[师]. */
const TITLE = /[师员手]$|经理|专家|顾问/;

/** With these around it, a condition still says nothing but itself: 那[苏州]有吗. */
const FILLERS =
  /^(那|就|今天|在|或者|或|和|要|有没有|有|没|的|话|呢|吗|吧|啊|也|行|可以|换|改|成|看看|只|再|,|_)*$/;
const without = (text: string, terms: Term[]) =>
  terms.reduce((rest, { said }) => rest.replace(said.replaceAll(' ', '_'), ''), text);

/** So short a line can only mean what was spoken of. */
const SHORT = 6;

/** What a line means after what was said before. */
export function recognise(
  { text, want, have, bare, not, any, seeks }: Reading,
  memory: Memory,
  /** The line speaks of somebody by name. */
  named: boolean,
): IntentText {
  const heavy = urgent(text);
  if (heavy) return heavy;
  const { theme, wish, about, suggested } = memory;
  // Heavy talk goes on until it has turned; other themes end with their last question.
  const goesOn = theme && (theme.id === 'crisis' || theme.turn + 1 < theme.answer.length);
  if (goesOn && !isKnown(text) && suggested.some((reply) => tidy(reply) === text))
    return intentById(theme.id);

  const rank = (part: string) =>
    compare(part)
      .filter(({ intent }) => !intent.after || intent.after === theme?.id)
      .map(({ intent, score }) => ({
        intent,
        score: isMinor(intent) ? score * Math.min(1, 5 / part.length) : score,
      }))
      .sort((a, b) => b.score - a.score);
  const ranked = rank(text);
  const clear = ranked[0] && ranked[0].score >= CLEAR ? ranked[0].intent : undefined;
  const terms = [...want, ...bare, ...not, ...any];
  if (!clear && !terms.length && !named && !/\p{sc=Han}/u.test(text))
    return intentById(text.includes('_') ? 'english' : 'noise');

  // A question about "him" is about whom they spoke of.
  const isHelp = clear?.id.startsWith('help');
  if (!isHelp && ((about && named) || ((about || wish) && /^那?[他她]/.test(text)))) {
    const asked = ranked.find(({ intent, score }) => ABOUT.test(intent.id) && score > HINT);
    if (asked) return asked.intent;
  }
  // Once something is looked for, a condition alone changes it.
  const alone = terms.length > 0 && (!terms.some(saysWhat) || not.some(saysWhat)) && !want.some(saysWhat);
  if (wish && terms.length && /^只[看要]/.test(text)) return intentById('correct');
  const isSum = terms.length > 0 && terms.every(({ group }) => group === 'money');
  if (isSum && !goesOn && wish?.kind === 'people' && !isForMoney(wish)) return intentById('budget');
  if (wish && alone) {
    const isBare =
      FILLERS.test(without(text, terms)) && !(/^[^有]+吗$/.test(text) && ABOUT.test(clear?.id ?? ''));
    if (isBare || !clear || isMinor(clear) || REFINED.includes(clear.id)) return intentById('correct');
  }
  const person = bare.some(({ group, said }) => group === 'kind' || group === 'role' || TITLE.test(said));
  if (clear?.id === 'people') return intentById(NAMED.find(([words]) => words.test(text))?.[1] ?? 'people');
  const isAside = clear && (isTheme(clear) ? SEEKS.test(text) : !wish && REFINED.includes(clear.id));
  if (isAside && want.some(saysWhat)) return intentById('people');
  if (clear && !(isMinor(clear) && (want.some(saysWhat) || person))) return clear;
  // Somebody answers a question with a sum.
  if (goesOn && !wish && isSum) return intentById(theme.id);

  if (have.some(saysWhat) && !seeks) return intentById('join');
  if (want.some(saysWhat) || person || (seeks && bare.some(saysWhat))) return intentById('people');
  // One part may be clear where the whole is not.
  const parts = text
    .split(',')
    .slice(0, 5)
    .flatMap((part) => rank(part)[0] ?? []);
  const [clearest] = parts.sort((a, b) => b.score - a.score);
  if (parts.length > 1 && clearest!.score >= 2 * CLEAR) return clearest!.intent;
  const refines = wish && (text.length <= SHORT || /^(会|懂|能|做过|要)/.test(text));
  if (bare.some(saysWhat) && refines) return intentById('correct');
  if (goesOn) return intentById(theme.id);
  if (bare.some(saysWhat)) return intentById('topic');
  return intentById('else');
}
