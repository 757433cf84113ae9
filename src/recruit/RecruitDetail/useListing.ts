import { useEffect } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { ParamsOf, ScreenProps } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchRecruitDetail } from '../../store/actions/recruitActions';
import type { RecruitRecord } from '../../store/records/recruit';
import { useDetail } from '../../ui/useDetail';
import { useOwnMoments } from '../../ui/useOwnMoments';
import { useOwnRecord } from '../../ui/useOwnRecord';

/** Returns the listing of the page, and closes the page when the listing is deleted. */
export function useListing(
  { recruitId, pid }: ParamsOf<'RecruitDetail'>,
  navigation: ScreenProps['navigation'],
) {
  const held = useAppSelector(({ Recruit }) => Recruit.detail);
  const removed = useAppSelector(({ Recruit }) => String(Recruit.removedId) === String(recruitId));
  // Some links lack the id. No listing has been loaded then.
  const isOwn = held.id !== undefined && String(held.id) === String(recruitId);
  const listing = isOwn ? (held as RecruitRecord) : undefined;
  const detail = useDetail();
  const load = () => void detail.load(fetchRecruitDetail(recruitId, false, pid));
  useOnce(() => UMAnalyticsModule.onEvent('enter_recruit_detail'));
  useOwnRecord(listing ?? detail.failed, load, navigation);
  useOwnMoments(() => {
    if (listing) load();
  });

  // The listing was deleted in the form above this page.
  useEffect(() => {
    if (removed) navigation.goBack();
  }, [removed, navigation]);

  return { listing, failed: detail.failed, load };
}
