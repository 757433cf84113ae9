import { events } from '../platform/events';

/** How many times a member has signed out since the start. */
let leavings = 0;
events.on('SignedOut', () => {
  leavings += 1;
});

/** Returns a check that fails once the member has signed out. Used to ignore late answers. */
export function memberFence(): () => boolean {
  const now = leavings;
  return () => now === leavings;
}
