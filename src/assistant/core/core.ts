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

/** A task that the service runs for the member, and the place where it was requested. */
export interface AssistantTask extends AssistantTaskRow, TaskPlace {}

interface TaskPlace {
  circleId?: number;
  /** The circle's version at the start. A text that was written for an older version no longer fits. */
  version?: number;
  /** The message that a suggested reply is for. */
  targetId?: number | null;
}

/** Never changed in place: every change makes a new object. */
export interface AssistantState {
  userId: number | null;
  uiConfig: AssistantUiConfig | null;
  quota: AssistantQuota | null;
  unread: AssistantUnread;
  sidebar: AssistantSidebar | null;
  /** The conversation with the assistant, oldest message first. */
  messages: AssistantMessage[];
  next: HistoryCursor | null;
  /** The open partner circle. */
  circle: AssistantCircle | null;
  groupMessages: AssistantMessage[];
  /** Whether the circle's messages are still loading. */
  groupLoading: boolean;
  groupNext: HistoryCursor | null;
  matches: AssistantMatch[];
  matchingStatus: string | null;
  tasks: Record<number, AssistantTask>;
  /** Suggested replies, by the id of the message that they are for. */
  suggestions: Record<number, string>;
  /** An error code. `errorText` returns its text. */
  error: string | null;
  /** Whether something is being sent. */
  busy: boolean;
}

/** The result of a request. Requests never reject. */
export interface AssistantResult<Body = unknown> {
  ok: boolean;
  /** 0 if there was no answer. */
  status: number;
  data?: Body;
  error?: string;
  /** Another member has signed in since the request, so the answer must be ignored. */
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

/** The state when no circle is open. */
export const noCircle = {
  circle: null,
  groupMessages: [],
  groupLoading: false,
  groupNext: null,
  matches: [],
  matchingStatus: null,
  suggestions: {},
};

/**
 * A post that must not be carried out twice. It keeps its id until the service has clearly accepted or refused it.
 */
interface Pending {
  requestId: string;
  text: string;
  /** There was no answer, so the post may or may not have arrived. */
  lost?: true;
  /** The conversation was loaded since, so the member can see whether the post has arrived. */
  seen?: true;
}

const isSame = (one: unknown, other: unknown) =>
  one === other || (typeof one === 'object' && JSON.stringify(one) === JSON.stringify(other));

const PATIENCE = 12_000;
/** After these, it is unknown whether the service has carried out the request. */
const OPEN_ENDED = [0, 408, 502, 503, 504];

export const refusal = (error?: string): AssistantResult<never> => ({ ok: false, status: 0, error });

export interface AssistantOptions {
  request?: typeof ask;
  newId?: () => string;
}

/** What all parts of the assistant share: the state, the requests, and the checks for late answers. */
export function createCore({ request = ask, newId = createClientUuid }: AssistantOptions = {}) {
  let state = blank();
  const watchers = createWatchers();
  const pending = new Map<string, Pending>();
  const underWay = new Map<string, Promise<AssistantResult<object>>>();
  const turns = { member: 0, circle: 0, refresh: 0, notices: 0 };
  /** What couldn't be loaded, each with its error. */
  const failedLoads = new Map<string, string>();
  /** Whether `error` comes from a failed load. It then disappears when loading works again. */
  let errorPasses = false;

  function publish(next: AssistantState) {
    state = next;
    watchers.tell();
  }

  /** Changes the state. Values with equal content are skipped, so that a poll without news redraws nothing. */
  function patch(changes: Partial<AssistantState>) {
    if ('error' in changes) errorPasses = false;
    const changed = Object.entries(changes).filter(
      ([key, value]) => !isSame(value, state[key as keyof AssistantState]),
    );
    if (changed.length) publish({ ...state, ...Object.fromEntries(changed) });
  }

  /** Notes whether a load has worked. Its error never replaces that of the member's own action. */
  function noteLoad(what: 'talk' | 'circle' | 'tasks', error?: string) {
    if (error) failedLoads.set(what, error);
    else failedLoads.delete(what);
    if (state.error && !errorPasses) return;
    patch({ error: [...failedLoads.values()].at(-1) ?? null });
    errorPasses = true;
  }

  /** Returns a check that fails once a new turn of this kind has begun. `begins` starts a new turn. */
  function fence(kind: keyof typeof turns, begins = false) {
    if (begins) turns[kind] += 1;
    const turnAtStart = turns[kind];
    return () => turnAtStart === turns[kind];
  }

  /** Clears the member's data. Answers that are still under way are ignored. */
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
    // The answer came from somewhere else, such as a hotspot's sign-in page. Its status says nothing about the
    // service.
    const status = answer.failure === 'unreadable' ? 0 : answer.status;
    const { error = status ? `http_${status}` : 'network_error' } = (body ?? {}) as { error?: unknown };
    return { ok, status, data: body, error: typeof error === 'string' ? error : `http_${status}` };
  }

  /**
   * Returns the pending post for this key. A repeat of the same text keeps its id. Returns undefined while another
   * text under this key is unsettled.
   */
  function identify(key: string, text: string): Pending | undefined {
    const known = pending.get(key);
    if (known?.text === text) return known;
    if (known && !known.seen) return undefined;
    const fresh = { requestId: newId(), text };
    pending.set(key, fresh);
    return fresh;
  }

  /**
   * Sends a change. A second call with the same content returns the running request. With `once`, the service
   * recognises a repeat after a lost answer and carries it out only once.
   */
  function post<Body extends object = Record<string, unknown>>(
    key: string,
    path: string,
    body: object,
    options: { once?: boolean; quiet?: boolean } = {},
  ): Promise<AssistantResult<Body>> {
    const requestKey = JSON.stringify([key, body]);
    const answer = underWay.get(requestKey) ?? postAnew<Body>(key, path, body, options);
    underWay.set(requestKey, answer);
    void answer.finally(() => underWay.get(requestKey) === answer && underWay.delete(requestKey));
    return answer as Promise<AssistantResult<Body>>;
  }

  async function postAnew<Body extends object>(
    key: string,
    path: string,
    body: object,
    { once = false, quiet = false },
  ): Promise<AssistantResult<Body>> {
    if (!isOpen()) return refusal('ai_assistant_unavailable');
    const pendingPost = once ? identify(key, JSON.stringify(body)) : undefined;
    if (once && !pendingPost) {
      patch({ error: 'idempotency_conflict' });
      return refusal('idempotency_conflict');
    }
    patch({ error: null, ...(!quiet && { busy: true }) });
    const data = pendingPost ? { ...body, request_id: pendingPost.requestId } : body;
    const answer = await call<Body & { quota?: unknown }>('POST', path, data);
    if (answer.stale) return answer;
    patch({
      error: answer.error ?? null,
      ...(!quiet && { busy: false }),
      ...(answer.data?.quota !== undefined && { quota: quotaView(answer.data.quota) }),
    });
    if (!pendingPost) return answer;
    if (!answer.ok && OPEN_ENDED.includes(answer.status)) pendingPost.lost = true;
    else if (pending.get(key) === pendingPost) pending.delete(key);
    return answer;
  }

  /**
   * Call this before loading a conversation, and the returned function afterwards. The member can then see whether a
   * post with a lost answer has arrived, so a different text may be sent. Until then, the lost post blocks it.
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

  /** Removes the proposals for a circle that its owner has just edited, since they are based on the old text. */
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
