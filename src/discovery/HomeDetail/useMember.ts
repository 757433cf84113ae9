import { useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { ParamsOf } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchUserDetail } from '../../store/actions/homeActions';
import { useDetail } from '../../ui/useDetail';
import { useMembershipStart } from '../../ui/useMembershipStart';
import { useOwnMoments } from '../../ui/useOwnMoments';
import { useRenewal } from '../../ui/useRenewal';

const PAGE = 'UserDetailPage';

/** Returns the member of the page: at once if the store has the record, and loaded again in any case. */
export function useMember(params: ParamsOf<'HomeDetail'>) {
  // Keeps the first parameters, so that the page can't turn into another member's.
  const [{ key, byNumber }] = useState(() => ({
    key: params.userId ?? params.number ?? '',
    byNumber: params.userId === undefined,
  }));
  const { loading, failed, load, renew } = useDetail();
  const member = useAppSelector(({ Home }) =>
    Home.detailList.find((one) => (byNumber ? one.number : one.id) === Number(key)),
  );

  const reload = () => void load(fetchUserDetail(key, byNumber));
  useOnce(() => {
    load(fetchUserDetail(key, byNumber, params.pid));
    UMAnalyticsModule.onPageBegin(PAGE);
    return () => UMAnalyticsModule.onPageEnd(PAGE);
  });
  // Daily limits that are used up end at midnight.
  useRenewal(() => {
    if (member?.can_send_intro === false || member?.can_add_friend === false)
      renew(fetchUserDetail(key, byNumber));
  });
  useMembershipStart(reload);
  useOwnMoments(reload);

  return { member, error: failed, loading: loading && !member, retry: reload };
}
