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

/** A page that was asked for again brings known rows too. */
function eachOnce<Row>(rows: Row[]): Row[] {
  const byId = new Map(rows.map((row) => [(row as { id?: unknown } | null)?.id ?? row, row]));
  return byId.size === rows.length ? rows : [...byId.values()];
}

/**
 * `usePagedList` for a list that lies in a slice of the store because other screens read or change it too.
 * Asks for page 1 when the screen appears.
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
  // The others are emptied by a new first page: nothing to show before it comes, and nothing to pull at.
  const keepsRows = fields.refreshing !== undefined;

  const rows = useMemo(() => eachOnce(pages.data), [pages.data]);
  /** So many rows were here when the last page had come. */
  const brought = useRef(0);
  /** The page that is still owed after a failure. */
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
    // After a removal the rows that follow have moved up into the last page.
    const gap = last && pages.data.length < brought.current;
    const due = failed.current || (gap ? last : last + 1);
    const again = await ask(due);
    // A list that has not grown does not ask again.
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
