import { useMemo, useRef, useState } from 'react';
import { shallowEqual } from 'react-redux';
import { store, useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { bodyOf, type ListBody, type PageMeta, type RequestAction } from '../../store/request';
import type { RootState } from '../../store/rootReducer';
import type { PagedFields } from '../../store/slice';
import { Refresh } from './Refresh';

type Slice = 'Connection' | 'Event' | 'Idea' | 'Profile' | 'Recruit';
type RowOf<List> = List extends readonly (infer Row)[] ? Row : never;

/** Leaves out repeated rows, which occur when a page is loaded again. */
function eachOnce<Row>(rows: Row[]): Row[] {
  const byId = new Map(rows.map((row) => [(row as { id?: unknown } | null)?.id ?? row, row]));
  return byId.size === rows.length ? rows : [...byId.values()];
}

/**
 * Like `usePagedList`, but for a list in the store that other screens read or change too. Loads page 1 when the
 * screen opens.
 */
export function useStoredList<
  Name extends Slice,
  const Fields extends PagedFields<RootState[Name]>,
  Body extends ListBody<unknown>,
>(slice: Name, fields: Fields, request: (page: number) => RequestAction<Body>) {
  type Row = RowOf<RootState[Name][Fields['list'] & keyof RootState[Name]]>;
  const send = useSend();
  const [answered, setAnswered] = useState(false);
  /** The whole answer to page 1. */
  const [first, setFirst] = useState<Body>();
  const { meta, ...pages } = useAppSelector((state) => {
    const held = state[slice];
    const get = (field?: keyof RootState[Name]) => (field === undefined ? undefined : held[field]);
    return {
      data: get(fields.list) as Row[],
      loading: !!get(fields.loading),
      refreshing: !!get(fields.refreshing),
      noMore: !!get(fields.noMore),
      error: get(fields.error),
      meta: get(fields.meta) as Partial<PageMeta> | undefined,
    };
  }, shallowEqual);
  // Lists without this field are emptied before their first page loads, so they have no pull-to-refresh.
  const keepsRows = fields.refreshing !== undefined;

  const rows = useMemo(() => eachOnce(pages.data), [pages.data]);
  /** The number of rows after the last page had loaded. */
  const brought = useRef(0);
  /** The page to load again after a failure, or 0. */
  const failed = useRef(0);
  const ask = async (page: number) => {
    const result = await send(request(page));
    const body = bodyOf(result);
    failed.current = body ? 0 : page;
    if (body)
      brought.current = (store.getState()[slice][fields.list as keyof RootState[Name]] as Row[]).length;
    if (page === 1) setAnswered(true);
    if (page === 1 && body) setFirst(body);
    return body;
  };
  const loadMore = async () => {
    const last = meta?.current_page ?? 0;
    // After removing rows, the following ones have moved up into the last page, so it must be loaded again.
    const gap = last && pages.data.length < brought.current;
    const due = failed.current || (gap ? last : last + 1);
    const again = await ask(due);
    // If no rows were added, the list view won't ask for the next page, so it is loaded here.
    if (again && due <= last && due < (again.meta?.total_pages ?? 0)) await ask(due + 1);
  };
  const refresh = () => ask(1);
  useOnce(refresh);

  return {
    first,
    refresh,
    listProps: {
      ...pages,
      data: rows,
      loaded: answered || (keepsRows && rows.length > 0),
      onLoadMore() {
        if (!pages.loading && !pages.refreshing) loadMore();
      },
      onRetry: refresh,
      refreshControl: keepsRows ? <Refresh refreshing={pages.refreshing} onRefresh={refresh} /> : undefined,
    },
  };
}
