import type {
  FacadeResult,
  GroupAgentFacade,
  GroupAgentMessage,
  GroupAgentState,
  VisitRequest,
} from '../../agent/types';
import { createClientUuid, validClientUuid } from '../../shell/clientUuid';
import type { Navigation } from '../../shell/navigation';

/** One stay on the screen, from its focus until another page covers it. */
export interface VisitCursor {
  visitId: string | null;
  active: boolean;
  /** The baselines below have been taken. */
  ready: boolean;
  /** It has been decided whether the host greets. */
  attempted: boolean;
  /** Why no greeting comes. */
  lastError: string | null;
  /** The messages and runs from before this visit. */
  baselineMessageKeys: readonly string[];
  baselineRunIds: readonly string[];
  /** The member continues an earlier conversation, so the host doesn't greet. */
  continuingConversation?: boolean;
}

export const newVisit = (visitId: string | null): VisitCursor => ({
  visitId,
  active: true,
  ready: false,
  attempted: false,
  lastError: null,
  baselineMessageKeys: [],
  baselineRunIds: [],
});

type Keyed = Partial<Pick<GroupAgentMessage, 'id' | 'clientMessageId' | 'runId' | 'text'>> & {
  role?: string;
  sender?: string;
};

/** Identifies a message. The local copy and the service's record have the same key. */
export function visitMessageKey({ clientMessageId, runId, id, text = '', ...by }: Keyed): string {
  if (clientMessageId) return `client:${clientMessageId}`;
  const role = by.role ?? (by.sender === 'user' ? 'user' : 'assistant');
  if (runId) return `run:${runId}:${role}`;
  return `id:${id || `${role}:${text}`}`;
}

/** Whether everything is loaded and connected, so that the state is complete. */
const isSettled = (state: GroupAgentState) =>
  state.bootstrapStatus === 'ready' &&
  state.historyStatus === 'loaded' &&
  state.capability.loaded &&
  state.capability.enabled &&
  state.connection.transportReady &&
  !state.debug.switching;

interface VisitOptions {
  facade: Pick<GroupAgentFacade, 'enterPage' | 'leaveVenue' | 'enterVenue' | 'recoverVenue'>;
  navigation: Pick<Navigation, 'addListener' | 'isFocused'>;
  getVenueContext: () => Partial<VisitRequest>;
  onVisit: (visit: VisitCursor) => void;
  /** Called when a visit begins. */
  onFocus: () => void;
}

/** Begins a visit whenever the screen gets the focus, and has the host greet once in each. */
export function createVisits({ facade, navigation, getVenueContext, onVisit, onFocus }: VisitOptions) {
  let latest: GroupAgentState | undefined;
  let cursor: VisitCursor | undefined;
  let focused = false;
  let destroyed = false;
  let entryAllowed = false;
  let ends: (() => void)[] = [];

  function change(fields: Partial<VisitCursor>) {
    if (!cursor) return;
    cursor = { ...cursor, ...fields };
    if (!destroyed) onVisit(cursor);
  }

  function takeBaselines() {
    if (!cursor || cursor.ready || !latest || !isSettled(latest)) return;
    const { messages, runs } = latest;
    change({
      ready: true,
      continuingConversation: messages.length > 0,
      baselineMessageKeys: messages.map(visitMessageKey),
      baselineRunIds: Object.keys(runs),
    });
  }

  /** Has the host greet if he may and hasn't yet in this visit. */
  function flush() {
    if (destroyed || !focused || !cursor || cursor.attempted || !entryAllowed) return;
    if (!latest || !isSettled(latest)) return;
    if (cursor.continuingConversation) return change({ attempted: true, lastError: null });
    const { debug, capability, executionModeLiveReady } = latest;
    const current = cursor.visitId ?? '';
    const visitId = executionModeLiveReady && !validClientUuid(current) ? createClientUuid() : current;
    const closed = debug.adminMode
      ? 'unsupported_bucket'
      : capability.venueEntry?.enabled
        ? null
        : 'venue_entry_disabled';
    change({ visitId, attempted: true, lastError: closed });
    if (closed) return;
    const answer = facade.enterVenue({ visitId, spaceId: 'community_cafe', ...getVenueContext() });
    if (!answer.ok) change({ lastError: answer.errorCode || 'not_ready' });
  }

  function focus() {
    if (destroyed || focused) return;
    focused = true;
    void facade.enterPage();
    onFocus();
    cursor = newVisit(createClientUuid());
    takeBaselines();
    change({});
    flush();
  }

  function blur() {
    if (destroyed || !focused) return;
    focused = false;
    facade.leaveVenue();
    change({ active: false });
  }

  return {
    start() {
      if (destroyed || ends.length) return;
      ends = [navigation.addListener('focus', focus), navigation.addListener('blur', blur)];
      if (navigation.isFocused()) focus();
    },
    observe(state: GroupAgentState) {
      latest = state;
      takeBaselines();
    },
    flush,
    /** The host greets only after this has been called. */
    resumeEntry() {
      entryAllowed = true;
      flush();
    },
    /** Ends the visit and begins another. */
    greetAgain() {
      blur();
      focus();
    },
    async recover(): Promise<FacadeResult> {
      if (!focused || destroyed) return { ok: false, errorCode: 'not_ready' };
      return facade.recoverVenue({ manual: true });
    },
    destroy() {
      blur();
      destroyed = true;
      for (const end of ends) end();
      ends = [];
    },
  };
}
