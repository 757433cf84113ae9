import type { DrinkSource } from '../../src/store/records/groupAgent';
import type { Answer, Talk } from './talk/memory';
import { choose, marked } from './talk/say';
import { texts } from './talk/texts';
import { inWords } from './talk/values';

/**
 * Says why a search can't be made now. `control` is the app's code for the reason, `cup` the kind of cup that the
 * member could start now; null if there is none.
 */
export function holdBack({ memory, voice }: Talk, control: string, cup?: DrinkSource | null): Answer {
  const needs = control === 'chat_session_required' && cup === null ? 'no_cup_left' : control;
  const { [voice]: ways } = texts.cup.find(({ id }) => id === needs)!;
  const want = inWords(memory.wish?.want ?? []);
  const gift = cup === 'complimentary' ? '今天第一杯' : undefined;
  return { ...marked(choose(memory, ways, (text) => text, { want, gift })!.text), replies: [], control };
}
