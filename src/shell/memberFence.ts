import { events } from '../platform/events';

/** How often a member has signed out since the start. */
let leavings = 0;
events.on('SignedOut', () => {
  leavings += 1;
});

/** Remembers who asks. The returned function tells whether an answer is still for them. */
export function memberFence(): () => boolean {
  const now = leavings;
  return () => now === leavings;
}
