import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, brotliDecompressSync } from 'node:zlib';
import { type Learned, learn } from './learn';
import { dangerLessons, intentLessons, skillLessons } from './sayings';
import { texts } from './texts';

const FILE = join(__dirname, '../../content/learned.json.br');

interface Knowledge {
  /** Tells which lessons it comes from. */
  lessons: string;
  intents: Learned;
  skills: Learned;
  dangers: Learned;
}

/** Names the lessons as they are now, and the words that they are read with. */
export const lessonsNow = () =>
  createHash('sha1')
    .update(JSON.stringify([intentLessons(), skillLessons(), dangerLessons(), texts.words]))
    .digest('hex');

/** More passes are surer by half a line in a hundred. */
const PASSES = 5;

/** Learns everything anew and keeps it. */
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

/** What was learned from the sayings, read when it is needed first. */
export function learned(): Knowledge {
  known ??= JSON.parse(brotliDecompressSync(readFileSync(FILE)).toString()) as Knowledge;
  return known;
}
