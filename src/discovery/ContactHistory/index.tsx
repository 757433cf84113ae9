/*
 * Shows two tabs, each with its own paged list: contacts received and contacts sent. Both lists
 * work the same way: useStoredList connects a list in the Connection part of the store with a
 * fetch for a given page, and its listProps drive the RefreshList. The rows get callbacks that
 * open the other member's page or, for sent contacts, a chat.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import noneReceived from '../../image/contact_receive_empty_holder.png';
import noneSent from '../../image/contact_send_empty_holder.png';
import { chatParams } from '../../shell/chatContact';
import type { Navigation, ParamsOf, ScreenProps } from '../../shell/navigation';
import { fetchReceivedIntrList, fetchSentIntrList } from '../../store/actions/connectionActions';
import type { IntroductionRecord } from '../../store/records/connection';
import { connectionLists } from '../../store/reducers/connectionReducer';
import { TabPages } from '../../ui/bars/TabPages';
import { UnderlineTabBar } from '../../ui/bars/UnderlineTabBar';
import { RefreshList } from '../../ui/lists/RefreshList';
import { useStoredList } from '../../ui/lists/useStoredList';
import { useCountersAfter } from '../../ui/useCountersAfter';
import { IntroductionReceivedItem } from './IntroductionReceivedItem';
import { IntroductionSentItem } from './IntroductionSentItem';

/** The speed contacts that the member has received and sent. */
export default function ContactHistory({ navigation, route }: ScreenProps<'ContactHistory'>) {
  // Shared by the pages and the tab bar, so the underline and the visible page agree.
  const [tab, setTab] = useState(0);
  return (
    <TabPages
      tabs={['收到的联系', '发出的联系']}
      page={tab}
      onChange={setTab}
      renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={tab} />}
    >
      <Received pid={route.params.pid} navigation={navigation} />
      <Sent navigation={navigation} />
    </TabPages>
  );
}

/**
 * The other member is the sender in one list and the receiver in the other, so the caller picks
 * the id.
 */
const openMember = (navigation: Navigation, userId?: number, isVip?: boolean) =>
  navigation.navigate('HomeDetail', { userId, isVip });

function Received({ pid, navigation }: ParamsOf<'ContactHistory'> & { navigation: Navigation }) {
  // The pid goes out with the first page only. Page 1 requests up to 10 entries with the pid, and
  // page 2 requests the next ones with pid undefined.
  const { first, listProps } = useStoredList('Connection', connectionLists.received, (page) =>
    fetchReceivedIntrList({ paginate: { page, per: 10 }, pid: page === 1 ? pid : undefined }),
  );
  useCountersAfter(first);
  return (
    <RefreshList
      {...listProps}
      emptyImage={noneReceived}
      noMoreTitle={END}
      contentContainerStyle={styles.content}
      renderItem={({ item }) => (
        <IntroductionReceivedItem
          introduction={item}
          onPress={() => openMember(navigation, item.sender_id, item.is_vip)}
        />
      )}
    />
  );
}

function Sent({ navigation }: { navigation: Navigation }) {
  const { listProps } = useStoredList('Connection', connectionLists.sent, (page) =>
    fetchSentIntrList({ paginate: { page, per: 10 } }),
  );
  // The receiver's number is renamed for chatParams and falls back to 0 if the record has none.
  const chat = ({ receiver_number: number = 0, name, avatar }: IntroductionRecord) =>
    navigation.navigate('Chat', chatParams({ number, name, avatar }));
  return (
    <RefreshList
      {...listProps}
      emptyImage={noneSent}
      noMoreTitle={END}
      contentContainerStyle={styles.content}
      renderItem={({ item }) => (
        <IntroductionSentItem
          introduction={item}
          onReceiver={() => openMember(navigation, item.receiver_id, item.is_vip)}
          onChat={() => chat(item)}
        />
      )}
    />
  );
}

/**
 * Declared below the components that use it, which works because they read it only when rendering,
 * after the module has run.
 */
const END = '- 已显示全部极速联系 -';

/**
 * Cards have a margin of 15 above but none below, so this gives the last card the same gap.
 */
const styles = StyleSheet.create({ content: { paddingBottom: 15 } });
