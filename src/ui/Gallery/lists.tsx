/*
 * Draws list pages in their various states: filled, empty, failed, loading for the first time, and
 * paged. The filled ones share a thousand made-up members, built once when the module loads, while
 * the paged one gets its records through a store action. Two pages put lists under tab bars, and
 * another opens a picture viewer from a row.
 */
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import emptySearch from '../../image/search_empty_holder.png';
import skeletonRows from '../../image/skeleton_rows_user.png';
import { fetchSearchList } from '../../store/actions/ideaActions';
import { failed } from '../../store/failure';
import type { UserRecord } from '../../store/records/member';
import { SearchTabBar } from '../bars/SearchTabBar';
import { TabPages } from '../bars/TabPages';
import { UnderlineTabBar } from '../bars/UnderlineTabBar';
import { IdeaListItem } from '../cards/IdeaListItem';
import { MomentDayRow } from '../cards/MomentDayRow';
import { PartnerCard } from '../cards/PartnerCard';
import { commonStyles } from '../commonStyles';
import { LoadingErrorView } from '../LoadingErrorView';
import { GifLoadingModal } from '../layers/GifLoadingModal';
import { Refresh } from '../lists/Refresh';
import { RefreshList } from '../lists/RefreshList';
import { usePagedList } from '../lists/usePagedList';
import { PictureViewer, type Viewed } from '../pictures/PictureViewer';
import { Separator } from '../Separator';
import { face, long, longMember, member, nothing, picture } from './samples';

export const lists: Record<string, () => ReactNode> = {
  Tabs: () => {
    // Shared by TabPages and the bar it renders, so the marked tab and the visible page stay in
    // step. The children follow the order of `tabs`: 0 is the thousand rows, 1 an empty finished
    // list, 2 a failed one.
    const [page, setPage] = useState(0);
    return (
      <TabPages
        tabs={['招募', '找合伙人', '找代理']}
        page={page}
        onChange={setPage}
        renderTabBar={(params) => (
          <SearchTabBar
            tabbarParams={params}
            currentTab={page}
            tabbarWidth={76}
            searchEnabled
            placeholder="搜项目"
          />
        )}
      >
        <Thousand />
        <RefreshList data={[]} loaded noMore emptyImage={emptySearch} renderItem={() => null} />
        <RefreshList data={[]} loaded error renderItem={() => null} />
      </TabPages>
    );
  },
  'Underlined tabs': () => {
    const [page, setPage] = useState(0);
    return (
      <TabPages
        tabs={['关注的人', '关注的项目']}
        page={page}
        onChange={setPage}
        renderTabBar={(params) => <UnderlineTabBar tabbarParams={params} currentTab={page} />}
      >
        <Thousand />
        <RefreshList data={[]} loaded noMore renderItem={() => null} />
      </TabPages>
    );
  },
  Pictures: () => {
    // Undefined means no picture is being viewed; `onClose` sets it back to that.
    const [viewed, setViewed] = useState<Viewed>();
    // The row and the viewer get the same array, so the index reported by a press fits both: 2 is
    // 'team' in each.
    const images = ['workshop', 'whiteboard', 'team', 'coffee-field'].map((name) =>
      picture(`photos/${name}`),
    );
    return (
      <View style={commonStyles.container}>
        <MomentDayRow
          month={3}
          day={12}
          itemId={1}
          text={long}
          images={images}
          onPress={(index) => setViewed({ images, index, text: long })}
        />
        <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
      </View>
    );
  },
  'First load': () => <RefreshList data={[]} renderItem={() => null} skeletonImage={skeletonRows} />,
  // Differs from 'First load' only in having no skeleton image. Both omit `loaded`, which sets
  // them apart from the empty lists under the tabs.
  Loading: () => <RefreshList data={[]} renderItem={() => null} />,
  Waiting: () => <LoadingErrorView loading />,
  Blocked: () => <GifLoadingModal loading />,
  Failed: () => <LoadingErrorView error onRetry={nothing} />,
  // `error` accepts a bare true, as in the page above, or a value built by `failed`, as here.
  Offline: () => <LoadingErrorView error={failed('offline')} onRetry={nothing} />,
  'Thousand rows': () => <Thousand />,
  Paged: () => {
    // Each call requests one page of 25 records. Since `listProps` is spread first, the separator
    // and `renderItem` written after it win over any of the same name.
    const { listProps } = usePagedList((page) => fetchSearchList({ paginate: { page, per: 25 } }));
    return (
      <RefreshList
        {...listProps}
        ItemSeparatorComponent={Separator}
        renderItem={({ item }) => <IdeaListItem itemData={item} />}
      />
    );
  },
};

/**
 * The order inside the object matters: the id, name and avatar after the spread replace those of
 * the sample. Indexes 3, 8, 13 and so on use `longMember`, which makes 200 of the 1000 rows, yet
 * they too get `member.name` plus a number. Avatars run from 1 to 80 and then repeat: index 79
 * gives 80, index 80 gives 1.
 */
const rows: UserRecord[] = Array.from({ length: 1000 }, (_, index) => ({
  ...(index % 5 === 3 ? longMember : member),
  id: index + 1,
  name: `${member.name} ${index + 1}`,
  avatar: face((index % 80) + 1),
}));

/**
 * Each use has its own refreshing flag over the same constant rows. A pull only imitates loading:
 * the flag goes true at once and false after 1000 ms, and the data stays the same.
 */
function Thousand() {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), 1000);
  };
  return (
    <RefreshList
      data={rows}
      loaded
      noMore
      refreshControl={<Refresh refreshing={refreshing} onRefresh={refresh} />}
      renderItem={({ item }) => <PartnerCard itemData={item} hasBorder showIgnore onPress={nothing} />}
    />
  );
}
