import { useCallback, useEffect, useRef, useState } from 'react';
import { useSend } from '../../shell/store';
import { bodyOf, type ListBody, type PageMeta, type RequestAction, rowsOf } from '../../store/request';
import { Refresh } from './Refresh';

interface PagedListOptions<Body> {
  /** Another key is another list: the rows go and page 1 is asked for. */
  key?: string | number;
  /** False holds the first request back, such as that of a tab which nobody has opened yet. */
  enabled?: boolean;
  /** Receives every answer, for what it says beside the rows. */
  onAnswer?: (body: Body) => void;
}

export type RowOf<Body extends ListBody<unknown>> = NonNullable<Body['data']>[number];

interface Pages<Body extends ListBody<unknown>> {
  data: RowOf<Body>[];
  /** The first answer or failure has arrived. */
  loaded: boolean;
  loading: boolean;
  refreshing: boolean;
  noMore: boolean;
  error?: unknown;
  /** The page numbers that came with the last page. */
  meta?: PageMeta;
  /** The whole answer to page 1, for what it says beside the rows. */
  first?: Body;
}

const nothing = { data: [], loaded: false, loading: false, refreshing: false, noMore: false };

type Identified = { id?: unknown; type?: unknown } | null;

/** Rows that were put in or published meanwhile push others to the next page, which then brings them again. */
function withFurther<Row>(rows: Row[], further: Row[]): Row[] {
  const nameOf = (row: Row) => {
    const { id, type } = (row as Identified) ?? {};
    return id === undefined ? row : `${type} ${id}`;
  };
  const known = new Set(rows.map(nameOf));
  return [...rows, ...further.filter((row) => !known.has(nameOf(row)))];
}

/**
 * A paged list that a screen keeps for itself. `request` describes the request for one page;
 * `listProps` is all that `RefreshList` needs besides `renderItem`.
 */
export function usePagedList<Body extends ListBody<unknown>>(
  request: (page: number) => RequestAction<Body>,
  { key, enabled = true, onAnswer }: PagedListOptions<Body> = {},
) {
  const send = useSend();
  const [pages, setPages] = useState<Pages<Body>>({ ...nothing, loading: enabled });
  // What the operations read; ahead of what is drawn.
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
        // Without a number of pages only an empty answer ends a list.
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
      // A failed empty list keeps its retry button, which then shows that it works.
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

  /** Begins the list with a first page that came along with something else; `enabled` is false then. */
  const begin = useCallback((body: Body) => take(1, body), [take]);

  const refresh = useCallback(() => ask(1, true), [ask]);
  const retry = useCallback(() => ask(1), [ask]);
  /** Asks for the next page, or once more for the one that failed or has been left with a gap. */
  const loadMore = useCallback(async (): Promise<void> => {
    const { loading, refreshing, noMore, meta, data } = now.current.pages;
    if (loading || refreshing || noMore) return;
    const page = now.current.duePage || (meta?.current_page ?? 0) + 1;
    await ask(page);
    const { pages: then } = now.current;
    // A list view that hasn't grown doesn't ask again.
    const grown = then.data.length > data.length;
    if (!grown && !then.error && then.meta?.current_page === page) await loadMore();
  }, [ask]);
  /** Changes the rows in place, such as after a member was unfollowed. */
  const update = useCallback(
    (change: (rows: RowOf<Body>[]) => RowOf<Body>[]) => {
      const { data: before, meta } = now.current.pages;
      const data = change(before);
      // The rows that follow move up into the pages that are here already.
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
