import { useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { ParamsOf } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import * as homeActions from '../../store/actions/homeActions';
import { useMembershipStart } from '../../ui/useMembershipStart';
import { useOwnMoments } from '../../ui/useOwnMoments';
import { useRenewal } from '../../ui/useRenewal';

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

  /** A renewal that fails doesn't hide the record. */
  const [renewing, setRenewing] = useState(false);

  async function load(pid?: string, renewal = false) {
    setLoading(true);
    setRenewing(renewal);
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
  // Daily limits that are used up end at midnight.
  useRenewal(() => {
    if (member?.can_send_intro === false || member?.can_add_friend === false) load(undefined, true);
  });
  useMembershipStart(load);
  useOwnMoments(load);

  return {
    member,
    // Until this page's request has ended, the store's error may belong to another member's page.
    error: loading || renewing ? undefined : error,
    loading: loading && !member,
    retry: () => void load(),
  };
}
