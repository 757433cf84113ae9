/*
 * Keeps the app's copy of the chat access record and derives from it how full the cup is at a
 * given moment. The reducer hands received records to the merge, which picks the newer one and
 * stores how far the service's clock is from the device's. The view adds that offset to the
 * current time, so the cup drains between answers without a request. A drink whose answer was lost
 * stays pending, and its retry outlives loads and received records.
 */
import type {
  ChatAccess,
  ChatAccessOperation,
  ChatAccessState,
  ChatAccessView,
  DrinkKey,
  PendingSearch,
  PendingSearchOutcome,
} from './types';

export const createInitialChatAccessState = (): ChatAccessState => ({
  status: 'idle',
  snapshot: null,
  serverClockOffsetMs: 0,
  pendingOperation: null,
  errorCode: null,
  action: null,
  refreshRequested: false,
  lastOutcome: null,
});

/**
 * Returns a text for comparing two records of the same revision. The time and the phase may differ, so they are left
 * out.
 */
const contentOf = ({ session, ...access }: ChatAccess) =>
  JSON.stringify({ ...access, serverTime: null, session: { ...session, phase: null } });

/** Keeps the retry of a drink whose answer was lost, so that other answers don't remove it. */
const retryOf = ({ pendingOperation, action, errorCode }: ChatAccessState) =>
  pendingOperation && action === 'retry_start' ? { action, errorCode } : undefined;

export function mergeChatAccessProjection(
  state: ChatAccessState,
  snapshot: ChatAccess | null,
  receivedAtMs = Date.now(),
): ChatAccessState {
  const { snapshot: current } = state;
  // A lower revision is out of date whatever its time, so it is dropped without touching the clock
  // offset.
  if (!snapshot || (current && snapshot.revision < current.revision)) return state;
  const serverTime = Date.parse(snapshot.serverTime);
  // With equal revisions the server time decides: an earlier one arrived late and is dropped,
  // while an equal or later one may still bring a new phase and clock offset.
  if (current?.revision === snapshot.revision) {
    if (serverTime < Date.parse(current.serverTime)) return state;
    // Neither record can be preferred here, so the current one stays and a refresh is requested.
    // If a retry is waiting, its error code replaces the conflict code.
    if (contentOf(snapshot) !== contentOf(current))
      return { ...state, refreshRequested: true, errorCode: 'chat_access_conflict', ...retryOf(state) };
  }
  // The retry must be spread last, or the nulls above it would remove it. For the offset, a server
  // time of 09:32 received at 09:10 by the device gives plus 22 minutes.
  return {
    ...state,
    status: 'ready',
    snapshot,
    serverClockOffsetMs: serverTime - receivedAtMs,
    errorCode: null,
    action: null,
    refreshRequested: false,
    ...retryOf(state),
  };
}

export type ChatAccessAction =
  | { type: 'CHAT_ACCESS_LOADING'; reason?: string }
  | { type: 'CHAT_ACCESS_UNAVAILABLE' | 'CHAT_ACCESS_FAILED'; errorCode?: string | null }
  | { type: 'CHAT_ACCESS_RECEIVED'; snapshot: ChatAccess; receivedAtMs: number }
  | { type: 'CHAT_ACCESS_START_BEGIN'; operation: ChatAccessOperation }
  | {
      type: 'CHAT_ACCESS_START_SUCCEEDED';
      snapshot: ChatAccess;
      outcome: PendingSearchOutcome;
      receivedAtMs: number;
    }
  | {
      type: 'CHAT_ACCESS_START_BUSINESS_FAILED';
      snapshot: ChatAccess;
      receivedAtMs: number;
      errorCode: string;
      action?: string | null;
    }
  | { type: 'CHAT_ACCESS_START_NETWORK_FAILED'; errorCode?: string | null }
  | { type: 'CHAT_ACCESS_START_FAILED'; errorCode?: string | null; action?: string | null };

