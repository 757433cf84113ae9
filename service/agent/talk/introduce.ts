import { chats } from '../../chat/chats';
import type { Heard } from './hear';
import type { Answer, Memory, Talk } from './memory';
import { intentById } from './recognise';
import { choose } from './say';
import { MOODY } from './sayings';

// The agent writes to somebody only after a clear yes, and can tell whether they have answered.

type Say = (id: string) => Answer | undefined;

/** Asks whether the agent may write to somebody. After a "yes", it writes. */
export function introduce(talk: Talk, heard: Heard, say: Say): Answer | undefined {
  const { world, me, memory } = talk;
  const { agreed, pointed } = heard;
  if (agreed) {
    for (const person of agreed) memory.told.set(person, chats(world).wroteAt(person, me));
    return { ...say('introduce')!, asks: agreed };
  }
  const chosen = pointed.chosen.flatMap(({ thing }) => thing.owner ?? []);
  const all = chosen.length || !memory.about ? chosen : [memory.about];
  if (!all.length) return undefined;
  // The agent doesn't write to anybody twice.
  const people = all.filter((person) => !memory.told.has(person));
  if (!people.length) return answered(talk, heard, say);
  memory.asksFor = people;
  return say('introduce.sure');
}

/** Says whether somebody has answered. Returns undefined if the line asks what to do without an answer. */
export function answered(talk: Talk, heard: Heard, say: Say): Answer | undefined {
  const { world, me, memory } = talk;
  const { line, pointed } = heard;
  if (/再发|再问一|怎么办|咋办|催|多久/.test(line)) return undefined;
  const told = [...memory.told.keys()];
  const person = pointed.chosen[0]?.thing.owner ?? told.at(-1) ?? memory.about;
  if (!person) return undefined;
  const { wroteAt } = chats(world);
  // Either the agent or the member has written to them.
  const before = memory.told.get(person) ?? wroteAt(me, person);
  // Whoever thinks that the agent has asked somebody is told that it hasn't.
  if (!before && !memory.told.has(person))
    return told.length && pointed.chosen.length ? introduce(talk, heard, say) : undefined;
  memory.about = person;
  return say(wroteAt(person, me) > before ? 'help.no_reply.yes' : 'help.no_reply.not_yet');
}

/** If the question whether the agent may write to somebody is still open, asks it again after the answer. */
export function askAgain({ memory, voice }: Talk, { open, intent }: Heard, given: Answer): Answer {
  // The question is dropped once the member continues with another subject.
  const isElsewhere = memory.theme !== undefined && memory.theme.turn > 0;
  if (!open || given.searched || given.control || memory.asksFor || isElsewhere) return given;
  memory.asksFor = open;
  const { [voice]: ways, replies } = intentById('introduce.open');
  const name = open.map((person) => person.name).join('、');
  // Whoever tells how they are isn't reminded of it. A bare "yes" no longer means it, but 去问吧 does.
  memory.asksAside = intent.id in MOODY;
  if (memory.asksAside) return given;
  const isAsked = intent.id.startsWith('introduce');
  const question = isAsked ? '' : `\n\n${choose(memory, ways, ([way]) => way!, { name })!.text}`;
  const text = given.text + question;
  memory.asksAside = !/^[^？]+？$/.test(text);
  return { ...given, text, replies: replies![0]! };
}

/** Returns the intent of a line that approves or refuses the first message which the agent has just drafted. */
export function verdictOnDraft({ theme }: Memory, { line, agreed, intent: { id } }: Heard) {
  if (!theme?.id.startsWith('draft')) return undefined;
  if (/(怎么|咋).{0,4}发/.test(line)) return 'draft.send';
  if (agreed || !/^(no|nod|introduce(\.not)?)$/.test(id)) return undefined;
  if (id === 'introduce' && /[他她约问]/.test(line)) return undefined;
  return id === 'no' || /别|不|先|算了/.test(line) ? 'introduce.own' : 'draft.send';
}
