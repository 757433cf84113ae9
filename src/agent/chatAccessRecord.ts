/*
 * Checks the service's chat access record field by field and against itself, then turns it into
 * the app's form. The checks in `PARTS` run in order, and later ones rely on the types that
 * earlier ones have established. Once all have passed, the keys are renamed and sorted, and some
 * capabilities are added by the mode. The answer to a start goes through the same adapter,
 * followed by the outcome for the waiting search, whose fields must fit its status.
 */
import type { DrinkSource, Plan, SearchIntent } from '../store/records/groupAgent';
import type { AdapterResult, ChatAccess, ChatAccessChange, PendingSearchOutcome } from './types';
import { accept, type Fields, hasExactly, isBoolean, isOneOf, isTextOf, isWhole, refuse } from './values';

/** How many cups a membership adds in a day. */
export const VIP_CUPS: Record<Plan, number> = { monthly: 3, quarterly: 5, yearly: 10, legacy_monthly: 3 };
/**
 * Taken from the table above, so a plan added there is accepted here too and brings its daily
 * limit with it.
 */
const PLANS = Object.keys(VIP_CUPS) as Plan[];
const INTENTS: SearchIntent[] = [
  'people_search',
  'opportunity_search',
  'project_partnership_search',
  'community_search',
  'startup_digest',
];
const REASONS = [
  'complimentary_available',
  'vip_available',
  'membership_required',
  'daily_drink_limit_reached',
  'active_session',
  'internal_bypass',
];
const DRINKING = 30 * 60_000;
const LINGERING = 5 * 60_000;

/**
 * The time zone is mandatory, because `Date.parse` would read a date and time without one in the
 * device's own zone. The pattern lets a month 13 through, which is why `isStamp` also tests for
 * NaN.
 */
const STAMP = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{1,6})?(Z|[+-]\d\d:\d\d)$/;
const isStamp = (value: unknown): value is string =>
  typeof value === 'string' && STAMP.test(value) && !Number.isNaN(Date.parse(value));
const isNull = (value: unknown) => value === null;
const isPlan = (value: unknown): value is Plan => isOneOf(value, PLANS);

/** The parts of a record, in the order in which they are checked. The first invalid one names the reason. */
const PARTS: [string, (record: Fields) => boolean][] = [
  ['', isHead],
  ['membership', ({ membership }) => isMembership(membership)],
  ['daily', ({ daily, membership }) => isDaily(daily, membership as Fields)],
  ['session', ({ session }) => isSession(session)],
  ['membership', ({ membership, server_time }) => isCurrent(membership as Fields, server_time)],
  ['session', ({ session, server_time }) => isTimely(session as Fields, Date.parse(String(server_time)))],
  ['capabilities', isAllowance],
  ['actions', isOffer],
  [
    'pending_search',
    ({ pending_search: search, server_time }) => isNull(search) || isSearch(search, server_time),
  ],
];

/**
 * Runs first, on input of unknown shape. The later checks depend on it: they read the parts by
 * name and compare times with `server_time`, which must be a valid stamp by then.
 */
function isHead(record: Fields): boolean {
  const keys = ['version', 'revision', 'mode', 'server_time', 'timezone', 'membership', 'daily', 'session'];
  return (
    hasExactly(record, [...keys, 'capabilities', 'actions', 'pending_search']) &&
    record.version === 2 &&
    isWhole(record.revision, 0) &&
    isOneOf(record.mode, ['ordinary', 'active']) &&
    isStamp(record.server_time) &&
    record.timezone === 'Asia/Shanghai'
  );
}

function isMembership(value: unknown): boolean {
  if (!hasExactly(value, ['active', 'plan', 'expires_at']) || !isBoolean(value.active)) return false;
  // Plan and expiry go together with the flag: both are set for an active membership and both null
  // otherwise.
  return value.active
    ? isPlan(value.plan) && isStamp(value.expires_at)
    : isNull(value.plan) && isNull(value.expires_at);
}

/**
 * Needs a membership that has already passed, since its plan picks the limit.
 */
function isDaily(value: unknown, membership: Fields): boolean {
  const complimentary = ['complimentary_limit', 'complimentary_used', 'complimentary_remaining'];
  if (!hasExactly(value, ['date', ...complimentary, 'vip_limit', 'vip_used', 'vip_remaining'])) return false;
  const { date, complimentary_used: used, vip_limit: limit, vip_used, vip_remaining } = value;
  // The counts must add up. On a quarterly plan the limit is 5, so 2 used cups require 3 remaining
  // ones; without a membership all three are 0. A used complimentary cup leaves 0 of 1.
  return (
    typeof date === 'string' &&
    /^\d{4}-\d\d-\d\d$/.test(date) &&
    value.complimentary_limit === 1 &&
    isWhole(used, 0, 1) &&
    value.complimentary_remaining === 1 - used &&
    limit === (membership.active ? VIP_CUPS[membership.plan as Plan] : 0) &&
    isWhole(vip_used, 0, 10) &&
    isWhole(vip_remaining, 0, 10) &&
    vip_used + vip_remaining === limit
  );
}

