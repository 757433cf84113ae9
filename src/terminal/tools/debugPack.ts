/*
 * Turns the agent's state into a plain object for export. buildSafeDebugPack walks through the
 * state and hands its parts to small mappers, which rename fields, shorten texts and limit lists.
 * Messages are the exception and keep their full number and length. Private details inside texts
 * are not removed at this stage, so the pack has to go through exportText before it leaves the
 * app.
 */
import type { AgentRun, GroupAgentMessage, GroupAgentState } from '../../agent/types';
import type {
  ProjectionCandidate,
  RecommendationProjection,
  SearchLog,
  SearchLogItem,
} from '../../store/records/groupAgent';

/**
 * Derived from the builder, so a field added there appears in the type without a second edit.
 */
export type SafeDebugPack = ReturnType<typeof buildSafeDebugPack>;

const NOTE =
  'All currently loaded client-visible messages. Server history may be limited. Sensitive authentication data and request headers are excluded.';

/**
 * Missing text becomes null rather than undefined, because JSON would drop an undefined field
 * altogether. An empty text stays empty, and cut('abcdef', 4) gives 'abcd'.
 */
const cut = (text: string | null | undefined, most: number) => text?.slice(0, most) ?? null;
const id = (value: string | null | undefined) => cut(value, 128);

/** The export of a conversation. It names every field, so that a new field of the state isn't exported by accident. */
export function buildSafeDebugPack(state: GroupAgentState, adminMode = false) {
  // A missing projection stays null in the result. Runs are limited to the last 20 in the order of
  // their keys, while all loaded searches are included, each with its own limit on items.
  const { connection, projection } = state;
  return {
    exported_at: new Date().toISOString(),
    source: 'kinmora-ios-group-agent-client',
    app_version: null,
    admin_mode: adminMode,
    conversation_id: id(state.conversationId),
    episode_id: id(state.episodeId),
    current_run_id: id(state.activeRun?.runId),
    status: {
      bootstrap: state.bootstrapStatus,
      history: state.historyStatus,
      socket: connection.socket,
      chat_channel: connection.chatChannel,
      task_channel: connection.taskChannel,
      transport_ready: connection.transportReady,
      needs_reconcile: state.needsReconcile,
      reconcile_reason: cut(state.reconcileReason, 128),
      projection_error: cut(state.projectionError, 128),
      banner: cut(state.banner, 128),
    },
    projection: projection && projectionOf(projection),
    runs: Object.values(state.runs).slice(-20).map(runOf),
    search_history: state.searchLogs.map(searchOf),
    messages: state.messages.map(messageOf),
    note: NOTE,
  };
}

/**
 * A schema version other than 1 is exported as null. candidate_count is copied and not recounted,
 * so with 25 candidates it can say 25 above a list of 20.
 */
const projectionOf = (projection: RecommendationProjection) => ({
  schema_version: projection.schema_version === 1 ? 1 : null,
  run_id: id(projection.run_id),
  recommendation_status: projection.recommendation_status,
  source_scope: projection.source_scope,
  invite_status: projection.invite_status,
  candidate_count: projection.candidate_count,
  candidates: projection.candidates.slice(0, 20).map(candidateOf),
});

/**
 * connection is taken out so that it can be rebuilt from three of its fields; copying the object
 * would carry along whatever else it holds.
 */
const candidateOf = ({ connection, ...candidate }: ProjectionCandidate) => ({
  candidate_id: id(candidate.candidate_id),
  source_scope: candidate.source_scope,
  display_name: cut(candidate.display_name, 200),
  role: cut(candidate.role, 500),
  doing: cut(candidate.doing, 1000),
  need: cut(candidate.need, 1000),
  worth_meeting: cut(candidate.worth_meeting, 2000),
  connection: connection
    ? { type: connection.type, status: connection.status, receipt_id: id(connection.receipt_id) }
    : null,
});

/**
 * The streamed and the final text are both kept, each up to 8000 characters, so the two can be
 * compared when a run broke off.
 */
const runOf = (run: AgentRun) => ({
  run_id: id(run.runId),
  status: cut(run.status, 32),
  last_seq: run.lastSeq,
  terminal: run.terminal,
  had_gap: run.hadGap,
  progress_text: cut(run.progressText, 1000),
  stream_text: cut(run.streamText, 8000),
  final_text: cut(run.finalText, 8000),
  error_code: cut(run.errorCode, 128),
});

/**
 * truncated comes from the log and says nothing about the cut to 20 items made here.
 */
const searchOf = (log: SearchLog) => ({
  search_id: id(log.search_id),
  timestamp: cut(log.timestamp, 64),
  query: cut(log.query, 1000),
  resource: cut(log.resource, 32),
  page: log.page,
  rank_query: cut(log.rank_query, 1000),
  result_count: log.result_count,
  truncated: log.truncated,
  items: log.items.slice(0, 20).map(itemOf),
});

/**
 * url is split off by name because the spread copies what remains.
 */
const itemOf = ({ url: _url, ...item }: SearchLogItem) => ({
  ...item,
  review_reasons: item.review_reasons.slice(0, 9),
});

/**
 * text is deliberately not passed through cut, since conversations are exported whole. A message
 * without a resultKind gets null.
 */
const messageOf = (message: GroupAgentMessage) => ({
  id: id(message.id),
  role: message.role,
  kind: message.resultKind ?? null,
  text: message.text,
  status: message.status,
  run_id: id(message.runId),
  client_message_id: id(message.clientMessageId),
});
