/*
 * Checks the data of a visit to the café: the request to enter, the events of its greeting and the
 * greeting stored in a conversation. An event passes the checks of place and ids first, then those
 * for its channel and kind, and becomes a VenueEvent only if both succeed. A stored visit goes
 * through similar checks against the conversation it was read from. Failures come back as null, an
 * error code or a refusal. Both paths share the table of hosts and modes and the lists of codes.
 */
import { validClientUuid } from '../shell/clientUuid';
import type { ExecutionBinding, HostId, HostMode } from '../store/records/groupAgent';
import { normalizeSuggestedReply, sanitizeDisplayText } from './displayText';
import { validateExecutionBinding } from './executionModes';
import type { AdapterResult, VenueEvent, VenueIntent, VenueVisit } from './types';
import {
  accept,
  type Fields,
  hasExactly,
  hasOnly,
  isAbsent,
  isOneOf,
  isRecord,
  isTime,
  isWhole,
  isWritten,
  refuse,
} from './values';

export const DEFAULT_SPACE_ID = 'community_cafe';
export const DEFAULT_MEMORY_SCOPE_ID = 'community_cafe_host';
/** The host's memory for conversations that are bound to a mode. */
const MODE_MEMORY_SCOPE_ID = 'community_cafe_mode_cafe';

/**
 * The single source for which hosts exist and which mode each one works in; isHost and modeOfHost
 * both read it.
 */
const MODE_OF_HOST: Record<HostId, HostMode> = { community_barista: 'day', community_bartender: 'night' };

/**
 * Object.hasOwn keeps inherited names such as "toString" from passing as hosts.
 */
export const isHost = (value: unknown): value is HostId =>
  typeof value === 'string' && Object.hasOwn(MODE_OF_HOST, value);

export const modeOfHost = (host: HostId): HostMode => MODE_OF_HOST[host];

const ERRORS = [
  'unauthenticated',
  'ios_surface_disabled',
  'android_surface_disabled',
  'venue_entry_disabled',
  'space_not_available',
  'trusted_field_override',
  'unsupported_bucket',
  'invalid_event',
  'idempotency_conflict',
  'rate_limited',
  'internal_error',
  'run_failed',
  'schema_invalid',
  'execution_mode_unavailable',
  'execution_mode_forbidden',
  'execution_mode_busy',
  'run_binding_conflict',
];
const SKIPS = [
  'feature_disabled',
  'episode_changed',
  'superseded_by_user',
  'superseded_by_visit',
  'conversation_busy',
  'expired',
  'agent_error',
  'internal_error',
];
/**
 * Replaces a code that isn't listed with the fallback, so callers get only codes from these lists
 * or the fallback itself.
 */
const known = (value: unknown, codes: string[], otherwise: string) =>
  isOneOf(value, codes) ? value : otherwise;

/**
 * Accepts two forms: "venue_" followed by 1 to 96 letters, digits, underscores or hyphens, or an
 * id that validClientUuid accepts.
 */
export const validVisitId = (value: unknown): value is string =>
  (typeof value === 'string' && /^venue_[a-zA-Z0-9_-]{1,96}$/.test(value)) || validClientUuid(value);

const INTENT = ['visitId', 'spaceId', 'timezone', 'modeOverride'];
const OVERRIDES = ['auto', 'day', 'night'] as const;

/** Checks the place and the time of day of a visit, and fills in the defaults. */
export function normalizeVenueIntent(
  intent: unknown = {},
): { ok: true; value: VenueIntent } | { ok: false; errorCode: string } {
  // One unknown key refuses the whole request. A missing intent becomes an empty record and gets
  // the defaults, but null is refused.
  if (!hasOnly(intent, INTENT)) return { ok: false, errorCode: 'invalid_event' };
  const spaceId = intent.spaceId ?? DEFAULT_SPACE_ID;
  const timezone = intent.timezone ?? 'Asia/Shanghai';
  const modeOverride = intent.modeOverride ?? 'auto';
  // Checked before the other fields, so a wrong space is reported as space_not_available even if
  // the time zone is wrong too.
  if (spaceId !== DEFAULT_SPACE_ID) return { ok: false, errorCode: 'space_not_available' };
  // The time zone is checked only for its type and length, not for whether such a zone exists.
  const isValid =
    typeof timezone === 'string' &&
    [...timezone].length <= 64 &&
    isOneOf(modeOverride, OVERRIDES) &&
    (isAbsent(intent.visitId) || validVisitId(intent.visitId));
  if (!isValid) return { ok: false, errorCode: 'invalid_event' };
  return { ok: true, value: { spaceId, timezone, modeOverride } };
}

