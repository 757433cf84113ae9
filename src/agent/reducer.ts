/*
 * Keeps the state of the group agent's conversation and applies actions to it. Loading,
 * connecting, sending and switching modes are handled here, while events of runs, the greeting,
 * the cards and the chat access go to their own reducers. A conversation from the service first
 * settles the message being waited for, then is merged with the local messages, and last updates
 * the recommendation and the pending card actions. `needsReconcile` links the parts: handlers set
 * it when events are missing or contradictory, and a received history clears it.
 */
import type { SearchLog } from '../store/records/groupAgent';
import { applyProjection, type CardAction, confirmActions, reduceCards } from './cards';
import { type ChatAccessAction, createInitialChatAccessState, reduceChatAccess } from './chatAccess';
import { mergeHistory } from './conversation';
import { emptyGreeting, reduceVenue, supersede, type VenueAction } from './greeting';
import { endSending, mergeActivity, newRun, reduceChatEvent, reduceTaskEvent } from './runs';
import { mergeSearchLogs } from './searchLogs';
import type {
  AgentRun,
  ConversationHistory,
  GroupAgentCapability,
  GroupAgentEvent,
  GroupAgentMessage,
  GroupAgentState,
  WebSocketState,
} from './types';
import { DEFAULT_MEMORY_SCOPE_ID, DEFAULT_SPACE_ID } from './venue';

/** The empty state of a conversation. */
const blankHistory = () => ({
  conversationId: null,
  conversationTopic: null,
  episodeId: null,
  messages: [],
  runs: {},
  projection: null,
  projectionError: null,
  actionsDisabled: false,
  actionsByCandidate: {},
  searchLogs: [],
  activityEvents: [],
  accessControlCode: null,
  needsReconcile: false,
  reconcileReason: null,
});

/**
 * Builds a new object at each call. The capability starts as off and not loaded, so nothing can be
 * sent before the service has answered.
 */
export const createInitialGroupAgentState = (): GroupAgentState => ({
  bootstrapStatus: 'idle',
  capability: { enabled: false, reason: 'not_available', loaded: false },
  historyStatus: 'idle',
  connection: {
    socket: 'disconnected',
    chatChannel: 'disconnected',
    taskChannel: 'disconnected',
    transportReady: false,
  },
  ...blankHistory(),
  spaceId: DEFAULT_SPACE_ID,
  memoryScopeId: DEFAULT_MEMORY_SCOPE_ID,
  greeting: emptyGreeting(),
  activeRun: null,
  chatAccess: createInitialChatAccessState(),
  debug: { adminMode: false, switching: false },
  banner: null,
  executionMode: 'cafe_host',
  executionModeLiveReady: false,
  executionModeBusy: false,
  executionModeRunBusy: false,
  executionModePhase: 'ready',
  executionBinding: null,
  executionModeNotice: null,
});

/**
 * The execution mode blocks sending only while `executionModeLiveReady` is set. Any `activeRun`
 * blocks it too, even one with status `unknown`, so after a timeout the conversation has to settle
 * the old message before a new one can go out.
 */
export const isReadyToSend = (state: GroupAgentState): boolean =>
  (!state.executionModeLiveReady || (state.executionModePhase === 'ready' && !state.executionModeRunBusy)) &&
  state.capability.loaded &&
  state.capability.enabled &&
  state.historyStatus === 'loaded' &&
  state.connection.transportReady &&
  !state.activeRun;

