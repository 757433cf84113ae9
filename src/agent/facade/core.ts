import { clipboard } from '../../platform/clipboard';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
import { createWatchers } from '../../platform/watchers';
import type { ExecutionMode } from '../../store/records/groupAgent';
import { type GroupAgentApi, groupAgentApi } from '../api';
import {
  createExecutionModePreferenceStore,
  createExecutionModeState,
  type ExecutionModeAction,
  type ExecutionModeState,
  executionModeReducer,
  executionModeView,
} from '../executionModes';
import { createInitialGroupAgentState, type GroupAgentAction, groupAgentReducer } from '../reducer';
import { createTimer } from '../timer';
import type { FacadeResult, GroupAgentState, VenueGreeting, VenueIntent } from '../types';
import type { CandidateActions } from './candidates';
import type { Drinks } from './drinks';
import type { History } from './history';
import type { Life } from './life';
import type { Modes } from './modes';
import type { Sending } from './sending';
import type { Visits } from './visits';

export interface GroupAgentFacadeOptions {
  api?: GroupAgentApi;
  socket?: Pick<typeof WebSocketManagerModule, 'sendMessage' | 'ensureConnection'>;
  clipboard?: Pick<typeof clipboard, 'set'>;
  modePreferenceStore?: ReturnType<typeof createExecutionModePreferenceStore>;
}

/** One stay in the venue. The host greets once in each. */
export interface VisitEntry extends VenueIntent {
  visitId: string;
  /** The member is still in the venue. */
  active: boolean;
  /** The service has been told of the visit. */
  sent: boolean;
  greeting: VenueGreeting;
}

/** All that the parts of the facade can do. Each part declares its own operations in its file. */
export type Operations = Life & History & Sending & Visits & Drinks & CandidateActions & Modes;

export const refusal = (errorCode: string | null, more?: Partial<FacadeResult>): FacadeResult => ({
  ok: false,
  errorCode,
  ...more,
});

/** The state and helpers that all parts of one facade share. */
export function createCore(options: GroupAgentFacadeOptions) {
  const watchers = createWatchers<[GroupAgentState]>();
  let shownModes: ExecutionModeState | undefined;
  let state = createInitialGroupAgentState();

  const core = {
    api: options.api ?? groupAgentApi,
    socket: options.socket ?? WebSocketManagerModule,
    clipboard: options.clipboard ?? clipboard,
    preferences: options.modePreferenceStore ?? createExecutionModePreferenceStore(),

    get state() {
      return state;
    },
    /** The execution modes, each with the conversation that it is bound to. */
    modes: createExecutionModeState(''),
    preferredMode: 'cafe_host' as ExecutionMode,
    /** Conversations that aren't on the screen, by mode and by debug bucket. */
    modeCache: {} as Partial<Record<ExecutionMode, Partial<GroupAgentState>>>,
    buckets: {} as Partial<Record<'global' | 'admin', Partial<GroupAgentState>>>,

    destroyed: false,
    selfTest: false,
    /** Counters: an answer to a request from before their last change is ignored. */
    generation: 0,
    historySequence: 0,

    visit: undefined as VisitEntry | undefined,
    visits: new Map<string, VisitEntry>(),

    timers: {
      accept: createTimer(),
      reconcile: createTimer(),
      retry: createTimer(),
      poll: createTimer(),
      venue: createTimer(),
      access: createTimer(),
    },

    /** Set by `createGroupAgentFacade` as soon as the parts exist. */
    operations: undefined as unknown as Operations,

    /** Call it before a request. The returned function says whether the answer still counts. */
    fence() {
      const { generation } = core;
      return () => !core.destroyed && generation === core.generation;
    },

    get isSupported() {
      return core.modes.capability.supported;
    },
    /** Whether messages go out bound to an execution mode. */
    get isLive() {
      return core.isSupported && !core.state.debug.adminMode;
    },
    get view() {
      return executionModeView(core.modes, true);
    },
    get session() {
      return core.modes.partitions[core.modes.mode].binding;
    },

    publish() {
      const { modes, view } = core;
      shownModes = modes;
      state = {
        ...state,
        executionMode: modes.mode,
        executionModeLiveReady: core.isSupported,
        executionModeRunBusy: view.answering,
        executionModeBusy:
          view.busy || state.activeRun !== null || core.selfTest || core.operations.greetingInFlight(),
        executionModePhase: modes.phase,
        executionBinding: core.session,
        executionModeNotice: view.emptyNotice,
      };
      if (!core.destroyed) watchers.tell(state);
    },

    /**
     * Changes the state without telling the screen, as one of several steps. The last step calls `publish`. For
     * a single change, use `dispatch`.
     */
    replace(next: GroupAgentState) {
      state = next;
    },

    dispatch(action: GroupAgentAction) {
      if (core.destroyed) return;
      const before = state;
      state = groupAgentReducer(before, action);
      const { greeting } = state;
      if (core.visit && greeting.visitId === core.visit.visitId) core.visit.greeting = greeting;
      if (state !== before || core.modes !== shownModes) core.publish();
    },

    applyMode(action: ExecutionModeAction): ExecutionModeState {
      core.modes = executionModeReducer(core.modes, action);
      return core.modes;
    },

    subscribe(call: (state: GroupAgentState) => void) {
      if (typeof call !== 'function' || core.destroyed) return () => {};
      const end = watchers.watch(call);
      call(state);
      return end;
    },

    destroy() {
      core.destroyed = true;
      for (const timer of Object.values(core.timers)) timer.clear();
    },
  };
  return core;
}

export type Core = ReturnType<typeof createCore>;

/** The part of the state that belongs to one conversation. The cups don't: they belong to the member. */
export const historySlice = (state: GroupAgentState): Partial<GroupAgentState> => ({
  bootstrapStatus: state.bootstrapStatus,
  historyStatus: state.historyStatus,
  conversationId: state.conversationId,
  conversationTopic: state.conversationTopic,
  episodeId: state.episodeId,
  spaceId: state.spaceId,
  memoryScopeId: state.memoryScopeId,
  messages: state.messages,
  runs: state.runs,
  projection: state.projection,
  projectionError: state.projectionError,
  actionsDisabled: state.actionsDisabled,
  actionsByCandidate: state.actionsByCandidate,
  searchLogs: state.searchLogs,
  activityEvents: state.activityEvents,
  accessControlCode: state.accessControlCode,
  banner: state.banner,
  activeRun: null,
  needsReconcile: false,
  reconcileReason: null,
});
