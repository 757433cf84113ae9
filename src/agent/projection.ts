/*
 * Reads an unknown value as a recommendation and returns either a rebuilt projection or a reason
 * code for refusing it. Schema 1 goes through its top-level fields, then its candidates one by
 * one, then the scope that follows from them, and the first fault found is the one reported.
 * Schema 2 filters its candidates by id and derives count and status from those that remain.
 * Candidates are built anew field by field, so unknown keys on them don't get through.
 */
import type {
  ProjectionCandidate,
  RecommendationProjection,
  ReferralStatus,
  SharedGroup,
} from '../store/records/groupAgent';
import { sanitizeDisplayText } from './displayText';
import type { AdapterResult } from './types';
import {
  accept,
  type Fields,
  isAbsent,
  isBoolean,
  isOneOf,
  isReceipt,
  isRecord,
  isTime,
  refuse,
  trimmed,
} from './values';

/**
 * Schema 1 refuses a longer list. Schema 2 reads the first 100 entries, and invalid ones among
 * them use up places too.
 */
const MOST = 100;
const STATUSES = ['not_started', 'matching', 'matched', 'no_match', 'failed'];
const SCOPES = ['same_group', 'cross_group', 'mixed', 'none'];
const INVITES = ['not_available', 'ready', 'copied'];
export const REFERRALS: readonly ReferralStatus[] = [
  'not_requested',
  'requested',
  'dispatched',
  'accepted',
  'introduced',
];

/**
 * Checks the people whom a run recommends. In schema 1 one contradictory candidate refuses the whole projection, since
 * its cards lead to actions. In schema 2, which holds public members only, invalid candidates are left out.
 */
export function parseRecommendationProjection(
  value: unknown,
  { expectedRunId }: { expectedRunId?: string | null } = {},
): AdapterResult<RecommendationProjection> {
  if (!isRecord(value)) return refuse('projection_not_object');
  const runId = trimmed(value.run_id, 128);
  // Without an expected run id, a projection of any run is accepted.
  const isOther = Boolean(expectedRunId) && runId !== expectedRunId;
  if (value.schema_version === 2) {
    if (!runId || isOther) return refuse('projection_run_mismatch');
    if (!Array.isArray(value.candidates)) return refuse('invalid_candidate_count');
    return accept(publicProjection(value, runId, value.candidates));
  }
  if (value.schema_version !== 1) return refuse('unsupported_projection_schema');
  if (!runId) return refuse('missing_projection_run_id');
  if (isOther) return refuse('projection_run_mismatch');
  // Must come before the loop: it proves that candidates is an array, which the cast below relies
  // on.
  const fault = faultOf(value);
  if (fault) return refuse(fault);

  const candidates: ProjectionCandidate[] = [];
  // Shared by all calls of parseCandidate for this projection, which is how an id used twice is
  // noticed.
  const seen = new Set<string>();
  for (const item of value.candidates as unknown[]) {
    const candidate = parseCandidate(item, seen);
    // A valid candidate is an object, so a string can only be a reason code.
    if (typeof candidate === 'string') return refuse(candidate);
    candidates.push(candidate);
  }
  // The stated scope must equal the derived one: same_group next to cross_group allows only
  // 'mixed', and an empty list only 'none'.
  if (value.source_scope !== scopeOf(candidates)) return refuse('projection_source_scope_mismatch');
  const { receipt_id, server_timestamp } = value;
  return accept({
    schema_version: 1,
    run_id: runId,
    recommendation_status: value.recommendation_status,
    source_scope: value.source_scope,
    invite_status: value.invite_status,
    candidate_count: value.candidate_count,
    candidates,
    ...(isAbsent(receipt_id) ? {} : { receipt_id }),
    ...(isAbsent(server_timestamp) ? {} : { server_timestamp }),
  } as RecommendationProjection);
}

/**
 * Returns the first fault, or undefined if there is none. The order matters: the array check
 * precedes the reads of its length, and a count of -1 is reported as invalid rather than as a
 * mismatch.
 */
