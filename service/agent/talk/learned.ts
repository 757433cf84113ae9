import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { type Learned, learn } from '../learn';
import { LESSONS } from './sayings';

type Subject = keyof typeof LESSONS;
export const SUBJECTS = Object.keys(LESSONS) as Subject[];

/** What is learned depends on these. */
const SOURCES = [
  ...readdirSync(join(__dirname, '../../content/sayings')).map((file) => `../../content/sayings/${file}`),
  '../../content/host.json',
  '../learn.ts',
  'course.ts',
  'sayings.ts',
  'words.ts',
];

const known = new Map<Subject, Learned>();

/** Returns what the lessons teach. Learning takes seconds, so the result is stored until the lessons change. */
export function learned(subject: Subject): Learned {
  const before = known.get(subject);
  if (before) return before;
  const hash = createHash('sha1');
  for (const source of SOURCES) hash.update(readFileSync(join(__dirname, source)));
  const version = hash.digest('hex');
  const file = join(__dirname, `../../../node_modules/.cache/kinmora/${subject}.json`);
  const stored: { version?: string; result?: Learned } = existsSync(file)
    ? JSON.parse(readFileSync(file, 'utf8'))
    : {};
  const result = stored.version === version ? stored.result! : learn(LESSONS[subject]());
  known.set(subject, result);
  if (result === stored.result) return result;
  // Renamed at the end, so that nobody reads half a file.
  const fresh = `${file}.${process.pid}`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(fresh, JSON.stringify({ version, result }));
  renameSync(fresh, file);
  return result;
}
