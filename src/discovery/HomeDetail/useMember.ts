import { useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { ParamsOf } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import * as homeActions from '../../store/actions/homeActions';
import { useMembershipStart } from '../../ui/useMembershipStart';
import { useOwnMoments } from '../../ui/useOwnMoments';

const PAGE = 'UserDetailPage';

/** Returns the member of the page: at once if the store has the record, and loaded again in any case. */
export function useMember(params: ParamsOf<'HomeDetail'>) {
  const send = useSend();
  // Keeps the first parameters, so that the page can't turn into another member's.
  const [{ key, byNumber }] = useState(() => ({
    key: params.userId ?? params.number ?? '',
    byNumber: params.userId === undefined,
  }));
  const [loading, setLoading] = useState(true);
  const error = useAppSelector(({ Home }) => Home.detailError);
  const member = useAppSelector(({ Home }) =>
    Home.detailList.find((one) => (byNumber ? one.number : one.id) === Number(key)),
  );

  async function load(pid?: string) {
    setLoading(true);
    try {
      await send(homeActions.fetchUserDetail(key, byNumber, pid));
    } catch {
      // The store keeps the error, which is read from there.
    }
    setLoading(false);
  }

  useOnce(() => {
    load(params.pid);
    UMAnalyticsModule.onPageBegin(PAGE);
    return () => UMAnalyticsModule.onPageEnd(PAGE);
  });
  useMembershipStart(load);
  useOwnMoments(load);

  return {
    member,
    // Until this page's request has ended, the store's error may belong to another member's page.
    error: loading ? undefined : error,
    loading: loading && !member,
    retry: () => void load(),
  };
}
