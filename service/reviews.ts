import type { World } from './world';

/** Reviews are short, so that people who try the app see the result soon. */
const REVIEW_MS = 60_000;

const waiting = () => [] as { at: number; decide: () => void }[];

/** Starts a review. `decide` is called when it ends. */
export function handIn(world: World, decide: () => void) {
  world.table(waiting).push({ at: world.now().getTime() + REVIEW_MS, decide });
}

/** Ends all reviews that are due. Called before each request, so no timer is needed. */
export function catchUp(world: World, now = world.now().getTime()) {
  const queue = world.table(waiting);
  while (queue[0] && queue[0].at <= now) queue.shift()!.decide();
}
