import type { FastifyRequest } from 'fastify';
import type { PageMeta, Paginate } from '../src/store/request';
import type { Member, World } from './world';

/** One request as the features see it. */
export interface Call {
  world: World;
  /** The signed-in member; absent for a guest. */
  me?: Member;
  /** The signed-in member, for requests that need one: a guest is sent to the sign-in page. */
  member(): Member;
  params: Record<string, string>;
  /** The decoded query: records from their JSON text, repeated keys as lists. */
  query: Query;
  // biome-ignore lint/suspicious/noExplicitAny: the feature checks what it reads
  body: any;
  /** An address on this service, as the caller can reach it. */
  url(path: string): string;
  /** Extra headers of the answer. */
  header(name: string, value: string): void;
}

// biome-ignore lint/suspicious/noExplicitAny: the feature checks what it reads
export type Query = Record<string, any>;

/** Answers the body of a success, or throws a `Refusal`. */
export type Answer = (call: Call) => unknown;

/** A feature's requests: 'GET /users/:id' and the like. Fixed words go before ids by themselves. */
export type Routes = Record<`${'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'} /${string}`, Answer>;

/** A failure that the member reads: `info` as a hint, `error` as an error. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: { error?: string; info?: string } & Record<string, unknown>,
  ) {
    super(body.error ?? body.info ?? `HTTP ${status}`);
  }
}

export const notFound = (what = '内容') => new Refusal(404, { error: `${what}不存在或已删除` });

/** The record, or the answer 404. */
export function orNotFound<T>(record: T | undefined, what?: string): T {
  if (record === undefined) throw notFound(what);
  return record;
}

/** One page of the rows, as the query's `paginate` asks for it. */
export function paged<Row>(rows: Row[], query: Query): { data: Row[]; meta: PageMeta } {
  const { page = 1, per = 10 } = (query.paginate ?? {}) as Partial<Paginate>;
  const size = Math.max(1, Math.min(100, Number(per) || 10));
  const current = Math.max(1, Number(page) || 1);
  return {
    data: rows.slice((current - 1) * size, current * size),
    meta: { current_page: current, total_pages: Math.ceil(rows.length / size), total_count: rows.length },
  };
}

/** The app sends records as JSON text and lists as repeated pairs whose key ends in "[]". */
export function decodeQuery(search: string): Query {
  const query: Query = {};
  for (const [key, text] of new URLSearchParams(search)) {
    if (key.endsWith('[]')) {
      const name = key.slice(0, -2);
      query[name] = [...(query[name] ?? []), decodeValue(text)];
    } else {
      query[key] = decodeValue(text);
    }
  }
  return query;
}

function decodeValue(text: string): unknown {
  if (text === 'true' || text === 'false') return text === 'true';
  if (!/^[{[]/.test(text)) return text;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** The address by which the caller reached the service. */
export const originOf = (request: FastifyRequest) => `${request.protocol}://${request.host}`;
