import { read } from '../../content';
import type { Lesson } from '../learn';
import { type IntentText, texts } from './texts';
import { tidy } from './words';

/** Lines as different people would write them, by their meaning. The classifier learns from them. */
interface Sayings {
  /** By intent. */
  intents: Record<string, string[]>;
  /**
   * Requests for each skill and words that speak for it, by its first name in `words.tags`. Those under "" ask for no
   * skill, and those under "?" for one that isn't in the list.
   */
  skills: Record<string, string[]>;
  /** How somebody is who writes such lines: `plain`, `glad`, `heavy` or in danger, by the intent that helps. */
  moods: Record<string, string[]>;
  /** What somebody wants who writes such a line after something grave. */
  after: Record<string, string[]>;
}

const lessons = (lines: string[], meaning: string, weight: number): Lesson[] =>
  lines.map((line) => ({ text: tidy(line), meaning, weight }));

/** Returns the lessons of a subject. The file is large, so it is read only to learn it. */
const taught = (subject: keyof Sayings): Lesson[] =>
  Object.entries(read<Sayings>('sayings')[subject]).flatMap(([meaning, lines]) => lessons(lines, meaning, 1));

/** A line that names a skill looks for somebody only if it has one of these words. Others just tell a story. */
const SEEKS = /找|有没有|谁|求|缺|差个|要个|要位|来个|招|想要|需要|哪位|推荐|认识|的$/;

/** The meaning of lines that ask for no skill. */
export const NONE = '';

const isGrave = (id: string) => /^(crisis|check)/.test(id);
const ordinary = texts.intents.filter(({ id, ask }) => ask.length && !isGrave(id));

export const intentLessons = () => [
  ...taught('intents'),
  ...ordinary.flatMap(({ id, ask }) => lessons(ask, id, 0.5)),
  ...taught('skills')
    .filter(({ text }) => SEEKS.test(text))
    .map((lesson) => ({ ...lesson, meaning: 'people', weight: 0.2 })),
];

/** The usual mood of lines whose intent is a matter of mood. All other intents are `plain`. */
export const MOODY: Record<string, string> = {
  fatigue: 'heavy',
  lonely: 'heavy',
  stuck: 'heavy',
  failure: 'heavy.debt',
  money: 'heavy.debt',
  quarrel: 'heavy.conflict',
  medical: 'heavy.ill',
  good_news: 'glad',
};
/** Lines of these may have any mood. */
const MIXED = ['life', 'quit_job', 'laugh', 'unlawful', 'improper'];

export const moodLessons = () => [
  ...taught('moods'),
  ...taught('intents')
    // A third of them is enough.
    .filter(({ meaning }, index) => index % 3 === 0 && !MIXED.includes(meaning))
    .map(({ text, meaning: id }) =>
      id in MOODY ? { text, meaning: MOODY[id]!, weight: 0.5 } : { text, meaning: 'plain', weight: 0.15 },
    ),
];

export const afterLessons = () => taught('after');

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

/** The most characters of a single word. */
const WORD = 6;

export const skillLessons = () =>
  [
    ...ordinary.filter(isOther).flatMap(({ ask }) => lessons(ask, NONE, 0.2)),
    ...taught('skills'),
    ...texts.words.tags.flatMap(({ tags, wanted, say }, index) =>
      lessons([...tags, ...wanted, ...say], skillNames[index]!, 0.5),
    ),
  ]
    .map((lesson) => ({ ...lesson, text: withoutEmpty(lesson.text) }))
    // A single word says more about its skill than any word of a long line.
    .map((lesson) => ({ ...lesson, weight: lesson.text.length > WORD ? lesson.weight : 2 * lesson.weight }))
    // 老师 alone says nothing about a skill.
    .filter(({ text, meaning }) => text || meaning === NONE);
