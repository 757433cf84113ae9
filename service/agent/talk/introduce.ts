import { chats } from '../../chat/chats';
import type { Member } from '../../world';
import type { Heard } from './hear';
import { intentById } from './intents';
import type { Answer, Memory, Talk } from './memory';
import { choose } from './say';

// The agent writes to somebody only after a clear yes, and can tell whether they have answered.

/** Returns the people whom the member wants to meet. */
export function wantedBy({ memory }: Talk, { pointed }: Heard): Member[] {
  const chosen = pointed.chosen.flatMap(({ thing }) => thing.owner ?? []);
  if (chosen.length) return chosen;
  return memory.about ? [memory.about] : [];
}

export function tellOf({ world, me, memory }: Talk, people: Member[]) {
  for (const person of people) memory.told.set(person, chats(world).wroteAt(person, me));
}

/** Whether this person has answered the member or the agent's message. Undefined if nobody has written to them. */
export function hasAnswered({ world, me, memory }: Talk, person: Member): boolean | undefined {
  const { wroteAt } = chats(world);
  const words = wroteAt(person, me);
  const before = memory.told.get(person);
  if (before !== undefined) return words > before;
  const own = wroteAt(me, person);
  return own ? words > own : undefined;
}

/** If the question whether the agent may write to somebody is still open, asks it again after the answer. */
export function askAgain(talk: Talk, heard: Heard, given: Answer): Answer {
  const { memory, voice } = talk;
  const { open } = heard;
  // The question is dropped once the member continues with another subject.
  const isElsewhere = memory.theme !== undefined && memory.theme.turn > 0;
  if (!open || given.searched || given.control || memory.asksFor || isElsewhere) return given;
  memory.asksFor = open;
  const { [voice]: ways, replies } = intentById('introduce.open');
  const name = open.map((person) => person.name).join('、');
  const isAsked = heard.intent.id.startsWith('introduce');
  const text = isAsked
    ? given.text
    : `${given.text}\n\n${choose(memory, ways, ([way]) => way!, { name })!.text}`;
  memory.asksAside = !/^[^？]+？$/.test(text);
  return { ...given, text, replies: replies![0]! };
}

/** Returns the intent of a line that approves or refuses the first message which the agent has just drafted. */
export function verdictOnDraft({ theme }: Memory, { line, intent: { id } }: Heard): string | undefined {
  if (!theme?.id.startsWith('draft') || !/^(no|nod|introduce(\.not)?)$/.test(id)) return undefined;
  if (id === 'introduce' && /[他她约问]/.test(line)) return undefined;
  return id === 'no' || /别|不|先|算了/.test(line) ? 'introduce.own' : 'draft.send';
}
