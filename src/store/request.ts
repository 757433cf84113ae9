/** A store action that describes one call of the REST API; the shell's HTTP step sends it. */
export interface RequestAction<Body extends object = ResponseBody> {
  type: string;
  payload: { request: HttpRequest; [key: string]: unknown };
  meta?: RequestMeta;
  pageCacheTicket?: PageCacheTicket;
  /** Never set: tells the compiler what the server answers. */
  readonly answer?: Body;
}

export interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** Relative to the base URL, with or without a leading "/". */
  url: string;
  /** The query: records travel as JSON text, lists as repeated pairs, nulls not at all. */
  params?: Query;
  /** The JSON body. */
  data?: object;
}

export type Query = Record<string, unknown>;

/** The page request of a paged list, sent as `params.paginate`. */
export interface Paginate {
  page: number;
  per: number;
}

/** The query of a paged list whose page the reducer reads back. */
export interface PageQuery extends Query {
  paginate: Paginate;
}

export interface RequestMeta {
  detailV2?: DetailV2Request;
  [key: string]: unknown;
}

/** Marks a detail request that the fast detail reads may answer. */
export interface DetailV2Request {
  resource: 'users' | 'ideas' | 'projects';
  id: number | string;
  isNumber?: boolean;
  pid?: string;
  refreshList?: boolean;
  isSelf?: boolean;
  forceLegacy?: boolean;
}

/** Ties a cacheable first page to the member and the state it was asked for. */
export interface PageCacheTicket {
  scope: string;
  token: string;
  page: string;
  variant: string;
  revision: string;
}

/** The server's envelope. */
export interface ResponseBody<Data = unknown> {
  data?: Data;
  meta?: PageMeta;
  /** Shown as a success banner. */
  message?: string;
  /** Failures; `info` goes before `error`. */
  info?: string;
  error?: string;
}

export interface PageMeta {
  current_page: number;
  total_pages: number;
  total_count: number;
}

export interface ListBody<Row> extends ResponseBody<Row[]> {}

/** What the dispatch of a request resolves with: an answer or a failure, never a rejection. */
export interface ResultAction<Body extends object = ResponseBody> {
  type: string;
  payload?: { data: Body; status?: number; headers?: Record<string, string> };
  /** `failureOf` and `failureText` tell of which kind it is. */
  error?: unknown;
  meta?: { previousAction?: RequestAction; [key: string]: unknown };
  /** Set on a first page that comes from the page cache. */
  pageCacheHydration?: boolean;
}

/** An action that only the reducers see. */
export interface PlainAction {
  type: string;
  payload?: Record<string, unknown>;
}

interface RequestParts {
  params?: Query;
  data?: object;
  /** Further keys that the reducers read back from the request. */
  payload?: Record<string, unknown>;
  meta?: RequestMeta;
}

/** Describes one call; nothing is sent before the action is dispatched. */
export function request<Body extends object = ResponseBody>(
  type: string,
  method: HttpRequest['method'],
  url: string,
  { params, data, payload, meta }: RequestParts = {},
): RequestAction<Body> {
  const call: HttpRequest = { method, url };
  if (params) call.params = params;
  if (data) call.data = data;
  const action: RequestAction<Body> = { type, payload: { ...payload, request: call } };
  if (meta) action.meta = meta;
  return action;
}

/** One segment of a path. Ids also arrive as texts from links, so they are escaped. */
export const seg = (id: number | string) => encodeURIComponent(String(id));

/** The entries of a list; a broken answer may hold anything in its place. */
export const listOf = <Entry>(list: readonly Entry[] | null | undefined): readonly Entry[] =>
  Array.isArray(list) ? list : [];

/** The rows of a list's answer; what is no record is left out. */
export const rowsOf = <Row>({ data }: ListBody<Row>): Row[] =>
  Array.isArray(data) ? data.filter((row) => typeof row === 'object' && row !== null) : [];

/** The body of a successful answer; nothing for a failure or a request that was dropped. */
export function bodyOf<Body extends object>(result: ResultAction<Body> | undefined): Body | undefined {
  return result?.error ? undefined : result?.payload?.data;
}