/**
 * Tests each field on its own and allows null throughout, because a session without a cup has no
 * values. Whether the fields fit together is left to `isTimely`.
 */
function isSession(value: unknown): boolean {
  const keys = ['active', 'id', 'drink_key', 'source', 'membership_plan', 'started_at', 'cup_empty_at'];
  if (!hasExactly(value, [...keys, 'expires_at', 'phase'])) return false;
  const { id, drink_key: drink, source, membership_plan: plan, started_at, cup_empty_at, expires_at } = value;
  return (
    isBoolean(value.active) &&
    (isNull(id) || isWhole(id, 1)) &&
    (isNull(drink) || isTextOf(drink, 128)) &&
    isOneOf(source, [null, 'complimentary', 'vip', 'internal_bypass']) &&
    (isNull(plan) || isPlan(plan)) &&
    [started_at, cup_empty_at, expires_at].every((time) => isNull(time) || isStamp(time)) &&
    isOneOf(value.phase, ['none', 'drinking', 'lingering'])
  );
}

/**
 * Uses the record's own server time, so a wrong device clock can't cause a refusal. A membership
 * that expires at exactly that time is no longer current.
 */
const isCurrent = ({ active, expires_at }: Fields, now: unknown) =>
  !active || Date.parse(String(expires_at)) > Date.parse(String(now));

/** A cup lasts at least half an hour; after it the member may linger for exactly five minutes. */
function isTimely({ active, phase, ...session }: Fields, now: number): boolean {
  const { source, membership_plan: plan, started_at, cup_empty_at, expires_at } = session;
  // Without a cup, the remaining fields must all be null, including the ID, the drink and the
  // source.
  if (!active) return phase === 'none' && Object.values(session).every(isNull);
  // The plan is the one field that may be null with a cup; the last condition below ties it to the
  // source.
  if (Object.entries(session).some(([key, value]) => key !== 'membership_plan' && isNull(value)))
    return false;
  const [start, empty, end] = [started_at, cup_empty_at, expires_at].map((time) =>
    Date.parse(String(time)),
  ) as [number, number, number];
  // The limits belong to the later phase: with a cup that is empty at 09:30, a record of 09:30
  // must say `lingering`. At the end time itself neither phase fits.
  const isInPhase = phase === 'drinking' ? start <= now && now < empty : empty <= now && now < end;
  // A cup from 09:00 to 09:30 with an end at 09:35 just passes, at 30 and 5 minutes. The last line
  // demands a plan for a `vip` cup and forbids one for other sources.
  return (
    phase !== 'none' &&
    isInPhase &&
    empty - start >= DRINKING &&
    end - empty === LINGERING &&
    (source === 'vip') === isPlan(plan)
  );
}

/**
 * The mode decides everything here: the three searches must all be true in `active` and all false
 * in `ordinary`, and the session must be active in the same case. Ordinary chat is on in both.
 */
function isAllowance({ capabilities: value, mode, session }: Fields): boolean {
  const searches = ['people_search', 'project_search', 'opportunity_search'];
  const isActive = mode === 'active';
  return (
    hasExactly(value, ['ordinary_chat', ...searches]) &&
    value.ordinary_chat === true &&
    searches.every((key) => value[key] === isActive) &&
    (session as Fields).active === isActive
  );
}

function isOffer({ actions: value, mode, daily, membership, server_time }: Fields): boolean {
  const keys = ['next_drink_source', 'can_start_chat_session', 'can_upgrade', 'next_reset_at', 'reason'];
  if (!hasExactly(value, keys) || !isOneOf(value.reason, REASONS) || !isStamp(value.next_reset_at))
    return false;
  // The complimentary cup goes before the membership's: with 1 and 3 left the next source must be
  // `complimentary`, with 0 and 3 `vip`, with 0 and 0 null.
  const { complimentary_remaining: complimentary, vip_remaining: vip } = daily as Fields;
  const isMember = (membership as Fields).active === true;
  const source: DrinkSource | null = complimentary ? 'complimentary' : vip ? 'vip' : null;
  // The offer is worked out again from the parts checked before and must match. `internal_bypass`
  // allows a start even with no cup left. An upgrade is offered just to someone without a
  // membership who has no cup left.
  return (
    value.next_drink_source === source &&
    value.reason === reasonOf(value.reason, mode, source, isMember) &&
    value.can_start_chat_session === (value.reason === 'internal_bypass' || source !== null) &&
    value.can_upgrade === (!isMember && source === null) &&
    Date.parse(value.next_reset_at) > Date.parse(String(server_time))
  );
}

