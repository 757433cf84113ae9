import { createWatchers } from '../../platform/watchers';
import { aiEntry } from '../../shell/aiEntry';
import { ask } from '../../shell/ask';
import { createClientUuid } from '../../shell/clientUuid';
import { member } from '../../shell/member';
import type {
  AssistantMatch,
  AssistantQuota,
  AssistantTaskRow,
  AssistantUiConfig,
  AssistantUnread,
  HistoryCursor,
} from '../../store/records/assistant';
import type { AssistantMessage } from './messages';
import { type AssistantCircle, type AssistantSidebar, quotaView } from './views';

/** A job that the service does for the member, and where they asked for it. */
export interface AssistantTask extends AssistantTaskRow, TaskPlace {}

interface TaskPlace {
  circleId?: number;
  /** The circle's at the start: what is written for an older one no longer fits. */
  version?: number;
  /** The message that a suggestion answers. */
  targetId?: number | null;
}

/** Replaced as a whole at every change; nothing in it is ever changed in place. */
export interface AssistantState {
  userId: number | null;
  uiConfig: AssistantUiConfig | null;
  quota: AssistantQuota | null;
  unread: AssistantUnread;
  sidebar: AssistantSidebar | null;
  /** The talk with the assistant, the oldest first. */
  messages: AssistantMessage[];
  next: HistoryCursor | null;
  /** The partner circle that is open, with its talk. */
  circle: AssistantCircle | null;
  groupMessages: AssistantMessage[];
  /** The circle's talk is still on its way. */
  groupLoading: boolean;
  groupNext: HistoryCursor | null;
  matches: AssistantMatch[];
  matchingStatus: string | null;
  tasks: Record<number, AssistantTask>;
  /** Suggested replies by the message that they answer. */
  suggestions: Record<number, string>;
  /** A code for `errorText`. */
  error: string | null;
  /** Something is being sent. */
  busy: boolean;
}

/** The result of every request; none rejects. */
export interface AssistantResult<Body = unknown> {
  ok: boolean;
  /** 0 when no answer came. */
  status: number;
  data?: Body;
  error?: string;
  /** Another member has signed in since: the answer isn't theirs. */
  stale?: true;
}

const blank = (): AssistantState => ({
  userId: Number(member.id) || null,
  uiConfig: null,
  quota: null,
  unread: { conversation: 0, circles: 0, total: 0 },
  sidebar: null,
  messages: [],
  next: null,
  circle: null,
  groupMessages: [],
  groupLoading: false,
  groupNext: null,
  matches: [],
  matchingStatus: null,
  tasks: {},
  suggestions: {},
  error: null,
  busy: false,
});

/** What shows nothing of a circle. */
export const noCircle = {
  circle: null,
  groupMessages: [],
  groupLoading: false,
  groupNext: null,
  matches: [],
  matchingStatus: null,
  suggestions: {},
};

/** A post that must not count twice. Its id lives until an answer settles it. */
interface Pending {
  requestId: string;
  text: string;
  /** No answer came. */
  lost?: true;
  /** The conversation was loaded since, so the member has seen whether it arrived. */
  seen?: true;
}

const isSame = (one: unknown, other: unknown) =>
  one === other || (typeof one === 'object' && JSON.stringify(one) === JSON.stringify(other));

const PATIENCE = 12_000;
/** After these nobody knows whether the service has done it. */
const OPEN_ENDED = [0, 408, 502, 503, 504];

export const refusal = (error?: string): AssistantResult<never> => ({ ok: false, status: 0, error });

export interface AssistantOptions {
  request?: typeof ask;
  newId?: () => string;
}

