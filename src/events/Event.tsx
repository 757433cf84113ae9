/*
 * Lists events page by page and offers a button that opens the form for a new one. The paged list
 * supplies the rows and also the update and refresh functions that useEventRows works with, so row
 * actions and the list share one state.
 */
import { StyleSheet, View } from 'react-native';
import { type ScreenProps, useHeader } from '../shell/navigation';
import { fetchEventList } from '../store/actions/eventActions';
import { themeConstants } from '../theme';
import { BottomButton } from '../ui/bars/BottomButton';
import { RefreshList } from '../ui/lists/RefreshList';
import { usePagedList } from '../ui/lists/usePagedList';
import { RowLine } from '../ui/Separator';
import { EventListItem } from './EventListItem';
import { useEventRows } from './useEventRows';

/** The events of one club, or of all clubs. */
export default function Event({ navigation, route }: ScreenProps<'Event'>) {
  const { groupId, title = '全部活动' } = route.params;
  useHeader({ title });
  // Asks for 15 events a page. The first value is read only for the button's label, which falls
  // back to a fixed text.
  const { first, listProps, update, refresh } = usePagedList((page) =>
    fetchEventList({ paginate: { page, per: 15 } }, groupId),
  );
  // Returns a function that is called with each item and yields the remaining props of its row.
  const steps = useEventRows(navigation, update, refresh);
  return (
    <View style={styles.page}>
      <RefreshList
        {...listProps}
        ItemSeparatorComponent={RowLine}
        noDataText="该速配会还没有组织过活动"
        renderItem={({ item }) => <EventListItem data={item} {...steps(item)} />}
      />
      <BottomButton
        title={first?.action?.title ?? '发起活动'}
        onPress={() => navigation.navigate('AddEditEvent')}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
