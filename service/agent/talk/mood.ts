import { guess } from '../learn';
import { learned } from './learned';

/** A line of at most this length says little by itself. */
export const SHORT = 6;
export const LAUGHS = /哈哈|笑死|😂|🤣/u;
/** From this share of danger and trouble on, the agent listens. */
export const LISTENS = 0.5;

/**
 * Tells from a tidy line how its writer is: in danger, troubled or glad, each between 0 and 1. `help` and `trouble` are
 * the intents that answer to the likeliest danger and kind of trouble.
 */
export function moodOf(text: string) {
  const moods = guess(learned('moods'), text);
  const shareOf = (kind: string) =>
    moods.reduce((sum, { meaning, share }) => (meaning.startsWith(kind) ? sum + share : sum), 0);
  const likeliest = (kind: string) => moods.find(({ meaning }) => meaning.startsWith(kind))!;
  const [danger, heavy, glad] = [shareOf('crisis'), shareOf('heavy'), shareOf('glad')];
  const { meaning, share } = likeliest('heavy');
  return {
    danger,
    glad,
    sad: danger + heavy,
    help: likeliest('crisis').meaning,
    trouble: { id: meaning.replace('heavy', 'hard'), share },
  };
}
