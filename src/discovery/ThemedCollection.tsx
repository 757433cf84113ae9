import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import nobody from '../image/contact_receive_empty_holder.png';
import skeleton from '../image/skeleton_rows_user.png';
import type { Navigation, ScreenProps } from '../shell/navigation';
import { fetchHirersInCollection, fetchSeekersInCollection } from '../store/actions/homeActions';
import { IdeaListItem } from '../ui/IdeaListItem';
import { PartnerCard } from '../ui/PartnerCard';
import { RefreshList } from '../ui/RefreshList';
import { Separator } from '../ui/Separator';
import { TabPages } from '../ui/TabPages';
import { UnderlineTabBar } from '../ui/UnderlineTabBar';
import { usePagedList } from '../ui/usePagedList';
import { CollectionHeader } from './CollectionHeader';
import { openRow, playVideo } from './openRow';

interface ThemedCollectionParams {
  theme: string;
  /** Where the member came from, as the service wants it back. */
  pid?: string;
  /** The title and further lines. */
  description?: string[];
}

/** What the service has gathered under one theme: members and projects. */
export default function ThemedCollection({ navigation, route }: ScreenProps<ThemedCollectionParams>) {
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

type TabProps = ThemedCollectionParams & { navigation: Navigation };

const shared = {
  emptyImage: nobody,
  noMoreTitle: '- 已显示该主题收入的全部牛人 -',
  ItemSeparatorComponent: () => <Separator height={2} />,
};

function Seekers({ theme, pid, navigation }: TabProps) {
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
  const { listProps } = usePagedList((page) => fetchHirersInCollection({ page, per: 10 }, theme, pid));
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
