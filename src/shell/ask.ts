import axios, { type AxiosResponse } from 'axios';
import { settings } from '../settings';
import type { Failure } from '../store/failure';
import type { HttpRequest } from '../store/request';
import { member } from './member';
import { authorisation } from './ownHosts';
import { userAgent } from './userAgent';

export interface Answer<Body> {
  ok: boolean;
  /** 0 without an answer. */
  status: number;
  /** A record; a refusal may have one too. */
  body?: Body;
  /** Why it isn't ok. */
  failure?: Failure;
  header: (name: string) => string | undefined;
}

interface Options {
  /** A record is sent as JSON. */
  data?: object | FormData;
  /** How long nothing may happen, in milliseconds: what goes on moving takes as long as it needs. */
  timeout?: number;
  signal?: AbortSignal;
  /** The part that has been sent, from 0 to 1. */
  onProgress?: (sent: number) => void;
  /** Asks without saying who, for what caches may share. */
  asGuest?: boolean;
}

const PATIENCE = 15_000;

/**
 * Asks the service without a word to the member: no banner, no way to the sign-in page, and never a rejection.
 * `path` is relative to the service; a whole address may lead elsewhere, and then no token goes along.
 */
export async function ask<Body extends object = Record<string, unknown>>(
  method: HttpRequest['method'],
  path: string,
  { data, timeout = PATIENCE, signal, onProgress, asGuest }: Options = {},
): Promise<Answer<Body>> {
  await member.ready;
  const url = /^https?:/i.test(path) ? path : `${settings.restApi}${path}`;
  const end = new AbortController();
  let silent = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const wait = () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      silent = true;
      end.abort();
    }, timeout);
  };
  const cancel = () => end.abort();
  signal?.addEventListener('abort', cancel);
  if (signal?.aborted) cancel();
  wait();
  try {
    const response = await axios.request<unknown>({
      method,
      url,
      data,
      responseType: 'json',
      headers: { Accept: 'application/json', ...userAgent, ...(asGuest ? {} : authorisation(url)) },
      signal: end.signal,
      validateStatus: () => true,
      onUploadProgress({ progress = 0 }) {
        wait();
        onProgress?.(progress);
      },
      onDownloadProgress: wait,
    });
    return judge<Body>(response);
  } catch {
    const failure = silent ? 'timeout' : end.signal.aborted ? 'cancelled' : 'offline';
    return { ok: false, status: 0, failure, header: () => undefined };
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', cancel);
  }
}

function judge<Body extends object>({ status, data, headers }: AxiosResponse<unknown>): Answer<Body> {
  const body = typeof data === 'object' && data !== null ? (data as Body) : undefined;
  const failure = failureOf(status, body);
  return { ok: !failure, status, body, failure, header: (name) => headers[name.toLowerCase()] ?? undefined };
}

/** The service answers with a record, always: a page or nothing comes from somebody else. */
function failureOf(status: number, body?: object): Failure | undefined {
  if (status === 401) return 'signedOut';
  if (status < 200 || status > 299) return 'refused';
  return body ? undefined : 'unreadable';
}
