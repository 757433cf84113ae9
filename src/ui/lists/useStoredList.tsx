import { useMemo, useRef, useState } from 'react';
import { shallowEqual } from 'react-redux';
import { store, useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { bodyOf, type ListBody, type PageMeta, type RequestAction } from '../../store/request';
import type { RootState } from '../../store/rootReducer';
import type { PagedFields } from '../../store/slice';
import { createPager, eachOnce } from './pager';
import { Refresh } from './Refresh';

type Slice = 'Connection' | 'Event' | 'Idea' | 'Profile' | 'Recruit';
type RowOf<List> = List extends readonly (infer Row)[] ? Row : never;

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
  const latest = useRef(request);
  latest.current = request;
  const [pager] = useState(() =>
    createPager({
      count: () => (store.getState()[slice][fields.list as keyof RootState[Name]] as Row[]).length,
      async load(page) {
        const body = bodyOf(await send(latest.current(page)));
        if (page === 1) setAnswered(true);
        if (page === 1 && body) setFirst(body);
        return body && { isLast: page >= (body.meta?.total_pages ?? 0) };
      },
    }),
  );
  const refresh = () => pager.open(1);
  useOnce(refresh);

  return {
    first,
    refresh,
    listProps: {
      ...pages,
      data: rows,
      loaded: answered || (keepsRows && rows.length > 0),
      onLoadMore() {
        if (!pages.loading && !pages.refreshing) pager.more();
      },
      onRetry: refresh,
      refreshControl: keepsRows ? <Refresh refreshing={pages.refreshing} onRefresh={refresh} /> : undefined,
    },
  };
}
