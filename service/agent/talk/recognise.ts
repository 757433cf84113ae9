import { intentById, knownAs } from './intents';
import { guess } from './learn';
import { learned } from './learned';
import type { Memory } from './memory';
import { namesSkill } from './skills';
import type { IntentText } from './texts';

/** A meaning that a line may have. */
export interface Meaning {
  intent: IntentText;
  /** Between 0 and 1. The shares of all meanings add up to 1. */
  share: number;
}

/** From this share on, the agent answers what was meant. Below it, it asks or says something that fits any line. */
export const SURE = 0.75;
/** Intents that ask about a person or want something done about them. */
export const ABOUT = /^(about|introduce|draft|phone)/;
/** Intents that are likely only after somebody was shown. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;
/** Small talk. It doesn't end the current subject. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
/** Describes somebody, or asks for them: 搞冷链的, 谁会修表. */
const DESCRIBES = /的(人|老板|师傅|老师|[^,]{0,3}[生员师])?(?=,|$)|谁|有没有|吗$|[找缺求招](?!到)/;
/** Asks for somebody who has been through the same: 有没有也关过店的. */
const SAME = /(?<![他她].*)(有没有|谁)[^,他她]*过[^,]*的/;

/**
 * Returns a factor for how likely the meaning is at this point. Most lessons look for people, so a line means that
 * only if it names a skill, and all the more if it describes somebody.
 */
function chanceOf(id: string, isShown: boolean, isNamed: boolean, seeks: boolean): number {
  if (id === 'people') return seeks ? 8 : isNamed ? 1 : 0.25;
  // This answer accuses the member, so it must be likelier than others.
  if (id === 'improper') return 0.5;
  if (!AFTER.test(id)) return 1;
  return !isShown ? 0.25 : seeks ? 1 : 4;
}

/** Returns the possible meanings of a tidy text at this point of the conversation, the likeliest first. */
export function meaningsOf(text: string, { last, about }: Memory): [Meaning, ...Meaning[]] {
  const known = knownAs(text);
  if (known) return [{ intent: known, share: 1 }];
  if (!/\p{sc=Han}/u.test(text) && !text.includes('_')) return [{ intent: intentById('noise'), share: 1 }];
  const isShown = last.length > 0 || about !== undefined;
  const isNamed = namesSkill(text);
  const seeks = SAME.test(text) || (isNamed && DESCRIBES.test(text));
  const all = guess(learned().intents, text).map(({ meaning, share }) => ({
    intent: intentById(meaning),
    share: share * chanceOf(meaning, isShown, isNamed, seeks),
  }));
  const whole = all.reduce((sum, { share }) => sum + share, 0);
  return all
    .map(({ intent, share }) => ({ intent, share: share / whole }))
    .sort((a, b) => b.share - a.share) as [Meaning, ...Meaning[]];
}
