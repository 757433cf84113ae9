/** A participant's rating, with the tags that give the reasons. */
export interface Verdict {
  good?: boolean;
  tags: string[];
}

/**
 * Returns the rating after a tap on one of the two faces. The chosen tags stay if at least one of them fits the
 * new rating.
 */
export function judged(
  before: Verdict,
  good: boolean,
  offered?: { positive: string[]; negative: string[] },
): Verdict {
  if (before.good === good) return before;
  const fitting = offered?.[good ? 'positive' : 'negative'] ?? [];
  return { good, tags: before.tags.some((tag) => fitting.includes(tag)) ? before.tags : [] };
}
