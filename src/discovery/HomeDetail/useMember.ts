import { useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { ParamsOf } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import * as homeActions from '../../store/actions/homeActions';
import { useMembershipStart } from '../../ui/useMembershipStart';
import { useOwnMoments } from '../../ui/useOwnMoments';

const PAGE = 'UserDetailPage';

/** The member on the page, at once when seen before, and loaded anew. */
export function useMember(params: ParamsOf<'HomeDetail'>) {
  const send = useSend();
  // For the life of the page: whatever happens to its parameters, it never turns into somebody else's.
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
      // The store knows it, and so does the page.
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
    // It may be left from the page of somebody else.
    error: loading ? undefined : error,
    loading: loading && !member,
    retry: () => void load(),
  };
}