function faultOf(value: Fields): string | undefined {
  const { candidates, candidate_count: count, receipt_id, server_timestamp: time } = value;
  if (!isOneOf(value.recommendation_status, STATUSES)) return 'invalid_recommendation_status';
  if (!isOneOf(value.source_scope, SCOPES)) return 'invalid_projection_source_scope';
  if (!isOneOf(value.invite_status, INVITES)) return 'invalid_invite_status';
  if (!Number.isInteger(count) || (count as number) < 0 || !Array.isArray(candidates))
    return 'invalid_candidate_count';
  if (candidates.length > MOST) return 'candidate_limit_exceeded';
  if (count !== candidates.length) return 'candidate_count_mismatch';
  if (!isAbsent(receipt_id) && !isReceipt(receipt_id, 'artifact')) return 'invalid_artifact_receipt';
  // The time may be absent, a finite number or a value that isTime accepts.
  if (!isAbsent(time) && !Number.isFinite(time) && !isTime(time)) return 'invalid_server_timestamp';
}

/**
 * The set reduces the candidates to their distinct scopes, so a second entry in it means a
 * mixture.
 */
function scopeOf(candidates: ProjectionCandidate[]): string {
  const [first, ...others] = new Set(candidates.map(({ source_scope }) => source_scope));
  return others.length ? 'mixed' : (first ?? 'none');
}

/**
 * These texts are limited to 4000 and pass through sanitizeDisplayText. A key whose text comes out
 * empty is left out of the candidate.
 */
const TEXTS = [
  'display_name',
  'role',
  'short_intro',
  'full_intro',
  'doing',
  'need',
  'offer',
  'worth_meeting',
  'invite_text',
  'forward_copy',
  'quick_connect_copy',
] as const;
const LISTS = ['match_evidence', 'match_highlights'] as const;

/** Returns the candidate, or the reason why it is invalid. */
function parseCandidate(value: unknown, seen: Set<string>): ProjectionCandidate | string {
  if (!isRecord(value)) return 'invalid_candidate';
  const { is_masked: masked, source_scope: scope, connection } = value;
  if (!isAbsent(masked) && !isBoolean(masked)) return 'invalid_masked_flag';
  const id = trimmed(value.candidate_id, 128);
  if (!id || seen.has(id)) return 'invalid_or_duplicate_candidate_id';
  seen.add(id);
  if (scope !== 'same_group' && scope !== 'cross_group') return 'invalid_candidate_scope';
  if (!isRecord(connection)) return 'invalid_candidate_connection';
  const fault = connectionFault(scope, connection);
  if (fault) return fault;

  const own = isRecord(value.admin_referral) ? value.admin_referral : undefined;
  // The candidate's own referral comes first, then a connection that is itself a referral. Without
  // either, the referral counts as not requested.
  const source = own ?? (connection.type === 'admin_referral' ? connection : { status: 'not_requested' });
  const referral = { status: source.status as ReferralStatus, receipt_id: receiptOf(source) };
  const referralFault = receiptFault(referral, 'referral', 'not_requested');
  // The status is tested before the receipt fault is used, because receiptFault demands a receipt
  // for any status it doesn't know. A status 'sent' without a receipt is thus reported as a wrong
  // status.
  if (!isOneOf(referral.status, REFERRALS)) return 'invalid_independent_admin_referral';
  if (referralFault === 'invalid') return 'invalid_independent_admin_referral_receipt';
  if (referralFault === 'unexpected') return 'unexpected_independent_admin_referral_receipt';
  // A same-group candidate may have a referral beside its manual connection, so the two can
  // differ. For a cross-group candidate both describe the same referral: a connection at
  // dispatched with a referral at accepted is refused.
  const isSame = referral.status === connection.status && referral.receipt_id === receiptOf(connection);
  if (scope === 'cross_group' && !isSame) return 'inconsistent_admin_referral';

  // A missing is_masked counts as not masked. A masked candidate keeps its texts but loses the
  // avatar and the profile view.
  return {
    candidate_id: id,
    source_scope: scope,
    is_masked: masked === true,
    can_view_profile: masked !== true,
    connection: { type: connection.type, status: connection.status, receipt_id: receiptOf(connection) },
    admin_referral: referral,
    ...present(TEXTS.map((key) => [key, sanitizeDisplayText(value[key], 4000)])),
    ...present(LISTS.map((key) => [key, guardedList(value[key])])),
    ...present([['avatar', masked !== true && trimmed(value.avatar, 1000)]]),
    ...(scope === 'same_group' ? sharedGroups(value) : {}),
  } as ProjectionCandidate;
}

/**
 * Turns a missing receipt into null, so that absent and null compare as equal.
 */
const receiptOf = ({ receipt_id }: Fields) => (receipt_id ?? null) as string | null;

