import { read } from '../../content';
import type { Lesson } from '../learn';
import { aroundOf, BEGINNING, followedBy, isFirst, type Said } from './course';
import { type IntentText, texts } from './texts';
import { tidy } from './words';

/** Lines as different people would write them, by their meaning. The classifier learns from them. */
interface Sayings {
  /** By intent. */
  intents: Record<string, string[]>;
  /** Requests by the skill's first name in `words.tags`. Under "" they ask for no skill, under "?" for an unknown one. */
  skills: Record<string, string[]>;
  needs: {
    /** Single lines by what their writer needs: the intent that helps, or `plain` or `glad`. */
    lines: Record<string, string[]>;
    /** Whole talks. Each line begins with what the agent has said before it and what its writer needs, see `Course`. */
    talks: string[][];
  };
  /** Lines of members in trouble by what they ask or tell, see `texts.points`. Those under "" belong to no point. */
  points: Record<string, string[]>;
  /** Lines from real talks by what they want: a search, something about the person shown, help with the app, or "". */
  wants: Record<string, string[]>;
  /** Answers to “may I write to 他?”: "yes", "words" for a yes that wants something particular said, or "". */
  answers: Record<string, string[]>;
}

const lessons = (lines: string[], meaning: string, weight: number): Lesson[] =>
  lines.map((line) => ({ text: tidy(line), meaning, weight }));

const allOf = (sayings: Record<string, string[]>): Lesson[] =>
  Object.entries(sayings).flatMap(([meaning, lines]) => lessons(lines, meaning, 1));

/** Returns the lessons of a subject. The files are large, so they are read only to learn it. */
const taught = <Subject extends keyof Sayings>(subject: Subject) =>
  read<Sayings[Subject]>(`sayings/${subject}`);

/** A line that names a skill looks for somebody only if it has one of these words. Others just tell a story. */
export const SEEKS =
  /(?<![让叫劝]我[^,]{0,4})找|有没有|谁|求|缺|差个|要个|要位|来个|招|想要|需要|哪位|推荐|认识|的$/;

/** The meaning of lines that ask for no skill. */
export const NONE = '';

const ordinary = texts.intents.filter(({ id, ask }) => ask.length && !isFirst(id));

const intentLessons = () => [
  ...allOf(taught('intents')),
  ...ordinary.flatMap(({ id, ask }) => lessons(ask, id, 0.5)),
  ...allOf(taught('skills'))
    .filter(({ text }) => SEEKS.test(text))
    .map((lesson) => ({ ...lesson, meaning: 'people', weight: 0.2 })),
];

/** What the writers of lines with these intents usually need. Those of others need no comfort. */
export const MOODY: Record<string, string> = {
  fatigue: 'hard',
  lonely: 'hard',
  stuck: 'hard',
  failure: 'hard.debt',
  money: 'hard.debt',
  quarrel: 'hard.conflict',
  medical: 'hard.ill',
  good_news: 'glad',
};
/** The writers of these may need anything. */
const MIXED = ['life', 'quit_job', 'laugh', 'unlawful', 'improper'];

/** Returns the lines of all talks, each with what was said before it. */
function talkLessons(talks: string[][]): Lesson[] {
  return talks.flatMap((talk) => {
    let course = BEGINNING;
    return talk.map((line) => {
      const [said, need, ...words] = line.split(' ') as [Said, string, ...string[]];
      const text = tidy(words.join(' '));
      const around = aroundOf(text, { ...course, said });
      course = followedBy(course, need);
      return { text, meaning: need, around, weight: 1 };
    });
  });
}

/** Returns the lesson as the first line of a talk. */
const alone = (lesson: Lesson): Lesson => ({ ...lesson, around: aroundOf(lesson.text, BEGINNING) });

function needLessons(): Lesson[] {
  const { lines, talks } = taught('needs');
  const known = [...talkLessons(talks), ...allOf(lines).map(alone)];
  const texts = new Set(known.map(({ text }) => text));
  const others = allOf(taught('intents')).filter(
    ({ text, meaning }) => !MIXED.includes(meaning) && !texts.has(text),
  );
  const moods = others.map(({ text, meaning: id }) =>
    alone({ text, meaning: MOODY[id] ?? 'plain', weight: id in MOODY ? 0.5 : 1 }),
  );
  return [...known, ...moods];
}

/** Lines that belong to no point, but often share its words. They count little, because some do belong to one. */
const POINTLESS = ['plain', 'glad', 'crisis', 'crisis.other', 'crisis.violence'];

function pointLessons(): Lesson[] {
  const { lines } = taught('needs');
  return [...allOf(taught('points')), ...POINTLESS.flatMap((need) => lessons(lines[need]!, NONE, 0.2))];
}

/** Words that only say that somebody is sought, and nothing about their skill. The names of cities are added below. */
const EMPTY = [
  '帮我|给我|麻烦|请问|(我们?)?(想要?|需要|急?[找求缺差]|招(?![人聘商生]))',
  '有没有|有木有|有没得|认识|推荐|介绍|物色|请|谁|哪[位个里]',
  '你们?这[儿里边]?|那边的?|一?[个位名]|几[个位]|联合创始人|(行业)?合[伙作](人|伙伴)|搭档|搭子|前辈|过来人|朋友|师傅|老师|老板|先生|高手|专家',
  '[点些]事情?做|的人|有[吗没]|[吗呢吧啊呀不]$',
];
const cities = texts.words.cities.map(({ city }) => city);
const EMPTIES = new RegExp([...EMPTY, ...cities].join('|'), 'g');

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

const skillLessons = () =>
  [
    ...ordinary.filter(isOther).flatMap(({ ask }) => lessons(ask, NONE, 0.2)),
    ...allOf(taught('skills')),
    ...texts.words.tags.flatMap(({ tags, wanted, say }, index) =>
      lessons([...tags, ...wanted, ...say], skillNames[index]!, 0.5),
    ),
  ]
    .map((lesson) => ({ ...lesson, text: withoutEmpty(lesson.text) }))
    // 老师 alone says nothing about a skill.
    .filter(({ text, meaning }) => text || meaning === NONE);

/** Returns what lines with this meaning want, see `Sayings`. */
export function wantOf(id: string): string {
  if (/^(about|introduce|draft|phone|help\.no_reply)/.test(id)) return 'person';
  if (/^(people|join|projects|opportunities|groups|events|articles|more|correct|loosen)$/.test(id))
    return 'search';
  return /^(help|can|who|human|memory)/.test(id) ? 'app' : '';
}

/** The lessons of each subject. */
export const LESSONS = {
  intents: intentLessons,
  skills: skillLessons,
  needs: needLessons,
  points: pointLessons,
  wants: () => [
    ...allOf(taught('wants')),
    ...allOf(taught('intents')).map((one) => ({ ...one, meaning: wantOf(one.meaning), weight: 0.3 })),
  ],
  answers: () => allOf(taught('answers')),
};
