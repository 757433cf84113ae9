import type { AxiosInstance, AxiosRequestConfig, AxiosResponse } from 'axios';
import { type Failure, failed, failureOf } from '../store/failure';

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

interface Patience {
  /** How long nothing may happen, in milliseconds: what goes on moving takes as long as it needs. */
  timeout?: number;
  signal?: AbortSignal;
}

export interface Waiting extends Patience {
  /** The part that has been sent, from 0 to 1. */
  onProgress?: (sent: number) => void;
}

const PATIENCE = 15_000;

/** Waits for the work as long as there is hope: it calls `moves` at each sign of life, and stops at `end`. */
export async function whileMoving<Result>(
  work: (end: AbortSignal, moves: () => void) => Promise<Result>,
  { timeout = PATIENCE, signal }: Patience = {},
): Promise<Result> {
  const end = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let stop = (_why: Failure) => {};
  const stopped = new Promise<never>((_, reject) => {
    stop = (why) => {
      reject(failed(why));
      end.abort();
    };
  });
  const moves = () => {
    clearTimeout(timer);
    if (!end.signal.aborted) timer = setTimeout(stop, timeout, 'timeout');
  };
  const cancel = () => stop('cancelled');
  signal?.addEventListener('abort', cancel);
  if (signal?.aborted) cancel();
  moves();
  try {
    return await Promise.race([stopped, work(end.signal, moves)]);
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', cancel);
  }
}

/** Sends one request and answers whatever comes back. Rejects with a `Failure` when nothing does. */
export async function transfer(
  client: AxiosInstance,
  request: AxiosRequestConfig,
  { onProgress, ...patience }: Waiting = {},
): Promise<AxiosResponse<unknown>> {
  try {
    return await whileMoving(
      (signal, moves) =>
        client.request<unknown>({
          ...request,
          signal,
          validateStatus: () => true,
          onUploadProgress({ progress = 0 }) {
            moves();
            onProgress?.(progress);
          },
          onDownloadProgress: moves,
        }),
      patience,
    );
  } catch (error) {
    throw failureOf(error) ? error : failed('offline');
  }
}

/** Asks for a record. Never rejects. */
export async function exchange<Body extends object>(
  client: AxiosInstance,
  request: AxiosRequestConfig,
  waiting?: Waiting,
): Promise<Answer<Body>> {
  try {
    const isRead = (request.method ?? 'GET') === 'GET';
    return judge<Body>(await transfer(client, { ...request, responseType: 'json' }, waiting), isRead);
  } catch (error) {
    return { ok: false, status: 0, failure: failureOf(error), header: () => undefined };
  }
}

function judge<Body extends object>(
  { status, data, headers }: AxiosResponse<unknown>,
  isRead: boolean,
): Answer<Body> {
  const body = typeof data === 'object' && data !== null ? (data as Body) : undefined;
  // What only changes something may be done without a word. A web page comes from somebody else than the service.
  const isSound = !!body || (!isRead && !data);
  const failure = flawOf(status, isSound);
  return {
    ok: !failure,
    status,
    body,
    failure,
    header: (name) => headers?.[name.toLowerCase()] ?? undefined,
  };
}

function flawOf(status: number, isSound: boolean): Failure | undefined {
  if (status === 401) return 'signedOut';
  if (status < 200 || status > 299) return 'refused';
  return isSound ? undefined : 'unreadable';
}

/** Files are never web pages: such an answer is the sign-in page of a public network. */
export const isWebPage = (contentType: unknown) => /^text\/html/i.test(String(contentType));
