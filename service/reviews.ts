import type { World } from './world';

/** What members hand in is looked at after this time, so that whoever tries the app sees the verdict too. */
const REVIEW_MS = 60_000;

const waiting = () => [] as { at: number; decide: () => void }[];

/** Has somebody look at what a member has handed in. */
export function handIn(world: World, decide: () => void) {
  world.table(waiting).push({ at: world.now().getTime() + REVIEW_MS, decide });
}

/** Decides whatever has waited long enough; called before each request, so no clock has to run. */
export function catchUp(world: World, now = world.now().getTime()) {
  const queue = world.table(waiting);
  while (queue[0] && queue[0].at <= now) queue.shift()!.decide();
}
