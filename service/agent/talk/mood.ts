import { guess } from './learn';
import { learned } from './learned';

/** A part of at most this length says little by itself. */
export const SHORT = 6;
export const LAUGHS = /哈哈|笑死|😂|🤣/u;

function sharesOf(text: string) {
  const moods = guess(learned('moods'), text);
  const shareOf = (kind: string) =>
    moods.reduce((sum, { meaning, share }) => (meaning.startsWith(kind) ? sum + share : sum), 0);
  const { meaning: help } = moods.find(({ meaning }) => meaning.startsWith('crisis'))!;
  return { danger: shareOf('crisis'), heavy: shareOf('heavy'), glad: shareOf('glad'), help };
}

/**
 * Tells from a tidy line how its writer is: in danger, troubled or glad, each between 0 and 1. Ordinary words can hide a
 * danger, so `danger` is that of the gravest part, and `help` the intent that helps there. `sad` is the share of danger
 * and trouble in the saddest part.
 */
export function moodOf(text: string) {
  // A laugh is meant for the whole line.
  const parts = LAUGHS.test(text) ? [] : text.split(',');
  const pairs = parts.slice(1).map((part, at) => `${parts[at]},${part}`);
  const all = [text, ...[...parts, ...pairs].filter((part) => part.length > SHORT)].map(sharesOf);
  const { danger, help } = all.reduce((most, one) => (one.danger > most.danger ? one : most));
  return { ...all[0]!, danger, help, sad: Math.max(...all.map((one) => one.danger + one.heavy)) };
}
