// The agent's records as the app uses them. The form in which the service sends them is in store/records/groupAgent.ts.
import type {
  AccessReason,
  AgentIntent,
  DrinkSource,
  ExecutionBinding,
  ExecutionMode,
  HostId,
  HostMode,
  Plan,
  ProgressPhase,
  ReactionSpan,
  ReactionVotes,
  RecommendationProjection,
  SearchIntent,
  SearchLog,
  SuggestedReply,
} from '../store/records/groupAgent';

/** The result of every check. The reason names the broken rule and holds no data of the record. */
export type AdapterResult<Value> = { success: true; value: Value } | { success: false; safeReason: string };

/** The result of every request of the agent. None of them throws. */
export interface GroupAgentApiResult<Data = unknown> {
  ok: boolean;
  /** 0 when no answer came. */
  status: number;
  data: Data | null;
  errorCode: string | null;
  retryable: boolean;
}

export interface VenueCapability {
  /** The service uses the version of visits that this app understands. */
  supported: boolean;
  enabled: boolean;
}

export interface ExecutionModeCapability {
  supported: boolean;
  allowedModes: ExecutionMode[];
  defaultMode: 'cafe_host';
  contractVersion?: 1;
  requestSchemaVersion?: 3;
  queueSchemaVersion?: 3;
  bindingSchemaVersion?: 1;
}

export interface GroupAgentCapability {
  enabled: boolean;
  surface?: 'ios_app' | 'android_app';
  /** Why the agent is off: not_available, maintenance, upgrade_required or the code of a failed request. */
  reason?: string;
  conversationScope?: 'global';
  projectionSchemaVersion?: 1;
  groundingProtocolVersion?: 'ga-grounding-v1';
  streaming?: true;
  venueEntry?: VenueCapability;
  executionModes?: ExecutionModeCapability;
  actions?: { viewProfile: boolean; inviteCopy: boolean; adminReferral: boolean };
}

/** How far a run is, with a line for the member. */
export interface AgentProgress {
  schemaVersion: 1;
  deepAttemptId: string;
  deepAttemptNumber: number;
  seq: number;
  phase: ProgressPhase;
  intent: AgentIntent | null;
  /** Null for a code that this app doesn't know. */
  displayCode: string | null;
  text: string;
  routingSnapshotHash: string | null;
  planId: string | null;
  planStepId: string | null;
  requestIndex: number | null;
  elapsedMs: number;
  stepResultCount: number | null;
  aggregateResultCount: number | null;
  occurredAt: string | null;
}

export type ActivityEvent = AgentProgress & { runId: string };

export interface WebSocketState {
  socket: 'connecting' | 'connected' | 'disconnected' | 'error';
  chatChannel: 'pending' | 'connected' | 'rejected' | 'disconnected';
  taskChannel: 'pending' | 'connected' | 'rejected' | 'disconnected';
  /** The socket and both channels are connected. */
  transportReady: boolean;
  reason?: string;
}

// ---- Events of the socket ----

/** The conversation that an event belongs to, and the host who speaks. */
export interface EventPlace {
  spaceId?: string | null;
  memoryScopeId?: string | null;
  episodeId?: string | null;
  hostAgentId?: HostId;
  effectiveMode?: HostMode;
  executionBinding?: ExecutionBinding;
  /** Still to be validated. */
  chatAccessRaw?: unknown;
  /** The service refused the message before it had a run. */
  admissionRejected?: true;
}

/** The answer to a sent message. */
export interface ChatEvent extends EventPlace {
  inputKind?: undefined;
  source: 'chat';
  kind: 'accepted' | 'idempotent' | 'error';
  clientMessageId: string;
  runId: string | null;
  conversationId: string | null;
  errorCode: string | null;
}

export type TerminalReason = 'failed' | 'timed_out' | 'cancelled';

export interface TaskEvent extends EventPlace {
  inputKind?: undefined;
  source: 'task';
  kind: 'progress' | 'chunk' | 'final' | 'error' | 'search_log' | 'search_result';
  runId: string;
  conversationId: string;
  seq: number;
  text?: string;
  progress?: AgentProgress | null;
  suggestedReplies?: SuggestedReply[];
  conversationTopic?: string | null;
  reactionSpans?: ReactionSpan[];
  /** Why a search was not made: it needs a cup, a confirmation … */
  controlCode?: string;
  projectionResult?: AdapterResult<RecommendationProjection | null>;
  searchLogs?: SearchLog[];
  errorCode?: string;
  terminalReason?: TerminalReason | null;
}

