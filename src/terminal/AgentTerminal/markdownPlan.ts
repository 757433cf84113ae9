import type { Token } from 'markdown-it';
import type { ReactionSpan } from '../../store/records/groupAgent';

/** One parser must serve the plan and the drawing: it also changes quotation marks and dots. */
export interface MarkdownParser {
  parse(text: string, env: object): Token[];
  parseInline(text: string, env: object): Token[];
}

/** A passage in the plain text, which is all texts of the parsed reply one after the other. */
export interface PlacedRange {
  start: number;
  end: number;
  span: ReactionSpan;
}

export interface Segment {
  text: string;
  span?: ReactionSpan;
  /** The passage ends here; formatting may have cut it into several segments. */
  endOfSpan?: boolean;
}

/** Line breaks that the host writes as a tag become line separators. */
export const normalizeAgentMarkdown = (text = ''): string => text.replace(/<br\s*\/?\s*>/gi, '\u2028');

function* textTokens(tokens: readonly Token[]): Generator<Token> {
  for (const token of tokens) {
    if (token.type === 'text') yield token;
    if (token.children) yield* textTokens(token.children);
  }
}

const plainText = (tokens: readonly Token[]) =>
  Array.from(textTokens(tokens), ({ content }) => content).join('');

/** Finds the marked passages again in the formatted text. One that isn't there exactly once stays unplaced. */
export function buildReactionMarkdownPlan(
  text: string,
  spans: readonly ReactionSpan[] | undefined,
  parser: MarkdownParser,
) {
  const tokens = parser.parse(normalizeAgentMarkdown(text), {});
  const ranges: PlacedRange[] = [];
  const unplaced: ReactionSpan[] = [];
  if (!spans?.length) return { tokens, ranges, unplaced };
  const plain = plainText(tokens);
  for (const span of spans) {
    if (text.slice(span.start, span.end) !== span.quote) continue;
    const quote = plainText(parser.parseInline(normalizeAgentMarkdown(span.quote), {}));
    const start = quote ? plain.indexOf(quote) : -1;
    const end = start + quote.length;
    const isAmbiguous = start >= 0 && plain.includes(quote, start + 1);
    const isTaken = ranges.some((range) => start < range.end && range.start < end);
    if (start < 0 || isAmbiguous || isTaken) unplaced.push(span);
    else ranges.push({ start, end, span });
  }
  ranges.sort((a, b) => a.start - b.start);
  return { tokens, ranges, unplaced };
}

/** Cuts one text, which begins at this place of the plain text, at the ends of the passages. */
export function markdownTextSegments(
  content: string,
  offset: number,
  ranges: readonly PlacedRange[],
): Segment[] {
  const segments: Segment[] = [];
  const nodeEnd = offset + content.length;
  let at = offset;
  const cut = (end: number) => {
    const text = content.slice(at - offset, end - offset);
    at = end;
    return text;
  };
  for (const { start, end, span } of ranges) {
    const from = Math.max(start, offset);
    const to = Math.min(end, nodeEnd);
    if (from >= to) continue;
    if (from > at) segments.push({ text: cut(from) });
    segments.push({ text: cut(to), span, endOfSpan: to === end });
  }
  if (at < nodeEnd) segments.push({ text: cut(nodeEnd) });
  return segments;
}

/** The segments of every text, so that drawing needs no running count. */
export function segmentsByToken(
  tokens: readonly Token[],
  ranges: readonly PlacedRange[],
): Map<Token, Segment[]> {
  const segments = new Map<Token, Segment[]>();
  let offset = 0;
  for (const token of textTokens(tokens)) {
    segments.set(token, markdownTextSegments(token.content, offset, ranges));
    offset += token.content.length;
  }
  return segments;
}
