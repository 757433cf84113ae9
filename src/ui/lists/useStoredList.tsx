import { useState } from 'react';
import { shallowEqual } from 'react-redux';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import type { ConnectionState, connectionLists } from '../../store/reducers/connectionReducer';
import { bodyOf, type ListBody, type RequestAction } from '../../store/request';
import { Refresh } from './Refresh';

type Lists = typeof connectionLists;

/**
 * `usePagedList` for one of the `connectionLists`, which lie in the store because other screens read or change
 * them too. Asks for page 1 when the screen appears.
 */
export function useStoredList<Fields extends Lists[keyof Lists], Body extends ListBody<unknown>>(
  fields: Fields,
  request: (page: number) => RequestAction<Body>,
) {
  const send = useSend();
  const [answered, setAnswered] = useState(false);
  /** The whole answer to page 1. */
  const [first, setFirst] = useState<Body>();
  const { meta, ...pages } = useAppSelector(
    ({ Connection }) => ({
      data: Connection[fields.list] as ConnectionState[Fields['list']],
      loading: Connection[fields.loading],
      refreshing: 'refreshing' in fields && Connection[fields.refreshing],
      noMore: Connection[fields.noMore],
      error: Connection[fields.error],
      meta: Connection[fields.meta],
    }),
    shallowEqual,
  );
  // The others are emptied by a new first page: nothing to show before it comes, and nothing to pull at.
  const keepsRows = 'refreshing' in fields;

  const refresh = async () => {
    const body = bodyOf(await send(request(1)));
    setAnswered(true);
    if (body) setFirst(body);
  };
  useOnce(refresh);

  return {
    first,
    listProps: {
      ...pages,
      loaded: answered || (keepsRows && pages.data.length > 0),
      onLoadMore() {
        if (!pages.loading && !pages.refreshing) send(request((meta.current_page ?? 0) + 1));
      },
      onRetry: refresh,
      refreshControl: keepsRows ? <Refresh refreshing={pages.refreshing} onRefresh={refresh} /> : undefined,
    },
  };
}
