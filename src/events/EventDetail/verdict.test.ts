/*
 * Runs `judged` through a table of cases: a first rating, a repeated one and a change to the other
 * face.
 */
import { judged } from './verdict';

/**
 * One tag stands in both lists and so fits either rating; the last case relies on it.
 */
const offered = { positive: ['干货多', '准时'], negative: ['太吵', '准时'] };

test.each([
  ['the first verdict keeps fitting tags', {}, ['干货多'], true, ['干货多']],
  ['the same face changes nothing', { good: true }, ['太吵'], true, ['太吵']],
  ['the other face drops tags that no longer fit', { good: true }, ['干货多'], false, []],
  [
    'but keeps them all while one of them does',
    { good: true },
    ['干货多', '准时'],
    false,
    ['干货多', '准时'],
  ],
])('%s', (_, before, tags, good, kept) => {
  expect(judged({ ...before, tags }, good, offered)).toEqual({ good, tags: kept });
});
