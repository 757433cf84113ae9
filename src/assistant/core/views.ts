/*
 * Turns raw answers of the service into the records that the assistant works with. A value whose
 * essential fields are wrong becomes null, or drops out if it stands in a list, while lesser
 * fields get a fallback. The sidebar is built from the circle and invitation views, and circlesOf
 * flattens it again into one list. Nothing is stored between calls, but expiry is compared with
 * the current time, so the same input can give a different result later.
 */
import { isOneOf, isRecord } from '../../agent/values';
import type {
  AssistantCircleRow,
  AssistantInvitationRow,
  AssistantMatch,
  AssistantProfile,
  AssistantProfileBackground,
  AssistantQuota,
  AssistantUnread,
  CircleMember,
} from '../../store/records/assistant';

export interface AssistantCircle extends AssistantCircleRow {
  /** The kind of circle, as shown to members. */
  type: '提供' | '需要';
}

export interface AssistantInvitation extends AssistantInvitationRow {
  circle: AssistantCircle;
}

export interface AssistantSidebar {
  profile: AssistantProfile;
  profileBackground: AssistantProfileBackground;
  /** The version that a correction of the portrait must name. */
  profileVersion?: number;
  owned: AssistantCircle[];
  joined: AssistantCircle[];
  /**
   * Holds the invitations that were live when the sidebar was built. One that expires afterwards
   * stays here until the next build.
   */
  invitations: AssistantInvitation[];
}

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
/**
 * A missing or unreadable date parses to NaN, and no comparison with NaN holds, so it counts as
 * past.
 */
const isFuture = (date: unknown) => Date.parse(String(date)) > Date.now();

/**
 * The counters must agree: 2 and 3 with a total of 4 give null. Invitations aren't part of the
 * total, and a missing number of them counts as 0.
 */
export function unreadView(raw: unknown): AssistantUnread | null {
  if (!isRecord(raw)) return null;
  const { conversation, circles, total, invitations } = raw;
  if (!isCount(conversation) || !isCount(circles) || total !== conversation + circles) return null;
  return { conversation, circles, total, invitations: isCount(invitations) ? invitations : 0 };
}

const peopleOf = (raw: unknown) =>
  listOf(raw)
    .filter(
      (one): one is Record<string, unknown> & CircleMember =>
        isRecord(one) && Number.isSafeInteger(one.user_id),
    )
    .map((one) => ({
      ...one,
      avatar_url: /^https?:\/\//i.test(String(one.avatar_url)) ? one.avatar_url : '',
    }));

const KINDS = ['offer', 'need'] as const;
const STATUSES = ['draft', 'active', 'paused', 'closed'] as const;

/**
 * Id, version, kind and status decide whether the circle exists at all; any other field may be
 * wrong without losing it.
 */
export function circleView(raw: unknown): AssistantCircle | null {
  if (!isRecord(raw)) return null;
  const { id, version, kind, status, title, conditions } = raw;
  const isValid = Number.isSafeInteger(id) && Number.isSafeInteger(version);
  if (!isValid || !isOneOf(kind, KINDS) || !isOneOf(status, STATUSES)) return null;
  // The spread must come first, so that the checked fields below overwrite the raw ones. Fields
  // not named here, such as the description, pass through unchecked.
  return {
    ...(raw as unknown as AssistantCircleRow),
    type: kind === 'offer' ? '提供' : '需要',
    title: typeof title === 'string' ? title : '',
    conditions: listOf(conditions).filter((one) => typeof one === 'string'),
    members: peopleOf(raw.members),
    pending_invitees: (peopleOf(raw.pending_invitees) as AssistantCircleRow['pending_invitees']).filter(
      ({ invitation_status, expires_at }) => invitation_status === 'pending' && isFuture(expires_at),
    ),
    can_send: raw.can_send === true,
  };
}

/** Whether the invitation can still be accepted or declined. */
export const liveInvitation = ({ status, expires_at: end }: Partial<AssistantInvitationRow>) =>
  status === 'pending' && (!end || isFuture(end));

export const matchesView = (raw: unknown): AssistantMatch[] =>
  listOf(raw)
    .filter(isRecord)
    .map((match) => {
      // Without a usable outlook this is an empty list, so readers can rely on outlook.steps being
      // there.
      const steps = listOf(isRecord(match.outlook) ? match.outlook.steps : undefined);
      return {
        ...(match as unknown as AssistantMatch),
        outlook: { steps: steps.filter((step) => typeof step === 'string') },
      };
    });

const circleViews = (raw: unknown[]) => raw.flatMap((one) => circleView(one) ?? []);

/**
 * Returns a list of one or none, which lets flatMap drop the invalid invitations.
 */
function invitationView(raw: unknown): AssistantInvitation[] {
  if (!isRecord(raw) || !Number.isSafeInteger(raw.id) || !liveInvitation(raw)) return [];
  const circle = circleView(raw.circle);
  return circle ? [{ ...(raw as unknown as AssistantInvitationRow), circle }] : [];
}

export function sidebarView(raw: unknown): AssistantSidebar | null {
  if (!isRecord(raw) || !isRecord(raw.profile)) return null;
  const { profile, profile_background: background, profile_version, owned, joined, invitations } = raw;
  // A missing list refuses the whole sidebar, whereas an invalid entry inside a list only drops
  // out.
  if (!Array.isArray(owned) || !Array.isArray(joined) || !Array.isArray(invitations)) return null;
  return {
    profile,
    profileBackground: isRecord(background) ? background : {},
    profileVersion: profile_version as number | undefined,
    owned: circleViews(owned),
    joined: circleViews(joined),
    invitations: invitations.flatMap(invitationView),
  };
}

/** Returns all circles of the sidebar, without duplicates. */
export function circlesOf(sidebar: AssistantSidebar | null): AssistantCircle[] {
  if (!sidebar) return [];
  const all = [...sidebar.owned, ...sidebar.joined, ...sidebar.invitations.map(({ circle }) => circle)];
  // A Map keeps the place of a key's first entry but the value of its last. Reversing twice
  // therefore keeps the first copy, so an owned circle wins, at the place of the last one: owned
  // 1, 2 and joined 1, 3 give 2, 1, 3.
  return [...new Map(all.reverse().map((circle) => [circle.id, circle])).values()].reverse();
}

/**
 * Both bounds are included, and fractions are allowed, unlike in isCount.
 */
const isWithin = (value: unknown, most: unknown = Number.MAX_VALUE): value is number =>
  Number.isFinite(value) && (value as number) >= 0 && (value as number) <= (most as number);

export function quotaView(raw: unknown): AssistantQuota | null {
  if (!isRecord(raw)) return null;
  const { mode, enforcement, plan, allowance, remaining, used, remaining_percent, resets_at } = raw;
  // The order matters: the allowance is known to be a number before it serves as the limit for
  // what remains. The amount used has no upper limit, so it may exceed the allowance.
  const isValid =
    isOneOf(mode, ['preview', 'enforced']) &&
    enforcement === (mode === 'enforced') &&
    isOneOf(plan, ['free', 'member']) &&
    isWithin(allowance) &&
    allowance > 0 &&
    isWithin(remaining, allowance) &&
    isWithin(used) &&
    isWithin(remaining_percent, 100) &&
    !Number.isNaN(Date.parse(String(resets_at)));
  return isValid ? ({ ...raw } as unknown as AssistantQuota) : null;
}