export type GroupAgentAction =
  | VenueAction
  | ChatAccessAction
  | CardAction
  | { type: 'BOOTSTRAP_STARTED' | 'ACCEPT_TIMEOUT' | 'SEARCH_LOGS_CLEARED' }
  | { type: 'CAPABILITY_RECEIVED'; capability: GroupAgentCapability }
  | { type: 'CAPABILITY_FAILED' | 'HISTORY_FAILED' | 'SEND_FAILED'; errorCode: string | null }
  | { type: 'CONNECTION_RECEIVED'; connection: WebSocketState }
  | { type: 'HISTORY_RECEIVED'; history: ConversationHistory; searchLogs: SearchLog[]; reason?: string }
  | { type: 'SEND_STARTED'; message: GroupAgentMessage }
  | { type: 'AGENT_EVENT'; event: GroupAgentEvent; createdAt?: string | null }
  | { type: 'REACTION_SAVED'; runId: string; spanId: string; score: number | null }
  | { type: 'EPISODE_RECEIVED'; data: { conversation_id: string; episode_id: string } }
  | { type: 'DEBUG_MODE_SWITCH_STARTED'; adminMode: boolean; cached?: Partial<GroupAgentState> | null }
  | {
      type: 'DEBUG_MODE_SWITCH_ROLLED_BACK';
      adminMode: boolean;
      cached?: Partial<GroupAgentState> | null;
      errorCode: string | null;
    };

/** Makes all changes to the conversation. An action without effect returns the same object. */
export function groupAgentReducer(state: GroupAgentState, action: GroupAgentAction): GroupAgentState {
  switch (action.type) {
    case 'BOOTSTRAP_STARTED':
      // Messages and banner stay as they are while loading; only the two statuses change.
      return { ...state, bootstrapStatus: 'loading', historyStatus: 'loading' };
    case 'CAPABILITY_RECEIVED': {
      const capability = { ...action.capability, loaded: true };
      // Being enabled doesn't yet make the bootstrap `ready`. That happens when the history
      // arrives.
      if (capability.enabled) return { ...state, capability, banner: null };
      const banner = capability.reason ?? 'not_available';
      return { ...state, capability, banner, bootstrapStatus: 'blocked' };
    }
    case 'CAPABILITY_FAILED': {
      // The banner is left alone here, and a null error code becomes undefined to fit the optional
      // reason.
      const capability = { enabled: false, loaded: true, reason: action.errorCode ?? undefined };
      return { ...state, capability, bootstrapStatus: 'blocked' };
    }
    case 'CONNECTION_RECEIVED':
      return { ...state, connection: action.connection };
    case 'HISTORY_FAILED':
      // The messages stay visible. The status `error` is also how receiveHistory later recognises
      // that the banner came from a failed load.
      return {
        ...state,
        historyStatus: 'error',
        bootstrapStatus: 'error',
        banner: action.errorCode,
        debug: { ...state.debug, switching: false },
      };
    case 'HISTORY_RECEIVED':
      return receiveHistory(state, action.history, action.searchLogs);
    case 'SEND_STARTED': {
      const { message } = action;
      // The run id isn't known yet. Until the acceptance brings it, the client id is the one link
      // between this message and its answer.
      return {
        ...state,
        messages: [...state.messages, message],
        activeRun: { clientMessageId: message.clientMessageId, runId: null, status: 'sending' },
        greeting: supersede(state.greeting),
        // A failure of an earlier message doesn't concern this one.
        banner: null,
      };
    }
    case 'SEND_FAILED':
      // An empty code also falls back to `send_failed`, since `||` is used rather than `??`.
      return { ...endSending(state), banner: action.errorCode || 'send_failed' };
    case 'ACCEPT_TIMEOUT': {
      // The message itself keeps its status. Without an active run, `&&` leaves the value null
      // instead of building a run.
      const activeRun = state.activeRun && { ...state.activeRun, status: 'unknown' };
      return { ...state, activeRun, needsReconcile: true, reconcileReason: 'accept_timeout' };
    }
    case 'AGENT_EVENT':
      // The input kind is checked before the source, because an event about a venue belongs to the
      // greeting whichever channel brought it.
      if (action.event.inputKind === 'venue_event')
        return reduceVenue(state, {
          type: 'AGENT_EVENT',
          event: action.event,
          createdAt: action.createdAt ?? null,
        });
      return action.event.source === 'chat'
        ? reduceChatEvent(state, action.event)
        : reduceTaskEvent(state, action.event);
    case 'REACTION_SAVED':
      return saveReaction(state, action.runId, action.spanId, action.score);
    case 'EPISODE_RECEIVED':
      // The ids must come after blankHistory, whose nulls would otherwise overwrite them.
      return {
        ...state,
        ...blankHistory(),
        conversationId: action.data.conversation_id,
        episodeId: action.data.episode_id,
        activeRun: null,
        banner: null,
        greeting: supersede(state.greeting),
      };
    case 'DEBUG_MODE_SWITCH_STARTED':
      // The fields after the spread win over cached ones, so a cached active run or banner isn't
      // revived. `switching` stays true until a history arrives, loading fails or the switch is
      // rolled back.
      return {
        ...state,
        ...(action.cached ?? blankHistory()),
        historyStatus: 'loading',
        activeRun: null,
        debug: { adminMode: action.adminMode, switching: true },
        greeting: emptyGreeting(),
        banner: null,
      };
    case 'DEBUG_MODE_SWITCH_ROLLED_BACK':
      // Spreading null adds nothing, so without a cache only the debug mode and the banner change.
      return {
        ...state,
        ...action.cached,
        debug: { adminMode: action.adminMode, switching: false },
        banner: action.errorCode || 'debug_switch_failed',
      };
    case 'SEARCH_LOGS_CLEARED':
      return { ...state, searchLogs: [] };
    default:
      // What is left at this point must fit PartAction, so a new kind of action with neither a
      // case above nor a place in that union fails to compile here.
      return reduceParts(state, action);
  }
}

