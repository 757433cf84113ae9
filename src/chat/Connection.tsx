/*
 * Shows the list of chats under a header with a search field and four entries to other pages.
 * Opening the page prepares what a chat needs, the profile and the connection, and each return to
 * it fetches the unread counts again. The counts travel through the store: the page sends the
 * fetch, and the header reads the result for its badges.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import clubs from '../image/tabbar_connection_comment.png';
import friends from '../image/tabbar_connection_friend.png';
import notices from '../image/tabbar_connection_notice.png';
import speedContacts from '../image/tabbar_connection_speedcontact.png';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import type { Navigation, RouteName, ScreenProps } from '../shell/navigation';
import { send, store, useAppSelector } from '../shell/store';
import { fetchUnreadMessageCount } from '../store/actions/connectionActions';
import { fetchProfileData } from '../store/actions/profileAccountActions';
import type { ConnectionStatus } from '../store/records/connection';
import { themeConstants } from '../theme';
import { AnimatedNavigationBar } from '../ui/bars/AnimatedNavigationBar';
import { HeaderBar } from '../ui/bars/HeaderBar';
import { TAB_BAR_SPACE, TabBarFade } from '../ui/bars/TabBarFade';
import { useFadingBar } from '../ui/bars/useFadingBar';
import { Picture } from '../ui/Picture';
import { Separator } from '../ui/Separator';
import { Touch } from '../ui/Touch';
import { ConversationList } from './ConversationList';
import { UnreadBadge } from './UnreadBadge';

/** The tab 交流: the member's chats, and links to friends, clubs and notifications. */
export default function Connection({ navigation }: ScreenProps<'Connection'>) {
  // One hook serves both sides: the list reports its scrolling to onScroll, and bar carries the
  // result to the navigation bar.
  const { onScroll, bar } = useFadingBar();
  const search = () => navigation.navigate('ConnectionSearch');

  useEffect(() => {
    // The chat needs the member's own name and picture.
    if (!store.getState().Profile.profile) send(fetchProfileData());
    // Started here so that the connection can be ready before a chat is opened. The result is only
    // logged, and the page works the same either way.
    WebSocketManagerModule.ensureConnection((connected) => console.info('Chat connection:', connected));
    // The counts can change while another page is in front, so they are fetched on focus and not
    // just once. What addListener returns becomes the effect's cleanup, which removes the listener
    // when the page goes away.
    return navigation.addListener('focus', () => void send(fetchUnreadMessageCount()));
  }, [navigation]);

  return (
    <View style={styles.page}>
      <AnimatedNavigationBar {...bar} title="人脉" onSearch={search} />
      <ConversationList
        navigation={navigation}
        ListHeaderComponent={<ConnectionHeader navigation={navigation} onSearch={search} />}
        onScroll={onScroll}
        contentContainerStyle={styles.content}
      />
      <TabBarFade />
    </View>
  );
}

/**
 * The order here is the order on the screen. The route is also the React key, so two entries can't
 * share one. An entry without a counter, such as 速配会, passes undefined to its badge. A counter
 * must be a key of ConnectionStatus, which the type enforces.
 */
const entries: { title: string; icon: number; route: RouteName; counter?: keyof ConnectionStatus }[] = [
  { title: '通讯录', icon: friends, route: 'AddressBook', counter: 'pending_friends' },
  { title: '极速联系', icon: speedContacts, route: 'ContactHistory', counter: 'introductions' },
  { title: '速配会', icon: clubs, route: 'Group' },
  { title: '消息通知', icon: notices, route: 'SystemMessage', counter: 'system_notifications' },
];

function ConnectionHeader({ navigation, onSearch }: { navigation: Navigation; onSearch: () => void }) {
  // Read here and not in Connection, so new counts redraw the header without rendering the whole
  // page and its list again.
  const unread = useAppSelector((state) => state.Connection.unreadMessage);
  return (
    <View>
      <HeaderBar title="人脉" placeholder="查找好友" headerBarStyle={styles.bar} onSearch={onSearch} />
      <View style={styles.entries}>
        {entries.map(({ title, icon, route, counter }) => (
          <Touch key={route} dim={0.7} style={styles.entry} onPress={() => navigation.navigate(route)}>
            <View>
              <Picture source={icon} style={styles.icon} />
              <UnreadBadge count={counter && unread[counter]} style={styles.badge} />
            </View>
            <Text style={styles.title}>{title}</Text>
          </Touch>
        ))}
      </View>
      <Separator />
    </View>
  );
}

/**
 * The entries share the row equally through flex: on a screen 390 wide, four of them get (390 -
 * 18) / 4 = 93 each, so a fifth would narrow them all. The padding below the content lets the last
 * chat scroll clear of the tab bar.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingBottom: TAB_BAR_SPACE },
  bar: { height: 46, paddingHorizontal: 15 },
  entries: { minHeight: 92, paddingTop: 14, paddingBottom: 10, paddingHorizontal: 9, flexDirection: 'row' },
  entry: { flex: 1, alignItems: 'center', gap: 6 },
  icon: { width: 40, height: 40 },
  badge: { right: -4 },
  title: {
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 16,
    color: themeConstants.TEXT_COLOR,
    textAlign: 'center',
  },
});
