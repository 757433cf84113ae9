import { read } from '../../content';
import type { Lesson } from './learn';
import { texts } from './texts';
import { tidy } from './words';

/** Lines as different people would write them. The classifier learns from them. */
const sayings = read<{
  /** The lines of each intent. */
  intents: Record<string, string[]>;
  /** Requests for each skill, by its first name in `words.tags`. Those under "" ask for no particular skill. */
  skills: Record<string, string[]>;
  /** Lines from somebody whose life is in danger, by the intent that helps. Those under "" only sound like it. */
  dangers: Record<string, string[]>;
}>('sayings');

const lessons = (lines: string[], meaning: string, weight: number): Lesson[] =>
  lines.map((line) => ({ text: tidy(line), meaning, weight }));

/** A line that names a skill looks for somebody only if it has one of these words. Others just tell a story. */
const SEEKS = /找|有没有|谁|求|缺|差个|要个|要位|来个|招|想要|需要|哪位|推荐|认识/;

/** These intents are recognised separately, in danger.ts. */
const isGrave = (id: string) => /^(crisis|check)/.test(id);

/**
 * Returns the lessons for intents. The agent's answers are used too, with a small weight, since they are about the
 * same subjects.
 */
export const intentLessons = (): Lesson[] => [
  ...Object.entries(sayings.intents).flatMap(([id, lines]) => lessons(lines, id, 1)),
  ...lessons(
    Object.values(sayings.skills).flatMap((lines) => lines.filter((line) => SEEKS.test(line))),
    'people',
    0.2,
  ),
  ...texts.intents.flatMap(({ id, ask, day, night }) => {
    const answers = [...day, ...night].flat().map((text) => text.replace(/\{[^}]*\}|[⟦⟧]/g, ''));
    return ask.length && !isGrave(id) ? [...lessons(ask, id, 0.5), ...lessons(answers, id, 0.03)] : [];
  }),
];

/** Returns the lessons for danger, with many harmless lines among them. */
export const dangerLessons = (): Lesson[] => [
  ...Object.entries(sayings.dangers).flatMap(([id, lines]) => lessons(lines, id, 1)),
  ...Object.values(sayings.intents).flatMap((lines) => lessons(lines, '', 0.2)),
  ...texts.intents.flatMap(({ id, ask, replies = [] }) =>
    isGrave(id) ? [] : lessons([...ask, ...replies.flat()], '', 0.2),
  ),
];

/** The first name of each skill, which identifies it. */
export const skillNames = texts.words.tags.map(({ tags, wanted }) => tags[0] ?? wanted[0]!);

/** The meaning of lines that ask for no skill in particular. */
export const NO_SKILL = '';

/** Returns the lessons for skills. */
export const skillLessons = (): Lesson[] => [
  ...texts.intents.flatMap(({ id, intent, ask }) => {
    const isOther =
      /^(conversation|platform_help)$/.test(intent) || (intent === 'people_search' && id !== 'people');
    return isOther ? lessons(ask, NO_SKILL, 0.2) : [];
  }),
  ...Object.entries(sayings.skills).flatMap(([name, lines]) => lessons(lines, name, 1)),
  ...texts.words.tags.flatMap(({ tags, wanted, say }, index) =>
    lessons([...tags, ...wanted, ...say], skillNames[index]!, 0.5),
  ),
];
