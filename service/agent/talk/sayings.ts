import { read } from '../../content';
import type { Lesson } from './learn';
import { type IntentText, texts } from './texts';
import { tidy } from './words';

/** Lines as different people would write them. The classifier learns from them. */
const sayings = read<{
  /** The lines of each intent. */
  intents: Record<string, string[]>;
  /** Requests for each skill, by its first name in `words.tags`. Those under "" ask for none. */
  skills: Record<string, string[]>;
  /** How somebody is who writes such lines: `plain`, `glad`, `heavy`, or in danger, by the intent that helps. */
  moods: Record<string, string[]>;
}>('sayings');

const lessons = (lines: string[], meaning: string, weight: number): Lesson[] =>
  lines.map((line) => ({ text: tidy(line), meaning, weight }));

/** A line that names a skill looks for somebody only if it has one of these words. Others just tell a story. */
export const SEEKS = /找|有没有|谁|求|缺|差个|要个|要位|来个|招|想要|需要|哪位|推荐|认识|的$/;

/** The meaning of lines that ask for no skill. */
export const NONE = '';

const isGrave = (id: string) => /^(crisis|check)/.test(id);
const ordinary = texts.intents.filter(({ id, ask }) => ask.length && !isGrave(id));

export const intentLessons = (): Lesson[] => [
  ...Object.entries(sayings.intents).flatMap(([id, lines]) => lessons(lines, id, 1)),
  ...ordinary.flatMap(({ id, ask }) => lessons(ask, id, 0.5)),
  ...Object.values(sayings.skills).flatMap((lines) =>
    lessons(
      lines.filter((line) => SEEKS.test(line)),
      'people',
      0.2,
    ),
  ),
];

/** Intents whose lines may tell of trouble or of good news. */
export const MOODY =
  /^(fatigue|failure|quarrel|life|lonely|quit_job|stuck|medical|money|good_news|laugh|unlawful|improper)$/;

/** A part of a harmless line is harmless too, which matters because the agent also judges a line by its parts. */
const partsOf = (lines: string[]) =>
  lines.flatMap((line) => (tidy(line).includes(',') ? tidy(line).split(',') : []));

export const moodLessons = (): Lesson[] => [
  ...Object.entries(sayings.moods).flatMap(([mood, lines]) => [
    ...lessons(lines, mood, 1),
    ...(mood === 'plain' ? lessons(partsOf(lines), mood, 0.2) : []),
  ]),
  ...Object.entries(sayings.intents).flatMap(([id, lines]) =>
    MOODY.test(id) ? [] : lessons(lines, 'plain', 0.05),
  ),
];

/** Words that only say that somebody is sought, and nothing about their skill. */
const EMPTY = [
  '帮我|给我|麻烦|请问|(我们?)?(想要?|需要|急?[找求缺差]|招(?![人聘商生]))',
  '有没有|有木有|有没得|认识|推荐|介绍|物色|请|谁|哪[位个里]',
  '你们?这[儿里边]?|那边的?|一?[个位名]|几[个位]|联合创始人|(行业)?合[伙作](人|伙伴)|搭档|搭子|朋友|师傅|老师|老板|先生|高手|专家',
  '的人|有[吗没]|[吗呢吧啊呀不]$',
];
const EMPTIES = new RegExp(EMPTY.join('|'), 'g');

/** Returns what a tidy line says about the skill itself. */
export const withoutEmpty = (text: string) =>
  text
    .split(',')
    .map((part) => part.replace(EMPTIES, ''))
    .filter(Boolean)
    .join();

/** The first name of each skill, which identifies it. */
export const skillNames = texts.words.tags.map(({ tags, wanted }) => tags[0] ?? wanted[0]!);

/** Intents whose lines ask for no skill. */
const isOther = ({ id, intent }: IntentText) =>
  /^(conversation|platform_help)$/.test(intent) || (intent === 'people_search' && id !== 'people');

export const skillLessons = (): Lesson[] =>
  [
    ...ordinary.filter(isOther).flatMap(({ ask }) => lessons(ask, NONE, 0.2)),
    ...Object.entries(sayings.skills).flatMap(([name, lines]) => lessons(lines, name, 1)),
    ...texts.words.tags.flatMap(({ tags, wanted, say }, index) =>
      lessons([...tags, ...wanted, ...say], skillNames[index]!, 0.5),
    ),
  ]
    .map((lesson) => ({ ...lesson, text: withoutEmpty(lesson.text) }))
    // 老师 alone says nothing about a skill.
    .filter(({ text, meaning }) => text || meaning === NONE);
