import { content } from '../content';
import type { Call } from '../route';
import { suitability } from './likeness';

/** The numbers that the greetings above the list of partners can contain. */
function counts({ world, me }: Call): Record<string, number> {
  const others = world.members.filter((member) => member !== me);
  return {
    total: world.members.length,
    verified: world.members.filter(({ verified }) => verified.realname === 'approved').length,
    online: others.filter(({ activeAt }) => world.hoursSince(activeAt) < 2).length,
    nearby: others.filter(({ activeAt, city }) => world.hoursSince(activeAt) < 24 && city === me?.city)
      .length,
    fitting: others.filter((member) => suitability(me?.wanted ?? [], member) >= 1).length,
  };
}

/** Returns the line for today. Lines with a number that is 0 are skipped. */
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
  // Before the first greeting's hour, last night's greeting still applies.
  const { text, lines } = greetings.findLast((one) => hour >= one.from) ?? greetings.at(-1)!;
  return { salute: text.replace('{name}', me.name), subtitle: lineOfTheDay(call, lines) };
}