type PartAction = Exclude<VenueAction, { type: 'AGENT_EVENT' }> | ChatAccessAction | CardAction;

/**
 * Routing rests on the name alone: the compiler trusts this guard, so a card or access action must
 * not be given a type that starts with `VENUE_`.
 */
const isVenueAction = (action: PartAction): action is Exclude<VenueAction, { type: 'AGENT_EVENT' }> =>
  action.type.startsWith('VENUE_');

function reduceParts(state: GroupAgentState, action: PartAction): GroupAgentState {
  if (isVenueAction(action)) return reduceVenue(state, action);
  // Card actions are recognised by their `candidateId`. One without this field would be passed on
  // to the chat access.
  if ('candidateId' in action) return reduceCards(state, action);
  const chatAccess = reduceChatAccess(state.chatAccess, action);
  // Compares the objects themselves, to keep the promise that an action without effect returns the
  // same state.
  return chatAccess === state.chatAccess ? state : { ...state, chatAccess };
}

/** Replaces the conversation by the service's, and keeps messages that the service doesn't know yet. */
function receiveHistory(
  before: GroupAgentState,
  history: ConversationHistory,
  searchLogs: SearchLog[],
): GroupAgentState {
  // Has to come first: the steps below read `activeRun`, which may already have ended according to
  // this very history.
  const state = settleActiveRun(before, history.messages);
  const { conversationId, episodeId, spaceId, memoryScopeId, projectionResult } = history;
  // Topic, search logs and activity belong to an episode. They are carried over within the same
  // one and start afresh in another.
  const isSameEpisode = episodeId === before.episodeId;
  // In the banner line `historyStatus` is still the one from before this action. An error about
  // loading therefore disappears, while a refusal such as `rate_limited` survives a reload.
  const next: GroupAgentState = {
    ...state,
    historyStatus: 'loaded',
    bootstrapStatus: 'ready',
    banner: state.historyStatus === 'error' ? null : state.banner,
    conversationId,
    episodeId,
    spaceId,
    memoryScopeId,
    conversationTopic: history.conversationTopic ?? (isSameEpisode ? state.conversationTopic : null),
    activeHostAgentId: history.activeHostAgentId ?? state.activeHostAgentId,
    messages: mergeHistory(history.messages, state.messages, episodeId),
    debug: { ...state.debug, switching: false },
    needsReconcile: false,
    reconcileReason: null,
    searchLogs: mergeSearchLogs(isSameEpisode ? state.searchLogs : [], searchLogs),
    activityEvents: mergeActivity(isSameEpisode ? state.activityEvents : [], history.activityEvents),
  };
  // While a reply is being written, the recommendation of an earlier one is out of date.
  const shownRunId = projectionResult.success ? projectionResult.value?.run_id : undefined;
  // If run B is active and the recommendation names run A, it is skipped. The same holds while the
  // active run has no id yet, since null differs from any shown run. A failed projection names no
  // run and is always passed on.
  const isEarlier = next.activeRun && shownRunId && next.activeRun.runId !== shownRunId;
  // confirmActions runs last, because a pending copy is confirmed by comparing its receipt with
  // the recommendation now in the state.
  return confirmActions(isEarlier ? next : applyProjection(next, projectionResult));
}

