/*
 * Turns the service's answer about a conversation into a checked history, and merges local
 * messages into such a list. Identity and binding are settled first; the session found there is
 * then compared with the visit, the invitation and the active runs, and the first conflict refuses
 * the whole answer with a reason code. A message that merely names another place, or can't be
 * read, is left out instead. The remaining messages decide which progress entries are acceptable,
 * so they must be read before the progress history.
 */
import type { ExecutionBinding } from '../store/records/groupAgent';
import { normalizeSuggestedReplies, sanitizeDisplayText } from './displayText';
import { normalizeConversationTopic } from './events';
import { bindsRunOf, isActiveStatus, validateExecutionBinding } from './executionModes';
import { adaptLatestProgress } from './progress';
import { parseRecommendationProjection } from './projection';
import { normalizeReactionSpans, normalizeReactionVotes } from './reactions';
import type {
  ActiveRun,
  ActivityEvent,
  AdapterResult,
  ConversationHistory,
  GroupAgentMessage,
} from './types';
import { accept, type Fields, isAbsent, isRecord, isWhole, refuse, trimmed } from './values';
import {
  DEFAULT_MEMORY_SCOPE_ID,
  DEFAULT_SPACE_ID,
  isHost,
  normalizeVenueVisit,
  validVisitId,
} from './venue';

/**
 * Blank text gives a falsy result, so one test such as `!conversationId` covers missing and blank
 * ids alike.
 */
const id = (value: unknown) => trimmed(value, 256);

type Session = ExecutionBinding | null;

/** Checks a whole conversation. It is refused if any part belongs to another session. */
export function normalizeConversation(answer: unknown): AdapterResult<ConversationHistory> {
  if (!isRecord(answer)) return refuse('conversation_not_object');
  const conversationId = id(answer.conversation_id);
  const episodeId = id(answer.episode_id);
  if (!conversationId || !episodeId) return refuse('missing_conversation_identity');
  const session = sessionOf(answer, conversationId, episodeId);
  // Compared with undefined, not tested for falsiness, because null is a valid session: a
  // conversation without a binding.
  if (session === undefined) return refuse('run_binding_conflict');

  const expectedScope = session ? SCOPE_OF_MODE[session.execution_mode] : DEFAULT_MEMORY_SCOPE_ID;
  const hasSpace = !isAbsent(answer.space_id);
  // Once a space is named, the memory scope must be there too and fit the mode; a missing scope
  // counts as a mismatch.
  if (hasSpace && (answer.space_id !== DEFAULT_SPACE_ID || answer.memory_scope_id !== expectedScope))
    return refuse('invalid_conversation_scope');
  const place = { conversationId, spaceId: DEFAULT_SPACE_ID, memoryScopeId: expectedScope };
  // This changes the scope only if the answer names no space. The answer's own scope then applies
  // to the visit and the messages below.
  if (!isAbsent(answer.memory_scope_id) && typeof answer.memory_scope_id === 'string')
    place.memoryScopeId = answer.memory_scope_id;

  if (session && !isVisitOf(answer.venue_visit, session)) return refuse('run_binding_conflict');
  const visit = normalizeVenueVisit(answer.venue_visit, place);
  if (!visit.success) return visit;

  // The keys are spelled as in the raw messages, since messagesOf compares them field by field.
  const messages = messagesOf(answer.messages, {
    space_id: place.spaceId,
    episode_id: episodeId,
    conversation_id: conversationId,
    memory_scope_id: place.memoryScopeId,
  });
  const invite = isRecord(answer.last_invite) ? answer.last_invite : undefined;
  // The invitation's projection comes first. If the top-level one has to stand in for it, that one
  // must still be bound to the invitation's run.
  const projection = invite?.recommendation_projection ?? answer.recommendation_projection;
  if (session && invite && !isInviteOf(invite, projection, session)) return refuse('run_binding_conflict');
  const activeRuns = activeRunsOf(answer.active_runs, session);
  if (typeof activeRuns === 'string') return refuse(activeRuns);
  const activityEvents = activityOf(answer.progress_history, messages);
  if (!activityEvents) return refuse('invalid_progress_history');
  const candidates = Array.isArray(answer.prior_candidate_ids) ? answer.prior_candidate_ids : [];
  // A projection that can't be parsed is kept as a failed result and doesn't refuse the
  // conversation. Prior candidate ids become strings, so 12 and '34' give '12' and '34'.
  return accept({
    ...place,
    episodeId,
    conversationTopic: normalizeConversationTopic(answer.conversation_topic),
    executionBinding: session,
    activeHostAgentId: id(answer.active_host_agent_id),
    venueVisit: visit.value,
    messages,
    activeRuns,
    activityEvents,
    projectionResult: isAbsent(projection)
      ? accept(null)
      : parseRecommendationProjection(projection, { expectedRunId: invite && id(invite.run_id) }),
    priorCandidateIds: candidates.slice(0, 1000).map(String),
  });
}

