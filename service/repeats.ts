import { createHash } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import type { Member } from './world';

/** Answers are kept for an hour, longer than anybody repeats a request. */
const KEPT = 3_600_000;
const MOST = 5000;

/** Runs `make` once for each open form, and returns its result again when the form is sent again. */
export type Once = <Made>(make: () => Made) => Made;

interface Sent {
  at: number;
  /** How often the member had changed the form before. */
  edits: number;
  content: string;
  answer: Promise<string>;
  /** What the first attempt has created, if anything. */
  made: unknown[];
}

const digest = (parts: unknown[]) => createHash('sha256').update(JSON.stringify(parts)).digest('base64');

/**
 * The app repeats a request if its answer was lost or the member pressed twice. All attempts from one open form
 * have the same idempotency key. If the content is the same too, nothing is changed: the request gets the first
 * one's answer, after waiting for it if necessary. If the member has changed the content, it is carried out, but
 * what a route creates by `once` isn't created again. After the "/" in the key, the app counts these changes, so
 * that an attempt that arrives too late can't replace a newer one.
 */
export class Repeats {
  /** The oldest first. */
  private readonly sent = new Map<string, Sent>();

  /** Returns the answer as JSON. Refused requests aren't remembered, so that they can succeed later. */
  answer(
    request: FastifyRequest,
    member: Member | undefined,
    work: (once: Once) => Promise<object>,
  ): Promise<string> {
    const { method, url, body, headers } = request;
    const [number, edits = 0] = String(headers['idempotency-key']).split('/');
    const form = digest([number, member?.id, method, url.split('?')[0]]);
    const content = digest([url, body]);
    const before = this.sent.get(form);
    if (before && (before.content === content || before.edits > Number(edits))) return before.answer;
    this.forget();
    const made = before?.made ?? [];
    const once: Once = (make) => {
      if (!made.length) made.push(make());
      return made[0] as ReturnType<typeof make>;
    };
    const answer = work(once).then((given) => JSON.stringify(given));
    this.sent.set(form, { at: Date.now(), edits: Number(edits), content, answer, made });
    answer.catch(() => (before ? this.sent.set(form, before) : this.sent.delete(form)));
    return answer;
  }

  private forget() {
    for (const [form, { at }] of this.sent) {
      if (this.sent.size < MOST && at > Date.now() - KEPT) break;
      this.sent.delete(form);
    }
  }
}
