import { chats } from '../../chat/chats';
import type { Member } from '../../world';
import type { Heard } from './hear';
import type { Talk } from './memory';

// The agent tells somebody of the member only after a clear yes, and knows whether they have answered.

/** Whom the member wants to meet. */
export function wantedBy({ memory }: Talk, { pointed }: Heard): Member[] {
  const chosen = pointed.chosen.flatMap(({ thing }) => thing.owner ?? []);
  if (chosen.length) return chosen;
  return memory.about ? [memory.about] : [];
}

export function tellOf({ world, me, memory }: Talk, people: Member[]) {
  for (const person of people) memory.told.set(person, chats(world).wroteAt(person, me));
}

/** Whether somebody has answered the member, or what was said in their name; undefined when nobody wrote to them. */
export function hasAnswered({ world, me, memory }: Talk, person: Member): boolean | undefined {
  const { wroteAt } = chats(world);
  const words = wroteAt(person, me);
  const before = memory.told.get(person);
  if (before !== undefined) return words > before;
  const own = wroteAt(me, person);
  return own ? words > own : undefined;
}