/** An event of a greeting. */
export interface VenueEvent {
  inputKind: 'venue_event';
  source: 'chat' | 'task';
  kind: 'accepted' | 'idempotent' | 'progress' | 'final' | 'skipped' | 'error';
  /** Null only for an error of the chat channel. */
  visitId: string | null;
  runId?: string;
  conversationId?: string;
  episodeId?: string;
  spaceId?: string;
  memoryScopeId?: string;
  hostAgentId?: HostId;
  executionBinding?: ExecutionBinding;
  effectiveMode?: HostMode;
  expiresAt?: string;
  seq?: number;
  text?: string;
  suggestedReplies?: SuggestedReply[];
  reasonCode?: string;
  errorCode?: string;
  admissionRejected?: true;
}

export type GroupAgentEvent = ChatEvent | TaskEvent;

// ---- The conversation ----

export interface GroupAgentMessage {
  id: string | null;
  role: 'user' | 'assistant';
  text: string;
  createdAt: string | null;
  runId: string | null;
  clientMessageId: string | null;
  /** "sending": just handed to the socket. "unconfirmed": sent, but not in the service's list. */
  status: 'confirmed' | 'sending' | 'unconfirmed';
  source: 'server' | 'local';
  episodeId?: string | null;
  visitId?: string | null;
  spaceId?: string | null;
  hostAgentId?: string | null;
  resultKind?: 'greeting' | 'conversation';
  suggestedReplies?: SuggestedReply[];
  reactionSpans?: ReactionSpan[];
  reactionVotes?: ReactionVotes;
}

export interface ActiveRun {
  runId: string;
  status: string;
  lastSeq: number;
  inputKind: 'venue_event' | 'user_message';
  clientMessageId: string | null;
  executionBinding: ExecutionBinding;
  latestProgress: AgentProgress | null;
}

export interface ConversationHistory {
  conversationId: string;
  episodeId: string;
  conversationTopic: string | null;
  executionBinding: ExecutionBinding | null;
  spaceId: string;
  memoryScopeId: string;
  activeHostAgentId: string | null;
  venueVisit: VenueVisit | null;
  messages: GroupAgentMessage[];
  activeRuns: ActiveRun[];
  activityEvents: ActivityEvent[];
  projectionResult: AdapterResult<RecommendationProjection | null>;
  priorCandidateIds: string[];
}

export interface AgentRun {
  runId: string;
  /** The member's message that started it. */
  clientMessageId: string | null;
  hostAgentId?: string | null;
  effectiveMode?: HostMode;
  /** A run restored from the history may carry a status of the service. */
  status: 'accepted' | 'progressing' | 'streaming' | 'final' | 'error' | (string & {});
  terminal: boolean;
  /** -1 before the first event. */
  lastSeq: number;
  lastFingerprint: string | null;
  /** An event got lost: the sequence numbers have a gap. */
  hadGap: boolean;
  progress: AgentProgress | null;
  progressText: string;
  deepAttemptId?: string | null;
  deepAttemptNumber?: number | null;
  /** The reply as far as it has arrived. */
  streamText: string;
  finalText?: string;
  suggestedReplies?: SuggestedReply[];
  reactionSpans?: ReactionSpan[];
  reactionVotes?: ReactionVotes;
  errorCode?: string;
  terminalReason?: TerminalReason;
  executionBinding?: ExecutionBinding;
}

// ---- The visit and its greeting ----

export interface VenueIntent {
  spaceId: 'community_cafe';
  timezone: string;
  modeOverride: 'auto' | HostMode;
}

/** The greeting of a visit, as a conversation lists it. */
export interface VenueVisit {
  visitId: string;
  status: 'not_found' | 'pending' | 'final' | 'skipped' | 'failed';
  runId?: string;
  episodeId?: string;
  conversationId?: string;
  spaceId?: string;
  memoryScopeId?: string;
  hostAgentId?: HostId;
  effectiveMode?: HostMode;
  expiresAt?: string;
  lastSeq?: number;
  reasonCode?: string | null;
  text?: string;
  messageId?: string;
  suggestedReplies?: SuggestedReply[];
}

export interface VenueGreeting {
  visitId: string | null;
  status:
    | 'idle'
    | 'queued'
    | 'sending'
    | 'pending'
    | 'final'
    | 'skipped'
    | 'failed'
    | 'unavailable'
    | 'unknown'
    | 'not_found';
  runId: string | null;
  /** No further event will come: the greeting is final, skipped, failed or unavailable. */
  terminal: boolean;
  visible: boolean;
  /** The member has spoken first. */
  superseded?: boolean;
  lastSeq: number;
  text: string;
  suggestedReplies: SuggestedReply[];
  episodeId?: string | null;
  conversationId?: string | null;
  hostAgentId?: HostId;
  effectiveMode?: HostMode;
  expiresAt?: string;
  reasonCode?: string | null;
  errorCode?: string;
  spaceId?: string;
  timezone?: string;
  modeOverride?: 'auto' | HostMode;
}

// ---- Cups ----

