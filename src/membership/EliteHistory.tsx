/*
 * Shows past purchases in a list that loads ten records at a time, with an own picture for an
 * empty list and a closing line at the end.
 */
import none from '../image/payment_empty_holder.png';
import type { ScreenProps } from '../shell/navigation';
import { fetchElitePayList } from '../store/actions/profileActions';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { PurchaseRecordRow } from './PurchaseRecordRow';

/** What the member has bought in one of the two centres: memberships or top cards. */
export default function EliteHistory({ route }: ScreenProps<'EliteHistory'>) {
  const { version } = route.params;
  // `Elite` passes a `version` only from the centre for top cards, so for memberships it is
  // undefined here.
  const { listProps } = usePagedList((page) => fetchElitePayList({ paginate: { page, per: 10 }, version }));
  return (
    <RefreshList
      {...listProps}
      emptyImage={none}
      noMoreTitle="- 这是我的底线 -"
      renderItem={({ item }) => <PurchaseRecordRow itemData={item} />}
    />
  );
}
