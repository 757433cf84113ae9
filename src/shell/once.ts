import type { Answer } from '../platform/exchange';
import type { HttpRequest } from '../store/request';
import { createClientUuid } from './clientUuid';

/** The header by which the service knows a request again. An older service doesn't look at it. */
export const numbered = (number = createClientUuid()) => ({ 'Idempotency-Key': number });

interface Change {
  content: string;
  number: string;
}

/**
 * The latest change in each part of the service ("ideas", "users") that has had no answer. Only the latest: after
 * another change there, the same content is wanted anew, such as following somebody again.
 */
const unanswered = new Map<string, Change>();

/**
 * Sends a request that changes something under a number of its own. When the connection dies, the service may have
 * acted all the same. So the number stays until an answer comes: a repeat by the browser or by another press of the
 * member is the same request, and the service returns its first answer. Other content is another request.
 */
export async function sendOnce<Body>(
  { method, url, params, data }: HttpRequest,
  send: (headers: Record<string, string>) => Promise<Answer<Body>>,
): Promise<Answer<Body>> {
  if (method === 'GET') return send({});
  const part = /[^/]+/.exec(url)?.[0] ?? '';
  const content = JSON.stringify([method, url, params, data]);
  const earlier = unanswered.get(part);
  const change = earlier?.content === content ? earlier : { content, number: createClientUuid() };
  unanswered.set(part, change);
  const answer = await send(numbered(change.number));
  // A web page in place of an answer comes from a public network, not from the service.
  const answered = answer.status > 0 && answer.failure !== 'unreadable';
  if (answered && unanswered.get(part) === change) unanswered.delete(part);
  return answer;
}
