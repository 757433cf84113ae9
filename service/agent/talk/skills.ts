import type { Member, World } from '../../world';
import { find } from './find';
import { type Guess, guess } from './learn';
import { learned } from './learned';
import { NO_SKILL, skillNames } from './sayings';
import { texts } from './texts';
import { type Term, tidy } from './words';

/** What is looked for stands after such words: 我开面包店,[想找个]会拍东西的. */
const SEEKS =
  /想找个?|要找个?|在找|找个|找一?[位个]|找|缺个?|差个?|求个?|招个?|[来要拉蹲]个|认识|有没有|谁[会能懂]?|需要|得有个|想要/;

/** Below this a line is about no skill in particular. */
const LIKELY = 0.03;

/** The skills that a tidy line asks for, the likeliest first; none when it isn't about any. */
function skillsIn(text: string) {
  const asked = text.split(',').flatMap((part) => {
    const mark = SEEKS.exec(part);
    return mark ? [part.slice(mark.index + mark[0].length)] : [];
  });
  // What is asked for weighs more than the story around it.
  const views = [text, ...asked];
  const shares = new Map<string, number>();
  for (const view of views) {
    const guesses = guess(learned().skills, view);
    // A part that says little counts little.
    const [{ share: sure }] = guesses as [Guess];
    for (const { meaning, share } of guesses) shares.set(meaning, (shares.get(meaning) ?? 0) + share * sure);
  }
  // Whoever seeks somebody asks for some skill.
  if (asked.length) shares.delete(NO_SKILL);
  const ranked = [...shares].sort(([, a], [, b]) => b - a);
  const [best, highest] = ranked[0]!;
  if (highest < LIKELY || best === NO_SKILL) return [];
  // What is nearly as likely may be meant as well.
  return ranked
    .filter(([meaning, share]) => share > highest / 2 && meaning !== NO_SKILL)
    .map(([meaning]) => texts.words.tags[skillNames.indexOf(meaning)]!);
}

/** The condition that a line sets by telling what is to be done, in whatever words. */
export function skillTerm(text: string): Term | undefined {
  const skills = skillsIn(text);
  const [first] = skills;
  if (!first) return undefined;
  const [value] = [...first.tags, ...first.wanted];
  return {
    group: 'tag',
    value: value!,
    tags: skills.flatMap(({ tags, wanted }) => [...tags, ...wanted]),
    near: skills.flatMap(({ near }) => near),
    industry: first.industry,
    show: value!,
    said: value!,
  };
}

/** Members who have the skill that a line asks for, the best first; nobody when it asks for none. */
export function membersWithSkill(world: World, me: Member, line: string): Member[] {
  const term = skillTerm(tidy(line));
  if (!term) return [];
  return find(world, me, { kind: 'people', want: [term], not: [], have: [] }).map(
    ({ thing }) => thing.owner!,
  );
}
