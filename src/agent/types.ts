// What the app makes of the agent's records. As the service sends them they stand in store/records/groupAgent.ts.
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

/** What every validator answers. The reason names the broken rule and holds nothing of the record. */
export type AdapterResult<Value> = { success: true; value: Value } | { success: false; safeReason: string };

/** What every request of the agent answers; none throws. */
export interface GroupAgentApiResult<Data = unknown> {
  ok: boolean;
  /** 0 when no answer came. */
  status: number;
  data: Data | null;
  errorCode: string | null;
  retryable: boolean;
}

export interface VenueCapability {
  /** The service speaks this app's contract for visits. */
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

/** How far a run is, with the line that tells the member. */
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

/** Where an event belongs, and who speaks. */
export interface EventPlace {
  spaceId?: string | null;
  memoryScopeId?: string | null;
  episodeId?: string | null;
  hostAgentId?: HostId;
  effectiveMode?: HostMode;
  executionBinding?: ExecutionBinding;
  /** Still to be validated. */
  chatAccessRaw?: unknown;
  /** The service has refused the message before there was a run. */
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

/** The course of a greeting. */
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
  /** Sending: just handed to the socket. Unconfirmed: sent, but not in the service's list. */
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
  /** An event has skipped sequence numbers. */
  hadGap: boolean;
  progress: AgentProgress | null;
  progressText: string;
  deepAttemptId?: string | null;
  deepAttemptNumber?: number | null;
  /** What has arrived of the reply so far. */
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

/** The greeting of a visit as a conversation tells it. */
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
  /** Nothing more comes: final, skipped, failed or unavailable. */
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

/** What became of a waiting search when a cup was started or the search confirmed. */
export interface PendingSearchOutcome {
  status: 'claimed' | 'unavailable' | 'none';
  searchConfirmationId: string | null;
  confirmedSearchIntent: SearchIntent | null;
  code: 'pending_search_unavailable' | null;
}

export interface ChatAccess {
  version: 2;
  /** A record of a higher revision replaces one of a lower. */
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

/** A drink or a search confirmation on its way; a retry sends it again under the same key. */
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
  /** What helps: "retry_start" after a failure of the network, else what the service names. */
  action: string | null;
  /** Two records of one revision disagree: a fresh one is due. */
  refreshRequested: boolean;
  lastOutcome: PendingSearchOutcome | null;
}

/** The cup at one moment. */
export interface ChatAccessView {
  available: boolean;
  active: boolean;
  phase: 'none' | 'drinking' | 'lingering';
  remainingMs: number;
  /** From 1, full, to 0. */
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
  /** Blocked: the agent is off or couldn't be asked. Error: the conversation couldn't be loaded. */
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
  /** By run id, in the order in which they came. */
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
  /** The operators' own conversation. */
  debug: { adminMode: boolean; switching: boolean };
  /** The conversation must be read again; the reason says why. */
  needsReconcile: boolean;
  reconcileReason: string | null;
  /** The code of an error to show, or null. */
  banner: string | null;
  activeHostAgentId?: string | null;
  effectiveMode?: HostMode;

  executionMode: ExecutionMode;
  /** The service knows execution modes. */
  executionModeLiveReady: boolean;
  executionModeBusy: boolean;
  executionModeRunBusy: boolean;
  executionModePhase: 'ready' | 'switching';
  executionBinding: ExecutionBinding | null;
  /** What to say instead of an empty conversation. */
  executionModeNotice: string | null;
}

// ---- The facade ----

/** `errorCode` is set when `ok` is false. Answers of requests come with their status and data. */
export interface FacadeResult<Data = unknown> {
  ok: boolean;
  errorCode?: string | null;
  status?: number;
  data?: Data | null;
  retryable?: boolean;
  /** What the member may do about a refusal. */
  action?: string | null;
  /** Nothing had to be done. */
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
  /** The agent has no cards to authorise in this mode. */
  legacy?: true;
  confirmed?: true;
  alreadyConfirmed?: true;
  receiptId?: string | null;
  /** The receipt is there, the service's own record doesn't show it yet. */
  pending?: true;
  /** The text is on the clipboard, the report has failed. */
  localCopied?: true;
  clientMessageId?: string;
}

export interface ChatAccessChange {
  chatAccess: ChatAccess;
  pendingSearchOutcome: PendingSearchOutcome;
}

/** One member's talk with the agent, as long as its screen is open. Nothing here throws. */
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
