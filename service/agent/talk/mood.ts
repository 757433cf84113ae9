import { type Guess, guess } from '../learn';
import { aroundOf, BEGINNING, isDanger, isHard } from './course';
import { learned } from './learned';
import { texts } from './texts';

/** The share of each need. They add up to 1. */
export type Needs = Map<string, number>;

/** A part of a line says less about its writer than the whole. */
const PART = 0.6;

/** Returns what the writer of a tidy line may need. A sorrow in the middle of a request counts as well. */
export function needsOf(text: string, course = BEGINNING): Needs {
  const guesses = (part: string) => guess(learned('needs'), part, aroundOf(part, course));
  const needs: Needs = new Map(guesses(text).map((one) => [one.meaning, one.share]));
  const parts = text.split(',').filter((part) => part.length > 3);
  for (const part of parts.length > 1 ? parts : [])
    for (const { meaning, share } of guesses(part))
      if (isHard(meaning)) needs.set(meaning, Math.max(needs.get(meaning)!, PART * share));
  const sum = [...needs.values()].reduce((all, share) => all + share, 0);
  return new Map([...needs].map(([need, share]) => [need, share / sum]));
}

/** Returns how likely the writer has one of these needs, between 0 and 1. */
export const shareOf = (needs: Needs, isMeant: (need: string) => boolean) =>
  [...needs].reduce((sum, [need, share]) => (isMeant(need) ? sum + share : sum), 0);
export const sadnessOf = (text: string) => shareOf(needsOf(text), isHard);

/** Whether a part of a tidy line tells of a danger, as both classifiers say: 你先帮我问她,[厂里煤气味好大]. */
export const namesDanger = (text: string) =>
  text.split(',').some((part) => {
    const { id = '', share = 0 } = pointOf(part) ?? {};
    const needs = needsOf(part);
    const isLikely = shareOf(needs, isDanger) > 0.2 || (share > 0.7 && shareOf(needs, isHard) > 0.6);
    return isLikely && id.startsWith('danger');
  });

/** What a line asks or tells, see `texts.points`. */
export interface Point {
  id: string;
  /** What the writer needs, if this tells of a danger. */
  need?: string;
  share: number;
}

/** Returns what somebody in trouble most likely asks or tells in a tidy line, if anything. */
export function pointOf(text: string): Point | undefined {
  const [{ meaning, share }] = guess(learned('points'), text) as [Guess];
  const point = texts.points.find(({ id }) => id === meaning);
  return point && { ...point, share };
}
