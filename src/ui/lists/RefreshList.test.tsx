/*
 * Checks what the list shows in each state and which callback it calls to load again. A table of
 * props is rendered and compared with the visible texts in document order. The other tests click
 * the retry elements or replay a sequence of renders, and count the calls of two shared mocks,
 * which are cleared after each test.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { type FlatList, Text } from 'react-native';
import { failed } from '../../store/failure';
import { RefreshList, type RefreshListProps } from './RefreshList';

const onRetry = jest.fn();
const onLoadMore = jest.fn();
afterEach(() => jest.clearAllMocks());

/**
 * Renders an idle list without rows; the given props come last and so replace these defaults.
 */
function show(props: Partial<RefreshListProps<{ id: number }>>) {
  return render(
    <RefreshList
      data={[]}
      renderItem={({ item }) => <Text>{`row ${item.id}`}</Text>}
      ListHeaderComponent={() => <Text>header</Text>}
      onRetry={onRetry}
      onLoadMore={onLoadMore}
      {...props}
    />,
  ).container;
}

const data = [{ id: 1 }, { id: 2 }];
const footer = <Text>own footer</Text>;
/**
 * An error without a known reason: it counts because it is truthy, and adds no explanation to the
 * general text.
 */
const error = {};

test.each<[string, Partial<RefreshListProps<{ id: number }>>, string[]]>([
  ['first load, though rows are there', { data }, ['加载中']],
  ['empty', { loaded: true, noMore: true }, ['暂无数据']],
  ['empty with its header', { loaded: true, showHeaderWhenNoData: true, noDataText: '空' }, ['header', '空']],
  ['empty while it loads again', { loaded: true, loading: true }, []],
  ['failed', { loaded: true, error }, ['加载失败', '点我重试']],
  [
    'no connection',
    { loaded: true, error: failed('offline') },
    ['加载失败', '网络连接不上，请检查网络后重试', '点我重试'],
  ],
  [
    'refused with a reason',
    { loaded: true, error: { failure: 'refused', body: { error: '项目已下架' } } },
    ['加载失败', '项目已下架', '点我重试'],
  ],
  ['rows, and more to come', { loaded: true, data }, ['header', 'row 1', 'row 2', '玩命加载中....']],
  [
    'a further page loads',
    { loaded: true, data, loading: true },
    ['header', 'row 1', 'row 2', '加载中', '玩命加载中....'],
  ],
  ['a failed further page', { loaded: true, data, error }, ['header', 'row 1', 'row 2', '点击我重新加载']],
  ['the end', { loaded: true, data, noMore: true }, ['header', 'row 1', 'row 2', '这是我的底线了']],
  [
    'the end with the screen’s own footer',
    { loaded: true, data, noMore: true, ListFooterComponent: footer },
    ['header', 'row 1', 'row 2', 'own footer'],
  ],
  [
    'the end after a failure',
    { loaded: true, data, noMore: true, ListFooterComponent: footer, error },
    ['header', 'row 1', 'row 2', '这是我的底线了'],
  ],
])('%s', (_, props, expected) => {
  const page = show(props);
  // Takes the alternative text or label of each element, otherwise the text of elements without
  // children. Taking it from parents too would repeat the text of their children.
  const shown = Array.from(
    page.querySelectorAll('*'),
    (part) =>
      part.getAttribute('alt') ||
      part.getAttribute('aria-label') ||
      (part.children.length ? '' : part.textContent),
  );
  expect(shown.filter(Boolean)).toEqual(expected);
});

test('an empty list can be loaded again after a failure, but not twice at the same time', () => {
  show({ loaded: true, error });
  fireEvent.click(screen.getByRole('button', { name: '点我重试' }));
  expect([onRetry.mock.calls.length, onLoadMore.mock.calls.length]).toEqual([1, 0]);
  cleanup();
  // The counts continue from the first click, so a total of 1 below proves that the click during
  // loading did nothing.
  show({ loaded: true, error, loading: true });
  fireEvent.click(screen.getByRole('button', { name: '点我重试' }));
  expect(onRetry).toHaveBeenCalledTimes(1);
});

test('a further page that failed is requested again', () => {
  show({ loaded: true, data, error });
  fireEvent.click(screen.getByText('点击我重新加载'));
  expect([onRetry.mock.calls.length, onLoadMore.mock.calls.length]).toEqual([0, 1]);
});

// The list view reports its end once, so the list itself must remember a page that was lost to a
// refresh.
test('a further page that a refresh discards is requested again', () => {
  const view = createRef<FlatList<{ id: number }>>();
  const list = (props: Partial<RefreshListProps<{ id: number }>>) => (
    <RefreshList
      loaded
      flatRef={view}
      data={data}
      renderItem={() => null}
      onLoadMore={onLoadMore}
      {...props}
    />
  );
  const { rerender } = render(list({}));
  view.current?.props.onEndReached?.({ distanceFromEnd: 0 });
  expect(onLoadMore).toHaveBeenCalledTimes(1);
  rerender(list({ loading: true }));
  // The list stays busy between these two renders; just the start of the refresh tells it that the
  // requested page is discarded.
  rerender(list({ refreshing: true }));
  rerender(list({}));
  expect(onLoadMore).toHaveBeenCalledTimes(2);
  // An ordinary load follows. The reminder was used up by the second request, so a third must not
  // follow.
  rerender(list({ loading: true }));
  rerender(list({}));
  expect(onLoadMore).toHaveBeenCalledTimes(2);
});
