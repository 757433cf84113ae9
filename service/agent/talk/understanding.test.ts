/** @jest-environment node */
import { talkAs } from '../../../test/host';
import { read } from '../../content';

/** Lines that aren't in the lessons. */
const { lines, searches } = read<{
  /** The lines of each intent. After "|" comes another intent that is accepted. */
  lines: Record<string, string[]>;
  /** Searches for people. `fits` lists the members who fit. */
  searches: { say: string; fits?: string[] }[];
}>('unheard');

/** Intents of lines that make sense only after somebody was shown. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;
/** Intents that the lines don't distinguish from a more general one. */
const FINER: Record<string, string> = {
  check: 'crisis',
  budget: 'correct',
  'refused.all': 'more',
  'told.just_cheated': 'help.swindled',
};
/** In these, the agent may just be kind. */
const SAD = /^(fatigue|failure|money|quarrel|lonely|life|stuck|medical)$/;

test('lines that aren’t in the lessons are understood', () => {
  const all = Object.entries(lines).flatMap(([id, list]) => list.map((line) => ({ id, line })));
  const understood = all.filter(({ id, line }) => {
    const [say, other] = line.split('|') as [string, string?];
    const talk = talkAs('su-he');
    if (AFTER.test(id)) talk.say('找个会写代码的');
    const { intent } = talk.say(say);
    return (
      [id, other].includes(FINER[intent] ?? intent) || (/^(hard|calm|told)/.test(intent) && SAD.test(id))
    );
  });
  expect(understood.length / all.length).toBeGreaterThan(0.87);
});

test('searches find people who fit', () => {
  const possible = searches.filter(({ fits }) => fits);
  const found = possible.filter(({ say, fits }) =>
    talkAs('su-he')
      .say(say)
      .found.some((slug) => fits!.includes(slug)),
  );
  expect(found.length / possible.length).toBeGreaterThan(0.85);
});
