/*
 * Turns raw frames of the chat socket into typed events, or into a reason for refusing them. A
 * frame first has its binding compared with its own ids, then goes to the venue, chat or task
 * reader. Later steps rely on that first comparison and take the binding over without repeating
 * it. Task events get their content from a function per kind, which returns either the fields to
 * add or a reason as a string.
 */
import type { ExecutionBinding } from '../store/records/groupAgent';
import { normalizeSuggestedReplies, sanitizeDisplayText, sanitizeTextPiece } from './displayText';
import { bindsRunOf, validateExecutionBinding } from './executionModes';
import { adaptLiveProgress, genericProgressText } from './progress';
import { parseRecommendationProjection } from './projection';
import { normalizeReactionSpans } from './reactions';
import { adaptSearchLogs } from './searchLogs';
import type {
  AdapterResult,
  ChatEvent,
  EventPlace,
  GroupAgentEvent,
  TaskEvent,
  TerminalReason,
  VenueEvent,
  WebSocketState,
} from './types';
import {
  accept,
  countCharacters,
  type Fields,
  isAbsent,
  isOneOf,
  isRecord,
  isWhole,
  refuse,
  trimmed,
} from './values';
import { adaptVenueEvent, isHost, modeOfHost } from './venue';

const SOCKET = ['connecting', 'connected', 'disconnected', 'error'] as const;
const CHANNEL = ['pending', 'connected', 'rejected', 'disconnected'] as const;

export function adaptWebSocketState(payload: unknown): AdapterResult<WebSocketState> {
  if (!isRecord(payload)) return refuse('invalid_websocket_state');
  const { socket, chat_channel: chatChannel, task_channel: taskChannel, reason } = payload;
  if (!isOneOf(socket, SOCKET) || !isOneOf(chatChannel, CHANNEL) || !isOneOf(taskChannel, CHANNEL))
    return refuse('invalid_websocket_state');
  // A connected socket alone isn't enough: with task_channel pending the state is valid, but the
  // transport isn't ready.
  const transportReady = [socket, chatChannel, taskChannel].every((state) => state === 'connected');
  return accept({
    socket,
    chatChannel,
    taskChannel,
    transportReady,
    reason: trimmed(reason) ?? 'unspecified',
  });
}

/** The topic as a short line; null if it is too long or holds a link, a phone number or markup. */
export function normalizeConversationTopic(value: unknown): string | null {
  // Line breaks and repeated blanks shrink to one blank before counting, so '苏州\n制造业' becomes '苏州
  // 制造业' with 6 characters.
  const topic = typeof value === 'string' ? value.replace(/\s+/g, ' ').trim() : '';
  // Seven digits in a row count as a phone number, so a year such as 2026 passes.
  const isTopic = countCharacters(topic) <= 24 && !/[<>@]|https?:\/\/|\d{7}/i.test(topic);
  return (isTopic && topic) || null;
}

/** Reads a frame of the chat socket. A frame whose parts contradict each other is refused. */
export function adaptGroupAgentEvent(payload: unknown): AdapterResult<GroupAgentEvent | VenueEvent> {
  if (!isRecord(payload) || !isRecord(payload.message)) return refuse('invalid_native_envelope');
  const { source_channel: source, message } = payload;
  if (source !== 'chat' && source !== 'task') return refuse('unknown_native_source');
  const body = isRecord(message.body) ? message.body.group_agent : undefined;
  // A chat message carries the agent's fields itself; a task message keeps them in its body.
  const agent = source === 'chat' ? message : body;

  // The service refused the message before it had a run.
  const isRejection =
    source === 'chat' &&
    message.action === 'error' &&
    validateExecutionBinding(message.execution_binding, true) &&
    !message.run_id;
  // A rejection is exempt because it has no run that its binding could match. Its binding was
  // validated just above.
  if (!isRejection && isRecord(agent) && !isConsistent(agent)) return refuse('run_binding_conflict');
  const rejected = isRejection ? { admissionRejected: true as const } : {};

  // Visits are sorted out before the ordinary readers, because they arrive through the same two
  // sources and follow stricter rules.
  if (isRecord(agent) && agent.input_kind === 'venue_event') {
    const isEnvelope =
      source === 'chat'
        ? message.type === 'group_agent'
        : message.type === 'task' && message.action === 'task_update';
    if (!isEnvelope) return refuse('invalid_venue_envelope');
    const event = adaptVenueEvent(agent, source);
    return event ? accept({ ...event, ...rejected }) : refuse('invalid_venue_event');
  }
  const result = source === 'chat' ? adaptChat(message) : adaptTask(message, agent);
  return result.success ? accept({ ...result.value, ...rejected }) : result;
}

