/** @jest-environment node */
import { read } from '../../content';
import { World } from '../../world';
import { learned, lessonsNow } from './learned';
import { newMemory, type Talk } from './memory';
import { membersWithSkill } from './skills';
import { answer, hear } from './talk';

/** Lines of people from whom nothing was learned, by what they ask for; after "|" what will do as well. */
const { lines } = read<{ lines: Record<string, string[]> }>('unheard');

const world = new World(Date.parse('2026-03-04T02:00:00Z'));
const me = world.member('su-he');

test('what was learned fits the sayings; else run `node scripts/learn.js`', () => {
  expect(learned().lessons).toBe(lessonsNow());
});

/** These are said of somebody who was shown. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;
/** Finer meanings than the lines tell apart. */
const FINER: Record<string, string> = { check: 'crisis', budget: 'correct' };

test('people whom the agent has never heard are understood', () => {
  const missed = Object.entries(lines).flatMap(([id, list]) =>
    list.filter((line) => {
      const [say, other] = line.split('|') as [string, string?];
      const talk: Talk = { world, me, voice: 'day', memory: newMemory() };
      if (AFTER.test(id)) answer(talk, hear(talk, '找个会写代码的'));
      const { intent } = hear(talk, say);
      return ![id, other].includes(FINER[intent.id] ?? intent.id);
    }),
  );
  const all = Object.values(lines).flat().length;
  expect(1 - missed.length / all).toBeGreaterThan(0.86);
});

test.each([
  ['账本乱成一锅粥，谁帮我理理', 'lai-junjie'],
  ['想给店里拍条片子', 'peng-ye'],
  ['合伙协议想请人过一遍', 'meng-xiaotang'],
  ['今天天气不错', undefined],
])('%s: %s has the skill', (line, slug) => {
  expect(membersWithSkill(world, me, line)[0]?.slug).toBe(slug);
});