export interface PendingSearch {
  version: 1;
  ref: string;
  intent: SearchIntent;
  expiresAt: string;
  singleUse: true;
}

/** The result for a waiting search after a cup was started or the search confirmed. */
export interface PendingSearchOutcome {
  status: 'claimed' | 'unavailable' | 'none';
  searchConfirmationId: string | null;
  confirmedSearchIntent: SearchIntent | null;
  code: 'pending_search_unavailable' | null;
}

export interface ChatAccess {
  version: 2;
  /** A record replaces those with a lower revision. */
  revision: number;
  mode: 'ordinary' | 'active';
  serverTime: string;
  timezone: 'Asia/Shanghai';
  membership: { active: boolean; plan: Plan | null; expiresAt: string | null };
  session: {
    active: boolean;
    id: number | null;
    drinkKey: string | null;
    source: DrinkSource | 'internal_bypass' | null;
    membershipPlan: Plan | null;
    startedAt: string | null;
    cupEmptyAt: string | null;
    expiresAt: string | null;
    phase: 'none' | 'drinking' | 'lingering';
  };
  daily: {
    date: string;
    complimentaryLimit: number;
    complimentaryUsed: number;
    complimentaryRemaining: number;
    vipLimit: number;
    vipUsed: number;
    vipRemaining: number;
  };
  capabilities: {
    ordinaryChat: true;
    peopleSearch: boolean;
    projectSearch: boolean;
    opportunitySearch: boolean;
    communitySearch: boolean;
    startupDigest: boolean;
    platformHelp: true;
  };
  actions: {
    nextDrinkSource: DrinkSource | null;
    canStartChatSession: boolean;
    canUpgrade: boolean;
    nextResetAt: string;
    reason: AccessReason;
  };
  pendingSearch: PendingSearch | null;
}

export type DrinkKey = 'coffee' | 'cocktail' | 'juice';

/** An order that waits for its answer. A retry sends it again with the same key. */
export type ChatAccessOperation =
  | {
      kind: 'drink';
      appearanceKey: string;
      drinkKey: DrinkKey;
      idempotencyKey: string;
      replaceActive: boolean;
      pendingSearchRef: string | null;
    }
  | { kind: 'search_confirmation'; idempotencyKey: string; pendingSearchRef: string };

export interface ChatAccessState {
  status: 'idle' | 'loading' | 'ready' | 'unavailable' | 'error';
  snapshot: ChatAccess | null;
  /** The service's time minus the device's. */
  serverClockOffsetMs: number;
  pendingOperation: ChatAccessOperation | null;
  errorCode: string | null;
  /** What the member can do about a failure: "retry_start" without a network, else a code of the service. */
  action: string | null;
  /** Two records of one revision differ, so a new one must be fetched. */
  refreshRequested: boolean;
  lastOutcome: PendingSearchOutcome | null;
}

/** The member's cup at a certain time. */
export interface ChatAccessView {
  available: boolean;
  active: boolean;
  phase: 'none' | 'drinking' | 'lingering';
  remainingMs: number;
  /** 1 for a full cup, 0 for an empty one. */
  fill: number;
  snapshot?: ChatAccess;
  /** Milliseconds by the service's clock. */
  serverNow?: number;
}

// ---- Cards ----

export interface CandidateActionState {
  copy?: {
    status: 'copying' | 'reporting' | 'local_only' | 'error' | 'pending_confirmation' | 'confirmed';
    runId: string;
    clientMessageId: string;
    localCopied: boolean;
    receiptId: string | null;
    errorCode: string | null;
    confirmationError: string | null;
  };
  referral?: {
    status: 'submitting' | 'error' | 'requires_wechat' | 'pending_confirmation' | 'confirmed';
    runId: string;
    receiptId: string | null;
    errorCode: string | null;
    confirmationError: string | null;
  };
}

// ---- What the screen draws ----

export interface GroupAgentState {
  /** "blocked": the agent is off or can't be reached. "error": the conversation couldn't be loaded. */
  bootstrapStatus: 'idle' | 'loading' | 'ready' | 'blocked' | 'error';
  capability: GroupAgentCapability & { loaded: boolean };
  historyStatus: 'idle' | 'loading' | 'loaded' | 'error';
  connection: WebSocketState;
  conversationId: string | null;
  conversationTopic: string | null;
  episodeId: string | null;
  spaceId: string;
  memoryScopeId: string;
  greeting: VenueGreeting;
  messages: GroupAgentMessage[];
  /** The member's message that is being answered. */
  activeRun: { clientMessageId: string | null; runId: string | null; status: string } | null;
  /** By run id, oldest first. */
  runs: Record<string, AgentRun>;
  projection: RecommendationProjection | null;
  projectionError: string | null;
  actionsDisabled: boolean;
  actionsByCandidate: Record<string, CandidateActionState>;
  /** At most 100. */
  searchLogs: SearchLog[];
  /** At most 500. */
  activityEvents: ActivityEvent[];
  chatAccess: ChatAccessState;
  accessControlCode: string | null;
  /** Whether the operators' own conversation is shown. */
  debug: { adminMode: boolean; switching: boolean };
  /** The conversation may be out of date and must be read again. */
  needsReconcile: boolean;
  reconcileReason: string | null;
  /** The code of an error to show, or null. */
  banner: string | null;
  activeHostAgentId?: string | null;
  effectiveMode?: HostMode;