/** What all parts of the assistant share: its state, its requests, and the fences around their answers. */
export function createCore({ request = ask, newId = createClientUuid }: AssistantOptions = {}) {
  let state = blank();
  const watchers = createWatchers();
  const pending = new Map<string, Pending>();
  const underWay = new Map<string, Promise<AssistantResult<object>>>();
  const turns = { member: 0, circle: 0, refresh: 0, notices: 0 };
  /** What can't be loaded at the moment, and why. */
  const failedLoads = new Map<string, string>();
  /** `error` tells of such a failure, and goes with it. */
  let errorPasses = false;

  function publish(next: AssistantState) {
    state = next;
    watchers.tell();
  }

  /** What a poll has brought once more stays the same object: nothing is drawn again for it. */
  function patch(changes: Partial<AssistantState>) {
    if ('error' in changes) errorPasses = false;
    const changed = Object.entries(changes).filter(
      ([key, value]) => !isSame(value, state[key as keyof AssistantState]),
    );
    if (changed.length) publish({ ...state, ...Object.fromEntries(changed) });
  }

  /** After something was loaded, or failed to. What the member's own request has failed with stays until they act. */
  function noteLoad(what: 'talk' | 'circle' | 'tasks', error?: string) {
    if (error) failedLoads.set(what, error);
    else failedLoads.delete(what);
    if (state.error && !errorPasses) return;
    patch({ error: [...failedLoads.values()].at(-1) ?? null });
    errorPasses = true;
  }

  /** Remembers the turn, or begins a new one. The returned function tells whether it still lasts. */
  function fence(kind: keyof typeof turns, begins = false) {
    if (begins) turns[kind] += 1;
    const own = turns[kind];
    return () => own === turns[kind];
  }

  /** Forgets the member: nothing of theirs is shown, sent again or taken in from now on. */
  function reset() {
    for (const kind of Object.keys(turns) as (keyof typeof turns)[]) turns[kind] += 1;
    pending.clear();
    underWay.clear();
    failedLoads.clear();
    publish(blank());
  }
  const isOpen = () => aiEntry.get() === 'ai_assistant';
  aiEntry.watch(() => !isOpen() && reset());

  async function call<Body extends object = Record<string, unknown>>(
    method: 'GET' | 'POST' | 'PATCH',
    path: string,
    data?: object,
  ): Promise<AssistantResult<Body>> {
    const isCurrent = fence('member');
    const options = { data, timeout: PATIENCE };
    const { ok, body, ...answer } = await request<Body>(method, `/micro/ai_assistant${path}`, options);
    if (!isCurrent()) return { ok: false, status: 0, stale: true };
    if (ok) return { ok, status: answer.status, data: body };
    // A page of somebody else tells nothing of the service.
    const status = answer.failure === 'unreadable' ? 0 : answer.status;
    const { error = status ? `http_${status}` : 'network_error' } = (body ?? {}) as { error?: unknown };
    return { ok, status, data: body, error: typeof error === 'string' ? error : `http_${status}` };
  }

  /** The same words under the same key carry the same id until an answer settles them. */
  function identify(key: string, text: string): Pending | undefined {
    const known = pending.get(key);
    if (known?.text === text) return known;
    if (known && !known.seen) return undefined;
    const fresh = { requestId: newId(), text };
    pending.set(key, fresh);
    return fresh;
  }

  /**
   * Sends a change. A second tap while it runs sends nothing and gets the same result. `once`: the service counts a
   * repeat after a lost answer only once.
   */
  function post<Body extends object = Record<string, unknown>>(
    key: string,
    path: string,
    body: object,
    options: { once?: boolean; quiet?: boolean } = {},
  ): Promise<AssistantResult<Body>> {
    const own = JSON.stringify([key, body]);
    const answer = underWay.get(own) ?? postAnew<Body>(key, path, body, options);
    underWay.set(own, answer);
    void answer.finally(() => underWay.get(own) === answer && underWay.delete(own));
    return answer as Promise<AssistantResult<Body>>;
  }

  async function postAnew<Body extends object>(
    key: string,
    path: string,
    body: object,
    { once = false, quiet = false },
  ): Promise<AssistantResult<Body>> {
    if (!isOpen()) return refusal('ai_assistant_unavailable');
    const own = once ? identify(key, JSON.stringify(body)) : undefined;
    if (once && !own) {
      patch({ error: 'idempotency_conflict' });
      return refusal('idempotency_conflict');
    }
    patch({ error: null, ...(!quiet && { busy: true }) });
    const data = own ? { ...body, request_id: own.requestId } : body;
    const answer = await call<Body & { quota?: unknown }>('POST', path, data);
    if (answer.stale) return answer;
    patch({
      error: answer.error ?? null,
      ...(!quiet && { busy: false }),
      ...(answer.data?.quota !== undefined && { quota: quotaView(answer.data.quota) }),
    });
    if (!own) return answer;
    if (!answer.ok && OPEN_ENDED.includes(answer.status)) own.lost = true;
    else if (pending.get(key) === own) pending.delete(key);
    return answer;
  }

  /**
   * Call this before loading a conversation, and the returned function once it is loaded: the member then sees whether
   * a post with a lost answer has arrived, so other words may follow it. Otherwise it would block the conversation.
   */
  function lostPosts(isMeant: (key: string) => boolean) {
    const lost = [...pending].filter(([key, { lost }]) => lost && isMeant(key));
    return () => {
      for (const [, one] of lost) one.seen = true;
    };
  }

  function recordTask(task: AssistantTaskRow | undefined, place: TaskPlace = {}) {
    if (Number.isSafeInteger(task?.id)) {
      patch({ tasks: { ...state.tasks, [task!.id]: { ...task!, ...place } } });
    }
  }

  /** What the assistant would have changed in a circle is out of date once the owner has written it anew. */
  function dropProposals(circleId: number) {
    const tasks = Object.values(state.tasks).map((task) => {
      const { proposals } = task.result ?? {};
      if (!Array.isArray(proposals)) return task;
      const others = proposals.filter(({ circle_id }) => circle_id !== circleId);
      return { ...task, result: { ...task.result, proposals: others } };
    });
    patch({ tasks: Object.fromEntries(tasks.map((task) => [task.id, task])) });
  }

  return {
    get state() {
      return state;
    },
    subscribe: watchers.watch,
    patch,
    noteLoad,
    fence,
    isOpen,
    call,
    post,
    lostPosts,
    recordTask,
    dropProposals,
  };
}

export type Core = ReturnType<typeof createCore>;
