/** Who talks with the member: the host of the venue, or the group agent that came before the venue. */
export const EXECUTION_MODES = ['cafe_host', 'group_agent'] as const;
export type ExecutionMode = (typeof EXECUTION_MODES)[number];

/**
 * Identifies a conversation (with `run_id` null) or one run: its member, mode and episode. Has exactly these
 * keys.
 */
export interface ExecutionBinding {
  schema_version: 1;
  user_id: string;
  execution_mode: ExecutionMode;
  /** "ga_mode_cafe_" or "ga_mode_group_", followed by the user id. */
  conversation_id: string;
  episode_id: string;
  run_id: string | null;
}

/** What this member can do with the service's AI in this app. */
export interface ClientCapabilities {
  surface: 'ios_app' | 'android_app';
  enabled: boolean;
  reason?: 'not_available' | 'maintenance' | 'upgrade_required';
  conversation_scope?: 'global';
  projection_schema_version?: 1;
  grounding_protocol_version?: 'ga-grounding-v1';
  streaming?: true;
  actions?: { view_profile?: boolean; invite_copy?: boolean; admin_referral?: boolean };
  venue_entry?: {
    enabled: boolean;
    contract_version: 'venue-entry-v1';
    default_space_id: 'community_cafe';
    request_schema_version: 2;
    queue_schema_version: 2;
    /** Between 10 and 120. */
    greeting_ttl_seconds: number;
  };
  execution_modes?: {
    supported: boolean;
    contract_version: 1;
    request_schema_version: 3;
    queue_schema_version: 3;
    binding_schema_version: 1;
    default_mode: 'cafe_host';
    allowed_modes: ExecutionMode[];
  };
  ai_assistant?: unknown;
}

export type ProgressPhase =
  'started' | 'intent_resolving' | 'intent_resolved' | 'tool_started' | 'tool_completed' | 'composing';

export type SearchIntent =
  | 'people_search'
  | 'opportunity_search'
  | 'project_partnership_search'
  | 'community_search'
  | 'startup_digest';

export type AgentIntent =
  SearchIntent | 'platform_help' | 'profile_update' | 'conversation' | 'clarification';

interface ProgressFields {
  phase: ProgressPhase;
  intent: AgentIntent | null;
  display_code: string;
  /** "sha256:" and 64 hexadecimal digits. */
  routing_snapshot_hash: string | null;
  plan_id: string | null;
  plan_step_id: string | null;
  request_index: number | null;
  elapsed_ms: number;
  step_result_count: number | null;
  aggregate_result_count: number | null;
}

/** The progress in a live event. */
export interface ProgressPayload extends ProgressFields {
  progress_schema_version: 1;
}

/** The latest progress of a run, as part of a conversation. */
export interface StoredProgress extends ProgressFields {
  schema_version: 1;
  deep_attempt_id: string;
  deep_attempt_number: number;
  seq: number;
  occurred_at: string;
}

export type HostId = 'community_barista' | 'community_bartender';
export type HostMode = 'day' | 'night';

/** A passage of a reply that the member can rate. The offsets count UTF-16 units. */
export interface ReactionSpan {
  /** From span_1 to span_5. */
  id: string;
  start: number;
  end: number;
  quote: string;
}

/** Ratings from -2 to 2, by the id of the passage. */
export type ReactionVotes = Record<string, number>;

export interface SuggestedReply {
  label: string;
  reply: string;
}

export interface ConversationMessage {
  message_id: string;
  role: 'user' | 'assistant';
  text: string;
  created_at?: string | null;
  run_id?: string | null;
  client_message_id?: string | null;
  conversation_id?: string;
  episode_id?: string;
  space_id?: string | null;
  memory_scope_id?: string;
  visit_id?: string | null;
  host_agent_id?: HostId | null;
  result_kind?: 'greeting' | 'conversation';
  suggested_replies?: (string | SuggestedReply)[];
  reaction_spans?: ReactionSpan[];
  reaction_votes?: ReactionVotes;
  execution_binding?: ExecutionBinding;
}

/** The greeting of one visit. It is part of the conversation if that was requested with the visit's id. */
export type VenueVisitRecord =
  | { visit_id: string; state: 'not_found'; run_id: null; greeting: null }
  | {
      visit_id: string;
      state: 'pending' | 'final' | 'skipped' | 'failed';
      run_id: string;
      episode_id: string;
      host_agent_id: HostId;
      effective_mode: HostMode;
      expires_at: string;
      last_seq: number;
      result_kind: 'greeting';
      reason_code?: string | null;
      assistant_message_id?: string | null;
      /** Only set in the state "final". */
      greeting: ConversationMessage | null;
      execution_binding?: ExecutionBinding;
    };

