import { useRef } from 'react';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchNextUserList, fetchUserList } from '../../store/actions/homeActions';
import { Refresh } from '../../ui/lists/Refresh';
import { useMembershipStart } from '../../ui/useMembershipStart';

/**
 * Returns the recommended partners as props for `RefreshList`. A guest sees only the first page. `fetched`
 * means that the start has loaded that page, so it isn't requested again unless that failed.
 */
export function useHomeList(fetched = false) {
  const send = useSend();
  const data = useAppSelector(({ Home }) => Home.list);
  const loaded = useAppSelector(({ Home }) => Home.loaded);
  const loading = useAppSelector(({ Home }) => Home.loading);
  const refreshing = useAppSelector(({ Home }) => Home.refreshing);
  const error = useAppSelector(({ Home }) => Home.listError);
  const noMore = useAppSelector(({ Home }) => Home.noMore || !Home.login);
  /** The number of loaded pages. 0 while the first one is loading, and if that has failed. */
  const pages = useRef(1);

  const refresh = async () => {
    pages.current = 0;
    const result = await send(fetchUserList(1));
    if (!result.error) pages.current = 1;
  };
  const loadMore = async () => {
    if (pages.current === 0) return refresh();
    const result = await send(fetchNextUserList(pages.current + 1));
    if (!result.error) pages.current += 1;
  };
  useOnce(() => {
    if (!fetched || error) refresh();
  });
  // A card in the list may ask for a verification that the member has just completed.
  useMembershipStart(refresh);

  return {
    data,
    loaded,
    loading,
    refreshing,
    error,
    noMore,
    onLoadMore: loadMore,
    onRetry: refresh,
    refreshControl: <Refresh refreshing={refreshing} onRefresh={refresh} />,
  };
}
