import type { Token } from 'markdown-it';
import type { ReactionSpan } from '../../store/records/groupAgent';

/** The plan and the drawing must use the same parser, since it also replaces quotation marks and dots. */
export interface MarkdownParser {
  parse(text: string, env: object): Token[];
  parseInline(text: string, env: object): Token[];
}

/** The place of a passage in the plain text: all texts of the parsed reply, joined. */
export interface PlacedRange {
  start: number;
  end: number;
  span: ReactionSpan;
}

export interface Segment {
  text: string;
  span?: ReactionSpan;
  /** The last segment of its passage. Formatting may cut a passage into several. */
  endOfSpan?: boolean;
}

/** Replaces `<br>` by a line separator, which the parser leaves alone. */
export const normalizeAgentMarkdown = (text = ''): string => text.replace(/<br\s*(?:\/\s*)?>/gi, '\u2028');

function* textTokens(tokens: readonly Token[]): Generator<Token> {
  for (const token of tokens) {
    if (token.type === 'text') yield token;
    if (token.children) yield* textTokens(token.children);
  }
}

const plainText = (tokens: readonly Token[]) =>
  Array.from(textTokens(tokens), ({ content }) => content).join('');

/** Finds the marked passages in the formatted text. A passage that is missing or occurs twice stays unplaced. */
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

/** Cuts a text where passages begin and end. `offset` is its place in the plain text. */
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

/** Computes the segments of all texts in advance, so that drawing doesn't have to count the offset. */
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
