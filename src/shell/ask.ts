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
  /** A record is sent as JSON. */
  data?: object | FormData;
  /** Asks without saying who, for what caches may share. */
  asGuest?: boolean;
}

/**
 * Asks the service without a word to the member: no banner, no way to the sign-in page, and never a rejection.
 * `path` is relative to the service; a whole address may lead elsewhere, and then no token goes along.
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
    // Only against a repeat by the browser. Whoever asks here numbers what may be sent again.
    ...(isWhole || method === 'GET' ? {} : numbered()),
  };
  return exchange(axios, { method, url, data, headers }, waiting);
}