const SCOPE_OF_MODE = { cafe_host: 'community_cafe_mode_cafe', group_agent: 'community_cafe_mode_group' };

/** Returns the binding that all parts share, null if there is none, and undefined if a part has another one. */
function sessionOf(answer: Fields, conversationId: string, episodeId: string): Session | undefined {
  const { execution_binding: binding, messages, recommendation_projection: projection } = answer;
  if (isAbsent(binding)) return null;
  const isOwn =
    validateExecutionBinding(binding, true) &&
    binding.conversation_id === conversationId &&
    binding.episode_id === episodeId;
  // With a binding the messages must be a list, though it may be empty. Without one this point
  // isn't reached, and a missing list is later read as empty.
  if (!isOwn || !Array.isArray(messages)) return;
  const isOf = (item: unknown) => isRecord(item) && bindsRunOf(item.execution_binding, binding);
  // This looks at the messages before those of other places are filtered out, so a single foreign
  // binding refuses everything, while a foreign episode_id alone only drops its message.
  return messages.every(isOf) && (isAbsent(projection) || isOf(projection)) ? binding : undefined;
}

/**
 * A missing visit or one that wasn't found has nothing to compare. For others, a missing run id is
 * passed on as an explicit null.
 */
const isVisitOf = (visit: unknown, session: ExecutionBinding): boolean =>
  !isRecord(visit) ||
  visit.state === 'not_found' ||
  bindsRunOf(visit.execution_binding, session, visit.run_id ?? null);

function isInviteOf(invite: Fields, projection: unknown, session: ExecutionBinding): boolean {
  const runId = invite.run_id ?? null;
  if (!bindsRunOf(invite.execution_binding, session, runId)) return false;
  return isAbsent(projection) || bindsRunOf((projection as Fields).execution_binding, session, runId);
}

function messagesOf(list: unknown, place: Fields): GroupAgentMessage[] {
  // A field that the message lacks counts as matching; only a different value, such as another
  // episode_id, excludes it.
  const isHere = (message: unknown) =>
    isRecord(message) &&
    Object.entries(place).every(([key, value]) => isAbsent(message[key]) || message[key] === value);
  return (Array.isArray(list) ? list : []).filter(isHere).flatMap((item) => normalizeMessage(item) ?? []);
}

/**
 * A returned string is the reason for refusing the conversation, which the caller tells apart from
 * a list by its type.
 */
function activeRunsOf(list: unknown, session: Session): ActiveRun[] | string {
  if (list === undefined) return [];
  // An empty list needs no session, but a run can't be checked without one. Null is refused here,
  // unlike undefined.
  if (!Array.isArray(list) || list.length > 4 || (list.length && !session)) return 'run_binding_conflict';
  const runs = new Map<string, ActiveRun>();
  for (const item of list) {
    if (!isRecord(item) || !isActiveStatus(item.status)) return 'run_binding_conflict';
    // A run without last_seq gets -1, one below the first possible seq of an event, and the check
    // below admits that value.
    const { execution_binding: binding, last_seq: lastSeq = -1, latest_progress: latest, status } = item;
    // A run may be listed only once; a second entry refuses the conversation and doesn't overwrite
    // the first.
    if (!bindsRunOf(binding, session) || runs.has(binding.run_id)) return 'run_binding_conflict';
    const latestProgress = isAbsent(latest) ? null : adaptLatestProgress(latest, { lastSeq });
    // Progress that is present but unreadable is an error, whereas absent progress is fine and
    // stays null.
    if (!isWhole(lastSeq, -1) || (!latestProgress && !isAbsent(latest))) return 'invalid_latest_progress';
    runs.set(binding.run_id, {
      runId: binding.run_id,
      status,
      lastSeq,
      inputKind: item.input_kind === 'venue_event' ? 'venue_event' : 'user_message',
      clientMessageId: id(item.client_message_id),
      executionBinding: binding,
      latestProgress,
    });
  }
  return [...runs.values()];
}

