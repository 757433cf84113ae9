import { useEffect, useState } from 'react';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import type { ParamsOf, ScreenProps } from '../../shell/navigation';
import { useAppSelector, useSend } from '../../shell/store';
import { useOnce } from '../../shell/useOnce';
import { fetchRecruitDetail } from '../../store/actions/recruitActions';
import type { RecruitRecord } from '../../store/records/recruit';
import { useOwnMoments } from '../../ui/useOwnMoments';
import { useOwnRecord } from '../../ui/useOwnRecord';

/** Returns the listing of the page, and closes the page when the listing is deleted. */
export function useListing(
  { recruitId, pid }: ParamsOf<'RecruitDetail'>,
  navigation: ScreenProps['navigation'],
) {
  const send = useSend();
  const held = useAppSelector(({ Recruit }) => Recruit.detail);
  const removed = useAppSelector(({ Recruit }) => String(Recruit.removedId) === String(recruitId));
  // Some links lack the id. No listing has been loaded then.
  const isOwn = (id: unknown) => id !== undefined && String(id) === String(recruitId);
  const listing = isOwn(held.id) ? (held as RecruitRecord) : undefined;
  const [failed, setFailed] = useState<unknown>();

  async function load() {
    setFailed(undefined);
    const { payload, error } = await send(fetchRecruitDetail(recruitId, false, pid)).catch(
      // A record that is read in two parts rejects when that fails; other requests resolve with an error.
      (reason: unknown) => ({ payload: undefined, error: reason }),
    );
    // An answer without this listing counts as a failure.
    setFailed(isOwn(payload?.data?.data?.id) ? undefined : (error ?? true));
  }
  useOnce(() => UMAnalyticsModule.onEvent('enter_recruit_detail'));
  useOwnRecord(listing ?? failed, load, navigation);
  useOwnMoments(() => {
    if (listing) load();
  });

  // The listing was deleted in the form above this page.
  useEffect(() => {
    if (removed) navigation.goBack();
  }, [removed, navigation]);

  return { listing, failed, load };
}