/** Looks the unconfirmed message up in the service's list, and ends its run if the answer is there too. */
function settleActiveRun(state: GroupAgentState, messages: GroupAgentMessage[]): GroupAgentState {
  const { activeRun } = state;
  if (!activeRun) return state;
  // Both sides need a client id; without this check, two missing ids would count as a match.
  const sent = messages.find(
    ({ role, clientMessageId }) =>
      role === 'user' && clientMessageId && clientMessageId === activeRun.clientMessageId,
  );
  const runId = sent?.runId;
  // The message isn't listed with a run. After a timeout the waiting ends here; otherwise the
  // acceptance may still arrive, so the run stays.
  if (!runId) return activeRun.status === 'unknown' ? { ...state, activeRun: null } : state;
  const known = state.runs[runId] ?? newRun(runId, activeRun.clientMessageId);
  const answer = messages.find((message) => message.role === 'assistant' && message.runId === runId);
  // A null fingerprint marks the result as taken from the conversation, so late events of this run
  // are ignored rather than treated as contradictions. Without an answer the run counts as
  // accepted and stays open.
  const run: AgentRun = answer
    ? {
        ...known,
        status: 'final',
        terminal: true,
        lastFingerprint: null,
        finalText: answer.text,
        reactionSpans: answer.reactionSpans,
        reactionVotes: answer.reactionVotes,
        suggestedReplies: answer.suggestedReplies?.length ? answer.suggestedReplies : known.suggestedReplies,
      }
    : { ...known, status: 'accepted', terminal: false };
  return {
    ...state,
    runs: { ...state.runs, [runId]: run },
    activeRun: answer ? null : { ...activeRun, runId, status: 'accepted' },
  };
}

function saveReaction(
  state: GroupAgentState,
  runId: string,
  spanId: string,
  score: number | null,
): GroupAgentState {
  // Takes out an earlier vote on this span before storing the new one. With `{a: 1}`, a score of
  // -2 for b gives `{a: 1, b: -2}`, and null for b then gives `{a: 1}`. A score of 0 is stored,
  // since only null removes.
  const vote = <Item extends Pick<AgentRun, 'reactionVotes'>>(item: Item): Item => {
    const { [spanId]: _, ...others } = item.reactionVotes ?? {};
    return { ...item, reactionVotes: score === null ? others : { ...others, [spanId]: score } };
  };
  const run = state.runs[runId];
  // The vote goes into both the message and the run, so that the two copies of the reply agree.
  // The run may be missing if the reply came with a loaded conversation.
  return {
    ...state,
    messages: state.messages.map((message) => {
      const hasSpan = message.reactionSpans?.some(({ id }) => id === spanId);
      return message.role === 'assistant' && message.runId === runId && hasSpan ? vote(message) : message;
    }),
    runs: run ? { ...state.runs, [runId]: vote(run) } : state.runs,
  };
}
