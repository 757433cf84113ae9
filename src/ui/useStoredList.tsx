import { useEffect, useState } from 'react';
import { useSend } from '../shell/store';
import type { ListBody, PageMeta, RequestAction } from '../store/request';
import { Refresh } from './Refresh';

interface StoredPages<Row> {
  data: Row[];
  loading: boolean;
  refreshing?: boolean;
  noMore: boolean;
  error: unknown;
  /** Of the last page that arrived. */
  meta: Partial<PageMeta>;
}

/**
 * `usePagedList` for a list that lies in the store, because other screens read or change it too.
 * Asks for page 1 when the screen appears and answers what `RefreshList` needs besides `renderItem`.
 */
export function useStoredList<Row, Body extends ListBody<Row>>(
  pages: StoredPages<Row>,
  request: (page: number) => RequestAction<Body>,
) {
  const send = useSend();
  const [answered, setAnswered] = useState(false);
  const { meta, ...list } = pages;

  const first = async () => {
    await send(request(1));
    setAnswered(true);
  };
  useEffect(() => void first(), []);

  return {
    ...list,
    loaded: answered || list.data.length > 0,
    onLoadMore: () => void send(request((meta.current_page ?? 0) + 1)),
    onRetry: first,
    // A list without a flag for it is emptied by a new first page: nothing to pull at.
    refreshControl:
      list.refreshing === undefined ? undefined : <Refresh refreshing={list.refreshing} onRefresh={first} />,
  };
}