export interface ActiveRunRecord {
  execution_binding: ExecutionBinding;
  status: 'pending' | 'calling' | 'admission_retry_wait' | 'queued' | 'running';
  last_seq?: number;
  latest_progress?: StoredProgress | null;
  input_kind?: 'user_message' | 'venue_event';
  client_message_id?: string | null;
}

/** A search made by a run. */
export interface SearchLog {
  /** Consists of the run's id, the plan's step and the index of the request, separated by ":". */
  search_id: string;
  run_id: string | null;
  timestamp: string | null;
  query: string;
  rank_query: string | null;
  match_status: string;
  match_reason: string;
  candidate_count: number;
  candidate_names: string[];
  /** One of users, ideas, projects, groups, group-members, blog, weekly and faqs. */
  resource: string | null;
  page: number | null;
  result_count: number | null;
  items: SearchLogItem[];
  truncated: boolean;
}

export interface SearchLogItem {
  id: string;
  url: string;
  name: string;
  city: string;
  industry: string;
  role: string;
  summary: string;
  review_status: string;
  review_reasons: string[];
}

/** A member's conversation with the agent in one mode. */
export interface AgentConversation {
  conversation_id: string;
  episode_id: string;
  execution_binding?: ExecutionBinding;
  space_id?: 'community_cafe' | null;
  memory_scope_id?: string;
  conversation_topic?: string | null;
  active_host_agent_id?: HostId | null;
  venue_visit?: VenueVisitRecord | null;
  messages: ConversationMessage[];
  last_invite?: {
    run_id: string;
    execution_binding?: ExecutionBinding;
    recommendation_projection?: Projected | null;
  } | null;
  recommendation_projection?: Projected | null;
  /** At most 4 entries. */
  active_runs?: ActiveRunRecord[];
  /** At most 500 entries, each for a run that has a message here. */
  progress_history?: (StoredProgress & { run_id: string })[];
  prior_candidate_ids?: (string | number)[];
  chat_access?: ChatAccessRecord;
  search_logs?: Partial<SearchLog>[];
}

type Projected = RecommendationProjection & { execution_binding?: ExecutionBinding };

export type ReferralStatus = 'not_requested' | 'requested' | 'dispatched' | 'accepted' | 'introduced';

/** The people whom a run recommends. Schema 2 is for public members, whom everybody can look up. */
export interface RecommendationProjection {
  schema_version: 1 | 2;
  run_id: string;
  recommendation_status: 'not_started' | 'matching' | 'matched' | 'no_match' | 'failed';
  source_scope: 'same_group' | 'cross_group' | 'mixed' | 'none';
  invite_status: 'not_available' | 'ready' | 'copied';
  candidate_count: number;
  candidates: ProjectionCandidate[];
  /** "artifact:", followed by an id. */
  receipt_id?: string | null;
  server_timestamp?: number | string | null;
}

export interface ProjectionCandidate {
  kind?: 'public';
  candidate_id: string;
  source_scope: 'same_group' | 'cross_group' | 'public';
  is_masked?: boolean;
  can_view_profile?: boolean;
  /** Missing for public candidates. */
  connection?: {
    type: 'same_group_manual' | 'admin_referral';
    status: 'not_sent' | 'copied' | ReferralStatus;
    receipt_id: string | null;
  };
  admin_referral?: { status: ReferralStatus; receipt_id: string | null };
  display_name?: string;
  role?: string;
  short_intro?: string;
  full_intro?: string;
  doing?: string;
  need?: string;
  offer?: string;
  worth_meeting?: string;
  invite_text?: string;
  forward_copy?: string;
  quick_connect_copy?: string;
  match_evidence?: string[];
  match_highlights?: string[];
  avatar?: string;
  shared_group?: SharedGroup;
  shared_groups?: SharedGroup[];
}

export interface SharedGroup {
  group_name: string;
  group_id?: string;
}

export type Plan = 'monthly' | 'quarterly' | 'yearly' | 'legacy_monthly';
export type DrinkSource = 'complimentary' | 'vip';
export type AccessReason =
  | 'complimentary_available'
  | 'vip_available'
  | 'membership_required'
  | 'daily_drink_limit_reached'
  | 'active_session'
  | 'internal_bypass';

