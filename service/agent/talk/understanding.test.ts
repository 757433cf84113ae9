/** @jest-environment node */
import { read } from '../../content';
import { World } from '../../world';
import { learned, lessonsNow } from './learned';
import { newMemory, type Talk } from './memory';
import { answer, hear } from './talk';

/** Lines that aren't in the lessons. */
const { lines, searches } = read<{
  /** The lines of each intent. After "|" comes another intent that is accepted. */
  lines: Record<string, string[]>;
  /** Searches for people. `fits` lists the members who fit. */
  searches: { say: string; fits?: string[] }[];
}>('unheard');

const world = new World(Date.parse('2026-03-04T02:00:00Z'));

function talkAs(slug: string) {
  const talk: Talk = { world, me: world.member(slug), voice: 'day', memory: newMemory() };
  const find = (line: string) =>
    answer(talk, hear(talk, line)).searched?.found.map(({ thing }) => thing.owner?.slug);
  return { talk, find };
}

test('the stored result belongs to the current lessons; otherwise run `node scripts/learn.js`', () => {
  expect(learned().lessons).toBe(lessonsNow());
});

/** Intents of lines that make sense only after somebody was shown. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;
/** Intents that the lines don't distinguish from a more general one. */
const FINER: Record<string, string> = { check: 'crisis', budget: 'correct', 'refused.all': 'more' };

test('lines that aren’t in the lessons are understood', () => {
  const all = Object.entries(lines).flatMap(([id, list]) => list.map((line) => ({ id, line })));
  const understood = all.filter(({ id, line }) => {
    const [say, other] = line.split('|') as [string, string?];
    const { talk, find } = talkAs('su-he');
    if (AFTER.test(id)) find('找个会写代码的');
    const { intent } = hear(talk, say);
    return [id, other].includes(FINER[intent.id] ?? intent.id);
  });
  expect(understood.length / all.length).toBeGreaterThan(0.87);
});

test('searches find people who fit', () => {
  const possible = searches.filter(({ fits }) => fits);
  const found = possible.filter(({ say, fits }) =>
    talkAs('su-he')
      .find(say)
      ?.some((slug) => fits!.includes(slug!)),
  );
  expect(found.length / possible.length).toBeGreaterThan(0.88);
});
