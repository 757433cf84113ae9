/*
 * Builds sample records and frames that agree with each other, as a fresh object at each call.
 * Where a builder takes `fields`, they are spread last and win over the defaults, but only one
 * level deep: a nested object replaces the whole default one. To alter a single nested value, pass
 * the finished record through `changed`. The ids tie the samples together: chat and task frames,
 * messages and the projection belong to RUN, venue frames to OTHER_RUN, and their bindings share
 * one conversation and episode.
 */
import type {
  AgentConversation,
  ChatAccessRecord,
  ConversationMessage,
  ExecutionBinding,
  ProgressPayload,
  ProjectionCandidate,
  RecommendationProjection,
  StoredProgress,
} from '../src/store/records/groupAgent';

/** One valid record of each kind that the agent's service sends. Tests change single fields of them. */

export const RUN = '0a1b2c3d-0000-4000-8000-000000000001';
export const OTHER_RUN = '0a1b2c3d-0000-4000-8000-000000000002';
export const VISIT = '0a1b2c3d-0000-4000-8000-0000000000ff';
export const CONVERSATION = 'ga_mode_cafe_1001';
export const EPISODE = 'episode_1';

/**
 * Without an argument the binding belongs to no run, as `conversation` needs it. Builders with a
 * `run_id` of their own pass the same id here, so that both places agree.
 */
export const binding = (run_id: string | null = null): ExecutionBinding => ({
  schema_version: 1,
  user_id: '1001',
  execution_mode: 'cafe_host',
  conversation_id: CONVERSATION,
  episode_id: EPISODE,
  run_id,
});

/**
 * Returns the record with another value at a path such as "session.phase" or "messages.0.text". `undefined`
 * removes the key.
 */
export function changed<Value>(record: Value, path: string, value?: unknown): Value {
  // "messages.0.text" gives the key "messages" and leaves "0.text" for the next call. `split`
  // returns at least one part, so the default only satisfies the type checker.
  const [key = '', ...rest] = path.split('.');
  // biome-ignore lint/suspicious/noExplicitAny: the place may be anywhere
  const copy: any = Array.isArray(record) ? [...record] : { ...record };
  // Only the objects along the path are copied; the rest is shared with the original, which stays
  // unchanged. An absent or null level becomes a new object, because spreading it gives `{}`.
  // Removing an array element leaves a hole, so the length and the other indexes stay.
  if (rest.length) copy[key] = changed(copy[key], rest.join('.'), value);
  else if (value === undefined) delete copy[key];
  else copy[key] = value;
  return copy;
}

export const progressPayload = (fields: Partial<ProgressPayload> = {}): ProgressPayload => ({
  progress_schema_version: 1,
  phase: 'tool_started',
  intent: 'people_search',
  display_code: 'searching_public_people',
  routing_snapshot_hash: `sha256:${'a'.repeat(64)}`,
  plan_id: 'plan',
  plan_step_id: 'step',
  request_index: 1,
  elapsed_ms: 1200,
  step_result_count: null,
  aggregate_result_count: null,
  ...fields,
});

export function storedProgress(fields: Partial<StoredProgress> = {}): StoredProgress {
  // The stored form has its own `schema_version`, so the payload's version is taken out before the
  // remaining fields are laid flat into the record.
  const { progress_schema_version: _, ...payload } = progressPayload();
  // `fields` comes after the payload and can therefore change `phase` as well as `seq`.
  return {
    schema_version: 1,
    deep_attempt_id: 'attempt',
    deep_attempt_number: 1,
    seq: 2,
    occurred_at: '2026-03-01T09:00:00.000Z',
    ...payload,
    ...fields,
  };
}

/**
 * `fields` goes into the message, not beside `source_channel`. The binding doesn't follow it:
 * another `run_id` alone gives a frame whose binding still names RUN.
 */
export const chatFrame = (fields: object = {}) => ({
  source_channel: 'chat',
  message: {
    type: 'group_agent',
    action: 'accepted',
    messageId: 'm1',
    run_id: RUN,
    conversation_id: CONVERSATION,
    episode_id: EPISODE,
    execution_binding: binding(RUN),
    ...fields,
  },
});

/**
 * `fields` lands in `group_agent`, after the named arguments, so it can also replace `event`,
 * `seq` or `payload`.
 */
export const taskFrame = (event: string, seq: number, payload: object = {}, fields: object = {}) => ({
  source_channel: 'task',
  message: {
    type: 'task',
    action: 'task_update',
    body: {
      group_agent: {
        event,
        seq,
        payload,
        run_id: RUN,
        conversation_id: CONVERSATION,
        episode_id: EPISODE,
        execution_binding: binding(RUN),
        ...fields,
      },
    },
  },
});

