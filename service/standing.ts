import { DAY } from '../src/shell/commonUtils/dates';
import type { Plan } from '../src/store/records/groupAgent';
import type { TopCardStatus } from '../src/store/records/payment';
import { content } from './content';
import { getOrMake, type Member, type World } from './world';

/** What a member has bought and can still use. */
interface Standing {
  vipUntil?: Date;
  /** The duration of the longest membership bought at once. */
  vipDays?: number;
  topCards: number;
  /** Whether the member has bought the trial pack of top cards. */
  hadTrial?: boolean;
  /** Tickets for days on the through-train. */
  trainDays: number;
  /** Quick checks of the member's real name. */
  quickChecks: number;
  /** Set while the member's card is at the top of the list of partners. */
  topped?: { at: Date; until: Date; openContacts: boolean };
}

/**
 * Returns the end of a membership. The app reads a date as midnight UTC, so every membership ends then, and members
 * have what it allows exactly as long as their profile says.
 */
const endAfter = (days: number, from: number) => new Date(Math.ceil((from + days * DAY) / DAY) * DAY);

/** Returns the date on which the member's membership ends or has ended. */
export const vipEnd = (world: World, member: Member) =>
  standing(world, member).vipUntil?.toISOString().slice(0, 10);

function sampleStandings(world: World) {
  const samples = content.service.standings as Record<
    string,
    { vip_days?: number; top_cards?: number; train_days?: number; quick_checks?: number }
  >;
  const after = (days: number) => new Date(world.startedAt + days * DAY);
  return new Map(
    world.members.map((member): [Member, Standing] => {
      const sample = samples[member.slug];
      return [
        member,
        {
          vipUntil: member.vip ? endAfter(sample?.vip_days ?? 60, world.startedAt) : undefined,
          vipDays: member.vip ? (sample?.vip_days ?? 60) : undefined,
          topCards: sample?.top_cards ?? 0,
          trainDays: sample?.train_days ?? 0,
          quickChecks: sample?.quick_checks ?? 0,
          topped: member.flags.includes('topped')
            ? { at: world.hoursAgo(1), until: after(1), openContacts: true }
            : undefined,
        },
      ];
    }),
  );
}

export const standing = (world: World, member: Member): Standing =>
  getOrMake(world.table(sampleStandings), member, () => ({ topCards: 0, trainDays: 0, quickChecks: 0 }));

/** Returns the top card that the member is using now, if any. */
export function topCard(world: World, member: Member) {
  const { topped } = standing(world, member);
  return topped && topped.until > world.now() ? topped : undefined;
}

/** Returns the members with a top card in use, the latest first. */
export const toppedMembers = (world: World) =>
  world.members
    .flatMap((member) => {
      const card = topCard(world, member);
      return card ? { member, at: card.at.getTime() } : [];
    })
    .sort((a, b) => b.at - a.at)
    .map(({ member }) => member);

/** Returns texts like "2小时10分钟". */
function timeLeft(world: World, until: Date) {
  const minutes = Math.ceil((until.getTime() - world.now().getTime()) / 60_000);
  const hours = Math.floor(minutes / 60);
  return `${hours ? `${hours}小时` : ''}${minutes % 60 || !hours ? `${minutes % 60}分钟` : ''}`;
}

export function topCardStatus(world: World, member: Member): TopCardStatus {
  const card = topCard(world, member);
  return {
    current_top_pos: card ? toppedMembers(world).indexOf(member) + 1 : null,
    remaining_top_cards: standing(world, member).topCards,
    remaining_top_time: card ? timeLeft(world, card.until) : null,
    user_top_with_direct_contact: card?.openContacts ?? true,
  };
}

/** Starts a membership or extends the current one. */
export function prolongVip(world: World, member: Member, days: number) {
  const current = standing(world, member);
  const from = Math.max(current.vipUntil?.getTime() ?? 0, world.now().getTime());
  current.vipUntil = endAfter(days, from);
  current.vipDays = Math.max(from > world.now().getTime() ? (current.vipDays ?? 0) : 0, days);
  member.vip = true;
}

/** Ends expired memberships. Called before each request. */
export function endMemberships(world: World) {
  for (const member of world.members) {
    if (!member.vip) continue;
    const { vipUntil } = standing(world, member);
    member.vip = !vipUntil || vipUntil > world.now();
  }
}

/** Returns the kind of a member's plan. */
export function membershipPlan(world: World, member: Member): Plan {
  const { vipDays = 0 } = standing(world, member);
  return vipDays > 92 ? 'yearly' : vipDays > 31 ? 'quarterly' : 'monthly';
}
