import type { ReactionSpan } from '../../../src/store/records/groupAgent';
import type { Memory } from './memory';

/** What the places in braces of a text stand for. */
export type Values = Record<string, string | number | undefined>;

/** The text with all its places filled, or nothing when one can't be. */
export function fill(text: string, values: Values): string | undefined {
  let whole = true;
  const filled = text.replace(/\{([^{}]+)\}/g, (_, name: string) => {
    const value = values[name];
    if (value === undefined || value === '') whole = false;
    return String(value);
  });
  return whole ? filled : undefined;
}

const pairsOf = (text: string) => new Set(Array.from(text, (_, at) => text.slice(at, at + 2)));

function shared(text: string, line: string) {
  const known = pairsOf(text);
  return [...pairsOf(line)].filter((pair) => pair.length === 2 && known.has(pair)).length;
}

/** What must have been said for an answer that speaks of it: {?雨|雪}伞放门口. */
const TOLD = /^\{\?([^}]+)\}/;

/** An answer that speaks of what the line tells goes before all others. */
const FITS = 100;

/**
 * Of the texts that can be filled one that was not said yet, closest to the member's words. When all had their
 * turn they begin anew.
 */
export function choose<T>(
  { said }: Memory,
  all: T[],
  textOf: (one: T) => string,
  values: Values | ((one: T) => Values),
  line = '',
): { one: T; text: string } | undefined {
  const options = all.flatMap((one) => {
    const source = textOf(one);
    const told = TOLD.exec(source)?.[1];
    if (told && !new RegExp(told, 'i').test(line)) return [];
    const text = fill(source.replace(TOLD, ''), typeof values === 'function' ? values(one) : values);
    return text === undefined ? [] : [{ one, text, source, fits: told ? FITS : 0 }];
  });
  if (options.every(({ source }) => said.has(source))) {
    // Not the one that was said last.
    for (const { source } of options.slice(0, -1)) said.delete(source);
  }
  const [best] = options
    .filter(({ source }) => !said.has(source))
    .concat(options)
    .map((option, index) => ({
      ...option,
      near: said.has(option.source) ? -1 : option.fits || shared(option.text, line),
      index,
    }))
    .sort((a, b) => b.near - a.near || a.index - b.index);
  if (best) said.add(best.source);
  return best && { one: best.one, text: best.text };
}

/** Takes the signs around passages out and notes where these are; a reply has at most five. */
export function marked(text: string): { text: string; spans: ReactionSpan[] } {
  const spans: ReactionSpan[] = [];
  let plain = '';
  for (const [index, part] of text.split(/[⟦⟧]/).entries()) {
    if (index % 2 && part && spans.length < 5) {
      spans.push({
        id: `span_${spans.length + 1}`,
        start: plain.length,
        end: plain.length + part.length,
        quote: part,
      });
    }
    plain += part;
  }
  return { text: plain, spans };
}
