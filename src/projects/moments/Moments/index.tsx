/*
 * Puts five feeds side by side in tabs, with a floating corner button and a pill for unread
 * notifications above them. The index of the current tab links everything: it marks the shown feed
 * and picks the list to scroll to the top. All feeds write their scroll position into one shared
 * Animated.Value, which both overlays read.
 */
import { useRef, useState } from 'react';
import { Animated, type FlatList, StyleSheet, View } from 'react-native';
import type { ScreenProps } from '../../../shell/navigation';
import type { MomentRecord } from '../../../store/records/moment';
import { themeConstants } from '../../../theme';
import { SearchTabBar } from '../../../ui/bars/SearchTabBar';
import { TabPages } from '../../../ui/bars/TabPages';
import { TopButton } from '../../../ui/bars/TopButton';
import { FeedTab, type FeedType } from './FeedTab';
import { PublishMoment } from './PublishMoment';
import { UnreadPill } from './UnreadPill';

const NETWORK = '暂无好友动态，添加好友后可以看到好友和好友的好友的动态';
/**
 * The position in this array is the page index, and the title is also the React key, so titles
 * must be unique. The entry without a type shows all moments.
 */
const TABS: { title: string; type?: FeedType; empty: string }[] = [
  { title: '项目', type: 'Idea', empty: NETWORK },
  { title: '互荐', type: 'User', empty: NETWORK },
  { title: '干货', type: 'Article', empty: NETWORK },
  { title: '全部', empty: NETWORK },
  { title: '我的', type: 'my_moments', empty: '暂无数据，您可以点击发布动态' },
];

/** The feed: moments of friends and of their friends. */
export default function Moments({ navigation }: ScreenProps<'Moments'>) {
  const [tab, setTab] = useState(0);
  // Created once and kept for the life of the screen, so its readers stay attached to the same
  // value.
  const [offset] = useState(() => new Animated.Value(0));
  // Holds one list per tab at the tab's index. A slot can be null or not yet filled, which is why
  // the button to the top uses optional chaining.
  const lists = useRef<(FlatList<MomentRecord> | null)[]>([]);
  return (
    <View style={styles.page}>
      <TopButton offset={offset} far={1500} onPress={() => lists.current[tab]?.scrollToOffset({ offset: 0 })}>
        <PublishMoment navigation={navigation} />
      </TopButton>
      <TabPages
        tabs={TABS.map(({ title }) => title)}
        page={tab}
        onChange={setTab}
        renderTabBar={(params) => (
          <SearchTabBar tabbarParams={params} currentTab={tab} tabbarWidth={60} tabbarShift={14} />
        )}
      >
        {TABS.map(({ title, type, empty }, index) => (
          <FeedTab
            key={title}
            type={type}
            empty={empty}
            shown={index === tab}
            navigation={navigation}
            listRef={(list) => {
              // Each feed fills its own slot, so lists.current[tab] is the list the member is
              // looking at.
              lists.current[index] = list;
            }}
            onScroll={(y) => offset.setValue(y)}
          />
        ))}
      </TabPages>
      <UnreadPill offset={offset} onPress={() => navigation.push('MomentNotificationList')} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
});
