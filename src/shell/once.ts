import type { Answer } from '../platform/exchange';
import type { HttpRequest } from '../store/request';
import { createClientUuid } from './clientUuid';

/** The header by which the service knows a request again. An older service doesn't look at it. */
export const numbered = (number = createClientUuid()) => ({ 'Idempotency-Key': number });

interface Change {
  request: HttpRequest;
  number: string;
}

/** The changes that have had no answer, by what they say. */
const unanswered = new Map<string, Change>();

const partOf = ({ url }: HttpRequest) => /[^/]+/.exec(url)?.[0];

/**
 * Whether the earlier request, sent once more, is wanted anew. A switch, such as following somebody, may have been
 * turned back by any other change in its part of the service ("ideas", "users"). What carries content, such as a
 * comment, is only wanted again once something was deleted there, or replaced by other content.
 */
function isPast(earlier: HttpRequest, now: HttpRequest) {
  if (partOf(earlier) !== partOf(now)) return false;
  const isSwitch = !earlier.data && !earlier.params;
  return isSwitch || now.method === 'DELETE' || now.url === earlier.url;
}

/**
 * Sends a request that changes something under a number of its own. When the connection dies, the service may have
 * acted all the same. So the number stays until an answer comes: a repeat by the browser or by another press of the
 * member is the same request, and the service returns its first answer. Other content is another request.
 */
export async function sendOnce<Body>(
  request: HttpRequest,
  send: (headers: Record<string, string>) => Promise<Answer<Body>>,
): Promise<Answer<Body>> {
  const { method, url, params, data } = request;
  if (method === 'GET') return send({});
  const content = JSON.stringify([method, url, params, data]);
  const change = unanswered.get(content) ?? { request, number: createClientUuid() };
  for (const [other, { request: earlier }] of unanswered) {
    if (other !== content && isPast(earlier, request)) unanswered.delete(other);
  }
  unanswered.set(content, change);
  const answer = await send(numbered(change.number));
  // A refusal of the service is a record. A web page comes from a gateway or a public network.
  const answered = answer.ok || answer.body;
  if (answered && unanswered.get(content) === change) unanswered.delete(content);
  return answer;
}
