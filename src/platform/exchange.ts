import type { AxiosInstance, AxiosRequestConfig, AxiosResponse } from 'axios';
import { type Failure, failed, failureOf } from '../store/failure';

export interface Answer<Body> {
  ok: boolean;
  /** 0 if no answer came. */
  status: number;
  /** The answer's JSON record. Errors can have one too. */
  body?: Body;
  /** Set if the request has failed. */
  failure?: Failure;
  header: (name: string) => string | undefined;
}

interface Patience {
  /**
   * The request fails if nothing is sent or received for this many milliseconds. As long as data arrives, it
   * can take any time.
   */
  timeout?: number;
  signal?: AbortSignal;
}

export interface Waiting extends Patience {
  /** The share that has been sent, from 0 to 1. */
  onProgress?: (sent: number) => void;
}

const PATIENCE = 15_000;

/** Runs `work` with an idle timeout that `moves()` resets. */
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

/** Sends a request and returns the answer, whatever its status. Rejects with a `Failure` if none comes. */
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

/** Requests a JSON record. Never rejects. */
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
  // Changes may be answered without a body. If there is text instead of a record, it comes from another server,
  // such as a public network's sign-in page.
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

/** Used for downloads: no file of ours is a web page, so one must be a public network's sign-in page. */
export const isWebPage = (contentType: unknown) => /^text\/html/i.test(String(contentType));
