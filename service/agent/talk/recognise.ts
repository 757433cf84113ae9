import { guess } from '../learn';
import { isGrave } from './course';
import { learned } from './learned';
import type { Memory } from './memory';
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
/** Intents that are likely only after somebody was shown. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;
/** Small talk. It doesn't end the current subject. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
/** Is nothing but a description of somebody: 给鸡舍装光伏的, 想找个打官司的. */
const ONLY_DESCRIBES =
  /^[^,我你他她这那了]{2,12}的[^,的]{0,4}$|^(?!.*[他她]).*(请教|[想急]?[找请]个)[^,]{2,}(的|人)?$/;

/** Asks for something else than a person. */
const THING = /(活动|项目|群|文章)$/;

/** Asks for somebody or something, even in the middle of a story: 警察不管,[我要找律师]. */
const ORDERS =
  /^[^,他她己让叫劝别不没]{0,6}(找(?!到|我|他|了|不|人.?(说|聊|陪|嗯))|我要(?=.{2,4}$)|有没有|认识.+[吗不]$|推荐|介绍)/;

/** Returns the possible meanings of a tidy text at this point of the conversation, the likeliest first. */
export function meaningsOf(text: string, memory: Memory, isNamed = false): [Meaning, ...Meaning[]] {
  const { last, about, course } = memory;
  // Whoever tells of their own life doesn't speak of somebody from the last search.
  const isShown = (last.length > 0 && !isGrave(course)) || about !== undefined;
  const known = knownAs(text);
  if (known && (isShown || known.id !== 'about.price')) return [{ intent: known, share: 1 }];
  if (!/\p{sc=Han}/u.test(text) && !text.includes('_')) return [{ intent: intentById('noise'), share: 1 }];
  const orders = text.includes(',') ? text.split(',').filter((part) => ORDERS.test(part)) : [];
  const order = orders
    .map((part) => meaningsOf(part.replace(/^那么?/, ''), memory, isNamed)[0])
    .find(({ intent, share }) => share > SURE && intent.intent.endsWith('_search'));
  if (order) return [{ ...order, share: 1 }];
  const isOnly = ONLY_DESCRIBES.test(text) && namesSkill(text);
  /** Returns how much likelier a meaning is at this point of the conversation. */
  const chanceOf = (id: string): number => {
    // So many lessons are searches that they would win too often.
    if (id === 'people') return isOnly ? 100 : THING.test(text) ? 0.001 : 0.7;
    if (!AFTER.test(id)) return 1;
    return isNamed && ABOUT.test(id) ? 10 : isShown ? 2 : 0.1;
  };
  const all = guess(learned('intents'), text).map(({ meaning, share }) => ({
    intent: intentById(meaning),
    share: share * chanceOf(meaning),
  }));
  const whole = all.reduce((sum, { share }) => sum + share, 0);
  return all
    .map(({ intent, share }) => ({ intent, share: share / whole }))
    .sort((a, b) => b.share - a.share) as [Meaning, ...Meaning[]];
}
