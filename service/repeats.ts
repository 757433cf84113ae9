import { createHash } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import type { Member } from './world';

/** Answers are kept for an hour, longer than anybody repeats a request. */
const KEPT = 3_600_000;
const MOST = 5000;

/**
 * The app repeats a request if its answer was lost or the member pressed twice. Both have the same idempotency
 * key. A repeated request then changes nothing: it gets the first one's answer, after waiting for it if
 * necessary.
 */
export class Repeats {
  /** The oldest first. */
  private readonly answers = new Map<string, { at: number; answer: Promise<string> }>();

  /** Returns the answer as JSON. Refused requests aren't remembered, so that they can succeed later. */
  answer(request: FastifyRequest, member: Member | undefined, work: () => Promise<object>): Promise<string> {
    const { method, url, body, headers } = request;
    const content = JSON.stringify([headers['idempotency-key'], member?.id, method, url, body]);
    const key = createHash('sha256').update(content).digest('base64');
    const known = this.answers.get(key);
    if (known) return known.answer;
    this.forget();
    const answer = work().then((given) => JSON.stringify(given));
    this.answers.set(key, { at: Date.now(), answer });
    answer.catch(() => this.answers.delete(key));
    return answer;
  }

  private forget() {
    for (const [key, { at }] of this.answers) {
      if (this.answers.size < MOST && at > Date.now() - KEPT) break;
      this.answers.delete(key);
    }
  }
}
