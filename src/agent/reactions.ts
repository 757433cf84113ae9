/*
 * Filters marked passages of a text and the scores given to them, dropping single invalid entries
 * instead of refusing the whole; votes are read only for the passages handed in.
 */
import type { ReactionSpan, ReactionVotes } from '../store/records/groupAgent';
import { isRecord, isWhole } from './values';

export const isSpanId = (value: unknown): value is string =>
  typeof value === 'string' && /^span_[1-5]$/.test(value);

export const isScore = (value: unknown): value is number => isWhole(value, -2, 2);

/** Leaves out passages whose text isn't at the given position. */
export function normalizeReactionSpans(value: unknown, text: string): ReactionSpan[] {
  const spans = new Map<string, ReactionSpan>();
  for (const item of Array.isArray(value) ? value : []) {
    if (!isRecord(item)) continue;
    const { id, start, end, quote } = item;
    // The end is exclusive, so a passage has at least one character and may reach text.length. The
    // first valid entry for an id wins.
    if (!isSpanId(id) || spans.has(id) || !isWhole(start, 0) || !isWhole(end, start + 1, text.length))
      continue;
    const passage = text.slice(start, end);
    // A missing quote is filled in from the text.
    if (quote === undefined || quote === passage) spans.set(id, { id, start, end, quote: passage });
  }
  return [...spans.values()];
}

export function normalizeReactionVotes(value: unknown, spans: ReactionSpan[]): ReactionVotes {
  if (!isRecord(value)) return {};
  return Object.fromEntries(
    spans.flatMap(({ id }) => {
      // Reading by span id leaves out votes for unknown passages. A score of 0 is kept.
      const score = value[id];
      return isScore(score) ? [[id, score] as const] : [];
    }),
  );
}