/** The first status has no receipt, every other one must have one. */
function receiptFault(part: Fields, kind: 'telemetry' | 'referral', first: string) {
  // The two words returned here become part of reason codes: 'invalid' turns into
  // 'invalid_copy_receipt' or 'invalid_referral_receipt', so renaming one changes what is
  // reported.
  const receipt = receiptOf(part);
  if (part.status === first) return receipt === null ? undefined : 'unexpected';
  return isReceipt(receipt, kind) ? undefined : 'invalid';
}

/**
 * The scope fixes the connection type, its statuses and the kind of receipt. Type and status are
 * checked first, so that receiptFault only sees statuses it can judge.
 */
function connectionFault(scope: 'same_group' | 'cross_group', connection: Fields): string | undefined {
  const { type, status } = connection;
  if (scope === 'same_group') {
    if (type !== 'same_group_manual' || !isOneOf(status, ['not_sent', 'copied']))
      return 'invalid_same_group_connection';
    const fault = receiptFault(connection, 'telemetry', 'not_sent');
    return fault && `${fault}_copy_receipt`;
  }
  if (type !== 'admin_referral' || !isOneOf(status, REFERRALS)) return 'invalid_cross_group_connection';
  const fault = receiptFault(connection, 'referral', 'not_requested');
  return fault && `${fault}_referral_receipt`;
}

/** Leaves out empty values. */
const present = (entries: [string, unknown][]) =>
  Object.fromEntries(entries.filter(([, value]) => (Array.isArray(value) ? value.length : value)));

/**
 * The list is cut before it is cleaned, so 20 entries of which 3 come out empty yield 17, even if
 * more followed.
 */
const guardedList = (value: unknown): string[] =>
  Array.isArray(value)
    ? value
        .slice(0, 20)
        .map((item) => sanitizeDisplayText(item, 500))
        .filter(Boolean)
    : [];

/** Placeholders that the service sends in place of a group's name. */
const NO_GROUP = ['', 'global', '相关群'];

function sharedGroup(value: unknown): SharedGroup | undefined {
  const name = isRecord(value) ? sanitizeDisplayText(value.group_name, 200) : '';
  if (!isRecord(value) || NO_GROUP.includes(name)) return;
  const id = trimmed(value.group_id, 128);
  // The id 'global' is dropped while the group stays, known by its name only.
  return id && id !== 'global' ? { group_name: name, group_id: id } : { group_name: name };
}

function sharedGroups(value: Fields) {
  const first = sharedGroup(value.shared_group);
  const others = Array.isArray(value.shared_groups) ? value.shared_groups.slice(0, 20) : [];
  const groups = new Map<string, SharedGroup>();
  // The single shared_group goes first and therefore wins over a duplicate in the list. The
  // prefixes keep a group with id 12 apart from a group named 12.
  for (const group of [first, ...others.map(sharedGroup)]) {
    const key = group && (group.group_id ? `id:${group.group_id}` : `name:${group.group_name}`);
    if (group && key && !groups.has(key)) groups.set(key, group);
  }
  return present([
    ['shared_group', first],
    ['shared_groups', [...groups.values()]],
  ]);
}

function publicProjection(value: Fields, runId: string, list: unknown[]): RecommendationProjection {
  const candidates = new Map<string, ProjectionCandidate>();
  for (const item of list.slice(0, MOST)) {
    const id = isRecord(item) && trimmed(item.candidate_id, 128);
    // Only digits without a leading zero count as an id, so '012' is skipped. Of two entries with
    // the same id the first one stays.
    if (!id || !/^[1-9]\d*$/.test(id) || candidates.has(id)) continue;
    candidates.set(id, {
      kind: 'public',
      candidate_id: id,
      source_scope: 'public',
      display_name: sanitizeDisplayText(item.display_name, 200) || `用户${id}`,
      ...present([['short_intro', sanitizeDisplayText(item.short_intro, 500)]]),
      is_masked: false,
      can_view_profile: true,
    });
  }
  // Count and status come from the candidates that were kept, not from the received fields: six
  // entries with two valid ones give 2 and 'matched'.
  return {
    schema_version: 2,
    run_id: runId,
    recommendation_status: candidates.size ? 'matched' : 'no_match',
    candidate_count: candidates.size,
    source_scope: 'none',
    invite_status: 'not_available',
    candidates: [...candidates.values()],
    receipt_id: value.receipt_id,
    server_timestamp: value.server_timestamp,
  } as RecommendationProjection;
}
