/*
 * Drives the search hook with fake timers and a replaced `useSend`, and checks which requests
 * leave it and when. `page` opens a hook, its `do` runs one step on the current state, and its
 * `wait` moves the clock. Each request ends up in `sent` as one string, and the tests compare
 * these in order. `sent` is emptied only between tests, so several pages in one test add to the
 * same list.
 */
import { act, renderHook } from '@testing-library/react';
import { request } from '../../store/request';
import type { SearchFilter } from './filterChoices';
import { SearchHistoryManagerType } from './SearchHistoryManager';
import { type SearchOptions, useSearch } from './useSearch';

interface Sent {
  query: string;
  filter: Record<string, string>;
  paginate: { page: number };
}
/** The text, filters and page number of every request. */
const sent: string[] = [];
/**
 * Records a request in a form such as `咖啡 city=苏州 rank=pop 2`. The answer claims three pages, so
 * that `loadMore` has a further one to ask for. The name has to begin with `mock`, or Jest rejects
 * its use in the factory of `jest.mock`, which it moves to the top.
 */
const mockSend = async (action: ReturnType<typeof request>) => {
  const { query, filter, paginate } = action.payload.request.params as unknown as Sent;
  const { page } = paginate;
  sent.push([query, ...Object.entries(filter).map((each) => each.join('=')), page].join(' '));
  return {
    type: 'result',
    payload: { data: { data: [{ id: page }], meta: { current_page: page, total_pages: 3 } } },
  };
};
jest.mock('../../shell/store', () => ({ useSend: () => mockSend }));

const filters: SearchFilter[] = [
  { name: 'city', defaultTitle: '不限地域', options: [{ key: '江苏', values: ['苏州', '南京'] }] },
  { name: 'rank', defaultTitle: '推荐优先', options: ['人气优先'], codes: { 人气优先: 'pop' } },
];

beforeEach(() => {
  jest.useFakeTimers();
  sent.length = 0;
});
afterEach(() => jest.useRealTimers());

async function page(options: Partial<SearchOptions<object>> = {}) {
  const hook = renderHook(() =>
    useSearch(
      {
        request: (params) => request('SEARCH', 'GET', '/search', { params }),
        filters,
        historyKind: SearchHistoryManagerType.home,
        ...options,
      },
      () => {},
    ),
  );
  // Reads `hook.result.current` anew for each step, because the methods of an earlier render still
  // see the old text and choices.
  const run = (step: (search: typeof hook.result.current) => unknown) =>
    act(async () => void step(hook.result.current));
  await run(() => {});
  return { ...hook, do: run, wait: (time: number) => act(() => jest.advanceTimersByTimeAsync(time)) };
}

test('the search starts after a pause in typing', async () => {
  const search = await page();
  await search.do(({ type }) => type('咖'));
  await search.wait(1900);
  await search.do(({ type }) => type('咖啡'));
  await search.wait(1900);
  // The second text has cleared the first timer, so 3800 ms pass without a request. The next 100
  // complete the 2000 since `咖啡`.
  expect(sent).toEqual([]);
  await search.wait(100);
  expect(sent).toEqual(['咖啡 1']);

  await search.do(({ type }) => type('茶'));
  await search.do(({ submit }) => submit('茶'));
  await search.wait(5000);
  expect(sent).toEqual(['咖啡 1', '茶 1']);
});

test('further pages use the text and filters of the results', async () => {
  const search = await page();
  await search.do(({ submit }) => submit('咖啡'));
  await search.do(({ choose }) => choose('city', { first: '江苏', second: '苏州' }));
  await search.do(({ choose }) => choose('rank', { first: '人气优先' }));
  await search.do(({ type }) => type('茶'));
  // The pause after `茶` is still running, so page 2 belongs to `咖啡`.
  await search.do(({ results }) => results.loadMore());
  expect(sent.slice(1)).toEqual([
    '咖啡 city=苏州 1',
    '咖啡 city=苏州 rank=pop 1',
    '咖啡 city=苏州 rank=pop 2',
  ]);

  await search.do(({ choose }) => choose('city', { first: '不限地域' }));
  // The same choice again returns early. The first one has already searched for `茶` and cleared
  // its timer, so waiting adds nothing.
  await search.do(({ choose }) => choose('city', { first: '不限地域' }));
  await search.wait(5000);
  expect(sent.slice(4)).toEqual(['茶 rank=pop 1']);
});

test('an empty text finds nothing, unless the page allows it', async () => {
  const some = await page();
  await some.do(({ submit }) => submit(''));
  await some.do(({ type }) => type(''));
  await some.wait(5000);
  expect(sent).toEqual([]);

  const all = await page({ startsWithResults: true, findsWithoutText: 'submitted' });
  await all.do(({ type }) => type(''));
  await all.wait(5000);
  // This request comes from opening the page, since typing an empty text starts no timer in this
  // mode. The empty query leaves only the space before the page number.
  expect(sent).toEqual([' 1']);
  await all.do(({ submit }) => submit(''));
  expect(sent).toEqual([' 1', ' 1']);

  const always = await page({ findsWithoutText: 'always' });
  await always.do(({ type }) => type(''));
  await always.wait(2000);
  expect(sent).toEqual([' 1', ' 1', ' 1']);
});

test('nothing is sent after the page has closed', async () => {
  const search = await page();
  await search.do(({ type }) => type('咖啡'));
  search.unmount();
  await jest.advanceTimersByTimeAsync(5000);
  expect(sent).toEqual([]);
});
