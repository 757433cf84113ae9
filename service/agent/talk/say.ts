import type { ReactionSpan } from '../../../src/store/records/groupAgent';
import { pairsOf } from './find';
import type { Memory } from './memory';
import { tidy } from './words';

/** The values for the placeholders of a text. */
export type Values = Record<string, string | number | undefined>;

/** Returns the text with its placeholders filled in, or undefined if a value is missing. */
export function fill(text: string, values: Values): string | undefined {
  let whole = true;
  const filled = text.replace(/\{([^{}]+)\}/g, (_, name: string) => {
    const value = values[name];
    if (value === undefined || value === '') whole = false;
    return String(value);
  });
  return whole ? filled : undefined;
}

/** The beginning of a text that is used only if the member's line has one of these words: {?雨|雪}伞放门口. */
const TOLD = /^\{\?((?:[^{}]|\{[\d,]+\})+)\}/;
/** Whether the line has these words, in the member's own form or without typing errors and dialect. */
const tells = (line: string, words: string) =>
  [line, tidy(line)].some((form) => new RegExp(words, 'i').test(form));

/** Returns the text that is closest to the member's words, unused ones first. One with a missing value can't be used. */
export function choose<T>(
  { said }: Memory,
  all: T[],
  textOf: (one: T) => string,
  values: Values | ((one: T) => Values),
  line = '',
): { one: T; text: string } | undefined {
  const pairs = [...pairsOf(line)];
  const options = all.flatMap((one) => {
    const source = textOf(one);
    const told = TOLD.exec(source)?.[1];
    if (told && !tells(line, told)) return [];
    const text = fill(source.replace(TOLD, ''), typeof values === 'function' ? values(one) : values);
    if (text === undefined) return [];
    // A text for these words is preferred to all others.
    return { one, text, source, near: told ? 100 : pairs.filter((two) => text.includes(two)).length };
  });
  if (options.every(({ source }) => said.has(source))) {
    // Keeps the last one marked, so that it isn't repeated at once.
    for (const { source } of options.slice(0, -1)) said.delete(source);
  }
  const [best = options[0]] = options
    .filter(({ source }) => !said.has(source))
    .sort((a, b) => b.near - a.near);
  if (best) said.add(best.source);
  return best && { one: best.one, text: best.text };
}

/** Removes the marks ⟦ and ⟧ around passages and returns the positions of the first five. */
export function marked(text: string): { text: string; spans: ReactionSpan[] } {
  const spans: ReactionSpan[] = [];
  let plain = '';
  for (const [index, part] of text.split(/[⟦⟧]/).entries()) {
    if (index % 2 && part && spans.length < 5) {
      const [start, end] = [plain.length, plain.length + part.length];
      spans.push({ id: `span_${spans.length + 1}`, start, end, quote: part });
    }
    plain += part;
  }
  return { text: plain, spans };
}
