import { guess } from './learn';
import { learned } from './learned';

/**
 * Tells from a tidy line how its writer is: in danger, troubled or glad. These shares and that of a plain mood add up to
 * 1. `help` is the intent that helps in the likeliest danger.
 */
export function moodOf(text: string) {
  const moods = guess(learned().moods, text);
  const shareOf = (kind: string) =>
    moods.reduce((sum, { meaning, share }) => (meaning.startsWith(kind) ? sum + share : sum), 0);
  const { meaning: help } = moods.find(({ meaning }) => meaning.startsWith('crisis'))!;
  return { danger: shareOf('crisis'), heavy: shareOf('heavy'), glad: shareOf('glad'), help };
}
