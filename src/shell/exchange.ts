import type { AxiosError, AxiosInstance, AxiosRequestConfig, AxiosResponse } from 'axios';
import type { Failure } from '../store/failure';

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

export interface Waiting {
  /** How long nothing may happen, in milliseconds: what goes on moving takes as long as it needs. */
  timeout?: number;
  signal?: AbortSignal;
  /** The part that has been sent, from 0 to 1. */
  onProgress?: (sent: number) => void;
}

const PATIENCE = 15_000;

/** Sends one request and waits as long as there is hope. Never rejects. */
export async function exchange<Body extends object>(
  client: AxiosInstance,
  request: AxiosRequestConfig,
  { timeout = PATIENCE, signal, onProgress }: Waiting = {},
): Promise<Answer<Body>> {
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
    const response = await client.request<unknown>({
      ...request,
      responseType: 'json',
      signal: end.signal,
      onUploadProgress({ progress = 0 }) {
        wait();
        onProgress?.(progress);
      },
      onDownloadProgress: wait,
    });
    return judge<Body>(response);
  } catch (error) {
    const { response } = error as AxiosError;
    if (response) return judge<Body>(response);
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
  return {
    ok: !failure,
    status,
    body,
    failure,
    header: (name) => headers?.[name.toLowerCase()] ?? undefined,
  };
}

/** The service always answers with a record: a web page or nothing at all comes from somebody else. */
function failureOf(status: number, body?: object): Failure | undefined {
  if (status === 401) return 'signedOut';
  if (status < 200 || status > 299) return 'refused';
  return body ? undefined : 'unreadable';
}
