/** An action that describes a request to the REST API. The HTTP step of the shell sends it. */
export interface RequestAction<Body extends object = ResponseBody> {
  type: string;
  payload: { request: HttpRequest; [key: string]: unknown };
  meta?: RequestMeta;
  pageCacheTicket?: PageCacheTicket;
  /** Never set. It tells the compiler the type of the answer's body. */
  readonly answer?: Body;
}

export interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** Relative to the base URL. The leading "/" is optional. */
  url: string;
  /** The query. Records are sent as JSON and lists as repeated keys. Nulls are left out. */
  params?: Query;
  /** The JSON body. */
  data?: object;
}

export type Query = Record<string, unknown>;

/** The page that a list requests. Sent as `params.paginate`. */
export interface Paginate {
  page: number;
  per: number;
}

/** The query of a paged list. The reducer also reads the page from it. */
export interface PageQuery extends Query {
  paginate: Paginate;
}

export interface RequestMeta {
  detailV2?: DetailV2Request;
  [key: string]: unknown;
}

/**
 * Marks a request for a detail page that can be read in two parts: a public copy, and the fields for the
 * viewer.
 */
export interface DetailV2Request {
  resource: 'users' | 'ideas' | 'projects';
  id: number | string;
  isNumber?: boolean;
  pid?: string;
  refreshList?: boolean;
  isSelf?: boolean;
  forceLegacy?: boolean;
}

/** Identifies a cached first page, and the member and conditions for which it was requested. */
export interface PageCacheTicket {
  scope: string;
  token: string;
  page: string;
  variant: string;
  revision: string;
}

/** The common form of the server's answers. */
export interface ResponseBody<Data = unknown> {
  data?: Data;
  meta?: PageMeta;
  /** Shown as a success banner. */
  message?: string;
  /** Error messages. `info` is preferred to `error`. */
  info?: string;
  error?: string;
}

export interface PageMeta {
  current_page: number;
  total_pages: number;
  total_count: number;
}

export interface ListBody<Row> extends ResponseBody<Row[]> {}

/**
 * The result with which a dispatched request resolves. Failures are results too, so it never rejects. Only a
 * detail page read in two parts can reject.
 */
export interface ResultAction<Body extends object = ResponseBody> {
  type: string;
  payload?: { data: Body; status?: number; headers?: Record<string, string> };
  /** The reason for the failure. Read it with `failureOf` and `failureText`. */
  error?: unknown;
  meta?: { previousAction?: RequestAction; [key: string]: unknown };
  /** Set if the result comes from the page cache. */
  pageCacheHydration?: boolean;
}

/** An action without a request. */
export interface PlainAction {
  type: string;
  payload?: Record<string, unknown>;
}

interface RequestParts {
  params?: Query;
  data?: object;
  /** Additional values that the reducers read from the request. */
  payload?: Record<string, unknown>;
  meta?: RequestMeta;
}

/** Creates a request. It is sent when the action is dispatched. */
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

/** Escapes one segment of a path, because ids can also come from links. */
export const seg = (id: number | string) => encodeURIComponent(String(id));

/** Returns the list, or an empty one if a broken answer contains something else. */
export const listOf = <Entry>(list: readonly Entry[] | null | undefined): readonly Entry[] =>
  Array.isArray(list) ? list : [];

/** Returns the rows of an answer. Entries that aren't records are left out. */
export const rowsOf = <Row>({ data }: ListBody<Row>): Row[] =>
  Array.isArray(data) ? data.filter((row) => typeof row === 'object' && row !== null) : [];

/** Returns the body of a successful answer, or nothing for a failure. */
export function bodyOf<Body extends object>(result: ResultAction<Body> | undefined): Body | undefined {
  return result?.error ? undefined : result?.payload?.data;
}
