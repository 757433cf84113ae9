import type { AdapterResult } from './types';

/** A record from outside, before it has been checked. */
export type Fields = Record<string, unknown>;

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Rejects records with missing or additional keys. */
export const hasExactly = (value: unknown, keys: readonly string[]): value is Fields =>
  isRecord(value) &&
  Object.keys(value).length === keys.length &&
  keys.every((key) => Object.hasOwn(value, key));

export const hasOnly = (value: unknown, keys: readonly string[]): value is Fields =>
  isRecord(value) && Object.keys(value).every((key) => keys.includes(key));

export const isOneOf = <Item>(value: unknown, list: readonly Item[]): value is Item =>
  (list as readonly unknown[]).includes(value);

export const isWhole = (value: unknown, least: number, most = Number.MAX_SAFE_INTEGER): value is number =>
  Number.isSafeInteger(value) && (value as number) >= least && (value as number) <= most;

export const isAbsent = (value: unknown): value is null | undefined => value === undefined || value === null;

export const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';

/** A text that isn't empty and has at most `most` UTF-16 units. */
export const isTextOf = (value: unknown, most: number): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= most;

/** A text that isn't blank and has at most `most` characters, as a person counts them. */
export const isWritten = (value: unknown, most: number): value is string =>
  typeof value === 'string' && value.trim() !== '' && countCharacters(value) <= most;

/** Counts an emoji as one character. */
export const countCharacters = (text: string): number => {
  let count = 0;
  for (const _ of text) count += 1;
  return count;
};

/** Trims a text and cuts it to `most` UTF-16 units; null if nothing is left. */
export const trimmed = (value: unknown, most?: number): string | null =>
  (typeof value === 'string' && value.trim().slice(0, most)) || null;

const ISO = /^\d{4}-\d\d-\d\dT\d\d:\d\d(:\d\d(\.\d+)?)?(Z|[+-]\d\d:?\d\d)?$/;

export const isTime = (value: unknown): value is string =>
  typeof value === 'string' && ISO.test(value) && !Number.isNaN(Date.parse(value));

/** A text such as "telemetry:…", by which the service confirms an action. */
export const isReceipt = (value: unknown, kind: 'artifact' | 'telemetry' | 'referral'): value is string =>
  typeof value === 'string' && /^[^:]+:[^:\s]+$/.test(value) && value.startsWith(`${kind}:`);

export const accept = <Value>(value: Value): AdapterResult<Value> => ({ success: true, value });
export const refuse = (safeReason: string) => ({ success: false as const, safeReason });
