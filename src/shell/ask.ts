import axios from 'axios';
import { type Answer, exchange, type Waiting } from '../platform/exchange';
import { settings } from '../settings';
import type { HttpRequest } from '../store/request';
import { member } from './member';
import { numbered } from './once';
import { authorisation } from './ownHosts';
import { userAgent } from './userAgent';

export type { Answer } from '../platform/exchange';

interface Options extends Waiting {
  /** Records are sent as JSON. */
  data?: object | FormData;
  /** Sends no token, so that caches can share the answer. */
  asGuest?: boolean;
}

/**
 * Sends a request without showing its errors to the member. It never rejects, and an expired sign-in doesn't
 * open the sign-in page. `path` is relative to the service. It can also be a full address, to which the token
 * is only sent if it belongs to the service.
 */
export async function ask<Body extends object = Record<string, unknown>>(
  method: HttpRequest['method'],
  path: string,
  { data, asGuest, ...waiting }: Options = {},
): Promise<Answer<Body>> {
  await member.ready;
  const isWhole = /^https?:/i.test(path);
  const url = isWhole ? path : `${settings.restApi}${path}`;
  const headers = {
    Accept: 'application/json',
    ...userAgent,
    ...(asGuest ? {} : authorisation(url)),
    // Protects against repeats by the browser only. Callers that repeat a request themselves must send an id of
    // their own.
    ...(isWhole || method === 'GET' ? {} : numbered()),
  };
  return exchange(axios, { method, url, data, headers }, waiting);
}
