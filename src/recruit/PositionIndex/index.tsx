/*
 * Builds the opportunities tab: a search field or the tools header, one paged list for each shown
 * tab, a publish button and the dialogs of the tools. `useOpportunities` holds the lists, and
 * `useTools` works on the member's own list among them, so a switch flicked in a dialog changes
 * `opportunities.my`, from which the dialog is then drawn again. The lists' answers also decide
 * which tabs and which header appear. The dialogs stand outside the loading view and don't depend
 * on its state.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import nothing from '../../image/need_empty_holder.png';
import { screenWidth, tabScreenHeight } from '../../shell/commonUtils/metrics';
import { membersOnly } from '../../shell/gate';
import { member } from '../../shell/member';
import type { ScreenProps } from '../../shell/navigation';
import type { JobDescriptionRecord } from '../../store/records/need';
import { themeConstants } from '../../theme';
import { FloatingTextButton } from '../../ui/bars/FloatingTextButton';
import { SearchTabBar } from '../../ui/bars/SearchTabBar';
import { TAB_BAR_SPACE, TabBarFade } from '../../ui/bars/TabBarFade';
import { TabPages } from '../../ui/bars/TabPages';
import { needTitle } from '../../ui/cards/need';
import { LoadingErrorView } from '../../ui/LoadingErrorView';
import { VipRequiredModal } from '../../ui/layers/VipRequiredModal';
import { RefreshList } from '../../ui/lists/RefreshList';
import { SearchBox } from '../../ui/SearchBox';
import { NeedListItem } from '../NeedListItem';
import { useOwnProfile } from '../useOwnProfile';
import { PositionToolsHeader } from './PositionToolsHeader';
import { ToggleListModal } from './ToggleListModal';
import { lists, type Selection, useOpportunities } from './useOpportunities';
import { type Family, useTools, wantsRecruiting } from './useTools';

/** The tab of opportunities: what members look for, offer or sell. */
export default function PositionIndex({ navigation: everybody }: ScreenProps<'PositionIndex'>) {
  // Search, publishing and the cards all navigate through this wrapper. The memo keeps it the same
  // object until the navigation itself changes.
  const navigation = useMemo(() => membersOnly(everybody), [everybody]);
  const { user, error, load } = useOwnProfile();
  // With a token, the page waits for the user. Without one there is no own profile to wait for, so
  // this is true at once.
  const isSettled = !!user || !member.token;
  const opportunities = useOpportunities();
  const { withTools, recruiting, hiring } = opportunities;
  const [current, setCurrent] = useState<Selection>('recruiting');

  // Shared by the floating button, which passes 'jd', and by the tools, which pass 'trade' or
  // 'service'.
  const publish = (family: Family) => navigation.navigate('SelectComposeType', { type: family });
  const tools = useTools(opportunities, publish);

  const search = () => navigation.navigate('PositionSearch');
  // A press on a card opens the need itself. Its `onList` and `onIdea` both lead here, to the
  // member in `user_id`.
  const openMember = (userId: number) => navigation.navigate('HomeDetail', { userId });
  const renderItem = ({ item }: { item: JobDescriptionRecord }) => (
    <NeedListItem
      cardMode
      noButton
      isAllList
      itemData={item}
      navigation={navigation}
      onPress={() => navigation.navigate('PositionDetail', item)}
      onList={() => openMember(item.user_id)}
      onIdea={() => openMember(item.user_id)}
    />
  );

  // Without the tools, the lists marked `forTools` drop out, and hiring, seeking and my remain.
  // The initial 'recruiting' is then not found, and its index of -1 becomes page 0, which is
  // hiring. With the tools, the same name gives page 0 as well, but that page is recruiting.
  const shown = lists.filter((list) => withTools || !('forTools' in list));
  // The current list may not be among the shown ones.
  const page = Math.max(
    0,
    shown.findIndex(({ select }) => select === current),
  );
  // One answer from whichever list replies first sets `withTools`, so the page needn't wait for
  // the others. The two `loaded` flags end the wait even while `withTools` is still undefined.
  const answered = withTools !== undefined || recruiting.loaded || hiring.loaded;

  // `loading` lasts until both the profile and a list have answered, or until the profile reports
  // an error. `loaded` depends on the profile alone, and the retry calls the `load` of the
  // profile, not of the lists.
  return (
    <View style={styles.page}>
      <LoadingErrorView
        loading={!(isSettled && answered) && !error}
        loaded={isSettled}
        error={error}
        onRetry={load}
      >
        {withTools ? (
          <PositionToolsHeader icons={tools.tools} searchInstruction="搜索合伙机会" onSearch={search} />
        ) : (
          <SearchBox placeholder="搜索感兴趣的机会" searchStyle={styles.search} onSearch={search} />
        )}
        <FloatingTextButton title="+发布" onPress={() => publish('jd')} />
        <TabPages
          locked
          tabs={shown.map(({ title }) => title)}
          page={page}
          onChange={(next) => {
            // `next` counts within the shown tabs, so it must be looked up there: without the
            // tools, 1 means seeking, while `lists[1]` is hiring. The fallback covers an index
            // past the end.
            const { select } = shown[next] ?? lists[0];
            setCurrent(select);
            // Seeking, trade and service are set up without `enabled`, so opening their tab is
            // what asks for their rows. The call is made on a change to another tab too.
            opportunities[select].loadMore();
          }}
          renderTabBar={(params) => (
            <SearchTabBar tabbarParams={params} currentTab={page} tabbarWidth={withTools ? undefined : 75} />
          )}
        >
          {shown.map(({ select }) => (
            <RefreshList
              key={select}
              {...opportunities[select].listProps}
              onRetry={() => {
                // The answer may add further lists, so the member's list is kept by name, not by its position.
                setCurrent(select);
                opportunities[select].retry();
              }}
              renderItem={renderItem}
              initialNumToRender={4}
              ListHeaderComponent={Gap}
              ItemSeparatorComponent={Gap}
              noMoreTitle="- 已显示全部需求 -"
              emptyImage={nothing}
              emptyContainerHeight={tabScreenHeight - (withTools ? 100 : 0)}
              style={styles.list}
              contentContainerStyle={styles.content}
            />
          ))}
        </TabPages>
        <TabBarFade color={themeConstants.DIVISION_BACK_COLOR} />
      </LoadingErrorView>

      <ToggleListModal
        visible={tools.choice === 'top'}
        title="可以选择一个机会置顶"
        description="单次置顶 30 分钟，到期后可再次置顶"
        items={opportunities.my.data}
        titleOf={titleOf}
        isOn={({ topped }) => !!topped}
        onToggle={tools.top}
        buttonTitle="提交"
        buttonDisabled={!opportunities.my.data.some(({ topped }) => topped)}
        onSubmit={tools.submitTop}
        onClose={tools.closeChoice}
      />
      <ToggleListModal
        visible={tools.choice === 'recruit'}
        title="选择机会开通或关闭招募"
        items={opportunities.my.data}
        titleOf={titleOf}
        isOn={wantsRecruiting}
        onToggle={tools.recruit}
        buttonTitle="提交"
        onSubmit={tools.submitRecruiting}
        onClose={tools.closeChoice}
      />
      <VipRequiredModal
        visible={tools.vipReason !== undefined}
        description={tools.vipReason}
        onClose={tools.closeVip}
        onConfirm={() => {
          // Without this, `vipReason` would stay set and the dialog would still be up when the
          // member returns from the next screen.
          tools.closeVip();
          navigation.navigate('Elite');
        }}
      />
    </View>
  );
}

const titleOf = (need: JobDescriptionRecord) => needTitle(need);
/**
 * Defined outside the component so that it stays one component type. Made anew on each render, it
 * would have React unmount and rebuild the gaps every time.
 */
const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { width: screenWidth - 30, marginTop: 10, marginHorizontal: 15 },
  list: { backgroundColor: themeConstants.DIVISION_BACK_COLOR },
  content: { paddingBottom: TAB_BAR_SPACE },
  gap: { height: 12 },
});