export const venueFrame = (source: 'chat' | 'task', fields: object) => {
  const agent = {
    input_kind: 'venue_event',
    event_name: 'venue_entered',
    visit_id: VISIT,
    run_id: OTHER_RUN,
    conversation_id: CONVERSATION,
    episode_id: EPISODE,
    space_id: 'community_cafe',
    memory_scope_id: 'community_cafe_mode_cafe',
    host_agent_id: 'community_barista',
    execution_binding: binding(OTHER_RUN),
    ...fields,
  };
  // Both channels carry the same event in different wrapping: chat lays its fields flat beside
  // `type`, task nests them under `body.group_agent`.
  const message =
    source === 'chat'
      ? { type: 'group_agent', ...agent }
      : { type: 'task', action: 'task_update', body: { group_agent: agent } };
  return { source_channel: source, message };
};

/**
 * The binding is made from the given run: `message({ run_id: OTHER_RUN })` has OTHER_RUN in both
 * places, unless `fields` brings its own binding.
 */
export const message = (fields: Partial<ConversationMessage> = {}): ConversationMessage => ({
  message_id: 'server_1',
  role: 'assistant',
  text: '欢迎回来',
  created_at: '2026-03-01T09:00:00.000Z',
  run_id: RUN,
  execution_binding: binding(fields.run_id ?? RUN),
  ...fields,
});

export const conversation = (fields: Partial<AgentConversation> = {}): AgentConversation => ({
  conversation_id: CONVERSATION,
  episode_id: EPISODE,
  execution_binding: binding(),
  space_id: 'community_cafe',
  memory_scope_id: 'community_cafe_mode_cafe',
  messages: [],
  active_runs: [],
  ...fields,
});

export const candidate = (fields: Partial<ProjectionCandidate> = {}): ProjectionCandidate => ({
  candidate_id: '7',
  source_scope: 'same_group',
  connection: { type: 'same_group_manual', status: 'not_sent', receipt_id: null },
  display_name: '周明远',
  invite_text: '你好，想认识你',
  ...fields,
});

/**
 * The count is taken from the array, so two candidates give 2; a test that wants a mismatch sets
 * `candidate_count` in `fields`. The status doesn't follow: an empty array still says "matched".
 * The result's type is inferred, and `as const` keeps its literals from widening to `string` and
 * `number`.
 */
export const projection = (
  candidates: ProjectionCandidate[] = [candidate()],
  fields: Partial<RecommendationProjection> & { execution_binding?: ExecutionBinding } = {},
) => ({
  schema_version: 1 as const,
  run_id: RUN,
  recommendation_status: 'matched' as const,
  source_scope: 'same_group' as const,
  invite_status: 'ready' as const,
  candidate_count: candidates.length,
  candidates,
  receipt_id: 'artifact:a1',
  execution_binding: binding(RUN),
  ...fields,
});

/** A member without an open cup, who still has today's free one. */
export const chatAccess = (fields: Partial<ChatAccessRecord> = {}): ChatAccessRecord => ({
  version: 2,
  revision: 8,
  mode: 'ordinary',
  server_time: '2026-03-01T09:10:00Z',
  timezone: 'Asia/Shanghai',
  membership: { active: false, plan: null, expires_at: null },
  daily: {
    date: '2026-03-01',
    complimentary_limit: 1,
    complimentary_used: 0,
    complimentary_remaining: 1,
    vip_limit: 0,
    vip_used: 0,
    vip_remaining: 0,
  },
  session: {
    active: false,
    id: null,
    drink_key: null,
    source: null,
    membership_plan: null,
    started_at: null,
    cup_empty_at: null,
    expires_at: null,
    phase: 'none',
  },
  capabilities: {
    ordinary_chat: true,
    people_search: false,
    project_search: false,
    opportunity_search: false,
  },
  actions: {
    next_drink_source: 'complimentary',
    can_start_chat_session: true,
    can_upgrade: false,
    next_reset_at: '2026-03-01T16:00:00Z',
    reason: 'complimentary_available',
  },
  pending_search: null,
  ...fields,
});

/** A member with a yearly membership, ten minutes into a cup, with six more today. */
export const cupAccess = (): ChatAccessRecord =>
  chatAccess({
    revision: 9,
    mode: 'active',
    membership: { active: true, plan: 'yearly', expires_at: '2026-12-01T00:00:00+08:00' },
    daily: {
      date: '2026-03-01',
      complimentary_limit: 1,
      complimentary_used: 1,
      complimentary_remaining: 0,
      vip_limit: 10,
      vip_used: 4,
      vip_remaining: 6,
    },
    session: {
      active: true,
      id: 3,
      drink_key: 'coffee',
      source: 'vip',
      membership_plan: 'yearly',
      started_at: '2026-03-01T09:00:00Z',
      cup_empty_at: '2026-03-01T09:30:00Z',
      expires_at: '2026-03-01T09:35:00Z',
      phase: 'drinking',
    },
    capabilities: {
      ordinary_chat: true,
      people_search: true,
      project_search: true,
      opportunity_search: true,
    },
    actions: {
      next_drink_source: 'vip',
      can_start_chat_session: true,
      can_upgrade: false,
      next_reset_at: '2026-03-01T16:00:00Z',
      reason: 'active_session',
    },
    pending_search: {
      version: 1,
      ref: 'psr_12345678',
      intent: 'people_search',
      expires_at: '2026-03-01T09:40:00Z',
      single_use: true,
    },
  });
