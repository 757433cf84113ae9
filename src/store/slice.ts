import {
  type PageMeta,
  type Paginate,
  type RequestAction,
  type ResponseBody,
  type ResultAction,
  rowsOf,
} from './request';

/**
 * Any action as a reducer sees it: a request on its way, its result, or a plain action.
 * Fields are read defensively, since bare request actions and broken answers pass here too.
 */
export interface StoreAction {
  type: string;
  // biome-ignore lint/suspicious/noExplicitAny: each handler knows the payload of its own type
  payload?: any;
  error?: unknown;
  meta?: { previousAction?: RequestAction; [key: string]: unknown };
}

export type Handler<State> = (state: State, action: StoreAction) => State;

/** A reducer from a table of handlers; an unknown type answers the very same state. */
export function reducerOf<State>(initial: State, handlers: Record<string, Handler<State>>) {
  return (state: State = initial, action: StoreAction): State => {
    const handler = Object.hasOwn(handlers, action.type) ? handlers[action.type] : undefined;
    return handler ? handler(state, action) : state;
  };
}

/** A handler that only sets these fields. */
export const sets =
  <State>(values: Partial<NoInfer<State>>): Handler<State> =>
  (state) => ({ ...state, ...values });

/** The answer's body as a reducer reads it. */
// biome-ignore lint/suspicious/noExplicitAny: the handler knows what its request answers
export const answerOf = (action: StoreAction): any => action.payload?.data ?? {};

/** What the request of a result carried for the reducers. */
export const sentWith = (action: StoreAction): Record<string, unknown> =>
  action.meta?.previousAction?.payload ?? {};

/** The rows with `patch` laid over the one whose `id` is given; all others stay the same records. */
export function patchById<Row extends { id?: unknown }>(
  rows: Row[],
  id: unknown,
  patch: Partial<Row> | ((row: Row) => Partial<Row>),
): Row[] {
  if (id === undefined || id === null) return rows;
  return rows.map((row) =>
    row.id === id ? { ...row, ...(typeof patch === 'function' ? patch(row) : patch) } : row,
  );
}

export const withoutId = <Row extends { id?: unknown }>(rows: Row[], id: unknown): Row[] =>
  id === undefined || id === null ? rows : rows.filter((row) => row.id !== id);

/** The handlers of a request that shows a busy flag and, until the next try, its failure. */
export const busyRequest = <State extends object>(
  type: string,
  { loading, error }: { loading: keyof State; error?: keyof State },
  onSuccess?: (state: State, action: StoreAction) => Partial<State>,
): Record<string, Handler<State>> => {
  const flags = (busy: boolean, failure: unknown) => ({
    [loading]: busy,
    ...(error === undefined ? undefined : { [error]: failure }),
  });
  return {
    [type]: (state) => ({ ...state, ...flags(true, null) }),
    [`${type}_SUCCESS`]: (state, action) => ({
      ...state,
      ...flags(false, null),
      ...onSuccess?.(state, action),
    }),
    // A failure counts as one even when nothing is known about it.
    [`${type}_FAIL`]: (state, action) => ({ ...state, ...flags(false, action.error ?? {}) }),
  };
};

/** The fields of a slice that hold one paged list; a list without a flag leaves it out. */
export interface PagedFields<State> {
  list: keyof State;
  meta?: keyof State;
  loading?: keyof State;
  refreshing?: keyof State;
  noMore?: keyof State;
  error?: keyof State;
}

export interface PagedRules {
  /** Where the page number that decides between replacing and appending is read. */
  pageFrom: 'request' | 'answer';
  /** '>=' also ends an empty list that has no pages at all. */
  ends: '=' | '>=';
  /** Empties the list as soon as page 1 is asked for. */
  emptyOnFirst?: boolean;
  /** Forgets the failure as soon as a page is asked for; otherwise the next success does. */
  forgetsError?: boolean;
}

/**
 * The three handlers of one paged list, to be placed in a slice's table:
 * page 1 replaces, later pages append, a failure keeps what is shown.
 */
export function pagedList<State extends object>(
  type: string,
  fields: PagedFields<State>,
  rules: PagedRules,
  /** Page-level fields of the answer, such as an alert; called for every page. */
  // biome-ignore lint/suspicious/noExplicitAny: the slice names the body that it reads
  more?: (state: State, body: any, page: number) => Partial<State>,
): Record<string, Handler<State>> {
  const set = (state: State, values: Partial<Record<keyof PagedFields<State>, unknown>>): State => {
    const next = { ...state } as Record<PropertyKey, unknown>;
    for (const [role, value] of Object.entries(values)) {
      const field = fields[role as keyof PagedFields<State>];
      if (field !== undefined) next[field] = value;
    }
    return next as State;
  };
  const pageOf = (sent: unknown) =>
    (sent as { request?: { params?: { paginate?: Paginate } } } | undefined)?.request?.params?.paginate
      ?.page ?? 1;

  return {
    [type]: (state, action) => {
      const first = pageOf(action.payload) === 1;
      return set(state, {
        // A list without a refreshing flag shows page 1 as loading too.
        loading: fields.refreshing === undefined || !first,
        refreshing: first,
        noMore: false,
        ...(rules.emptyOnFirst && first ? { list: [] } : undefined),
        ...(rules.forgetsError ? { error: null } : undefined),
      });
    },
    [`${type}_SUCCESS`]: (state, action) => {
      const body = answerOf(action) as ResponseBody<unknown[]> & Record<string, unknown>;
      const meta = body.meta as PageMeta | undefined;
      const page = rules.pageFrom === 'answer' ? (meta?.current_page ?? 1) : pageOf(sentWith(action));
      const rows = rowsOf(body);
      const current = meta?.current_page ?? page;
      const total = meta?.total_pages ?? current;
      const next = set(state, {
        list: page === 1 ? rows : [...(state[fields.list] as unknown[]), ...rows],
        meta: meta ?? {},
        loading: false,
        refreshing: false,
        noMore: rules.ends === '=' ? current === total : current >= total,
        error: null,
      });
      return more ? { ...next, ...more(next, body, page) } : next;
    },
    [`${type}_FAIL`]: (state, action) =>
      set(state, { loading: false, refreshing: false, error: (action as ResultAction).error }),
  };
}
