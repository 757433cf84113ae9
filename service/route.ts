import type { FastifyRequest } from 'fastify';
import type { PageMeta, Paginate } from '../src/store/request';
import type { Once } from './repeats';
import type { Schema, Shape } from './shapes';
import type { Member, World } from './world';

/** One request, as the features' handlers receive it. */
export interface Call<Body = unknown> {
  world: World;
  /** The signed-in member. Undefined for guests. */
  me?: Member;
  /** Returns the signed-in member. For guests the request fails, and the app opens the sign-in page. */
  member(): Member;
  params: Record<string, string>;
  /** The decoded query: records are parsed from JSON, repeated keys become lists. */
  query: Query;
  /** Returns a text from the query exactly as the member wrote it, even if it looks like a list or a number. */
  written(name: string): string;
  /** Only routes made by `withBody` can read it. */
  body: Body;
  /** Returns the address of a path on this service, as the caller can reach it. */
  url(path: string): string;
  /**
   * Creates a record, or spends something, only once, even if the member changes the form and sends it again
   * after its answer was lost. The record then gets the new content. Each route can use this once.
   */
  once: Once;
  /** Adds a header to the answer. */
  header(name: string, value: string): void;
}

// biome-ignore lint/suspicious/noExplicitAny: the feature checks what it reads
export type Query = Record<string, any>;

/** Returns the body of the answer, or throws a `Refusal`. */
export interface Answer {
  (call: Call): unknown;
  /** What the request's body must contain. */
  body?: Schema;
}

/** Makes a route that reads the request's body. It is only called with bodies of this shape. */
export const withBody = <Body extends object>(
  { schema }: Shape<Body>,
  answer: (call: Call<Body>) => unknown,
): Answer => Object.assign((call: Call) => answer(call as Call<Body>), { body: schema });

/**
 * The handlers of a feature by method and path, such as 'GET /users/:id'. A path with a fixed word wins over
 * one with a parameter.
 */
export type Routes = Record<`${'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'} /${string}`, Answer>;

/** An error answer with a text for the member. The app shows `info` as a hint and `error` as an error. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: { error?: string; info?: string } & Record<string, unknown>,
  ) {
    super(body.error ?? body.info ?? `HTTP ${status}`);
  }
}

export const notFound = (what = '内容') => new Refusal(404, { error: `${what}不存在或已删除` });

/** Returns the record, or fails with status 404. */
export function orNotFound<T>(record: T | undefined, what?: string): T {
  if (record === undefined) throw notFound(what);
  return record;
}

/** Returns the page of rows that the query's `paginate` asks for. */
export function paged<Row>(rows: Row[], query: Query): { data: Row[]; meta: PageMeta } {
  const { page = 1, per = 10 } = (query.paginate ?? {}) as Partial<Paginate>;
  const size = Math.max(1, Math.min(100, Number(per) || 10));
  const current = Math.max(1, Number(page) || 1);
  return {
    data: rows.slice((current - 1) * size, current * size),
    meta: { current_page: current, total_pages: Math.ceil(rows.length / size), total_count: rows.length },
  };
}

/** The app sends records as JSON, and lists as repeated keys that end with "[]". */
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

/** Returns the origin under which the caller reached the service. */
export const originOf = (request: FastifyRequest) => `${request.protocol}://${request.host}`;
