/*
 * Lists friend requests and lets the member accept or refuse each pending one. The rows come from
 * the stored list of friend requests, and the two buttons run `accept` or `refuse`, which send
 * actions to the store. The screen keeps no state of its own about an answer: a row reads `state`,
 * `accepting` and `refusing` from its record, so its look follows the store.
 */
import { StyleSheet, Text, View } from 'react-native';
import nobody from '../image/friend_empty_holder.png';
import noAvatar from '../image/no_avatar.png';
import skeleton from '../image/skeleton_rows_user.png';
import { introduceToChat } from '../shell/chatContact';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import * as connectionActions from '../store/actions/connectionActions';
import type { FriendRequestRecord } from '../store/records/connection';
import { connectionLists } from '../store/reducers/connectionReducer';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { UserNameRow } from '../ui/cards/UserNameRow';
import { UserRoleRow } from '../ui/cards/UserRoleRow';
import { FallbackImage } from '../ui/FallbackImage';
import { RefreshList } from '../ui/lists/RefreshList';
import { useStoredList } from '../ui/lists/useStoredList';
import { memoRow } from '../ui/memoRow';
import { Touch } from '../ui/Touch';

/** The requests of members who want to become friends. */
export default function NewFriend({ navigation }: ScreenProps<'NewFriend'>) {
  const send = useSend();
  const { listProps } = useStoredList('Connection', connectionLists.friendRequests, (page) =>
    connectionActions.fetchPendingFriendList({ paginate: { page, per: 10 } }),
  );

  // Returns at an error, so neither the success message nor a new count follows a failed request.
  async function accept(requester: FriendRequestRecord) {
    introduceToChat(requester);
    const { error } = await send(connectionActions.accpetNewFriend(requester.id));
    if (error) return;
    // Not awaited, so the success message doesn't wait for the new unread count.
    send(connectionActions.fetchUnreadMessageCount());
    DropDownHolder.showSuccess('成功', '已经成功添加Ta为好友');
  }

  // As in `accept`, only a successful answer leads to the message and a fresh count. The row isn't
  // removed here; in the state `rejected` it shows a text in place of the buttons.
  async function refuse({ id }: FriendRequestRecord) {
    const { error } = await send(connectionActions.refuseNewFriend(id));
    if (error) return;
    DropDownHolder.showSuccess('成功', '已经成功拒绝了Ta');
    send(connectionActions.fetchUnreadMessageCount());
  }

  return (
    <RefreshList
      {...listProps}
      skeletonImage={skeleton}
      emptyImage={nobody}
      noMoreTitle="- 已显示最近1个月的新朋友 -"
      renderItem={({ item }) => (
        <NewFriendItem
          request={item}
          onPress={() => navigation.navigate('HomeDetail', { userId: item.id, isVip: item.is_vip })}
          onAccept={() => accept(item)}
          onRefuse={() => refuse(item)}
        />
      )}
    />
  );
}

interface NewFriendItemProps {
  request: FriendRequestRecord;
  onPress: () => void;
  onAccept: () => void;
  onRefuse: () => void;
}

/**
 * Texts for requests already answered. `pending` is left out because such a row shows buttons
 * instead, which is why the record is partial; a further state without an entry here would show an
 * empty text.
 */
const decided: Partial<Record<FriendRequestRecord['state'], string>> = {
  rejected: '已拒绝',
  friended: '已添加',
};

/**
 * The member part and the buttons lie side by side, not nested, so pressing a button doesn't also
 * open the member's page.
 */
const NewFriendItem = memoRow(function NewFriendItem(props: NewFriendItemProps) {
  const { request } = props;
  // While one answer is under way, its button shows loading and the other is disabled: with
  // `refusing` true, "忽略" is loading and "接受" is disabled. This keeps a request from getting both
  // answers.
  const { accepting, refusing } = request;
  return (
    <View style={styles.row}>
      <Touch style={styles.member} onPress={props.onPress}>
        <FallbackImage source={{ uri: request.avatar }} alt={noAvatar} style={styles.avatar} />
        <View style={styles.texts}>
          <UserNameRow data={request} fewBadges />
          <UserRoleRow data={request} />
        </View>
      </Touch>
      {request.state === 'pending' ? (
        <>
          <Button
            type={ButtonType.ghost}
            title="忽略"
            buttonStyle={styles.button}
            loading={refusing}
            disable={accepting}
            onPress={props.onRefuse}
          />
          <Button
            type={ButtonType.primary}
            title="接受"
            buttonStyle={styles.button}
            loading={accepting}
            disable={refusing}
            onPress={props.onAccept}
          />
        </>
      ) : (
        <Text style={styles.decided}>{decided[request.state]}</Text>
      )}
    </View>
  );
});

/**
 * `member` takes the width that the buttons leave. The radius of 17.5 is half of 35, which makes
 * the picture round.
 */
const styles = StyleSheet.create({
  row: { minHeight: 65, paddingRight: 15, flexDirection: 'row', alignItems: 'center', gap: 10 },
  member: {
    flex: 1,
    alignSelf: 'stretch',
    paddingLeft: 15,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 15,
  },
  avatar: { width: 35, height: 35, borderRadius: 17.5 },
  texts: { flex: 1, gap: 3 },
  button: { width: 'auto', minWidth: 50, paddingHorizontal: 4 },
  decided: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
});