function isConsistent(agent: Fields): boolean {
  const { execution_binding: binding } = agent;
  // A missing binding is no contradiction. Kinds that can't do without one, such as versioned
  // progress, check for it themselves.
  if (isAbsent(binding)) return true;
  return (
    validateExecutionBinding(binding) &&
    binding.run_id === agent.run_id &&
    binding.conversation_id === agent.conversation_id &&
    binding.episode_id === agent.episode_id
  );
}

const CHAT_KINDS = ['accepted', 'idempotent', 'error'] as const;

function adaptChat(message: Fields): AdapterResult<ChatEvent> {
  const { type, action: kind } = message;
  if (type !== 'group_agent' || !isOneOf(kind, CHAT_KINDS)) return refuse('invalid_chat_agent_event');
  const clientMessageId = trimmed(message.messageId || message.message_id);
  const runId = trimmed(message.run_id);
  const conversationId = trimmed(message.conversation_id);
  // An error may come before a run or conversation exists, so it needs only the client's message
  // id, by which the sender can match it.
  if (!clientMessageId || (kind !== 'error' && !(runId && conversationId)))
    return refuse('incomplete_chat_agent_event');
  const errorCode = trimmed(message.error);
  return accept({
    source: 'chat',
    kind,
    clientMessageId,
    runId,
    conversationId,
    errorCode,
    ...placeOf(message),
  });
}

function placeOf(agent: Fields): EventPlace {
  const {
    space_id,
    execution_binding: binding,
    chat_access,
    host_agent_id: host,
    effective_mode: mode,
  } = agent;
  // Fields are set only if the frame has them, so a missing key means that the frame said nothing
  // about it.
  const place: EventPlace = {};
  if (!isAbsent(space_id)) {
    place.spaceId = trimmed(space_id);
    place.memoryScopeId = trimmed(agent.memory_scope_id);
    place.episodeId = trimmed(agent.episode_id);
    // An unknown host, or a mode that doesn't fit the host, leaves both out and doesn't refuse the
    // event. The mode is always derived from the host.
    if (isHost(host) && (isAbsent(mode) || mode === modeOfHost(host))) {
      place.hostAgentId = host;
      place.effectiveMode = modeOfHost(host);
    }
  }
  // The casts rely on adaptGroupAgentEvent having validated the binding; a new caller must do the
  // same first. The episode of the binding replaces the one read above.
  if (isRecord(binding)) {
    place.executionBinding = binding as unknown as ExecutionBinding;
    place.episodeId = binding.episode_id as string;
  }
  if (isRecord(chat_access)) place.chatAccessRaw = chat_access;
  return place;
}

const TASK_KINDS = ['progress', 'chunk', 'final', 'error', 'search_log', 'search_result'] as const;

function adaptTask(message: Fields, agent: unknown): AdapterResult<TaskEvent> {
  const isEnvelope = message.type === 'task' && message.action === 'task_update';
  if (!isEnvelope || !isRecord(agent) || !isOneOf(agent.event, TASK_KINDS))
    return refuse('invalid_task_agent_event');
  const { event: kind, seq } = agent;
  const runId = trimmed(agent.run_id);
  const conversationId = trimmed(agent.conversation_id);
  // Counting starts at 0, so a seq of 0 is complete while -1 or a missing one is refused.
  if (!runId || !conversationId || !isWhole(seq, 0)) return refuse('incomplete_task_agent_event');
  const payload = isRecord(agent.payload) ? agent.payload : {};
  const details = detailsOf(kind, payload, agent, runId);
  if (typeof details === 'string') return refuse(details);
  // The details are spread last, so they would win over a field of the same name from the place.
  return accept({ source: 'task', kind, runId, conversationId, seq, ...placeOf(agent), ...details });
}

