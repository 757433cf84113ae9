import { saysWhat } from './find';
import { compare, intentById, isKnown, urgent } from './intents';
import type { Memory } from './memory';
import type { IntentText } from './texts';
import { type Reading, tidy } from './words';

/** Below this a line shares too little with an intent to go by it alone. */
const CLEAR = 0.3;

/** Questions about a person, and what can be done with them. */
const ABOUT = /^(about|introduce|draft|phone)/;

/** Small talk: as part of a longer line it means little, and it ends no theme. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
const isMinor = ({ id }: IntentText) => MINOR.includes(id);

/** Intents that a condition alone only refines. */
const REFINED = ['people', 'more', 'correct'];

/** What stands after "的" or at the end tells what is looked for: 做硬件的[群]. */
const NAMED: [RegExp, string][] = [
  [/的?(群|圈子|社群)(吗|呢)?(,|$)/, 'groups'],
  [/的(文章|经验)(吗|呢)?(,|$)/, 'articles'],
  [/的(活动|饭局|局)(吗|呢)?(,|$)/, 'events'],
  [/的项目(吗|呢)?(,|$)/, 'projects'],
];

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
  if (!/[\p{L}\p{N}]/u.test(text)) return intentById('else');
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

  // A question about "him" is about whom they spoke of.
  if (about && (named || /^那?[他她]/.test(text))) {
    const asked = ranked.find(({ intent }) => ABOUT.test(intent.id));
    if (asked) return asked.intent;
  }
  // Once something is looked for, a condition alone changes it.
  const terms = [...want, ...bare, ...not, ...any];
  const alone = terms.length > 0 && (!terms.some(saysWhat) || not.some(saysWhat)) && !want.some(saysWhat);
  if (wish && terms.length && /^只[看要]/.test(text)) return intentById('correct');
  if (wish && alone && (!clear || isMinor(clear) || REFINED.includes(clear.id))) return intentById('correct');
  const person = bare.some(({ group }) => group === 'kind' || group === 'role');
  if (clear?.id === 'people') return intentById(NAMED.find(([words]) => words.test(text))?.[1] ?? 'people');
  if (clear && !(isMinor(clear) && (want.some(saysWhat) || person))) return clear;
  // Somebody answers a question with a sum.
  if (goesOn && !wish && terms.length && terms.every(({ group }) => group === 'money'))
    return intentById(theme.id);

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
