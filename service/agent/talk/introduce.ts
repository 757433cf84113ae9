import { chats } from '../../chat/chats';
import type { Member } from '../../world';
import type { Heard } from './hear';
import { intentById } from './intents';
import type { Answer, Memory, Talk } from './memory';
import { choose } from './say';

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

/** Leaves the question open whether the agent may write to somebody, and asks it again after another answer. */
export function askAgain(talk: Talk, heard: Heard, given: Answer): Answer {
  const { memory, voice } = talk;
  const { open } = heard;
  // Whoever goes on with another subject isn't asked a third time.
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

/** Whether a first message that was just written is good, or isn't to be sent. */
export function verdictOnDraft({ theme }: Memory, { line, intent: { id } }: Heard): string | undefined {
  if (!theme?.id.startsWith('draft') || !/^(no|nod|introduce(\.not)?)$/.test(id)) return undefined;
  if (id === 'introduce' && /[他她约问]/.test(line)) return undefined;
  return id === 'no' || /别|不|先|算了/.test(line) ? 'introduce.own' : 'draft.send';
}
