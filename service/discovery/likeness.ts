import type { Member } from '../world';

const pairs = (text: string) => new Set(Array.from(text.slice(1), (letter, index) => text[index]! + letter));

/**
 * Returns from 0 to 1 how similar two short terms are: "电商运营" and "直播电商" share one of three pairs of
 * characters.
 */
function likeness(one: string, other: string): number {
  if (one === other) return 1;
  const [some, others] = [pairs(one), pairs(other)];
  const shared = [...some].filter((pair) => others.has(pair)).length;
  return shared ? (2 * shared) / (some.size + others.size) : 0;
}

/** Returns how well a member fits the wanted skills. One exact match counts more than several partial ones. */
export function suitability(wanted: readonly string[], { skills, industry, sub_industry }: Member): number {
  const offers = [...skills, industry, sub_industry];
  return wanted.reduce((sum, tag) => sum + Math.max(...offers.map((offer) => likeness(tag, offer))) ** 2, 0);
}
