import { useEffect, useRef, useState } from 'react';
import { useSend } from '../../shell/store';
import { bodyOf, type ListBody, type PageMeta, type RequestAction, rowsOf } from '../../store/request';
import { createPager, eachOnce } from './pager';
import { Refresh } from './Refresh';

interface PagedListOptions<Body> {
  /** When the key changes, the rows are removed and page 1 is loaded. */
  key?: string | number;
  /** False delays the first request, for example until a tab is opened. */
  enabled?: boolean;
  /** Called with every answer, for the fields besides the rows. */
  onAnswer?: (body: Body) => void;
}

export type RowOf<Body extends ListBody<unknown>> = NonNullable<Body['data']>[number];

interface Pages<Body extends ListBody<unknown>> {
  data: RowOf<Body>[];
  /** True after the first answer or failure. */
  loaded: boolean;
  loading: boolean;
  refreshing: boolean;
  noMore: boolean;
  error?: unknown;
  /** The page numbers of the latest answer. */
  meta?: PageMeta;
  /** The whole answer to page 1, for the fields besides the rows. */
  first?: Body;
}

const nothing = { data: [], loaded: false, loading: false, refreshing: false, noMore: false };

/**
 * A list that loads in pages and belongs to one screen. `request` returns the request for a page. `listProps`
 * contains the props for `RefreshList`, except `renderItem`.
 */
export function usePagedList<Body extends ListBody<unknown>>(
  request: (page: number) => RequestAction<Body>,
  { key, enabled = true, onAnswer }: PagedListOptions<Body> = {},
) {
  const send = useSend();
  const [pages, setPages] = useState<Pages<Body>>({ ...nothing, loading: enabled });
  // The current state for the functions below, which may be newer than the rendered one.
  const now = useRef({ pages, request, onAnswer });
  Object.assign(now.current, { request, onAnswer });

  const [{ set, begin, refresh, retry, loadMore, update }] = useState(() => {
    const set = (change: Partial<Pages<Body>>) => {
      now.current.pages = { ...now.current.pages, ...change };
      setPages(now.current.pages);
    };

    function take(page: number, body: Body) {
      const rows: RowOf<Body>[] = rowsOf(body);
      const { meta } = body;
      // If the answer has no number of pages, only an empty page ends the list.
      const isLast = !rows.length || !meta || (meta.total_pages > 0 && meta.current_page >= meta.total_pages);
      set({
        loaded: true,
        loading: false,
        refreshing: false,
        data: page === 1 ? rows : eachOnce([...now.current.pages.data, ...rows]),
        meta,
        noMore: isLast,
        error: undefined,
        ...(page === 1 ? { first: body } : undefined),
      });
      return { isLast };
    }

    let isPulled = false;
    const pager = createPager({
      count: () => now.current.pages.data.length,
      async load(page, isLatest) {
        // An empty list keeps its error, so that the retry button remains and shows the progress.
        const error = now.current.pages.data.length ? undefined : now.current.pages.error;
        set({ loading: !isPulled, refreshing: isPulled, error, noMore: false });
        isPulled = false;
        const result = await send(now.current.request(page));
        if (!isLatest()) return;
        const body = bodyOf(result);
        if (!body) {
          set({ loaded: true, loading: false, refreshing: false, error: result.error ?? true });
          return;
        }
        const answer = take(page, body);
        now.current.onAnswer?.(body);
        return answer;
      },
    });

    return {
      set,
      /** Starts the list with a first page that came with another answer. `enabled` must be false then. */
      begin(body: Body) {
        take(1, body);
        pager.keep(1);
      },
      refresh() {
        isPulled = true;
        return pager.open(1);
      },
      retry: () => pager.open(1),
      async loadMore() {
        const { loading, refreshing, noMore } = now.current.pages;
        if (loading || refreshing || noMore) return;
        await pager.more();
      },
      /** Changes the loaded rows, for example after the member has unfollowed somebody. */
      update: (change: (rows: RowOf<Body>[]) => RowOf<Body>[]) =>
        set({ data: change(now.current.pages.data) }),
    };
  });

  const started = useRef(false);
  started.current ||= enabled;
  useEffect(() => {
    if (!started.current) return;
    set({ ...nothing, error: undefined, meta: undefined, first: undefined });
    retry();
  }, [key, started.current, retry, set]);

  const { data, loaded, loading, refreshing, noMore, error } = pages;
  return {
    ...pages,
    begin,
    loadMore,
    refresh,
    retry,
    update,
    listProps: {
      data,
      loaded,
      loading,
      refreshing,
      noMore,
      error,
      onLoadMore: loadMore,
      onRetry: retry,
      refreshControl: <Refresh refreshing={refreshing} onRefresh={refresh} />,
    },
  };
}
