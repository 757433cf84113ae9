import { useState } from 'react';
import { shallowEqual } from 'react-redux';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { bodyOf, type ListBody, type PageMeta, type RequestAction } from '../../store/request';
import type { RootState } from '../../store/rootReducer';
import type { PagedFields } from '../../store/slice';
import { Refresh } from './Refresh';

type Slice = 'Connection' | 'Event' | 'Idea' | 'Profile' | 'Recruit';
type RowOf<List> = List extends readonly (infer Row)[] ? Row : never;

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

  const refresh = async () => {
    const body = bodyOf(await send(request(1)));
    setAnswered(true);
    if (body) setFirst(body);
  };
  useOnce(refresh);

  return {
    first,
    refresh,
    listProps: {
      ...pages,
      loaded: answered || (keepsRows && pages.data.length > 0),
      onLoadMore() {
        if (!pages.loading && !pages.refreshing) send(request((meta?.current_page ?? 0) + 1));
      },
      onRetry: refresh,
      refreshControl: keepsRows ? <Refresh refreshing={pages.refreshing} onRefresh={refresh} /> : undefined,
    },
  };
}
