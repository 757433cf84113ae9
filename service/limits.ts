import { VIP_CUPS } from '../src/agent/chatAccessRecord';
import type { ViewerRole } from '../src/store/records/member';
import type { Member } from './world';

/**
 * How much members may have or do, by the kind of their membership. Texts in content/ refer to these numbers:
 * `{friends.vip}` becomes 30.
 */
export const LIMITS = {
  // Per day
  introductions: { user: 3, verified: 5, vip: 20 },
  friends: { user: 5, verified: 8, vip: 30 },
  moments: { user: 3, verified: 3, vip: 10 },
  needs: { user: 1, verified: 1, vip: 3 },
  /** Per project and day. */
  refreshes: { user: 1, verified: 1, vip: 1 },
  /** Drinks in the venue. Everybody gets one, and a membership adds more, depending on its plan. */
  cups: { user: 1, ...VIP_CUPS },

  // Per month
  /** The assistant's credits. */
  credits: { user: 100, verified: 100, vip: 1000 },
  /** The top cards that a membership includes. */
  topCards: { user: 0, verified: 0, vip: 2 },

  // At any time
  projects: { user: 1, verified: 1, vip: 5 },
  /** User groups that the member has opened. */
  groups: { user: 0, verified: 0, vip: 3 },
  /** Circles of the assistant that have begun and aren't closed. */
  circles: { user: 1, verified: 1, vip: Number.POSITIVE_INFINITY },
  /** How many of the latest visitors a member can see. */
  visitors: { user: 3, verified: 3, vip: Number.POSITIVE_INFINITY },

  /** How long a top card lasts, for everybody. */
  topCard: { hours: 1 },
};

/**
 * Returns the kind of membership that decides about a member's limits and about the texts that explain them.
 */
export const roleOf = (member: Member) =>
  (member.vip ? 'vip' : member.verified.realname === 'approved' ? 'verified' : 'user') satisfies ViewerRole;

export const limitOf = (member: Member, what: Exclude<keyof typeof LIMITS, 'cups' | 'topCard'>): number =>
  LIMITS[what][roleOf(member)];

/** Replaces references to limits, such as `{friends.vip}`, by their numbers. */
export const withLimits = (text: string): string =>
  text.replace(/\{(\w+)\.(\w+)\}/g, (name, what: string, kind: string) => {
    const limit = (LIMITS as Record<string, Record<string, number>>)[what]?.[kind];
    if (limit === undefined) throw new Error(`There is no limit ${name}`);
    return String(limit);
  });
