/*
 * Connects the shared applicant list to one investor group: `groupId` from the route selects the
 * pages to fetch, and the arrival of the first page sends `cleanUnread`, which clears without
 * naming a group.
 */
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { cleanUnread, fetchApplyList } from '../store/actions/ideaActions';
import { ApplicantList } from './ApplicantList';

/** The applicants for a project's investor group. */
export default function FunderList({ navigation, route }: ScreenProps<'FunderList'>) {
  const { groupId, adaptor } = route.params;
  const send = useSend();
  return (
    <ApplicantList
      title={adaptor?.title}
      request={(page) => fetchApplyList(groupId, page)}
      onSeen={() => send(cleanUnread())}
      navigation={navigation}
    />
  );
}
