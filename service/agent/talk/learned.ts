import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { type Learned, learn } from './learn';
import { intentLessons, moodLessons, skillLessons } from './sayings';

interface Knowledge {
  /** A hash of the lessons and of the code that learns from them. */
  hash: string;
  intents: Learned;
  skills: Learned;
  moods: Learned;
}

const FILE = join(__dirname, '../../../node_modules/.cache/kinmora/learned.json');

let known: Knowledge | undefined;

/** Returns what the lessons teach. Learning takes five seconds, so the result is stored until the lessons change. */
export function learned(): Knowledge {
  if (known) return known;
  const [intents, skills, moods] = [intentLessons(), skillLessons(), moodLessons()];
  const code = readFileSync(join(__dirname, 'learn.ts'));
  const hash = createHash('sha1')
    .update(JSON.stringify([intents, skills, moods]))
    .update(code)
    .digest('hex');
  if (existsSync(FILE)) known = JSON.parse(readFileSync(FILE, 'utf8')) as Knowledge;
  if (known?.hash === hash) return known;
  known = { hash, intents: learn(intents), skills: learn(skills), moods: learn(moods) };
  // Renamed at the end, so that nobody reads half a file.
  const fresh = `${FILE}.${process.pid}`;
  mkdirSync(dirname(FILE), { recursive: true });
  writeFileSync(fresh, JSON.stringify(known));
  renameSync(fresh, FILE);
  return known;
}
