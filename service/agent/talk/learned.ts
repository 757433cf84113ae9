import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, brotliDecompressSync } from 'node:zlib';
import { type Learned, learn } from './learn';
import { dangerLessons, intentLessons, skillLessons } from './sayings';
import { texts } from './texts';

const FILE = join(__dirname, '../../content/learned.json.br');

interface Knowledge {
  /** A hash of the lessons that the result was learned from. */
  lessons: string;
  intents: Learned;
  skills: Learned;
  dangers: Learned;
}

/** Returns the hash of the current lessons and of the words that they are read with. */
export const lessonsNow = () =>
  createHash('sha1')
    .update(JSON.stringify([intentLessons(), skillLessons(), dangerLessons(), texts.words]))
    .digest('hex');

/** Compared with a single pass, this recognises about half a percent more lines. */
const PASSES = 5;

/** Learns everything again and stores the result. */
export function relearn() {
  const knowledge: Knowledge = {
    lessons: lessonsNow(),
    intents: learn(intentLessons(), PASSES),
    skills: learn(skillLessons(), PASSES),
    dangers: learn(dangerLessons(), PASSES),
  };
  writeFileSync(FILE, brotliCompressSync(JSON.stringify(knowledge)));
}

let known: Knowledge | undefined;

/** Returns the stored result. The file is read at the first call. */
export function learned(): Knowledge {
  known ??= JSON.parse(brotliDecompressSync(readFileSync(FILE)).toString()) as Knowledge;
  return known;
}
