/*
 * Lists the blocked members and lets this member unblock them after a confirmation. The rows live
 * in this page's own paged list, so both ways of unblocking have to change it: the button on a
 * row, and the member's page, which gets `drop` as a parameter.
 */
import { StyleSheet } from 'react-native';
import skeleton from '../image/skeleton_rows_user.png';
import { alert } from '../platform/dialogs';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { unblockUser } from '../store/actions/homeActions';
import { fetchBlockList } from '../store/actions/profileListActions';
import type { UserRecord } from '../store/records/member';
import type { ListBody } from '../store/request';
import { patchById, withoutId } from '../store/slice';
import { UserListItem } from '../ui/cards/UserListItem';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { WideLine } from '../ui/Separator';

/**
 * `loading` is set on the row by this page while its request runs.
 */
type Blocked = UserRecord & { loading?: boolean };

/** The members whom this member has blocked. */
export default function BlockList({ navigation }: ScreenProps<'BlockList'>) {
  const send = useSend();
  // The callback takes no page number, so each call makes the same request.
  const { listProps, update } = usePagedList<ListBody<Blocked>>(() => fetchBlockList());
  const drop = (id: number) => update((rows) => withoutId(rows, id));

  // Marks the row first, then sends. A failure takes the mark off again and keeps the row; a
  // success removes it. The changes go by id, so they find the row even if others have left the
  // list meanwhile.
  async function unblock({ id }: Blocked) {
    update((rows) => patchById(rows, id, { loading: true }));
    const { error } = await send(unblockUser(id));
    if (error) update((rows) => patchById(rows, id, { loading: false }));
    else drop(id);
  }
  const confirm = (member: Blocked) =>
    alert('', '确认除出此用户？', [
      { text: '取消', style: 'cancel' },
      { text: '确认', onPress: () => unblock(member) },
    ]);

  return (
    <RefreshList
      {...listProps}
      skeletonImage={skeleton}
      noDataText="你还没有拉黑过任何人"
      noMoreTitle="- 已显示全部关注 -"
      ItemSeparatorComponent={WideLine}
      renderItem={({ item }) => (
        <UserListItem
          itemData={item}
          containerStyle={styles.row}
          hasRight
          isButton
          buttonTitle="移出"
          onPress={() => navigation.navigate('HomeDetail', { userId: item.id, afterUnBlock: drop })}
          onUnfollow={() => confirm(item)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ row: { paddingHorizontal: 15 } });
