import type { HostMode } from '../../../src/store/records/groupAgent';
import type { Heard } from './hear';
import type { Memory } from './memory';
import { texts } from './texts';

export function hear(_memory: Memory, line: string): Heard {
  const best = texts.intents
    .map((intent) => ({
      intent,
      weight: Math.max(0, ...intent.cues.filter((cue) => line.includes(cue)).map((cue) => cue.length)),
    }))
    .sort((a, b) => b.weight - a.weight)[0]!;
  return { line, intent: best.weight ? best.intent : texts.intents.find(({ id }) => id === 'else')! };
}

const fresh = <T>(memory: Memory, all: T[], text: (one: T) => string): T => {
  const fillable = all.filter((one) => !text(one).includes('{'));
  const unsaid = fillable.filter((one) => !memory.said.has(text(one)));
  const chosen = (unsaid[0] ?? fillable[0] ?? all[0])!;
  memory.said.add(text(chosen));
  return chosen;
};

export function speak(memory: Memory, { intent }: Heard, voice: HostMode) {
  const [text = ''] = fresh(memory, intent[voice], ([first = '']) => first);
  return { text, replies: intent.replies?.[0] ?? [] };
}

export function arrive(memory: Memory, voice: HostMode) {
  const greetings = texts.arrive.find(({ id }) => id === (memory.said.size ? 'back' : 'first'))!;
  return fresh(memory, greetings[voice], ({ text }) => text);
}