/** Reads the text of a greeting and up to three suggested replies. */
export function parseGreeting(payload: unknown) {
  // An additional key makes the whole greeting invalid, just like a missing reply.
  if (!hasOnly(payload, ['result_kind', 'reply', 'suggested_replies'])) return null;
  const replies = payload.suggested_replies ?? [];
  const isValid =
    payload.result_kind === 'greeting' &&
    isWritten(payload.reply, 1000) &&
    Array.isArray(replies) &&
    replies.length <= 3 &&
    replies.every(
      (item) => hasOnly(item, ['label', 'reply']) && isWritten(item.label, 40) && isWritten(item.reply, 200),
    );
  // Nothing is cut to fit: a fourth suggestion or a label of 41 characters refuses the greeting as
  // a whole.
  if (!isValid) return null;
  return {
    text: sanitizeDisplayText(payload.reply, 2000),
    suggestedReplies: replies.flatMap((item) => normalizeSuggestedReply(item, 40, 200) ?? []),
  };
}

/** Reads an event of a greeting. `agent` is a frame of the chat channel, or the content of a task frame. */
export function adaptVenueEvent(agent: unknown, source: 'chat' | 'task'): VenueEvent | null {
  // Frames about anything but a venue visit give null, the same result as an invalid one.
  if (!isRecord(agent) || agent.input_kind !== 'venue_event' || agent.event_name !== 'venue_entered')
    return null;
  const { visit_id: visitId, execution_binding: binding } = agent;
  // The two channels name the kind of an event in different fields.
  const kind = source === 'chat' ? agent.action : agent.event;
  // Must come before the checks below, since a refused visit may have no run and a null visit id,
  // which they would reject.
  if (source === 'chat' && kind === 'error') return refusedVisit(agent);
  if (!validVisitId(visitId) || !isBoundPlace(agent)) return null;
  // The cast hides that `kind` is still unchecked. The ids were checked above, and the functions
  // called below return null for a kind they don't know, so this object must not be returned
  // before they have run.
  const event = {
    inputKind: 'venue_event',
    source,
    kind,
    visitId,
    runId: agent.run_id,
    conversationId: agent.conversation_id,
    episodeId: agent.episode_id,
    spaceId: agent.space_id,
    memoryScopeId: agent.memory_scope_id,
    hostAgentId: agent.host_agent_id,
    ...(binding ? { executionBinding: binding } : {}),
  } as VenueEvent;
  // Null details discard the whole event. Otherwise they add the fields that belong to its kind.
  const details = source === 'chat' ? acknowledgement(agent) : taskDetails(agent);
  return details && { ...event, ...details };
}

function refusedVisit({ visit_id: visitId, error, execution_binding: binding }: Fields): VenueEvent | null {
  if (visitId !== null && !validVisitId(visitId)) return null;
  const errorCode = known(error, ERRORS, 'internal_error');
  const event: VenueEvent = { inputKind: 'venue_event', source: 'chat', kind: 'error', visitId, errorCode };
  if (!isRecord(binding)) return event;
  const executionBinding = binding as unknown as ExecutionBinding;
  return { ...event, executionBinding, episodeId: executionBinding.episode_id };
}

/** Whether all ids are present and fit the café and, if there is one, the binding. */
function isBoundPlace(agent: Fields): boolean {
  const { execution_binding: binding } = agent;
  // A binding is optional, but if present it must be valid, be for cafe_host and repeat the
  // frame's own ids. A binding of another run therefore rejects the event.
  const isBound =
    isAbsent(binding) ||
    (validateExecutionBinding(binding) &&
      binding.execution_mode === 'cafe_host' &&
      binding.run_id === agent.run_id &&
      binding.conversation_id === agent.conversation_id &&
      binding.episode_id === agent.episode_id);
  // The expected memory scope depends on the binding: community_cafe_mode_cafe with one,
  // community_cafe_host without. A frame that mixes the two is rejected.
  return (
    isBound &&
    [agent.run_id, agent.conversation_id, agent.episode_id].every((id) => isWritten(id, 128)) &&
    agent.space_id === DEFAULT_SPACE_ID &&
    agent.memory_scope_id === (binding ? MODE_MEMORY_SCOPE_ID : DEFAULT_MEMORY_SCOPE_ID) &&
    isHost(agent.host_agent_id)
  );
}

function acknowledgement(agent: Fields): Partial<VenueEvent> | null {
  const { action, effective_mode: mode, expires_at: expiresAt, host_agent_id: host } = agent;
  // The mode must be the host's own: community_barista with "night" gives null, although each
  // value is valid by itself.
  const isValid = isOneOf(action, ['accepted', 'idempotent']) && isHost(host) && modeOfHost(host) === mode;
  return isValid && isTime(expiresAt) ? { effectiveMode: modeOfHost(host), expiresAt } : null;
}

