import { hear } from '../service/agent/talk/hear';
import { Memory, type Talk } from '../service/agent/talk/memory';
import { answer } from '../service/agent/talk/talk';
import { aboutPerson } from '../service/agent/things';
import { World } from '../service/world';

// A Wednesday morning in China.
const now = Date.parse('2026-03-04T02:00:00Z');

/** A member's talk with the AI host. `say` returns what a line has led to. */
export function talkAs(slug: string, voice: Talk['voice'] = 'day') {
  const world = new World(now);
  const talk: Talk = { world, me: world.member(slug), voice, memory: new Memory() };
  const say = (line: string) => {
    const heard = hear(talk, line);
    const { searched, asks = [], ...answered } = answer(talk, heard);
    return {
      ...answered,
      intent: heard.intent.id,
      found: searched?.found.map(({ thing }) => thing.owner?.slug ?? thing.name) ?? [],
      writes: asks.map(({ name }) => name),
    };
  };
  return { ...talk, say };
}

/** Shows these three people, whatever a search would find: a man and two women. */
export function showSellers({ memory, world }: { memory: Memory; world: World }) {
  memory.last = ['gu-haifeng', 'zheng-kexin', 'zeng-yuqing'].map((slug) => ({
    thing: aboutPerson(world.member(slug)),
    score: 1,
    fits: true,
    why: [],
  }));
  memory.shown = new Map(memory.last.map((found) => [`people ${found.thing.id}`, found]));
  memory.about = memory.last[0]!.thing.owner;
}
