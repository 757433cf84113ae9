import { content } from '../content';
import type { Call } from '../route';
import { suitability } from './likeness';

/** What the texts over the partner list may count. */
function counts({ world, me }: Call): Record<string, number> {
  const others = world.members.filter((member) => member !== me);
  return {
    total: world.members.length,
    verified: world.members.filter(({ verified }) => verified.realname === 'approved').length,
    online: others.filter(({ active_hours }) => active_hours < 2).length,
    nearby: others.filter(({ active_hours, city }) => active_hours < 24 && city === me?.city).length,
    fitting: others.filter((member) => suitability(me?.wanted ?? [], member) >= 1).length,
  };
}

/** Picks a line for the day; lines whose number would be 0 are left out. */
export function lineOfTheDay(call: Call, lines: readonly string[]): string {
  const numbers = counts(call);
  const meant = lines.filter((line) => ![...line.matchAll(/\{(\w+)\}/g)].some(([, name]) => !numbers[name!]));
  const line = meant[call.world.now().getDate() % meant.length] ?? '';
  return line.replace(/\{(\w+)\}/g, (_, name) => String(numbers[name]));
}

export function greeting(call: Call) {
  const { world, me } = call;
  if (!me) {
    const { text, line } = content.service.guest_greeting;
    return { salute: text, subtitle: lineOfTheDay(call, [line]) };
  }
  const hour = world.now().getHours();
  const greetings = content.service.greetings as { from: number; text: string; lines: string[] }[];
  // Before the first one of the day it is still night.
  const { text, lines } = greetings.findLast((one) => hour >= one.from) ?? greetings.at(-1)!;
  return { salute: text.replace('{name}', me.name), subtitle: lineOfTheDay(call, lines) };
}