/** Whether the member has an open cup, and how many are left today. Every level has exactly these keys. */
export interface ChatAccessRecord {
  version: 2;
  revision: number;
  mode: 'ordinary' | 'active';
  server_time: string;
  timezone: 'Asia/Shanghai';
  membership: { active: boolean; plan: Plan | null; expires_at: string | null };
  daily: {
    date: string;
    complimentary_limit: number;
    complimentary_used: number;
    complimentary_remaining: number;
    vip_limit: number;
    vip_used: number;
    vip_remaining: number;
  };
  session: {
    active: boolean;
    id: number | null;
    drink_key: string | null;
    source: DrinkSource | 'internal_bypass' | null;
    membership_plan: Plan | null;
    started_at: string | null;
    cup_empty_at: string | null;
    expires_at: string | null;
    phase: 'none' | 'drinking' | 'lingering';
  };
  capabilities: {
    ordinary_chat: boolean;
    people_search: boolean;
    project_search: boolean;
    opportunity_search: boolean;
  };
  actions: {
    next_drink_source: DrinkSource | null;
    can_start_chat_session: boolean;
    can_upgrade: boolean;
    next_reset_at: string;
    reason: AccessReason | null;
  };
  pending_search: {
    version: 1;
    /** "psr_", followed by 8 to 120 letters, digits, "_" or "-". */
    ref: string;
    intent: SearchIntent;
    expires_at: string;
    single_use: true;
  } | null;
}

export interface PendingSearchOutcomeRecord {
  status: 'claimed' | 'unavailable' | 'none';
  /** "scf_", followed by 8 to 120 letters, digits, "_" or "-". */
  search_confirmation_id: string | null;
  confirmed_search_intent: SearchIntent | null;
  code: 'pending_search_unavailable' | null;
}

export interface DrinkSessionRequest {
  drink_key: 'coffee' | 'cocktail' | 'juice';
  idempotency_key: string;
  replace_active: boolean;
  pending_search_ref: string | null;
}

export interface SearchConfirmationRequest {
  pending_search_ref: string;
  idempotency_key: string;
}

/** The answer to ordering a drink and to confirming a search. */
export interface DrinkSessionAnswer {
  chat_access: ChatAccessRecord;
  pending_search_outcome: PendingSearchOutcomeRecord;
}

export interface RunStatusRecord {
  run_id: string;
  execution_binding: ExecutionBinding;
  /** When the run has ended: completed, failed_start, errored or timed_out. */
  status: string;
  terminal: boolean;
  last_seq: number;
  error_code?: string | null;
  message?: { text: string; execution_binding: ExecutionBinding } | null;
}

export interface VenueContext {
  timezone: string;
  mode_override: 'auto' | HostMode;
}

/** A message from the member to the agent, as the chat socket sends it. */
export interface AgentUserMessage {
  action: 'receive';
  type: 'group_agent';
  messageId: string;
  body: {
    text: string;
    conversation_id?: string | null;
    episode_id?: string | null;
    metadata?: { client_version?: string; admin_mode?: true };
    space_id?: string;
    venue_context?: VenueContext;
  };
  execution_schema_version?: 1;
  requested_execution_mode?: ExecutionMode;
}

/** Sent when the member enters the venue, so that the host greets. */
export interface VenueEnteredEvent {
  action: 'receive';
  type: 'group_agent_event';
  body: {
    event_name: 'venue_entered';
    space_id: string;
    visit_id: string;
    conversation_id?: string | null;
    episode_id?: string | null;
    venue_context: VenueContext;
  };
  execution_schema_version?: 1;
  requested_execution_mode?: 'cafe_host';
}

interface AgentFrameFields {
  run_id?: string | null;
  conversation_id?: string | null;
  episode_id?: string;
  space_id?: string;
  memory_scope_id?: string;
  host_agent_id?: HostId;
  effective_mode?: HostMode;
  execution_binding?: ExecutionBinding;
  chat_access?: ChatAccessRecord;
  /** For "venue_event", `event_name` and `visit_id` are also set. */
  input_kind?: 'user_message' | 'venue_event';
  event_name?: 'venue_entered';
  visit_id?: string | null;
}

/** The answer to a message or venue event, sent on the socket's chat channel. */
export interface AgentChatFrame extends AgentFrameFields {
  type: 'group_agent';
  action: 'accepted' | 'idempotent' | 'error';
  messageId?: string;
  error?: string;
  /** Only set for greetings. */
  expires_at?: string;
}

/** An event of a run, sent on the socket's task channel. */
export interface AgentTaskFrame {
  type: 'task';
  action: 'task_update';
  body: { group_agent: AgentTaskEvent };
}

export interface AgentTaskEvent extends AgentFrameFields {
  event: 'progress' | 'chunk' | 'final' | 'error' | 'search_log' | 'search_result' | 'skipped';
  run_id: string;
  conversation_id: string;
  seq: number;
  payload: object;
  deep_attempt_id?: string;
  deep_attempt_number?: number;
  routing_snapshot_hash?: string | null;
  occurred_at?: string;
}
