/*
 * Shows one theme as two tabs, members and projects, under a common header. The route's parameters
 * go to both tabs, which use theme and pid to load their own paged lists, ten rows at a time. Look
 * and empty state are shared, while each tab draws its rows and handles taps in its own way.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import nobody from '../image/contact_receive_empty_holder.png';
import skeleton from '../image/skeleton_rows_user.png';
import type { Navigation, ParamsOf, ScreenProps } from '../shell/navigation';
import { fetchHirersInCollection, fetchSeekersInCollection } from '../store/actions/homeActions';
import { TabPages } from '../ui/bars/TabPages';
import { UnderlineTabBar } from '../ui/bars/UnderlineTabBar';
import { IdeaListItem } from '../ui/cards/IdeaListItem';
import { PartnerCard } from '../ui/cards/PartnerCard';
import { RefreshList } from '../ui/lists/RefreshList';
import { useIdeaChanges } from '../ui/lists/useIdeaChanges';
import { usePagedList } from '../ui/lists/usePagedList';
import { Separator } from '../ui/Separator';
import { CollectionHeader } from './CollectionHeader';
import { openRow, playVideo } from './openRow';

/** Members and projects that the service has gathered under one theme. */
export default function ThemedCollection({ navigation, route }: ScreenProps<'ThemedCollection'>) {
  // Kept here because the pages and the tab bar both need it: TabPages reports a change, and the
  // bar marks the current tab.
  const [tab, setTab] = useState(0);
  return (
    <View style={styles.page}>
      <CollectionHeader texts={route.params.description} onBack={() => navigation.goBack()} />
      <TabPages
        tabs={['牛人', '项目']}
        page={tab}
        onChange={setTab}
        renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={tab} />}
      >
        <Seekers {...route.params} navigation={navigation} />
        <Hirers {...route.params} navigation={navigation} />
      </TabPages>
    </View>
  );
}

/**
 * The route's parameters plus the navigation, which the tabs get from the screen as they are not
 * screens themselves.
 */
type TabProps = ParamsOf<'ThemedCollection'> & { navigation: Navigation };

/**
 * Spread after listProps in both tabs, so these values win over any of the same name.
 */
const shared = {
  emptyImage: nobody,
  noMoreTitle: '- 已显示该主题收入的全部牛人 -',
  // Created once with the module, so the separator keeps its identity between renders and is not
  // remounted.
  ItemSeparatorComponent: () => <Separator height={2} />,
};

function Seekers({ theme, pid, navigation }: TabProps) {
  // Member rows go through openRow without a gate of their own, so a row here may also lead to a
  // link or a project. The card's video has a separate handler.
  const { listProps } = usePagedList((page) => fetchSeekersInCollection({ page, per: 10 }, theme, pid));
  return (
    <RefreshList
      {...listProps}
      {...shared}
      skeletonImage={skeleton}
      renderItem={({ item }) => (
        <PartnerCard
          itemData={item}
          onPress={() => openRow(item, navigation)}
          onVideo={() => playVideo(item, navigation)}
        />
      )}
    />
  );
}

function Hirers({ theme, pid, navigation }: TabProps) {
  const { listProps, update } = usePagedList((page) =>
    fetchHirersInCollection({ page, per: 10 }, theme, pid),
  );
  // Hands over the list's update function, by which loaded rows can be changed without fetching
  // the pages again. Only the project tab does this.
  useIdeaChanges(update);
  return (
    <RefreshList
      {...listProps}
      {...shared}
      renderItem={({ item }) => (
        <IdeaListItem
          itemData={item}
          onPress={() => navigation.navigate('IdeaDetail', { ideaId: item.id })}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
