// What was said before decides how a line is meant: after a helpline's number, "没事" is something else than after a
// joke.

/** What the agent has said last: a kind word, the question whether the member is well, a number, or anything else. */
export type Said = 'other' | 'comfort' | 'asked' | 'number' | 'police';

export interface Course {
  said: Said;
  /** What the member needed at the last lines, the latest last. */
  needs: string[];
}

export const BEGINNING: Course = { said: 'other', needs: [] };

/** The number of lines for which the agent keeps in mind what the member needed. */
const KEPT = 8;

export const followedBy = ({ needs, said }: Course, need: string): Course => ({
  said,
  needs: [...needs, need].slice(-KEPT),
});

export const isDanger = (need: string) => /^crisis(\.|$)/.test(need);
/** Whether this answer comes before everything else that a line says. */
export const isFirst = (answer: string) => /^(crisis|check|danger)/.test(answer);
export const isHard = (need: string) => isDanger(need) || need.startsWith('hard');

/** Whether the member has told of something hard lately. */
export const isGrave = ({ needs }: Course) => needs.some(isHard);

const isOver = (need: string) => /^(crisis_safe|check\.no)$/.test(need);
/** Returns the last danger that was told, or what has ended it. */
export const dangerOf = (needs: string[]) => needs.findLast((need) => isDanger(need) || isOver(need));

/** Returns the features of a tidy line that come from the talk before it, and from the line's length. */
export function aroundOf(text: string, { said, needs }: Course): string[] {
  // The last trouble or danger that was told, or what has ended it.
  const last = needs.findLast((need) => isHard(need) || isOver(need)) ?? 'none';
  const kind = isDanger(last) ? last : last.split('.')[0];
  return [
    `length ${Math.min(6, text.length >> 3)}`,
    `said ${said}`,
    `before ${needs.at(-1) ?? 'start'}`,
    `last ${last}`,
    `said ${said} after ${kind}`,
    ...needs.filter(isHard).map((need) => `told ${need}`),
  ];
}
