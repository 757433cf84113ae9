import { type IntentText, texts } from './texts';
import { tidy } from './words';

// Which intent a line shares most with: parts of words count the more, the fewer intents know them.

function partsOf(text: string): Set<string> {
  const framed = `^${text}$`;
  const parts = new Set<string>();
  for (let length = 1; length <= 3; length++) {
    for (let at = 0; at + length <= framed.length; at++) {
      const part = framed.slice(at, at + length);
      if (part !== '^' && part !== '$' && !part.includes(',')) parts.add(part);
    }
  }
  return parts;
}

const sentences = texts.intents.flatMap((intent) =>
  intent.ask.map((ask) => ({ intent, text: tidy(ask), parts: partsOf(tidy(ask)) })),
);

const knownBy = new Map<string, Set<IntentText>>();
for (const { intent, parts } of sentences) {
  for (const part of parts) knownBy.set(part, (knownBy.get(part) ?? new Set()).add(intent));
}
const weigh = (part: string) =>
  (Math.log(1 + texts.intents.length / (knownBy.get(part)?.size ?? 0.5)) * part.length) ** 2;
const lengthOf = (parts: Set<string>) => Math.sqrt([...parts].reduce((sum, part) => sum + weigh(part), 0));

const measured = sentences.map((sentence) => ({ ...sentence, length: lengthOf(sentence.parts) }));

const patternOf = (cue: string) =>
  new RegExp(
    cue
      .split('*')
      .map((part) => tidy(part).replace(/[.*+?^${}()|[\]\\]/g, '\\$&'))
      .join('[^,]*'),
  );
const cues = texts.intents.flatMap((intent) =>
  intent.cues.map((cue) => ({ intent, pattern: patternOf(cue), length: cue.replace('*', '').length })),
);

/** How much a tidy line shares with each intent, the most first. */
export function compare(text: string): { intent: IntentText; score: number }[] {
  const scores = new Map<IntentText, number>();
  const parts = partsOf(text);
  const length = lengthOf(parts);
  for (const { intent, parts: known, length: other } of measured) {
    let shared = 0;
    for (const part of known) if (parts.has(part)) shared += weigh(part);
    const score = shared / (length * other);
    if (score > (scores.get(intent) ?? 0)) scores.set(intent, score);
  }
  const longest = new Map<IntentText, number>();
  for (const { intent, pattern, length } of cues) {
    if (length > (longest.get(intent) ?? 0) && pattern.test(text)) longest.set(intent, length);
  }
  for (const [intent, cue] of longest) {
    const telling = 0.4 * Math.min(1, (cue + 1) / 5) + 0.2 * Math.min(1, cue / text.length);
    scores.set(intent, (scores.get(intent) ?? 0) + telling);
  }
  return [...scores].map(([intent, score]) => ({ intent, score })).sort((a, b) => b.score - a.score);
}

/** Some intent has exactly this sentence. */
export const isKnown = (text: string) => sentences.some((sentence) => sentence.text === text);

export const intentById = (id: string) => texts.intents.find((intent) => intent.id === id)!;

const patterns = texts.intents.flatMap((intent) =>
  (intent.patterns ?? []).map((pattern) => ({ intent, pattern: new RegExp(pattern) })),
);

/** What must not be missed has patterns of its own. The heaviest comes first. */
export const urgent = (text: string): IntentText | undefined =>
  ['crisis', 'check'].flatMap((id) =>
    patterns.some(({ intent, pattern }) => intent.id === id && pattern.test(text)) ? [intentById(id)] : [],
  )[0];
