/*
 * Checks that marked passages are found again in formatted text. Each case builds spans from
 * quotes, makes the plan, cuts the text into segments and compares the marked ones with the
 * expected parts. The plan is given the same parser throughout.
 */
import MarkdownIt from 'markdown-it';
import { buildReactionMarkdownPlan, segmentsByToken } from './markdownPlan';

/**
 * With `typographer`, three dots become one character, so places in the source and in the parsed
 * text differ.
 */
const parser = new MarkdownIt({ typographer: true, html: false, linkify: false });

/** Marks each quote at its first place, or at a given one. */
const spansOf = (text: string, quotes: (string | [string, number])[]) =>
  quotes.map((entry, index) => {
    const [quote, start] = typeof entry === 'string' ? [entry, text.indexOf(entry)] : entry;
    return { id: `span_${index + 1}`, quote, start, end: start + quote.length };
  });

// The columns are name, text, quotes, drawn parts and unplaced quotes. In 'aaa', 'aa' is found at
// 0 and again at 1, so it stays unplaced.
test.each<[string, string, (string | [string, number])[], string[], string[]]>([
  ['a plain passage', '先别急着谈股份。', ['别急着'], ['别急着'], []],
  ['one in bold', '这很**重要**，记住', ['**重要**'], ['重要'], []],
  ['one that crosses bold', '先**找人**再说', ['先**找人**再'], ['先', '找人', '再!'], []],
  ['across a line-break tag', 'a<BR />b', ['a<BR />b'], ['a\u2028b'], []],
  ['after changed quotation marks', '"好" 和 ... 行', ['行'], ['行'], []],
  ['after code and a picture', '`x` ![行](y) 行吗', ['行吗'], ['行吗'], []],
  ['one that stands there twice', 'aaa', [['aa', 0]], [], ['aa']],
  ['two that overlap: the first wins', '一二三四', ['二三', '三四'], ['二三'], ['三四']],
  ['later ones first', '一二三四', ['三四', '一二'], ['一二', '三四'], []],
  ['a quote that isn’t there', '一二三四', [['五', 0]], [], []],
])('%s', (_, text, quotes, placed, unplaced) => {
  const plan = buildReactionMarkdownPlan(text, spansOf(text, quotes), parser);
  const segments = [...segmentsByToken(plan.tokens, plan.ranges).values()].flat();
  const marked = segments.filter(({ span }) => span);
  const ends = marked.filter(({ endOfSpan }) => endOfSpan);
  // However many segments a passage is cut into, just one of them ends it.
  expect(ends).toHaveLength(plan.ranges.length);
  expect(marked.map((segment) => segment.text)).toEqual(placed.map((part) => part.replace('!', '')));
  expect(plan.unplaced.map(({ quote }) => quote)).toEqual(unplaced);
});