const ACTIVITY_PHASES = ['intent_resolved', 'tool_started', 'tool_completed'];

/** Whether a step gets a line of its own in the conversation. */
export const isActivity = ({ phase }: { phase: string }) => ACTIVITY_PHASES.includes(phase);

function activityOf(list: unknown, messages: GroupAgentMessage[]): ActivityEvent[] | undefined {
  if (list === undefined) return [];
  if (!Array.isArray(list) || list.length > 500) return;
  // Built from the messages that were kept, so progress of a run whose messages were filtered out
  // is refused.
  const runs = new Set(messages.map(({ runId }) => runId));
  const events: ActivityEvent[] = [];
  for (const item of list) {
    if (!isRecord(item)) return;
    const { run_id: runId, ...record } = item;
    // The history carries no last_seq for a run, so each entry is measured against its own seq.
    const progress = adaptLatestProgress(record, { lastSeq: record.seq });
    // One bad entry refuses the whole history. That includes valid progress of a phase that isn't
    // an activity, such as composing.
    if (typeof runId !== 'string' || !runs.has(runId) || !progress || !isActivity(progress)) return;
    events.push({ ...progress, runId });
  }
  return events;
}

export function normalizeMessage(message: unknown): GroupAgentMessage | null {
  if (!isRecord(message)) return null;
  const { role, result_kind: kind } = message;
  if (role !== 'user' && role !== 'assistant') return null;
  // A greeting has stricter rules than other messages: without an id, a valid visit, the default
  // space or a known host it is dropped.
  if (kind === 'greeting') {
    const isGreeting =
      role === 'assistant' &&
      id(message.message_id) &&
      validVisitId(message.visit_id) &&
      message.space_id === DEFAULT_SPACE_ID &&
      isHost(message.host_agent_id);
    if (!isGreeting) return null;
  }
  const text = sanitizeDisplayText(message.text);
  // Spans are checked against the cleaned text, since that is what members see, and votes then
  // against the spans that passed.
  const reactionSpans = normalizeReactionSpans(message.reaction_spans, text);
  return {
    id: id(message.message_id || message.id),
    role,
    text,
    createdAt: trimmed(message.created_at, 128),
    runId: id(message.run_id),
    episodeId: id(message.episode_id),
    clientMessageId: id(message.client_message_id),
    visitId: id(message.visit_id),
    spaceId: id(message.space_id),
    hostAgentId: id(message.host_agent_id),
    resultKind: kind === 'greeting' ? 'greeting' : 'conversation',
    suggestedReplies: normalizeSuggestedReplies(message.suggested_replies),
    reactionSpans,
    reactionVotes: normalizeReactionVotes(message.reaction_votes, reactionSpans),
    status: 'confirmed',
    source: 'server',
  };
}

/** Identifies a message; its local copy and the service's record have the same key. */
export function messageStableKey({
  role,
  clientMessageId,
  runId,
  createdAt,
  text,
}: GroupAgentMessage): string {
  // The client's id goes before the run id, so the key of a message stays the same once it is
  // given a run.
  if (role === 'user' && clientMessageId) return `client:${clientMessageId}`;
  // The role is part of the key because a question and its reply can belong to the same run.
  return runId ? `run:${runId}:${role}` : `fallback:${role}:${createdAt ?? ''}:${text}`;
}

/** Adds what the service's list doesn't have yet: new messages of the member, and this episode's greeting. */
export function mergeHistory(
  messages: GroupAgentMessage[],
  local: GroupAgentMessage[],
  episodeId: string | null,
): GroupAgentMessage[] {
  const known = new Set(messages.map(messageStableKey));
  // A confirmed local message that the service doesn't list is left out, except for a greeting.
  // Without an episode id, a greeting of any episode passes.
  const isOpen = ({ status, resultKind, episodeId: own }: GroupAgentMessage) =>
    status !== 'confirmed' || (resultKind === 'greeting' && (!episodeId || own === episodeId));
  const rest = local.filter((message) => isOpen(message) && !known.has(messageStableKey(message)));
  // Local messages go to the end without sorting by time. One still marked as sending is copied
  // with the new status, so the caller's object stays as it was.
  return [
    ...messages,
    ...rest.map(
      (message): GroupAgentMessage =>
        message.status === 'sending' ? { ...message, status: 'unconfirmed' } : message,
    ),
  ];
}
