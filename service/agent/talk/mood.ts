import { guess } from './learn';
import { learned } from './learned';

/** How somebody is. The shares of all four moods, also the plain one, add up to 1. */
export interface Mood {
  /** A life is in danger. */
  danger: number;
  /** Something is hard for them: a death, a debt, a quarrel … */
  heavy: number;
  glad: number;
  /** The intent that helps in the likeliest danger. */
  help: string;
}

/** Tells from a tidy line how its writer is. */
export function moodOf(text: string): Mood {
  const moods = guess(learned().moods, text);
  const shareOf = (kind: string) =>
    moods.reduce((sum, { meaning, share }) => (meaning.startsWith(kind) ? sum + share : sum), 0);
  const { meaning: help } = moods.find(({ meaning }) => meaning.startsWith('crisis'))!;
  return { danger: shareOf('crisis'), heavy: shareOf('heavy'), glad: shareOf('glad'), help };
}
