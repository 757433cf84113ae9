/*
 * Replaces the default axios adapter, so that requests are recorded and answered within the test
 * process instead of going over the network.
 */
import axios, { AxiosError, CanceledError } from 'axios';

export interface Asked {
  method: string;
  url: URL;
  token?: string;
  data: unknown;
}

/** Answers the app's requests that use `ask`. If `answer` returns nothing, the service can't be reached. */
export function answerSilently(
  answer: (asked: Asked) => { status?: number; body?: unknown } | undefined | Promise<{ body: unknown }>,
): Asked[] {
  // The caller gets this same array before any request is made, and it grows with each one,
  // including those that fail later.
  const all: Asked[] = [];
  axios.defaults.adapter = async (config) => {
    const token = config.headers.get('Authorization')?.toString();
    const asked = {
      method: config.method ?? '',
      url: new URL(axios.getUri(config)),
      token,
      data: config.data,
    };
    all.push(asked);
    // An already aborted signal fires no further event, so it is checked as well.
    const ended = new Promise<never>((_, reject) => {
      config.signal?.addEventListener?.('abort', () => reject(new CanceledError()));
      if (config.signal?.aborted) reject(new CanceledError());
    });
    const given = await Promise.race([answer(asked), ended]);
    if (!given) throw new AxiosError('Network Error', 'ERR_NETWORK', config);
    // Without a status the answer counts as 200. A 404 resolves too, because axios leaves
    // rejecting by status to the adapter.
    const { status = 200, body } = { status: 200, ...given };
    return { data: body, status, statusText: '', headers: {}, config };
  };
  return all;
}