function taskDetails({ event, seq, payload }: Fields): Partial<VenueEvent> | null {
  // Holds for every kind, so even an error needs a sequence number and a payload that is a record.
  if (!isWhole(seq, 0) || !isRecord(payload)) return null;
  switch (event) {
    case 'progress':
      // Progress has one permitted form, with `phase` as its only key.
      return hasExactly(payload, ['phase']) && payload.phase === 'preparing_greeting' ? { seq } : null;
    case 'final': {
      const greeting = parseGreeting(payload);
      // A greeting that parseGreeting refuses is null, and && passes that on.
      return greeting && { seq, ...greeting };
    }
    case 'skipped': {
      const isValid = payload.result_kind === 'greeting' && isWritten(payload.reason_code, 128);
      // A missing or blank reason rejects the event, while a written but unlisted one is kept as
      // internal_error.
      return isValid ? { seq, reasonCode: known(payload.reason_code, SKIPS, 'internal_error') } : null;
    }
    case 'error':
      // The code may be in either field. An unlisted or absent one becomes run_failed, so a
      // failure still reaches the caller.
      return { seq, errorCode: known(payload.error_code || payload.error, ERRORS, 'run_failed') };
    default:
      return null;
  }
}

const STATES = ['pending', 'final', 'skipped', 'failed'] as const;

/**
 * The conversation in which a visit was found. Its values are compared with the greeting's and
 * copied into the result.
 */
interface Place {
  conversationId: string;
  spaceId: string;
  memoryScopeId: string;
}

/** Reads the greeting of a visit from the record in a conversation. */
export function normalizeVenueVisit(record: unknown, place: Place): AdapterResult<VenueVisit | null> {
  // No record means no visit, which is a success with null and not a refusal.
  if (isAbsent(record)) return accept(null);
  if (!isRecord(record) || !validVisitId(record.visit_id)) return refuse('invalid_venue_visit');
  const { visit_id: visitId, state, greeting, host_agent_id: host, reason_code: reason } = record;
  // Handled before the binding checks, because a visit that wasn't found has no run, host or
  // expiry to check. Its run and greeting must be null, not merely left out.
  if (state === 'not_found') {
    const isEmpty = record.run_id === null && greeting === null;
    return isEmpty ? accept({ visitId, status: 'not_found' }) : refuse('invalid_venue_visit');
  }
  if (!isOneOf(state, STATES)) return refuse('invalid_venue_visit');
  // Both memory scopes are allowed here, as the record is read without looking at an execution
  // binding.
  const isBound =
    place.spaceId === DEFAULT_SPACE_ID &&
    isOneOf(place.memoryScopeId, [DEFAULT_MEMORY_SCOPE_ID, MODE_MEMORY_SCOPE_ID]) &&
    isWritten(record.run_id, 128) &&
    isWritten(record.episode_id, 128) &&
    isHost(host) &&
    record.effective_mode === modeOfHost(host) &&
    isTime(record.expires_at) &&
    isWhole(record.last_seq, 0) &&
    record.result_kind === 'greeting';
  if (!isBound) return refuse('invalid_venue_binding');
  // Only a final visit may carry a greeting; a pending one with text is contradictory and refused.
  if (state !== 'final' && greeting !== null) return refuse('invalid_venue_visit');
  // Needs the checks above: isGreetingOf compares ids with the record's, and two missing ids would
  // be equal.
  if (state === 'final' && !isGreetingOf(greeting, record, place)) return refuse('invalid_venue_greeting');
  const visit = {
    visitId,
    status: state,
    runId: record.run_id,
    episodeId: record.episode_id,
    ...place,
    hostAgentId: host,
    effectiveMode: modeOfHost(host),
    expiresAt: record.expires_at,
    lastSeq: record.last_seq,
    reasonCode: isAbsent(reason) ? null : known(reason, SKIPS, 'internal_error'),
  } as VenueVisit;
  // After the checks above only a final visit still has a greeting, so the other states end here
  // without a text.
  if (!isRecord(greeting)) return accept(visit);
  const text = sanitizeDisplayText(greeting.text, 1000);
  return accept({ ...visit, text, messageId: greeting.message_id as string, suggestedReplies: [] });
}

/**
 * Ties the message to this visit, run, episode, host and conversation, so a greeting from another
 * visit can't be taken for this one. Its message id must also be the one the visit names as
 * assistant_message_id.
 */
const isGreetingOf = (greeting: unknown, visit: Fields, place: Place): greeting is Fields =>
  isRecord(greeting) &&
  greeting.role === 'assistant' &&
  greeting.result_kind === 'greeting' &&
  isWritten(greeting.message_id, 128) &&
  greeting.message_id === visit.assistant_message_id &&
  ['visit_id', 'run_id', 'episode_id', 'host_agent_id'].every((key) => greeting[key] === visit[key]) &&
  greeting.conversation_id === place.conversationId &&
  greeting.space_id === place.spaceId &&
  greeting.memory_scope_id === place.memoryScopeId &&
  isWritten(greeting.text, 1000);
