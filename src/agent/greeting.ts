/*
 * Holds the state of the greeting for one visit and changes it by pure functions. Actions of the
 * app start, hide or reopen a greeting, while events and recovered visits from the service share
 * one path, `follow`. That path first drops news that is foreign, outdated or too late, then
 * derives the status and, for a final greeting that may still be heard, adds a message to the
 * conversation. A terminal greeting takes no more news, so the first end that arrives stands.
 */
import type { GroupAgentMessage, GroupAgentState, VenueEvent, VenueGreeting, VenueVisit } from './types';
import { modeOfHost } from './venue';

/**
 * `lastSeq` starts at -1 so that a first event numbered 0 counts as new.
 */
export const emptyGreeting = (): VenueGreeting => ({
  visitId: null,
  status: 'idle',
  runId: null,
  terminal: false,
  visible: false,
  lastSeq: -1,
  text: '',
  suggestedReplies: [],
});

/** Hides a greeting that comes too late: the member has spoken first, or a new episode has begun. */
export const supersede = (greeting: VenueGreeting): VenueGreeting => ({
  ...greeting,
  superseded: true,
  visible: false,
  text: '',
  suggestedReplies: [],
});

export type VenueAction =
  | {
      type: 'VENUE_STARTED';
      visit: Pick<
        VenueGreeting,
        'visitId' | 'spaceId' | 'timezone' | 'modeOverride' | 'conversationId' | 'episodeId'
      >;
      queued: boolean;
    }
  | { type: 'VENUE_LEFT' | 'VENUE_UNAVAILABLE' | 'VENUE_UNKNOWN' }
  | { type: 'VENUE_SENT'; binding: Pick<VenueGreeting, 'conversationId' | 'episodeId'> }
  | { type: 'VENUE_REENTERED'; greeting: VenueGreeting }
  | { type: 'VENUE_RECOVERED'; visit: VenueVisit }
  | { type: 'AGENT_EVENT'; event: VenueEvent; createdAt: string | null };

/** Keeps the greeting of the visit. An action without effect returns the same object. */
export function reduceVenue(state: GroupAgentState, action: VenueAction): GroupAgentState {
  const { greeting } = state;
  const change = (fields: Partial<VenueGreeting>) => ({ ...state, greeting: { ...greeting, ...fields } });
  switch (action.type) {
    case 'VENUE_STARTED': {
      const status = action.queued ? 'queued' : 'sending';
      const started = {
        ...emptyGreeting(),
        ...action.visit,
        status,
        visible: true,
        superseded: false,
      } as const;
      // Replaces the former greeting entirely, so no run ID, text or `lastSeq` of an earlier visit
      // can hold back news of this one.
      return { ...state, greeting: started };
    }
    case 'VENUE_LEFT':
      return change({ visible: false });
    case 'VENUE_UNAVAILABLE':
      return change({ status: 'unavailable', visible: false, terminal: true });
    case 'VENUE_UNKNOWN':
      // A greeting that has ended keeps its result, even if a last look comes to nothing.
      return greeting.terminal ? state : change({ status: 'unknown' });
    case 'VENUE_SENT':
      return change({ ...action.binding, status: 'sending' });
    case 'VENUE_REENTERED': {
      // A greeting from another episode is restored but stays hidden, as does one that was
      // superseded.
      const visible = !action.greeting.superseded && action.greeting.episodeId === state.episodeId;
      return { ...state, greeting: { ...action.greeting, visible } };
    }
    case 'VENUE_RECOVERED':
      // Recovered visits carry their own last number, so they are measured against events already
      // received. No time is known for them, hence null.
      return follow(state, action.visit, action.visit.lastSeq, null);
    case 'AGENT_EVENT':
      return follow(state, action.event, action.event.seq, action.createdAt);
  }
}

const isEvent = (news: VenueEvent | VenueVisit): news is VenueEvent => 'inputKind' in news;

