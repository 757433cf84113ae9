/*
 * Shows the applicants of one listing, requested page by page, and clears the listing's unread
 * mark once they have been seen.
 */
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector, useSend } from '../shell/store';
import { cleanUnread, fetchApplyList } from '../store/actions/recruitActions';
import { ApplicantList } from './ApplicantList';

/** The applicants for a listing. */
export default function RecruitUserList({ navigation, route }: ScreenProps<'RecruitUserList'>) {
  const { recruitId, adaptor, callBack } = route.params;
  const send = useSend();
  // False if the store holds another listing, because `cleanUnread` takes no id and the mark must
  // belong to this one.
  const unread = useAppSelector(
    ({ Recruit }) => String(Recruit.detail.id) === String(recruitId) && Recruit.detail.new_applys,
  );
  return (
    <ApplicantList
      title={adaptor?.title}
      request={(page) => fetchApplyList(recruitId, page)}
      onSeen={() => {
        if (!unread) return;
        send(cleanUnread());
        callBack?.();
      }}
      navigation={navigation}
    />
  );
}