export function reduceChatAccess(state: ChatAccessState, action: ChatAccessAction): ChatAccessState {
  switch (action.type) {
    case 'CHAT_ACCESS_LOADING':
      // A record that is already there stays visible while a new one loads.
      return { ...state, status: state.snapshot ? 'ready' : 'loading', errorCode: null, ...retryOf(state) };
    case 'CHAT_ACCESS_UNAVAILABLE': {
      const errorCode = action.errorCode || 'not_available';
      // Starts again from the initial state, so the record, the pending operation and its retry
      // are all gone.
      return { ...createInitialChatAccessState(), status: 'unavailable', errorCode };
    }
    case 'CHAT_ACCESS_FAILED': {
      const errorCode = action.errorCode || 'chat_access_unavailable';
      const status = state.snapshot ? 'ready' : 'error';
      return { ...state, status, errorCode, action: null, ...retryOf(state) };
    }
    case 'CHAT_ACCESS_RECEIVED':
      return mergeChatAccessProjection(state, action.snapshot, action.receivedAtMs);
    case 'CHAT_ACCESS_START_BEGIN':
      // Clearing `action` ends any earlier retry, so `retryOf` keeps nothing while this attempt is
      // running.
      return {
        ...state,
        pendingOperation: action.operation,
        errorCode: null,
        action: null,
        lastOutcome: null,
      };
    case 'CHAT_ACCESS_START_SUCCEEDED':
      // The merge comes first because it may carry the retry over, and the fields after it then
      // clear that. A refresh requested by a conflict stays set.
      return {
        ...mergeChatAccessProjection(state, action.snapshot, action.receivedAtMs),
        pendingOperation: null,
        errorCode: null,
        action: null,
        lastOutcome: action.outcome,
      };
    case 'CHAT_ACCESS_START_BUSINESS_FAILED':
      // The service did answer, so the operation is settled as well, and its error replaces
      // whatever the merge left.
      return {
        ...mergeChatAccessProjection(state, action.snapshot, action.receivedAtMs),
        pendingOperation: null,
        errorCode: action.errorCode,
        action: action.action ?? null,
      };
    case 'CHAT_ACCESS_START_NETWORK_FAILED':
      // `pendingOperation` is deliberately left alone: it holds the idempotency key that the retry
      // needs, and `retryOf` works only while it is set.
      return { ...state, errorCode: action.errorCode || 'network_error', action: 'retry_start' };
    case 'CHAT_ACCESS_START_FAILED': {
      const errorCode = action.errorCode || 'start_failed';
      return { ...state, pendingOperation: null, errorCode, action: action.action ?? null };
    }
  }
}

const NO_CUP = { active: false, phase: 'none', remainingMs: 0, fill: 0 } as const;

export function chatAccessView(
  { snapshot, serverClockOffsetMs }: ChatAccessState,
  now = Date.now(),
): ChatAccessView {
  if (!snapshot) return { available: false, ...NO_CUP };
  const serverNow = now + serverClockOffsetMs;
  const { active, startedAt, cupEmptyAt, expiresAt } = snapshot.session;
  // A missing time becomes NaN instead of throwing.
  const [start, empty, end] = [startedAt, cupEmptyAt, expiresAt].map((time) => Date.parse(time ?? '')) as [
    number,
    number,
    number,
  ];
  // The negated comparison also catches an `end` of NaN, which `serverNow >= end` would let
  // through.
  if (!active || !(serverNow < end)) return { available: true, ...NO_CUP, snapshot, serverNow };
  const cup = { available: true, active: true, snapshot, serverNow };
  if (serverNow >= empty) return { ...cup, phase: 'lingering', remainingMs: end - serverNow, fill: 0 };
  const remainingMs = empty - serverNow;
  // With 20 of 30 minutes left the fill is 2/3. The upper limit of 1 covers a moment before the
  // start, when more than the whole span remains.
  return { ...cup, phase: 'drinking', remainingMs, fill: Math.min(1, remainingMs / (empty - start)) };
}

/** The search that waits for a cup; undefined once it has expired by the service's clock. */
export function usablePendingSearch({ snapshot, serverNow = 0 }: ChatAccessView): PendingSearch | undefined {
  const search = snapshot?.pendingSearch;
  // A search that expires at exactly this moment no longer counts.
  return search && Date.parse(search.expiresAt) > serverNow ? search : undefined;
}

/** What the service pours for each drink on the venue's menus. */
const DRINK_APPEARANCE_TO_KEY = {
  'orange-cold-brew': 'coffee',
  dirty: 'coffee',
  'tonic-americano': 'coffee',
  'founder-highball': 'cocktail',
  'purple-negroni': 'cocktail',
  'lime-zero-proof': 'juice',
} as const satisfies Record<string, DrinkKey>;

/**
 * Derived from the table's keys, so a new drink there extends the type by itself.
 */
export type DrinkAppearance = keyof typeof DRINK_APPEARANCE_TO_KEY;

/**
 * `Object.hasOwn` ignores inherited names such as `toString`, which the `in` operator would accept
 * as drinks.
 */
const isAppearance = (value: string): value is DrinkAppearance =>
  Object.hasOwn(DRINK_APPEARANCE_TO_KEY, value);

export const mapAppearanceToDrinkKey = (appearance: string): DrinkKey | null =>
  isAppearance(appearance) ? DRINK_APPEARANCE_TO_KEY[appearance] : null;
