/** Whether a participant was satisfied, with the tags that say why. */
export interface Verdict {
  good?: boolean;
  tags: string[];
}

/** The verdict after a tap on one of the two faces: tags stay as long as one of them still fits. */
export function judged(
  before: Verdict,
  good: boolean,
  offered?: { positive: string[]; negative: string[] },
): Verdict {
  if (before.good === good) return before;
  const fitting = offered?.[good ? 'positive' : 'negative'] ?? [];
  return { good, tags: before.tags.some((tag) => fitting.includes(tag)) ? before.tags : [] };
}
