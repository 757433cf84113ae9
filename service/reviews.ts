import type { World } from './world';

/** Reviews are short, so that people who try the app see the result soon. */
const REVIEW_MS = 60_000;

const waiting = () => [] as { record: object; at: number; decide: () => void }[];

/**
 * Starts a review. `decide` is called when it ends. If the record is sent again before that, the review starts
 * anew.
 */
export function handIn(world: World, record: object, decide: () => void) {
  const queue = world.table(waiting);
  const before = queue.findIndex((one) => one.record === record);
  if (before >= 0) queue.splice(before, 1);
  queue.push({ record, at: world.now().getTime() + REVIEW_MS, decide });
}

/** Ends all reviews that are due. Called before each request, so no timer is needed. */
export function catchUp(world: World, now = world.now().getTime()) {
  const queue = world.table(waiting);
  while (queue[0] && queue[0].at <= now) queue.shift()!.decide();
}