/** Returns the content of the event, or the reason why it is refused. */
function detailsOf(
  kind: TaskEvent['kind'],
  payload: Fields,
  agent: Fields,
  runId: string,
): Partial<TaskEvent> | string {
  switch (kind) {
    case 'progress':
      return progressDetails(payload, agent);
    case 'chunk':
      // Pieces are joined later, so their outer blanks and line breaks must survive; '\n好 ' stays
      // as it is.
      return { text: sanitizeTextPiece(payload.text) };
    case 'final':
      return finalDetails(payload, agent, runId);
    case 'error':
      // The more specific error_code wins over error, and the fixed code makes sure that a failure
      // has one at all.
      return {
        errorCode: trimmed(payload.error_code) ?? trimmed(payload.error) ?? 'run_failed',
        terminalReason: isOneOf(payload.terminal_reason, REASONS) ? payload.terminal_reason : null,
      };
    default:
      return { searchLogs: searchLogsOf(payload, runId) };
  }
}

const REASONS: TerminalReason[] = ['failed', 'timed_out', 'cancelled'];

/**
 * The run id of the event is put on each log last and replaces whatever the log itself had.
 */
const searchLogsOf = (payload: Fields, runId: string) =>
  adaptSearchLogs(payload).map((log) => ({ ...log, run_id: runId }));

function progressDetails(payload: Fields, agent: Fields): Partial<TaskEvent> | string {
  // Another schema version, or none, isn't an error: the member sees a generic text and the fields
  // stay unread.
  if (payload.progress_schema_version !== 1) return { progress: null, text: genericProgressText() };
  const { execution_binding: inner, ...fields } = payload;
  const { execution_binding: binding } = agent;
  // The general comparison lets a missing binding pass, but progress of this version must have
  // one.
  if (!validateExecutionBinding(binding)) return 'run_binding_conflict';
  // The copy inside the payload is optional. If it is there, it must belong to the same run as the
  // outer one.
  if (!isAbsent(inner) && !bindsRunOf(inner, binding, binding.run_id)) return 'run_binding_conflict';
  const progress = adaptLiveProgress(agent, fields);
  return progress ? { progress, text: progress.text } : 'invalid_progress_event';
}

const CONTROLS = [
  'chat_session_required',
  'search_confirmation_required',
  'confirmed_search_intent_mismatch',
  'search_capability_unavailable',
  'search_receipt_required',
  'pending_search_unavailable',
];

function finalDetails(payload: Fields, agent: Fields, runId: string): Partial<TaskEvent> | string {
  const { recommendation_projection: projection, chat_access_control: control } = payload;
  const { execution_binding: binding } = agent;
  // An empty reply falls through to text and then to message. Cleaning comes after the choice, so
  // a refused reply gives an empty text and no other field takes its place.
  const text = sanitizeDisplayText(payload.reply || payload.text || payload.message);
  const code = isRecord(control) && trimmed(control.code);
  // The spans are checked against the cleaned text, as their positions refer to it. An unknown
  // control code is left out without refusing the event.
  const details: Partial<TaskEvent> = {
    text,
    suggestedReplies: normalizeSuggestedReplies(payload.suggested_replies),
    conversationTopic: normalizeConversationTopic(payload.conversation_topic),
    reactionSpans: normalizeReactionSpans(payload.reaction_spans, text),
    searchLogs: searchLogsOf(payload, runId),
    ...(isOneOf(code, CONTROLS) ? { controlCode: code } : {}),
  };
  if (isAbsent(projection)) return details;
  // If the event has no binding, this comparison is skipped and the parser gets just the expected
  // run id.
  if (validateExecutionBinding(binding)) {
    const own = isRecord(projection) ? projection.execution_binding : undefined;
    if (!bindsRunOf(own, binding, binding.run_id)) return 'run_binding_conflict';
  }
  // A projection that can't be parsed ends up as a failed result inside the event, so the text of
  // the reply still arrives.
  return {
    ...details,
    projectionResult: parseRecommendationProjection(projection, { expectedRunId: runId }),
  };
}
