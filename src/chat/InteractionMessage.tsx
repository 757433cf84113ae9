/*
 * Shows a paged list of notifications and follows a notification's redirect when it is pressed.
 * useStoredList ties the fetch action to the interactions list of the Connection state and returns
 * the props for RefreshList. A row only displays its record and reports the press to the screen,
 * which hands the redirect to NotificationHandler.
 */
import { StyleSheet, Text } from 'react-native';
import nothing from '../image/interaction_empty_holder.png';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { ScreenProps } from '../shell/navigation';
import { fetchInterMessageList } from '../store/actions/connectionActions';
import type { NotificationRecord } from '../store/records/connection';
import { connectionLists } from '../store/reducers/connectionReducer';
import { palette, themeConstants } from '../theme';
import { RefreshList } from '../ui/lists/RefreshList';
import { useStoredList } from '../ui/lists/useStoredList';
import { memoRow } from '../ui/memoRow';
import { Touch } from '../ui/Touch';
import { useCountersAfter } from '../ui/useCountersAfter';

/** Notifications about what other members did, such as comments. */
export default function InteractionMessage({ navigation, route }: ScreenProps<'InteractionMessage'>) {
  // `pid` goes with the first page only: page 1 sends the route's value, while page 2 and later
  // send undefined. Each request asks for 10 notifications.
  const { first, listProps } = useStoredList('Connection', connectionLists.interactions, (page) =>
    fetchInterMessageList({ paginate: { page, per: 10 }, pid: page === 1 ? route.params.pid : undefined }),
  );
  useCountersAfter(first);
  // The handler gets 'Connection' as the current route instead of this screen's own name.
  const follow = ({ redirect }: NotificationRecord) =>
    NotificationHandler.handleNotification({ redirect, navigator: navigation, currentRoute: 'Connection' });
  return (
    <RefreshList
      {...listProps}
      emptyImage={nothing}
      noMoreTitle="- 已显示全部消息 -"
      renderItem={({ item }) => <InteractionMessageItem notice={item} onPress={() => follow(item)} />}
    />
  );
}

interface InteractionMessageItemProps {
  notice: NotificationRecord;
  onPress: () => void;
}

const InteractionMessageItem = memoRow(function InteractionMessageItem(props: InteractionMessageItemProps) {
  // The `viewed` style comes after the base style in the array, so its softer colour wins for
  // notifications already seen. The time is printed as the record holds it, without conversion.
  const { text, viewed, created_at: time } = props.notice;
  return (
    <Touch style={styles.row} onPress={props.onPress}>
      <Text style={[styles.text, viewed && styles.viewed]}>{text}</Text>
      <Text style={styles.time}>{time}</Text>
    </Touch>
  );
});

const { DIVISION_BACK_COLOR, MINITEXT_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  row: {
    marginHorizontal: 15,
    paddingVertical: 15,
    gap: 4,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
  },
  text: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  viewed: { color: palette.inkSoft },
  time: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
});
