import { fail, success } from './actionTypes';
import {
  type PageMeta,
  type Paginate,
  type RequestAction,
  type ResponseBody,
  type ResultAction,
  rowsOf,
} from './request';

/**
 * Any action that a reducer can receive: a request, its result, or a plain action. Handlers must expect missing
 * fields, because answers can be broken.
 */
export interface StoreAction {
  type: string;
  // biome-ignore lint/suspicious/noExplicitAny: each handler knows the payload of its own type
  payload?: any;
  error?: unknown;
  meta?: { previousAction?: RequestAction; [key: string]: unknown };
}

export type Handler<State> = (state: State, action: StoreAction) => State;

/** Creates a reducer from a table of handlers. An unknown type leaves the state unchanged. */
export function reducerOf<State>(initial: State, handlers: Record<string, Handler<State>>) {
  return (state: State = initial, action: StoreAction): State => {
    const handler = Object.hasOwn(handlers, action.type) ? handlers[action.type] : undefined;
    return handler ? handler(state, action) : state;
  };
}

/** Creates a handler that only sets the given fields. */
export const sets =
  <State>(values: Partial<NoInfer<State>>): Handler<State> =>
  (state) => ({ ...state, ...values });

/** Returns the body of an answer. */
// biome-ignore lint/suspicious/noExplicitAny: the handler knows what its request answers
export const answerOf = (action: StoreAction): any => action.payload?.data ?? {};

/** Returns the additional values of the request to which a result belongs. */
export const sentWith = (action: StoreAction): Record<string, unknown> =>
  action.meta?.previousAction?.payload ?? {};

/** Returns the rows with one of them changed. All others stay the same objects. */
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

/** Creates the handlers of a request with a loading flag and an error, which the next request clears. */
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
    [success(type)]: (state, action) => ({
      ...state,
      ...flags(false, null),
      ...onSuccess?.(state, action),
    }),
    // An error without details must still count as one.
    [fail(type)]: (state, action) => ({ ...state, ...flags(false, action.error ?? {}) }),
  };
};

/** The names of the fields that hold a paged list. */
export interface PagedFields<State> {
  list: keyof State;
  meta?: keyof State;
  loading?: keyof State;
  refreshing?: keyof State;
  noMore?: keyof State;
  error?: keyof State;
}

export interface PagedRules {
  /** Where to read the page number, which decides whether rows are replaced or added. */
  pageFrom: 'request' | 'answer';
  /** With '>=', an empty list that has no pages counts as complete too. */
  ends: '=' | '>=';
  /** Empties the list when its first page is requested. */
  emptyOnFirst?: boolean;
  /** Clears the error when a page is requested, not only after the next success. */
  forgetsError?: boolean;
}

/**
 * Creates the three handlers of a paged list. The first page replaces the rows, further pages are added, and a
 * failure keeps them.
 */
export function pagedList<State extends object>(
  type: string,
  fields: PagedFields<State>,
  rules: PagedRules,
  /** Reads further fields of the answer, such as an alert. Called for every page. */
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
        // Lists without a `refreshing` field use `loading` for the first page too.
        loading: fields.refreshing === undefined || !first,
        refreshing: first,
        noMore: false,
        ...(rules.emptyOnFirst && first ? { list: [] } : undefined),
        ...(rules.forgetsError ? { error: null } : undefined),
      });
    },
    [success(type)]: (state, action) => {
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
    [fail(type)]: (state, action) =>
      set(state, { loading: false, refreshing: false, error: (action as ResultAction).error }),
  };
}
