import { events } from '../platform/events';

/** How often another member than the last one has signed in since the start. */
let changes = 0;
events.on('MemberChanged', () => {
  changes += 1;
});

/** Remembers who asks. The returned function tells whether an answer is still for that member. */
export function memberFence(): () => boolean {
  const now = changes;
  return () => now === changes;
}