function follow(
  state: GroupAgentState,
  news: VenueEvent | VenueVisit,
  seq: number | undefined,
  createdAt: string | null,
): GroupAgentState {
  const { greeting } = state;
  // Stops news in admin mode, for another visit or after the end. Returning the same object tells
  // callers that nothing changed.
  if (state.debug.adminMode || !greeting.visitId || news.visitId !== greeting.visitId || greeting.terminal)
    return state;
  // Must come before `isOfGreeting`: a refusal may hold little more than the visit ID and an error
  // code, and would fail the comparison of conversation and space.
  if (isEvent(news) && news.source === 'chat' && news.kind === 'error') return refused(state, news);
  // Once a run is known, the visit did reach the service, so `not_found` is ignored.
  if (!isEvent(news) && news.status === 'not_found')
    return greeting.runId ? state : { ...state, greeting: { ...greeting, status: 'not_found' } };
  // With `lastSeq` 4, news numbered 4 or less is a repeat and is dropped, while 5 is taken. News
  // without a number passes and leaves `lastSeq` as it is.
  if (!isOfGreeting(state, news) || (seq !== undefined && seq <= greeting.lastSeq)) return state;

  const status = statusOf(news);
  // A greeting for a past episode, or one that the member has pre-empted, still reaches its end,
  // but without text, replies or a message.
  const isHeard = news.episodeId === state.episodeId && !greeting.superseded;
  const isSaid = status === 'final' && isHeard;
  const next: GroupAgentState = {
    ...state,
    greeting: {
      ...greeting,
      ...fieldsOf(news),
      status,
      terminal: status !== 'pending',
      lastSeq: seq ?? greeting.lastSeq,
      effectiveMode: news.effectiveMode ?? (news.hostAgentId && modeOfHost(news.hostAgentId)),
      text: (isSaid && news.text) || '',
      suggestedReplies: (isSaid && news.suggestedReplies) || [],
      visible: greeting.visible && isHeard,
    },
  };
  // The loaded conversation may already contain the reply of this run, which must not appear
  // twice.
  const isKnown = state.messages.some(({ role, runId }) => role === 'assistant' && runId === news.runId);
  if (isSaid && !isKnown) next.messages = [...state.messages, messageOf(news, createdAt)];
  return next;
}

/** A refusal that may be temporary leaves the greeting open, and the service is asked for it later. */
function refused(state: GroupAgentState, { errorCode, admissionRejected }: VenueEvent): GroupAgentState {
  // For example, `rate_limited` alone gives `unknown` and stays open, but together with
  // `admissionRejected` it gives `failed` and ends the greeting.
  const passes = !admissionRejected && (errorCode === 'rate_limited' || errorCode === 'internal_error');
  const status = passes ? 'unknown' : 'failed';
  return { ...state, greeting: { ...state.greeting, status, terminal: !passes, errorCode } };
}

function isOfGreeting(state: GroupAgentState, news: VenueEvent | VenueVisit): boolean {
  // The run and host are compared only once the greeting knows them. The episode is compared only
  // when a run is known too, so first news from another episode passes here and is then treated as
  // not heard.
  const { runId, episodeId, hostAgentId } = state.greeting;
  return (
    news.conversationId === state.conversationId &&
    news.spaceId === state.spaceId &&
    news.memoryScopeId === state.memoryScopeId &&
    (!runId || runId === news.runId) &&
    (!runId || !episodeId || episodeId === news.episodeId) &&
    (!hostAgentId || hostAgentId === news.hostAgentId)
  );
}

function statusOf(news: VenueEvent | VenueVisit): VenueGreeting['status'] {
  if (!isEvent(news)) return news.status;
  // An event from the chat only confirms the visit; the result comes with a task event. Chat
  // errors don't get this far, since `refused` has handled them.
  if (news.source === 'chat' || news.kind === 'progress') return 'pending';
  return news.kind === 'error' ? 'failed' : (news.kind as 'final' | 'skipped');
}

/** The fields that the greeting copies unchanged. */
const fieldsOf = ({ visitId, runId, conversationId, episodeId, ...news }: VenueEvent | VenueVisit) => ({
  visitId,
  runId: runId ?? null,
  conversationId,
  episodeId,
  hostAgentId: news.hostAgentId,
  ...(news.expiresAt ? { expiresAt: news.expiresAt } : {}),
  ...(news.reasonCode === undefined ? {} : { reasonCode: news.reasonCode }),
  ...('errorCode' in news ? { errorCode: news.errorCode } : {}),
});

/**
 * Without a message ID from the service, the ID is made from the run, so the same run gives the
 * same ID again.
 */
const messageOf = (news: VenueEvent | VenueVisit, createdAt: string | null): GroupAgentMessage => ({
  id: ('messageId' in news && news.messageId) || `greeting:${news.runId}`,
  role: 'assistant',
  text: news.text ?? '',
  createdAt,
  runId: news.runId ?? null,
  episodeId: news.episodeId,
  visitId: news.visitId,
  spaceId: news.spaceId,
  hostAgentId: news.hostAgentId,
  clientMessageId: null,
  resultKind: 'greeting',
  status: 'confirmed',
  source: 'server',
});