/**
 * The order of the cases counts. The bypass is taken from the record itself, as no other field
 * shows it, and it passes in either mode. A running session comes before the cups, so a member
 * with cups left still gets `active_session`.
 */
function reasonOf(reason: unknown, mode: unknown, source: DrinkSource | null, isMember: boolean): string {
  if (reason === 'internal_bypass') return 'internal_bypass';
  if (mode === 'active') return 'active_session';
  if (source) return `${source}_available`;
  return isMember ? 'daily_drink_limit_reached' : 'membership_required';
}

/**
 * The pattern accepts both prefixes and `kind` then picks one. At least eight characters must
 * follow the underscore: `psr_12345678` passes, `psr_1234567` does not.
 */
const isRef = (value: unknown, kind: 'psr' | 'scf'): value is string =>
  typeof value === 'string' && /^(psr|scf)_[a-zA-Z0-9_-]{8,120}$/.test(value) && value.startsWith(kind);

const isSearch = (value: unknown, now: unknown): boolean =>
  hasExactly(value, ['version', 'ref', 'intent', 'expires_at', 'single_use']) &&
  value.version === 1 &&
  isRef(value.ref, 'psr') &&
  isOneOf(value.intent, INTENTS) &&
  isStamp(value.expires_at) &&
  Date.parse(value.expires_at) > Date.parse(String(now)) &&
  value.single_use === true;

/** Turns the keys of a checked record, on all levels, into the app's, always in the same order. */
function inCamelCase(value: unknown): unknown {
  // An array would come out as an object with index keys. The checked records hold none, so a new
  // field with a list needs its own case here.
  if (typeof value !== 'object' || value === null) return value;
  const entries = Object.entries(value).map(([key, item]): [string, unknown] => [
    key.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase()),
    inCamelCase(item),
  ]);
  // The fixed order lets two records be compared as JSON text, whatever order the service sent the
  // keys in.
  return Object.fromEntries(entries.sort(([a], [b]) => (a < b ? -1 : 1)));
}

export function adaptChatAccess(record: unknown): AdapterResult<ChatAccess> {
  // `find` stops at the first check that fails, so a later one never sees parts that an earlier
  // one rejected. The casts inside the checks depend on this.
  const fault = PARTS.find(([, isValid]) => !isValid(record as Fields));
  // The head has an empty name, which is filtered out: it gives `invalid_chat_access`, the daily
  // part `invalid_chat_access_daily`.
  if (fault) return refuse(['invalid_chat_access', fault[0]].filter(Boolean).join('_'));
  const access = inCamelCase(record) as ChatAccess;
  const isActive = access.mode === 'active';
  const { capabilities } = access;
  // These three capabilities are not in the service's record, and `hasExactly` would refuse them
  // there. Two follow the mode, and platform help is on in both.
  return accept({
    ...access,
    capabilities: { ...capabilities, communitySearch: isActive, startupDigest: isActive, platformHelp: true },
  });
}

export function adaptPendingSearchOutcome(value: unknown): PendingSearchOutcome | null {
  const keys = ['status', 'search_confirmation_id', 'confirmed_search_intent', 'code'];
  if (!hasExactly(value, keys)) return null;
  const { status, search_confirmation_id: id, confirmed_search_intent: intent, code } = value;
  // A claimed search carries an `scf` reference and a known intent but no code. The other two
  // statuses must have neither reference nor intent, and `unavailable` alone has a code. Any
  // mixture gives null.
  const isClaimed = status === 'claimed' && isRef(id, 'scf') && isOneOf(intent, INTENTS) && isNull(code);
  const isEmpty = isNull(id) && isNull(intent);
  const isUnavailable = status === 'unavailable' && isEmpty && code === 'pending_search_unavailable';
  const isNone = status === 'none' && isEmpty && isNull(code);
  return isClaimed || isUnavailable || isNone ? (inCamelCase(value) as PendingSearchOutcome) : null;
}

/** Checks the answer to a started drink or a confirmed search. */
export function adaptStartDrinkSessionSuccess(answer: unknown): AdapterResult<ChatAccessChange> {
  if (!hasExactly(answer, ['chat_access', 'pending_search_outcome'])) return refuse('invalid_start_response');
  const access = adaptChatAccess(answer.chat_access);
  // Passes the refusal on unchanged, so the caller still learns which part of the record was
  // invalid. The outcome is looked at only after the record has passed.
  if (!access.success) return access;
  const pendingSearchOutcome = adaptPendingSearchOutcome(answer.pending_search_outcome);
  return pendingSearchOutcome
    ? accept({ chatAccess: access.value, pendingSearchOutcome })
    : refuse('invalid_pending_search_outcome');
}
