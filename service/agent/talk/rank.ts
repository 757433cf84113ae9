import { intentById, knownAs } from './intents';
import { guess } from './learn';
import { learned } from './learned';
import type { Memory } from './memory';
import type { IntentText } from './texts';

export interface Ranked {
  intent: IntentText;
  /** Between 0 and 1. The shares of all intents add up to 1. */
  share: number;
}

/** Intents that ask about a person or want something done about them. */
export const ABOUT = /^(about|introduce|draft|phone)/;

/** Intents of lines that may only change a condition of the search. */
export const REFINED = /^(people|more|correct|loosen)$/;

/** Small talk. It counts little as part of a longer line, and doesn't end the current subject. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];

/** Words that refer to somebody who was shown. */
export const POINTS = /第[一二三1-3]|[他她]|这(个|位)?(人|哥|姐|老|师)|最后一|头一/;

/** Intents that are likely only after somebody was shown. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;

/** Words for trouble outside the app. The app's help has no answer to it: [房东]不退押金. */
const ELSEWHERE =
  /房东|商家|店家|客人|顾客|买家|学员|家长|供应商|快递|外卖|淘宝|美团|抖音|拼多多|公众号|团购|银行|酒店|航班|健身房|理发|装修|驾校|补习|学费|学校|幼儿园|医院|差评/;

/**
 * Returns a factor for how likely the intent is at this point of the conversation. Most lessons are searches for
 * people, so that intent is guessed too often. Its share is lowered, most of all if the line doesn't ask for anybody.
 */
function weightOf(id: string, text: string, isShown: boolean, wanted: boolean): number {
  if (id === 'people') return wanted ? 0.75 : 0.25;
  if (id.startsWith('help.') && ELSEWHERE.test(text)) return 0.02;
  if (!AFTER.test(id)) return 1;
  if (!isShown) return 0.25;
  return POINTS.test(text) ? 4 : 1;
}

/** Intents that blame the member. They need at least the share `SURE`, otherwise the next likely one counts. */
const BLAMES = /^(improper|unlawful)$/;
const SURE = 0.5;

/** Returns the possible intents of a text at this point of the conversation, the likeliest first. */
export function rank(text: string, { last, about }: Memory, wanted: boolean): Ranked[] {
  const known = knownAs(text);
  if (known) return [{ intent: known, share: 1 }];
  const isShown = last.length > 0 || about !== undefined;
  const ranked = guess(learned().intents, text)
    .map(({ meaning, share }) => ({
      intent: intentById(meaning),
      share: share * weightOf(meaning, text, isShown, wanted),
    }))
    .sort((a, b) => b.share - a.share);
  const whole = ranked.reduce((sum, { share }) => sum + share, 0);
  const shares = ranked.map(({ intent, share }) => ({ intent, share: share / whole }));
  const [first] = shares;
  return BLAMES.test(first!.intent.id) && first!.share < SURE ? shares.slice(1) : shares;
}
