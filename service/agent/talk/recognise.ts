import { guess } from '../learn';
import { isGrave } from './course';
import { learned } from './learned';
import type { Memory } from './memory';
import { wantOf } from './sayings';
import { namesSkill } from './skills';
import { type IntentText, texts } from './texts';
import { tidy } from './words';

const byId = new Map(texts.intents.map((intent) => [intent.id, intent]));
export const intentById = (id: string) => byId.get(id)!;

const sentences = new Map(
  texts.intents.flatMap((intent) => intent.ask.map((ask) => [tidy(ask), intent] as const)),
);
/** Returns the intent that lists exactly this sentence. */
export const knownAs = (text: string) => sentences.get(text);

/** A meaning that a line may have. */
export interface Meaning {
  intent: IntentText;
  /** Between 0 and 1. The shares of all meanings add up to 1. */
  share: number;
}

/** From this share on, the agent answers what was meant. Below it, it risks only searches and harmless answers. */
export const SURE = 0.75;
/** Intents that ask about a person or want something done about them. */
export const ABOUT = /^(about|introduce|draft|phone)/;
/** Small talk. It doesn't end the current subject. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
/** Is nothing but a description of somebody: 给鸡舍装光伏的, 想找个打官司的. */
const ONLY_DESCRIBES =
  /^[^,我你他她这那了]{2,12}的[^,的]{0,4}$|^(?!.*[他她]).*(请教|[想急]?[找请]个)[^,]{2,}(的|人)?$/;

/** Returns the possible meanings of a tidy text at this point of the conversation, the likeliest first. */
export function meaningsOf(text: string, memory: Memory, isNamed = false): [Meaning, ...Meaning[]] {
  const { last, about, course } = memory;
  // Whoever tells of their own life doesn't speak of somebody from the last search.
  const isShown = (last.length > 0 && !isGrave(course)) || about !== undefined;
  const known = knownAs(text);
  if (known && (isShown || known.id !== 'about.price')) return [{ intent: known, share: 1 }];
  if (!/\p{sc=Han}/u.test(text) && !text.includes('_')) return [{ intent: intentById('noise'), share: 1 }];
  const wants = new Map(guess(learned('wants'), text).map((one) => [one.meaning, one.share]));
  const isOnly = ONLY_DESCRIBES.test(text) && namesSkill(text);
  /** Returns how much likelier a meaning is at this point of the conversation. */
  const chanceOf = (id: string): number => {
    // So many lessons are searches that they would win too often.
    if (id === 'people') return isOnly ? 100 : 0.7;
    // These are likely only after somebody was shown.
    if (wantOf(id) !== 'person' && !/^(more|correct|loosen)$/.test(id)) return 1;
    return isNamed && ABOUT.test(id) ? 10 : isShown ? 2 : 0.1;
  };
  const all = guess(learned('intents'), text).map(({ meaning, share }) => ({
    intent: intentById(meaning),
    share: share * chanceOf(meaning) * (wants.get(wantOf(meaning))! + 0.1),
  }));
  const whole = all.reduce((sum, { share }) => sum + share, 0);
  return all
    .map(({ intent, share }) => ({ intent, share: share / whole }))
    .sort((a, b) => b.share - a.share) as [Meaning, ...Meaning[]];
}
