import type { Answer } from '../platform/exchange';
import type { HttpRequest } from '../store/request';
import { createClientUuid } from './clientUuid';

/** Returns the header by which the service recognises a repeated request. Older services ignore it. */
export const numbered = (number = createClientUuid()) => ({ 'Idempotency-Key': number });

interface Change {
  request: HttpRequest;
  number: string;
}

/** The changes for which no answer has come, by their content. */
const unanswered = new Map<string, Change>();

const contentOf = ({ method, url, params, data }: HttpRequest) => JSON.stringify([method, url, params, data]);

/** Called when the member knows the result of a change. Sending it again then counts as a new change. */
export const known = (request: HttpRequest) => void unanswered.delete(contentOf(request));

const partOf = ({ url }: HttpRequest) => /[^/]+/.exec(url)?.[0];

/**
 * Whether an earlier request without an answer would be a new one if it were sent again now. A request without
 * content, such as following somebody, may have been undone by any later change in the same part of the service
 * ("ideas", "users"). One with content, such as a comment, is only new after something was deleted there or
 * other content was sent to the same path. To stop following deletes nothing.
 */
function isPast(earlier: HttpRequest, now: HttpRequest) {
  if (partOf(earlier) !== partOf(now)) return false;
  const isSwitch = !earlier.data && !earlier.params;
  const deletes = now.method === 'DELETE' && !/\/un(follow|star)/.test(now.url);
  return isSwitch || deletes || now.url === earlier.url;
}

/**
 * Whether the answer tells what became of the change. A failure of the service or an expired sign-in doesn't say
 * whether an earlier attempt was successful. A refusal without a JSON body comes from a gateway or a public network.
 */
const isFinal = ({ ok, body, status, failure }: Answer<unknown>) =>
  ok || (!!body && failure === 'refused' && status < 500);

/**
 * Sends a change with an idempotency key. If no answer comes, the service may have carried it out nevertheless.
 * So the key is kept until one comes: when the browser or the member repeats the request, the service
 * recognises it and returns the first answer. A request with other content gets a new key.
 */
export async function sendOnce<Body>(
  request: HttpRequest,
  send: (headers: Record<string, string>) => Promise<Answer<Body>>,
): Promise<Answer<Body>> {
  if (request.method === 'GET') return send({});
  const content = contentOf(request);
  const change = unanswered.get(content) ?? { request, number: createClientUuid() };
  for (const [other, { request: earlier }] of unanswered) {
    if (other !== content && isPast(earlier, request)) unanswered.delete(other);
  }
  unanswered.set(content, change);
  const answer = await send(numbered(change.number));
  if (isFinal(answer) && unanswered.get(content) === change) unanswered.delete(content);
  return answer;
}
