import { clipboard } from '../../platform/clipboard';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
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

/** One stay in the venue. The host greets it once. */
export interface VisitEntry extends VenueIntent {
  visitId: string;
  /** The member is in the venue. */
  active: boolean;
  /** The host has been told. */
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

/** What all parts of one facade share. */
export function createCore(options: GroupAgentFacadeOptions) {
  const listeners = new Set<{ call: (state: GroupAgentState) => void }>();
  let shownModes: ExecutionModeState | undefined;

  const core = {
    api: options.api ?? groupAgentApi,
    socket: options.socket ?? WebSocketManagerModule,
    clipboard: options.clipboard ?? clipboard,
    preferences: options.modePreferenceStore ?? createExecutionModePreferenceStore(),

    state: createInitialGroupAgentState(),
    /** Which conversation each mode is bound to. */
    modes: createExecutionModeState(''),
    preferredMode: 'cafe_host' as ExecutionMode,
    /** The conversations that are not shown, by mode and by debug bucket. */
    modeCache: {} as Partial<Record<ExecutionMode, Partial<GroupAgentState>>>,
    buckets: {} as Partial<Record<'global' | 'admin', Partial<GroupAgentState>>>,

    destroyed: false,
    selfTest: false,
    /** Both tell late answers from current ones. */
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
    /** Messages are bound to an execution mode. */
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
      core.state = {
        ...core.state,
        executionMode: modes.mode,
        executionModeLiveReady: core.isSupported,
        executionModeRunBusy: view.answering,
        executionModeBusy:
          view.busy || core.state.activeRun !== null || core.selfTest || core.operations.greetingInFlight(),
        executionModePhase: modes.phase,
        executionBinding: core.session,
        executionModeNotice: view.emptyNotice,
      };
      for (const listener of [...listeners]) listener.call(core.state);
    },

    dispatch(action: GroupAgentAction) {
      if (core.destroyed) return;
      const before = core.state;
      core.state = groupAgentReducer(before, action);
      const { greeting } = core.state;
      if (core.visit && greeting.visitId === core.visit.visitId) core.visit.greeting = greeting;
      if (core.state !== before || core.modes !== shownModes) core.publish();
    },

    applyMode(action: ExecutionModeAction): ExecutionModeState {
      core.modes = executionModeReducer(core.modes, action);
      return core.modes;
    },

    subscribe(call: (state: GroupAgentState) => void) {
      if (typeof call !== 'function' || core.destroyed) return () => {};
      const listener = { call };
      listeners.add(listener);
      call(core.state);
      return () => void listeners.delete(listener);
    },

    destroy() {
      core.destroyed = true;
      listeners.clear();
      for (const timer of Object.values(core.timers)) timer.clear();
    },
  };
  return core;
}

export type Core = ReturnType<typeof createCore>;

/** What stays aside of a conversation while another one is shown. The cups are the member's, not its. */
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
