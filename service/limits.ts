import { VIP_CUPS } from '../src/agent/chatAccessRecord';
import type { ViewerRole } from '../src/store/records/member';
import type { Member } from './world';

/**
 * What members may have or do, by the kind of their membership.
 * Texts in content/ name these numbers: `{friends.vip}` becomes 30.
 */
export const LIMITS = {
  // In one day
  introductions: { user: 3, verified: 5, vip: 20 },
  friends: { user: 5, verified: 8, vip: 30 },
  moments: { user: 3, verified: 3, vip: 10 },
  needs: { user: 1, verified: 1, vip: 3 },
  /** For each project. */
  refreshes: { user: 1, verified: 1, vip: 1 },
  /** Cups in the venue: everybody has one, a membership adds more by its plan. */
  cups: { user: 1, ...VIP_CUPS },

  // In one month
  /** What the assistant may use up. */
  credits: { user: 100, verified: 100, vip: 1000 },

  // At one time
  projects: { user: 1, verified: 1, vip: 5 },
  /** How many of the latest visitors a member sees. */
  visitors: { user: 3, verified: 3, vip: Number.POSITIVE_INFINITY },
};

/** Decides which limits count for a member, and which texts about them are shown. */
export const roleOf = (member: Member) =>
  (member.vip ? 'vip' : member.verified.realname === 'approved' ? 'verified' : 'user') satisfies ViewerRole;

export const limitOf = (member: Member, what: Exclude<keyof typeof LIMITS, 'cups'>): number =>
  LIMITS[what][roleOf(member)];

/** Puts the numbers into the texts that name them. */
export const withLimits = (text: string): string =>
  text.replace(/\{(\w+)\.(\w+)\}/g, (name, what: string, kind: string) => {
    const limit = (LIMITS as Record<string, Record<string, number>>)[what]?.[kind];
    if (limit === undefined) throw new Error(`There is no limit ${name}`);
    return String(limit);
  });
