/*
 * Draws the paged list of friends below a header with the way to the friend requests. The rows
 * come from the store through `useStoredList`, while the header reads the number of waiting
 * requests itself. Whether the swipe hint was closed is kept in storage, so it stays closed the
 * next time the page opens.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import noFriend from '../image/friend_empty_holder.png';
import skeleton from '../image/skeleton_rows_user.png';
import requests from '../image/tabbar_connection_newfriend.png';
import { storage } from '../platform/storage';
import { tabScreenHeight } from '../shell/commonUtils';
import type { ScreenProps } from '../shell/navigation';
import { useAppSelector } from '../shell/store';
import { fetchFriendList } from '../store/actions/connectionActions';
import { connectionLists } from '../store/reducers/connectionReducer';
import { themeConstants } from '../theme';
import { NoticeBar } from '../ui/bars/NoticeBar';
import { RefreshList } from '../ui/lists/RefreshList';
import { useStoredList } from '../ui/lists/useStoredList';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';
import { FriendListItem } from './FriendListItem';
import { confirmRemoval } from './friends';
import { UnreadBadge } from './UnreadBadge';

/** The member's friends. */
export default function AddressBook({ navigation }: ScreenProps<'AddressBook'>) {
  // The list hands in the page number, and each request asks for ten friends.
  const { listProps } = useStoredList('Connection', connectionLists.friends, (page) =>
    fetchFriendList({ paginate: { page, per: 10 } }),
  );
  return (
    <RefreshList
      {...listProps}
      skeletonImage={skeleton}
      ListHeaderComponent={
        <AddressBookHeader
          swipable={listProps.data.length > 0}
          onRequests={() => navigation.navigate('NewFriend')}
        />
      }
      showHeaderWhenNoData
      emptyImage={noFriend}
      emptyContainerHeight={tabScreenHeight - 190}
      noMoreTitle="— 已显示全部好友 —"
      renderItem={({ item }) => (
        <FriendListItem
          friend={item}
          onPress={() => navigation.navigate('HomeDetail', { userId: item.id, isVip: item.is_vip })}
          onDelete={() => confirmRemoval(item)}
        />
      )}
    />
  );
}

/**
 * The storage key of the closed hint. Under another key, members who have closed the hint would
 * see it again.
 */
const SWIPE_HINT = 'show_swipe_announce';

/**
 * The hint needs two things: it hasn't been closed before, and there is at least one row to swipe.
 * With an empty list only the row for requests remains.
 */
function AddressBookHeader({ swipable, onRequests }: { swipable: boolean; onRequests: () => void }) {
  const waiting = useAppSelector(({ Connection }) => Connection.unreadMessage.pending_friends);
  // Starts hidden, so a member who closed the hint doesn't see it flash up while storage is being
  // read.
  const [hint, setHint] = useState(false);
  useEffect(() => {
    // A null answer means that nothing was stored yet, which shows the hint. If reading fails, it
    // stays hidden.
    storage.get(SWIPE_HINT).then((closed) => setHint(closed === null), console.warn);
  }, []);
  // Hides the hint before storing. If storing fails, it is gone for now but returns when the
  // header is mounted again.
  const closeHint = () => {
    setHint(false);
    storage.set(SWIPE_HINT, 'closed').catch(console.warn);
  };
  return (
    <View>
      <Touch style={styles.requests} onPress={onRequests}>
        <Picture source={requests} style={styles.icon} />
        <Text style={styles.title}>好友请求</Text>
        <UnreadBadge count={waiting} style={styles.badge} />
      </Touch>
      <NoticeBar show={hint && swipable} title="向左侧滑动可删除好友" tail="我知道了" onClose={closeHint} />
    </View>
  );
}

const styles = StyleSheet.create({
  requests: { height: 70, paddingHorizontal: 15, flexDirection: 'row', alignItems: 'center', gap: 15 },
  icon: { width: 40, height: 40, borderRadius: 20 },
  title: {
    flex: 1,
    fontSize: themeConstants.SUBTITLE_FONT,
    lineHeight: 22,
    color: themeConstants.TEXT_COLOR,
  },
  badge: { position: 'relative', top: 0 },
});
