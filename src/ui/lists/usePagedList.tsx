import { useCallback, useEffect, useRef, useState } from 'react';
import { useSend } from '../../shell/store';
import { bodyOf, type ListBody, type PageMeta, type RequestAction, rowsOf } from '../../store/request';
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

type Identified = { id?: unknown; type?: unknown } | null;

/** Adds a page without its known rows, which occur when new entries move others to the next page. */
function withFurther<Row>(rows: Row[], further: Row[]): Row[] {
  const nameOf = (row: Row) => {
    const { id, type } = (row as Identified) ?? {};
    return id === undefined ? row : `${type} ${id}`;
  };
  const known = new Set(rows.map(nameOf));
  return [...rows, ...further.filter((row) => !known.has(nameOf(row)))];
}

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
  const now = useRef({ pages, request, onAnswer, run: 0, duePage: 0 });
  Object.assign(now.current, { request, onAnswer });

  const set = useCallback((change: Partial<Pages<Body>>) => {
    now.current.pages = { ...now.current.pages, ...change };
    setPages(now.current.pages);
  }, []);

  const take = useCallback(
    (page: number, body: Body) => {
      const rows: RowOf<Body>[] = rowsOf(body);
      const { meta } = body;
      set({
        loaded: true,
        loading: false,
        refreshing: false,
        data: page === 1 ? rows : withFurther(now.current.pages.data, rows),
        meta,
        // If the answer has no number of pages, only an empty page ends the list.
        noMore: !rows.length || !meta || (meta.total_pages > 0 && meta.current_page >= meta.total_pages),
        error: undefined,
        ...(page === 1 ? { first: body } : undefined),
      });
    },
    [set],
  );

  const ask = useCallback(
    async (page: number, refreshing = false) => {
      now.current.run += 1;
      now.current.duePage = 0;
      const { run } = now.current;
      // An empty list keeps its error, so that the retry button remains and shows the progress.
      const error = now.current.pages.data.length ? undefined : now.current.pages.error;
      set({ loading: !refreshing, refreshing, error, noMore: false });
      const result = await send(now.current.request(page));
      if (run !== now.current.run) return;

      const body = bodyOf(result);
      if (!body) {
        now.current.duePage ||= page;
        set({ loaded: true, loading: false, refreshing: false, error: result.error ?? true });
        return;
      }
      take(page, body);
      now.current.onAnswer?.(body);
    },
    [send, set, take],
  );

  /** Starts the list with a first page that came with another answer. `enabled` must be false then. */
  const begin = useCallback((body: Body) => take(1, body), [take]);

  const refresh = useCallback(() => ask(1, true), [ask]);
  const retry = useCallback(() => ask(1), [ask]);
  /** Loads the next page, or the last one again if it failed or rows were removed. */
  const loadMore = useCallback(async (): Promise<void> => {
    const { loading, refreshing, noMore, meta, data } = now.current.pages;
    if (loading || refreshing || noMore) return;
    const page = now.current.duePage || (meta?.current_page ?? 0) + 1;
    await ask(page);
    const { pages: then } = now.current;
    // If no rows were added, the list view won't ask for the next page, so it is loaded here.
    const grown = then.data.length > data.length;
    if (!grown && !then.error && then.meta?.current_page === page) await loadMore();
  }, [ask]);
  /** Changes the loaded rows, for example after the member has unfollowed somebody. */
  const update = useCallback(
    (change: (rows: RowOf<Body>[]) => RowOf<Body>[]) => {
      const { data: before, meta } = now.current.pages;
      const data = change(before);
      // After removing rows, the following ones have moved up into the last page, so it must be loaded again.
      if (data.length < before.length && now.current.duePage !== 1)
        now.current.duePage = meta?.current_page ?? 0;
      set({ data });
    },
    [set],
  );

  const started = useRef(false);
  started.current ||= enabled;
  useEffect(() => {
    if (!started.current) return;
    set({ ...nothing, error: undefined, meta: undefined, first: undefined });
    ask(1);
  }, [key, started.current, ask, set]);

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
