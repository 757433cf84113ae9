/*
 * Sets the header title and lets ParticipantList show the people that the route params select.
 * Tapping a row opens that person's page.
 */
import { StyleSheet } from 'react-native';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { fetchAllUsersList } from '../store/actions/eventActions';
import { UserListItem } from '../ui/cards/UserListItem';
import { ParticipantList } from './ParticipantList';

/** The participants of an event, or the members of a club. */
export default function EventAllUsers({ navigation, route }: ScreenProps<'EventAllUsers'>) {
  const { title = '全部报名人', fromUserPage } = route.params;
  useHeader({ title });
  // push adds a new page on top even when a HomeDetail is already in the stack, so going back
  // returns through this list to the earlier one.
  const open = fromUserPage ? navigation.push : navigation.navigate;
  return (
    <ParticipantList
      of={route.params}
      request={fetchAllUsersList}
      noMoreTitle="- 已显示全部报名人 -"
      renderItem={({ item }) => (
        <UserListItem
          itemData={item}
          showAccAt
          containerStyle={styles.row}
          onPress={() => open('HomeDetail', { userId: item.id, isVip: item.is_vip })}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: 15 },
});
