import type { Answer } from '../platform/exchange';
import type { HttpRequest } from '../store/request';
import { createClientUuid } from './clientUuid';
import { member } from './member';
import { frontPage } from './navigation';

/** Returns the header by which the service recognises a repeated request. Older services ignore it. */
export const numbered = (number = createClientUuid()) => ({ 'Idempotency-Key': number });

/** A change whose result the member doesn't know yet. */
interface Change {
  path: string;
  content: string;
  /** The open form, or the button, from which it was sent. */
  source: string;
  isButton: boolean;
  number: string;
  /** How often the member has changed the form since it was first sent. */
  edits: number;
  running: boolean;
  /** Whether an attempt has got no answer, so that it may have been successful. */
  lost: boolean;
}

let open: readonly Change[] = [];

/** The own profile is the record of the signed-in member. */
const pathOf = ({ url }: HttpRequest) =>
  `/${url.trim().replace(/^\//, '')}`.replace(/^\/users\/profile$/, `/users/${member.id}`);

function describe(request: HttpRequest): Pick<Change, 'path' | 'content' | 'source' | 'isButton'> {
  const { method, params, data } = request;
  const path = pathOf(request);
  const fields = Object.entries({ ...params, ...data });
  // Ids say what the change is about. All other fields are what the member has typed or chosen.
  const ids = fields.filter(([name]) => name.endsWith('_id'));
  return {
    path,
    content: JSON.stringify([method, path, params, data]),
    source: JSON.stringify([frontPage.key(), method, path, ids]),
    isButton: ids.length === fields.length,
  };
}

const isWithin = (path: string, outer: string) => `${path}/`.startsWith(`${outer}/`);

/** Whether a path leads to the record that was changed, to a part of it, or to the list that contains it. */
function isAbout(path: string, { path: changed }: Change) {
  const record = /^.*?\/\d+(?=\/|$)/.exec(changed)?.[0];
  return isWithin(changed, path) || (!!record && isWithin(path, record));
}

/**
 * Whether the answer tells what became of the change. A failure of the service or an expired sign-in doesn't say
 * whether an earlier attempt was successful. A refusal without a JSON body comes from a gateway or a public network.
 */
const isFinal = ({ ok, body, status, failure }: Answer<unknown>) =>
  ok || (!!body && failure === 'refused' && status < 500);

/**
 * Sends a request so that a change counts once, even if its answer is lost and the member sends it again.
 *
 * A change belongs to the form or button from which it was sent. Until it succeeds, all attempts from there have
 * the same number, even if the member changes the text in between: the service then changes the record that the
 * first attempt created. The same content sent from another page is a further attempt too, because a form may
 * have been closed and filled in again. A change is past as soon as its record has been loaded again, since the
 * member then sees what became of it. The next press is a new wish. Pressing another button of the same record,
 * such as the one that takes the change back, has the same effect on a button.
 */
export async function sendOnce<Body>(
  request: HttpRequest,
  send: (headers: Record<string, string>) => Promise<Answer<Body>>,
): Promise<Answer<Body>> {
  const isRead = request.method === 'GET';
  const path = pathOf(request);
  const past = open.filter(
    (one) => !one.running && isAbout(path, one) && (isRead || (one.isButton && one.path !== path)),
  );
  if (isRead) {
    const answer = await send({});
    if (answer.ok) open = open.filter((one) => !past.includes(one));
    return answer;
  }

  const sent = describe(request);
  const same = open.find(({ content }) => content === sent.content);
  const before = same ?? open.find(({ running, source }) => !running && source === sent.source);
  const { number = createClientUuid(), edits = -1, lost = false } = before ?? {};
  const change = { ...sent, number, edits: same ? edits : edits + 1, running: true, lost };
  open = [...open.filter((one) => one !== before && !past.includes(one)), change];

  const answer = await send(numbered(`${number}/${change.edits}`));
  // If an earlier attempt was successful, a refusal only concerns what the member has changed since.
  const isKnown = answer.ok || (!lost && isFinal(answer));
  open = open.flatMap((one) => {
    if (one.number !== number) return one;
    return isKnown ? [] : { ...one, running: false, lost: true };
  });
  return answer;
}
