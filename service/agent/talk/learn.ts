import { texts } from './texts';
import { slotOf } from './wish';
import { read, tidy } from './words';

// A linear classifier: each feature of a line speaks for some meanings and against others. Learning takes seconds, so
// scripts/learn.js does it in advance and stores the result.

/** An example line with its meaning. */
export interface Lesson {
  text: string;
  meaning: string;
  /** How much the example counts. */
  weight: number;
}

export interface Learned {
  meanings: string[];
  /** The weight of each meaning that applies to every line. */
  always: number[];
  /** The rarity of a feature that is in no lesson. */
  rarest: number;
  /** For each feature its rarity, followed by pairs of a meaning's index and its weight. */
  parts: Record<string, number[]>;
}

const alike = texts.words.alike.map((words) => words.split(' ').map(tidy));

/**
 * Returns the features of a tidy line: characters and pairs of them, the subjects that it mentions, and the kinds of
 * conditions that it names.
 */
function partsOf(text: string): Set<string> {
  const framed = `^${text}$`;
  const parts = new Set<string>();
  for (let at = 0; at < framed.length; at++) {
    if (!'^$,'.includes(framed[at]!)) parts.add(framed[at]!);
    if (at) parts.add(framed.slice(at - 1, at + 1));
  }
  for (const [matter, words] of alike.entries()) {
    const named = words.filter((word) => text.includes(word)).length;
    if (named) parts.add(`#${matter}`);
    if (named > 1) parts.add(`##${matter}`);
  }
  const { seeks, text: _, ...holders } = read(text);
  if (seeks) parts.add('?');
  for (const [holder, terms] of Object.entries(holders)) {
    for (const term of terms) parts.add(`?${holder} ${slotOf(term)}`);
  }
  return parts;
}

/** A subject counts more than characters do. */
const MATTER = 2;
const rarityOf = (part: string, lines: number, count: number) =>
  Math.round(10 * Math.log(1 + lines / count) * (part.length > 1 && part[0] === '#' ? MATTER : 1));

const ROUNDS = 20;
const PACE = 5;
/** In each round, this share of a line's features is left out, so that the result doesn't depend on single ones. */
const COVERED = 0.5;
const ALWAYS = 0.3;
/** Weights are rounded to quarters. Those of fewer quarters than `SMALLEST` are dropped. */
const STEPS = 4;
const SMALLEST = 3;

/** Returns pseudo-random numbers. They are the same each time, so that the same lessons give the same result. */
function numbers(seed: number) {
  let last = seed * 7919;
  return () => {
    last = (last * 48_271) % 2_147_483_647;
    return last / 2_147_483_647;
  };
}

/** Learns the meanings of lines. More passes take longer and improve the result a little. */
export function learn(lessons: Lesson[], passes = 1): Learned {
  const meanings = [...new Set(lessons.map(({ meaning }) => meaning))];
  const size = meanings.length;
  const split = lessons.map(({ text }) => [...partsOf(text)]);
  const counts = new Map<string, number>();
  for (const part of split.flat()) counts.set(part, (counts.get(part) ?? 0) + 1);
  const names = [...counts.keys()];
  const places = new Map(names.map((part, place) => [part, place]));
  const rarity = names.map((part) => rarityOf(part, lessons.length, counts.get(part)!));
  const always = names.length;
  const examples = lessons.map(({ meaning, weight }, index) => {
    const own = split[index]!.map((part) => places.get(part)!);
    const length = Math.hypot(...own.map((place) => rarity[place]!));
    const values = own.map((place) => rarity[place]! / length);
    return {
      places: [...own, always],
      values: [...values, ALWAYS],
      meaning: meanings.indexOf(meaning),
      weight,
    };
  });

  const weights = new Float32Array((names.length + 1) * size);
  for (let pass = 1; pass <= passes; pass++) addPass(weights, size, examples, numbers(pass));
  const row = (place: number) =>
    Array.from(weights.subarray(place * size, (place + 1) * size), (weight) =>
      Math.round((weight * STEPS) / passes),
    );
  const parts = names.flatMap((part, place) => {
    const pairs = row(place).flatMap((weight, meaning) =>
      Math.abs(weight) < SMALLEST ? [] : [meaning, weight],
    );
    return pairs.length ? [[part, [rarity[place]!, ...pairs]]] : [];
  });
  return {
    meanings,
    always: row(always),
    rarest: rarityOf('', lessons.length, 1),
    parts: Object.fromEntries(parts),
  };
}

interface Example {
  places: number[];
  values: number[];
  meaning: number;
  weight: number;
}

/** Goes through the examples in random order. Each one moves the weights towards its meaning. */
function addPass(total: Float32Array, size: number, examples: Example[], next: () => number) {
  const weights = new Float32Array(total.length);
  const scores = new Float32Array(size);
  const order = examples.map((example) => example);
  const steps = ROUNDS * order.length;
  for (let step = 0; step < steps; step++) {
    const left = step % order.length;
    const pick = left + Math.floor(next() * (order.length - left));
    const example = order[pick]!;
    order[pick] = order[left]!;
    order[left] = example;

    const seen = example.places.flatMap((place, index) =>
      next() < COVERED ? [] : [{ from: place * size, value: example.values[index]! / (1 - COVERED / 2) }],
    );
    scores.fill(0);
    for (const { from, value } of seen) {
      for (let meaning = 0; meaning < size; meaning++) scores[meaning]! += weights[from + meaning]! * value;
    }
    const highest = Math.max(...scores);
    let sum = 0;
    for (let meaning = 0; meaning < size; meaning++) {
      scores[meaning] = Math.exp(scores[meaning]! - highest);
      sum += scores[meaning]!;
    }
    const pace = PACE * example.weight * (1 - step / steps);
    for (let meaning = 0; meaning < size; meaning++) scores[meaning]! *= -pace / sum;
    scores[example.meaning]! += pace;
    for (const { from, value } of seen) {
      for (let meaning = 0; meaning < size; meaning++) weights[from + meaning]! += scores[meaning]! * value;
    }
  }
  for (let index = 0; index < total.length; index++) total[index]! += weights[index]!;
}

export interface Guess {
  meaning: string;
  /** Between 0 and 1. The shares of all meanings add up to 1. */
  share: number;
}

/** Returns the possible meanings of a tidy line, the likeliest first. */
export function guess({ meanings, always, rarest, parts }: Learned, text: string): Guess[] {
  const known = Array.from(partsOf(text), (part) => (Object.hasOwn(parts, part) ? parts[part]! : [rarest]));
  const length = Math.hypot(...known.map(([rarity]) => rarity!)) || 1;
  const scores = always.map((weight) => weight * ALWAYS);
  for (const [rarity, ...pairs] of known) {
    for (let at = 0; at < pairs.length; at += 2) scores[pairs[at]!]! += (pairs[at + 1]! * rarity!) / length;
  }
  const highest = Math.max(...scores);
  const shares = scores.map((score) => Math.exp((score - highest) / STEPS));
  const sum = shares.reduce((all, share) => all + share, 0);
  return meanings
    .map((meaning, index) => ({ meaning, share: shares[index]! / sum }))
    .sort((a, b) => b.share - a.share);
}
