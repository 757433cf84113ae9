import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { type Learned, learn } from './learn';
import { intentLessons, moodLessons, skillLessons } from './sayings';

const LESSONS = { intents: intentLessons, skills: skillLessons, moods: moodLessons };
type Subject = keyof typeof LESSONS;
export const SUBJECTS = Object.keys(LESSONS) as Subject[];

const known = new Map<Subject, Learned>();

/** Returns what the lessons teach. Learning takes seconds, so the result is stored until the lessons change. */
export function learned(subject: Subject): Learned {
  const before = known.get(subject);
  if (before) return before;
  const lessons = LESSONS[subject]();
  const code = readFileSync(join(__dirname, 'learn.ts'));
  const hash = createHash('sha1').update(JSON.stringify(lessons)).update(code).digest('hex');
  const file = join(__dirname, `../../../node_modules/.cache/kinmora/${subject}.json`);
  const stored: { hash?: string; result?: Learned } = existsSync(file)
    ? JSON.parse(readFileSync(file, 'utf8'))
    : {};
  const result = stored.hash === hash ? stored.result! : learn(lessons);
  known.set(subject, result);
  if (result === stored.result) return result;
  // Renamed at the end, so that nobody reads half a file.
  const fresh = `${file}.${process.pid}`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(fresh, JSON.stringify({ hash, result }));
  renameSync(fresh, file);
  return result;
}
