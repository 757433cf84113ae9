/*
 * Tests the paging hook against requests that are answered by hand. The mocked `send` records each
 * request in `sent` with functions that answer it or let it fail, so a test chooses the order of
 * the answers. `list` renders the hook, `ask` calls one of its functions, and `now` sums up its
 * state in one string to compare.
 */
import { act, renderHook } from '@testing-library/react';
import type { ListBody, ResultAction } from '../../store/request';
import { request } from '../../store/request';
import { usePagedList } from './usePagedList';

/** The requests in the order in which they were sent. */
const sent: {
  page: unknown;
  answer: (rows: number[], of?: number) => Promise<void>;
  fail: () => Promise<void>;
}[] = [];
/**
 * Jest moves `jest.mock` calls above the other code and lets their factories use outer variables
 * whose names start with `mock`, so this prefix must stay.
 */
const mockSend = (action: ReturnType<typeof request>) =>
  new Promise<ResultAction>((resolve) => {
    const page = action.payload.request.params?.page as number;
    // Resolving inside `act` applies the resulting state updates before the test goes on.
    const settle = (result: Partial<ResultAction>) => act(async () => resolve({ type: 'result', ...result }));
    sent.push({
      page,
      answer: (rows, of = 3) =>
        settle({
          payload: {
            data: {
              data: rows.map((id) => ({ id })),
              meta: { current_page: page, total_pages: of, total_count: 0 },
            },
          },
        }),
      fail: () => settle({ error: new Error('Network Error') }),
    });
  });
jest.mock('../../shell/store', () => ({ useSend: () => mockSend }));

beforeEach(() => {
  sent.length = 0;
});

function list(options?: Parameters<typeof usePagedList>[1]) {
  const hook = renderHook(
    (props) =>
      usePagedList<ListBody<{ id: number }>>(
        (page) => request('LIST', 'GET', '/list', { params: { page } }),
        props,
      ),
    { initialProps: options },
  );
  // Gives the row ids, then the names of the flags that are set: '1 2 | loading'. Without rows the
  // string starts with a space, as in ' | loading'.
  const now = () => {
    const { data, loading, refreshing, noMore, error } = hook.result.current;
    const state = { loading, refreshing, noMore, failed: !!error };
    const flags = Object.entries(state).flatMap(([name, set]) => (set ? name : []));
    return [data.map(({ id }) => id).join(' '), ...flags].join(' | ');
  };
  // `void` drops the returned promise. Otherwise `act` could wait for an answer that the test
  // gives later.
  const ask = (what: 'loadMore' | 'refresh' | 'retry') => act(async () => void hook.result.current[what]());
  return { ...hook, now, ask };
}
const last = () => sent.at(-1) as (typeof sent)[number];

test('loads one page after the other until the last', async () => {
  const { now, ask, result } = list();
  expect([now(), result.current.loaded]).toEqual([' | loading', false]);
  await last().answer([1, 2], 2);
  await ask('loadMore');
  // The second call comes while page 2 is still loading and must not send a request.
  await ask('loadMore');
  expect(now()).toBe('1 2 | loading');
  await last().answer([3], 2);
  expect(now()).toBe('1 2 3 | noMore');
  await ask('loadMore');
  expect(sent.map(({ page }) => page)).toEqual([1, 2]);
});

test('a refresh replaces the rows, and a further page that arrives later is ignored', async () => {
  const { now, ask } = list();
  await last().answer([1, 2]);
  await ask('loadMore');
  // Kept in a variable, because `last()` returns the refresh from the next step on.
  const late = last();
  await ask('refresh');
  expect(now()).toBe('1 2 | refreshing');
  await last().answer([9]);
  await late.answer([3, 4]);
  expect(now()).toBe('9');
  await ask('loadMore');
  expect(last().page).toBe(2);
});

test('a new first row doesn’t cause a repeated row on the next page', async () => {
  const { now, ask, result } = list();
  await last().answer([1, 2]);
  await act(async () => result.current.update((rows) => [{ id: 9 }, ...rows]));
  await ask('loadMore');
  // The new first row has pushed row 2 to the second page; it arrives again and must appear once.
  await last().answer([2, 3]);
  expect(now()).toBe('9 1 2 3');
});

test('after a deletion the last page is loaded again, and then the next one', async () => {
  const { now, ask, result } = list();
  const remove = (gone: number) =>
    act(async () => result.current.update((rows) => rows.filter(({ id }) => id !== gone)));
  await last().answer([1, 2]);
  await ask('loadMore');
  await last().answer([3, 4]);
  await remove(3);
  // Three rows are left of the four that pages 1 and 2 brought, so page 2 is requested again
  // instead of page 3, which would skip row 5.
  await ask('loadMore');
  await last().answer([4, 5]);
  expect(now()).toBe('1 2 4 5');
  // Others have published new entries meanwhile, so the page contains only known rows.
  await remove(5);
  await ask('loadMore');
  await last().answer([2, 4]);
  // Answers page 3, which was requested without another `loadMore`, because page 2 had added no
  // rows.
  await last().answer([6]);
  expect(now()).toBe('1 2 4 6 | noMore');
  expect(sent.map(({ page }) => page)).toEqual([1, 2, 2, 2, 3]);
});

test('a failure keeps the rows, and the failed page is requested again', async () => {
  const { now, ask } = list();
  await last().fail();
  expect(now()).toBe(' | failed');
  await ask('retry');
  // The retry button stays and shows the progress.
  expect(now()).toBe(' | loading | failed');
  await last().answer([1]);
  // After a failed further page, `loadMore` repeats page 2; after a failed refresh it repeats page
  // 1. With rows present, the failure is no longer reported during the new attempt.
  for (const [step, page] of [
    ['loadMore', 2],
    ['refresh', 1],
  ] as const) {
    await ask(step);
    await last().fail();
    expect(now()).toBe('1 | failed');
    await ask('loadMore');
    expect([last().page, now()]).toEqual([page, '1 | loading']);
    await last().fail();
  }
});

// With a reported count of 0 pages, the first answer has a row and must not end the list: page 2
// is still requested, and its empty answer ends it.
test.each([3, 0])('an answer without rows ends the list, even if it reports %i pages', async (pages) => {
  const { now, ask } = list();
  await last().answer([1], pages);
  await ask('loadMore');
  await last().answer([]);
  await ask('loadMore');
  expect([now(), sent.length]).toEqual(['1 | noMore', 2]);
});

test('a new key loads the list again, and a list that isn’t enabled waits', async () => {
  const { now, rerender } = list({ key: 'a', enabled: false });
  expect(sent).toEqual([]);
  rerender({ key: 'a', enabled: true });
  await last().answer([1]);
  // Disabling the list keeps its rows and sends nothing.
  rerender({ key: 'a', enabled: false });
  expect([now(), sent.length]).toEqual(['1', 1]);
  rerender({ key: 'b', enabled: true });
  // The rows of the old key disappear at once, before the new answer arrives.
  expect(now()).toBe(' | loading');
  await last().answer([2]);
  expect(now()).toBe('2');
});