  executionMode: ExecutionMode;
  /** The service knows execution modes. */
  executionModeLiveReady: boolean;
  /** The agent works on something, also on a greeting, so the mode can't be changed. */
  executionModeBusy: boolean;
  /** A message of the member is being answered. */
  executionModeRunBusy: boolean;
  executionModePhase: 'ready' | 'switching';
  executionBinding: ExecutionBinding | null;
  /** Shown in place of an empty conversation. */
  executionModeNotice: string | null;
}

// ---- The facade ----

/** `errorCode` is set if `ok` is false. Results of requests also have their status and data. */
export interface FacadeResult<Data = unknown> {
  ok: boolean;
  errorCode?: string | null;
  status?: number;
  data?: Data | null;
  retryable?: boolean;
  /** What the member may do about a refusal. */
  action?: string | null;
  /** Nothing had to be changed. */
  unchanged?: true;
}

export interface SendOptions {
  spaceId?: string;
  timezone?: string;
  modeOverride?: string;
  clientMessageId?: string;
  clientVersion?: string;
}

export interface VisitRequest {
  visitId?: string;
  spaceId?: string;
  timezone?: string;
  modeOverride?: string;
}

export interface CandidateResult extends FacadeResult {
  /** Cards need no authorisation in this mode. */
  legacy?: true;
  confirmed?: true;
  alreadyConfirmed?: true;
  receiptId?: string | null;
  /** The service has sent a receipt, but its record doesn't show the action yet. */
  pending?: true;
  /** The text is on the clipboard, but the service doesn't know it. */
  localCopied?: true;
  clientMessageId?: string;
}

export interface ChatAccessChange {
  chatAccess: ChatAccess;
  pendingSearchOutcome: PendingSearchOutcome;
}

/** A member's conversation with the agent while its screen is open. No operation throws. */
export interface GroupAgentFacade {
  /** Calls the listener at once and after every change; the returned function ends it. */
  subscribe(listener: (state: GroupAgentState) => void): () => void;
  getState(): GroupAgentState;
  /** Whether a message can be sent now. */
  isReady(): boolean;
  bootstrap(): Promise<FacadeResult>;
  refresh(
    reason?: string,
    options?: { adminMode?: boolean; preserveOnFailure?: boolean },
  ): Promise<FacadeResult>;
  resetAccount(userId?: string): void;
  destroy(): void;

  send(text: string, options?: SendOptions): FacadeResult & { clientMessageId?: string };

  enterPage(): Promise<FacadeResult>;
  enterVenue(request?: VisitRequest): FacadeResult & { visitId?: string; queued?: boolean };
  leaveVenue(): void;
  recoverVenue(options?: { manual?: boolean }): Promise<FacadeResult & { terminal?: true }>;
  startEpisode(): Promise<FacadeResult>;

  refreshChatAccess(reason?: string): Promise<FacadeResult>;
  startChatSession(request: {
    appearanceKey: string;
    replaceActive?: boolean;
    includePendingSearch?: boolean;
  }): Promise<FacadeResult>;
  confirmPendingSearch(): Promise<FacadeResult>;
  retryStartChatSession(): Promise<FacadeResult>;

  authorizeCandidate(
    candidateId: string,
    action: 'view_profile' | 'quick_contact' | 'invite_copy',
  ): Promise<CandidateResult>;
  copyInvite(candidateId: string): Promise<CandidateResult>;
  requestAdminReferral(candidateId: string, options?: { applicantWechat?: string }): Promise<CandidateResult>;

  /** A score from -2 to 2, or null to take the vote back. */
  setMessageReaction(runId: string, spanId: string, score: number | null): Promise<FacadeResult>;
  setAdminMode(on: boolean): Promise<FacadeResult>;
  setExecutionMode(mode: ExecutionMode): Promise<FacadeResult>;
  setSelfTestActive(on: boolean): FacadeResult;
  loadLegacyHistory(): Promise<FacadeResult>;
  clearSearchLogs(): void;
  listReferralSelfTestScenarios(): Promise<FacadeResult>;
  createReferralSelfTest(scenarioId: string): Promise<FacadeResult>;
  getReferralSelfTestStatus(runId: string): Promise<FacadeResult>;
  deleteReferralSelfTest(runId: string): Promise<FacadeResult>;
}
