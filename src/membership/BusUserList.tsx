/*
 * Loads the members for one bus id page by page and opens HomeDetail for the one tapped. The id
 * arrives with the route, usePagedList turns the request into list props, and RefreshList draws a
 * row for each member.
 */
import { StyleSheet, View } from 'react-native';
import type { ScreenProps } from '../shell/navigation';
import { fetchBusUserList } from '../store/actions/profileActions';
import { themeConstants } from '../theme';
import { UserListItem } from '../ui/cards/UserListItem';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';

/** The members who have opened one of the member's cards on the through-train. */
export default function BusUserList({ navigation, route }: ScreenProps<'BusUserList'>) {
  const { busId } = route.params;
  // usePagedList supplies the page number. A request asks for 15 rows and carries the bus id apart
  // from the paging.
  const { listProps } = usePagedList((page) => fetchBusUserList({ paginate: { page, per: 15 } }, busId));
  return (
    <RefreshList
      {...listProps}
      ItemSeparatorComponent={() => <View style={styles.line} />}
      renderItem={({ item }) => (
        <UserListItem
          itemData={item}
          hasRight
          containerStyle={styles.row}
          onPress={() => navigation.navigate('HomeDetail', { userId: item.id, isVip: item.is_vip })}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: 15 },
  line: { height: 1, marginLeft: 65, backgroundColor: themeConstants.DIVISION_BACK_COLOR },
});
