import { createHash } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import type { Member } from './world';

/** Longer than anybody goes on trying. */
const KEPT = 3_600_000;
const MOST = 5000;

/**
 * The first answers to requests that carry a number of their own, since such a request may come again: its answer was
 * lost, or the member pressed twice. A repeat changes nothing and gets the first answer, and waits for it if need be.
 */
export class Repeats {
  /** The oldest first. */
  private readonly answers = new Map<string, { at: number; answer: Promise<string> }>();

  /** Returns the answer as JSON. What was refused is asked anew. */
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
