/*
 * Sends one JSON request to the configured REST address with the stored user token, and reduces
 * the outcome to a status and an optional body, so callers branch on values instead of catching
 * errors.
 */
import { storage } from '../platform/storage';
import { settings } from '../settings';

export const ownToken = async () => (await storage.get('user_token').catch(() => null)) ?? '';

interface Answer {
  /** 0 without an answer. */
  status: number;
  body?: object;
}

/** Asks the service without a word to the member, and never fails. */
export async function ask(
  method: string,
  path: string,
  { data, timeout }: { data?: object; timeout: number },
): Promise<Answer> {
  const end = new AbortController();
  const timer = setTimeout(() => end.abort(), timeout);
  try {
    const response = await fetch(`${settings.restApi}${path}`, {
      method,
      headers: { Authorization: `Bearer ${await ownToken()}`, 'Content-Type': 'application/json' },
      body: data && JSON.stringify(data),
      signal: end.signal,
    });
    // The timer still runs while the body is read. A timeout here, like invalid JSON, drops the
    // body but keeps the HTTP status.
    const body: unknown = await response.json().catch(() => undefined);
    return { status: response.status, body: typeof body === 'object' && body ? body : undefined };
  } catch {
    return { status: 0 };
  } finally {
    clearTimeout(timer);
  }
}
