import type { Query } from '../store/request';

const encode = (text: string) => encodeURIComponent(text).replace(/%20/g, '+');

const textOf = (value: unknown) => (typeof value === 'object' ? JSON.stringify(value) : String(value));

/** Encodes the query for the service: lists as repeated `key[]`, records as JSON. Nulls are left out. */
export function encodeQuery(params: Query): string {
  return Object.entries(params)
    .flatMap(([key, value]): [string, unknown][] =>
      Array.isArray(value) ? value.map((entry) => [`${key}[]`, entry]) : [[key, value]],
    )
    .filter(([, value]) => value !== null && value !== undefined)
    .map(([key, value]) => `${encode(key)}=${encode(textOf(value))}`)
    .join('&');
}
