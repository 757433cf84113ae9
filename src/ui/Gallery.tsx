/*
 * Shows sample screens of the widget kit, filled with fixed records except for one paged list.
 * `Gallery` looks up a name in `parts` and renders the matching component; without a match it
 * lists the names, and a press on one chooses it. The records at the top are shared by the parts,
 * which vary them by spreading them and overriding fields. `Thousand` supplies a long list that
 * several parts reuse.
 */
import { type ReactNode, useState } from 'react';
import { Animated, ScrollView, StyleSheet, Text, View } from 'react-native';
import emptySearch from '../image/search_empty_holder.png';
import skeletonRows from '../image/skeleton_rows_user.png';
import idIcon from '../image/tabbar_profile_certification.png';
import settingIcon from '../image/tabbar_profile_setting.png';
import follow from '../image/tool_follow.png';
import { settings } from '../settings';
import type { ScreenProps } from '../shell/navigation';
import { fetchSearchList } from '../store/actions/ideaActions';
import type { MyIdeaRecord } from '../store/records/idea';
import type { UserRecord } from '../store/records/member';
import { themeConstants } from '../theme';
import { BannerSwiper } from './BannerSwiper';
import { Button, ButtonType } from './Button';
import { ChatLatestButton } from './ChatLatestButton';
import { commonStyles, confirmButton } from './commonStyles';
import { DetailNavigationBar } from './DetailNavigationBar';
import { DropdownSelector } from './DropdownSelector';
import { EditLink } from './EditLink';
import { FilterBar } from './FilterBar';
import { FloatingTextButton } from './FloatingTextButton';
import { GifLoadingModal } from './GifLoadingModal';
import { HeaderBar } from './HeaderBar';
import { IconTitle } from './IconTitle';
import { IconTitleButton } from './IconTitleButton';
import { IdeaListItem } from './IdeaListItem';
import { LoadingErrorView } from './LoadingErrorView';
import { MenuCell } from './MenuCell';
import { MomentDayRow } from './MomentDayRow';
import { NavigationBar } from './NavigationBar';
import { NoticeBar } from './NoticeBar';
import { PartnerCard } from './PartnerCard';
import { PictureViewer } from './PictureViewer';
import { Refresh } from './Refresh';
import { RefreshList } from './RefreshList';
import { RoundButton } from './RoundButton';
import { SearchTabBar } from './SearchTabBar';
import { SectionCard } from './SectionCard';
import { Separator } from './Separator';
import { StaticCell } from './StaticCell';
import { SwipeRow } from './SwipeRow';
import { TabPages } from './TabPages';
import { TagsView, TagType } from './TagsView';
import { Toggle } from './Toggle';
import { UnderlineTabBar } from './UnderlineTabBar';
import { UserListItem } from './UserListItem';
import { UserSummaryRow } from './UserSummaryRow';
import { usePagedList } from './usePagedList';

/** For development and tests: every widget of the kit with usual, long and missing texts. `part` chooses what is shown. */
export default function Gallery({ route }: ScreenProps<{ part?: string }>) {
  // The route's `part` counts only at mounting, since `useState` takes its initial value once.
  // Without it the empty string matches no key, so the list appears.
  const [part, setPart] = useState(route.params?.part ?? '');
  const Part = parts[part];
  // Rendered as an element and not called, so a part has its own hooks and state. Nothing here
  // clears a chosen `part`, so the list comes back only with a new mount.
  if (Part) return <Part />;
  return (
    <ScrollView style={commonStyles.scrollView}>
      {Object.keys(parts).map((name) => (
        <StaticCell
          key={name}
          title={name}
          hasAccessory
          hasBottomBorder
          staticCellStyle={styles.side}
          onPress={() => setPart(name)}
        />
      ))}
    </ScrollView>
  );
}

/**
 * Must stand above the sample records, because they call it while the module loads.
 * `covers/factory` becomes `/pictures/covers/factory.png` under `settings.restApi`, which those
 * records read just that once.
 */
const picture = (path: string) => `${settings.restApi}/pictures/${path}.png`;
/**
 * Pads to two digits: 4 gives `faces/04` and 80 gives `faces/80`.
 */
const face = (number: number) => picture(`faces/${String(number).padStart(2, '0')}`);
const long = '在云南做了六年精品咖啡种植，有稳定货源，想找懂线上渠道的伙伴，一起把这杯咖啡送到更多人手里。';
const nothing = () => {};

/**
 * The usual case, and the base for `longMember` and `rows`: a field changed here changes there too
 * unless it is overridden.
 */
const member: UserRecord = {
  id: 1,
  number: 101,
  name: '林知夏',
  avatar: face(1),
  is_vip: true,
  zhima_verified: true,
  verified: true,
  status_role: '青禾智造 · 联合创始人',
  last_accessed_at: '刚刚活跃',
  bio: '做过两款百万用户的工具产品，现在用大模型帮中小工厂排产，已有 3 家试点客户。',
  skills: ['产品设计', '用户增长', '智能制造'].map((name, id) => ({ id, name })),
  seeking: '正在找：懂制造业销售的合伙人',
};
/**
 * The spread comes first so that the fields below win. What isn't repeated stays as in `member`,
 * such as `is_vip` and `number`, so both records share the number 101 while their ids differ.
 */
const longMember: UserRecord = {
  ...member,
  id: 2,
  name: '欧阳司马上官诸葛慕容',
  avatar: face(4),
  verified_investor: true,
  status_role: '云杉资本（上海）股权投资管理有限公司 · 投资副总裁',
  bio: long.repeat(4),
  skills: ['天使投资', '农业科技', '消费', '连锁餐饮与新零售', '供应链', '出海', '品牌'].map((name, id) => ({
    id,
    name,
  })),
  seeking: long,
};
/**
 * Has only the basic fields and an empty picture address, to show what a widget does when the
 * optional ones are missing.
 */
const bareMember = { id: 3, number: 103, name: '高远', avatar: '' };

/**
 * The parts override single fields of this project to get its other states. Change `status` and
 * `status_formatted` together, because nothing here derives one from the other.
 */
const idea: MyIdeaRecord = {
  id: 1,
  title: '排产助手：让小厂也能智能排产',
  cover: picture('covers/factory'),
  city: '苏州',
  investment: '100万',
  team_members: '4人',
  vertical: '智能制造',
  sub_vertical: '工业软件',
  total_comments: 12,
  bp: true,
  last_accessed_at: '3天前',
  status: 'accepted',
  status_formatted: '审核通过',
  retoppable: true,
};
const promotion = {
  id: 5,
  avatar: picture('covers/factory'),
  title: '让小厂也能智能排产',
  vertical: '智能制造',
  sub_vertical: '工业软件',
  partner_model: '全职合伙',
  partner_geo: '苏州',
  total_views: 1286,
  total_applys: 37,
  highlights: '已签 3 家试点工厂，想找一位负责华东销售的合伙人。',
};

/**
 * The keys are the titles in the list, in this order, and also the values that `part` accepts, so
 * renaming one breaks whoever opens it by name. The values are used as components and may call
 * hooks. They can read `rows` and `styles`, declared further down, because they run only when
 * rendered.
 */
const parts: Record<string, () => ReactNode> = {
  // One card component gets a project, three members from full to bare, an ad, and two records
  // with the type `Zuzuduvazu`, one made from a member and one from an idea. There `type` follows
  // the spread, so the record can't overwrite it.
  Members: () => (
    <ScrollView style={commonStyles.scrollView}>
      <PartnerCard itemData={promotion} isProject onPress={nothing} />
      <PartnerCard itemData={member} hasBorder showIgnore onPress={nothing} onLongPress={nothing} />
      <PartnerCard itemData={longMember} hasBorder showIgnore onPress={nothing} />
      <PartnerCard itemData={bareMember} hasBorder showIgnore onPress={nothing} />
      <PartnerCard
        itemData={{
          type: 'Ad',
          id: 9,
          description: '跟着订单走一遍，从下料看到喷涂',
          label: '广告',
          image: picture('ads/factory-visit'),
          action: '报名参加',
        }}
        hasBorder
        showIgnore
      />
      <PartnerCard itemData={{ ...longMember, type: 'Zuzuduvazu', description: long }} />
      <PartnerCard
        itemData={{
          ...idea,
          type: 'Zuzuduvazu',
          idea_id: 1,
          comments_count: 12,
          followers_count: 80,
          description: long,
          video: { cover: picture('photos/workshop'), url: '' },
        }}
      />
    </ScrollView>
  ),
  // `MomentDayRow` comes once with four pictures, a link and handlers, and once with one picture
  // and a long text but no handlers. `SwipeRow` wraps a usual and an overlong member.
  Rows: () => (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.side}>
      <UserListItem itemData={member} showAccAt hasRight isButton onPress={nothing} />
      <UserListItem itemData={{ ...longMember, loading: true }} showAccAt hasRight isButton />
      <UserListItem itemData={{ ...longMember, last_visited_at: '2小时前' }} hasRight />
      <UserListItem itemData={bareMember} />
      <UserSummaryRow data={member} attachedView={<Text>附加的一行</Text>} />
      <MomentDayRow
        month={3}
        day={12}
        itemId={1}
        text="今天把第三家试点工厂签下来了。谢谢一路上帮忙的朋友们。"
        images={['workshop', 'whiteboard', 'team', 'coffee-field'].map((name) => picture(`photos/${name}`))}
        attached_link_text="查看项目"
        onPress={nothing}
        onDelete={nothing}
      />
      <MomentDayRow month={3} day={9} itemId={2} text={long} images={[picture('photos/whiteboard')]} />
      <SwipeRow onDelete={nothing}>
        <UserListItem itemData={member} containerStyle={styles.white} onPress={nothing} />
      </SwipeRow>
      <SwipeRow onDelete={nothing}>
        <UserListItem itemData={longMember} containerStyle={styles.white} onPress={nothing} />
      </SwipeRow>
    </ScrollView>
  ),
  // The rows without `isMyIdea` come first: usual, crowded with marks and long values, and without
  // a cover but with a reviewer's comment. Those with it follow in four states: retoppable,
  // retopping, with a hint, and rejected.
  Projects: () => (
    <ScrollView style={commonStyles.scrollView}>
      <IdeaListItem itemData={idea} onPress={nothing} />
      <Separator />
      <IdeaListItem
        itemData={{
          ...idea,
          title: long,
          is_ad: '广告',
          vip: true,
          funders_group: true,
          city: '苏州工业园区',
          investment: '500万以上',
          team_members: '20人以上',
        }}
      />
      <Separator />
      <IdeaListItem
        itemData={{ ...idea, cover: '', total_comments: 0, reviewer_comment: long }}
        showComments
      />
      <Separator />
      <IdeaListItem itemData={idea} isMyIdea showEdit isRetoppable />
      <Separator />
      <IdeaListItem itemData={idea} isMyIdea showEdit isRetopping />
      <Separator />
      <IdeaListItem
        itemData={{ ...idea, hint: '完善商业计划书，更容易被投资人看到', redirect: { check_idea: 1 } }}
        isMyIdea
        showEdit
      />
      <Separator />
      <IdeaListItem
        itemData={{ ...idea, status: 'rejected', status_formatted: '未通过' }}
        isMyIdea
        showEdit
      />
    </ScrollView>
  ),
  // Puts the states of the controls side by side. The `Button` without a `type` takes the branch
  // that shows `content`. The `EditLink`s written here have no handler, so they are drawn as plain
  // views. The toggles get fixed values, as their handler stores nothing.
  Controls: () => (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.controls}>
      <RoundButton title="下一步" buttonStyle={confirmButton()} onPress={nothing} />
      <RoundButton title="下一步" buttonStyle={confirmButton()} loading />
      <RoundButton title="下一步" buttonStyle={confirmButton()} disable />
      <RoundButton
        title="重新选择"
        buttonStyle={confirmButton({}, false)}
        titleStyle={{ color: themeConstants.MAIN_COLOR }}
      />
      <View style={styles.line}>
        <Button type={ButtonType.primary} title="邀请" onPress={nothing} />
        <Button type={ButtonType.primary} title="邀请" loading />
        <Button type={ButtonType.primary} title="邀请" disable />
        <Button type={ButtonType.primary} title="邀请" rounded />
      </View>
      <View style={styles.line}>
        <Button type={ButtonType.ghost} title="私信" onPress={nothing} />
        <Button type={ButtonType.ghost} title="私信" loading />
        <Button type={ButtonType.muted} title="刷新中..." />
        <Button content={<IconTitle icon={follow} title="关注" />} onPress={nothing} />
        <IconTitleButton image={{ uri: picture('shortcuts/rocket-launch') }} title="找项目" />
      </View>
      <TagsView tags={['产品设计', '供应链', { name: '制造业销售', color: '#4d88ff' }]} />
      <TagsView tags={['全职', '可远程', { name: '期权', color: '#ff661a' }]} tagType={TagType.ghost} />
      <EditLink hasWarning="请修改" />
      <View style={styles.line}>
        <Toggle label="开" value onChange={nothing} />
        <Toggle label="关" value={false} onChange={nothing} />
        <Toggle label="不能选" value disabled onChange={nothing} />
      </View>
      <View style={styles.cells}>
        <StaticCell icon={idIcon} title="认证中心" tail="已通过实名认证" hasAccessory hasBottomBorder />
        <StaticCell icon={settingIcon} title="设置" hasAccessory hasBottomBorder onPress={nothing} />
        <StaticCell title={long} tail={long} hasAccessory hasBottomBorder />
        <StaticCell title="当前版本" tail="6.2.2" />
        <MenuCell icon={settingIcon} title="会员任务" hint="3 个待完成" highlighted onPress={nothing} />
      </View>
      <SectionCard title="创业标签" isEditMode warningText="请修改" onPress={nothing}>
        <TagsView tags={['产品设计', '供应链']} />
      </SectionCard>
      <SectionCard title="看了TA的还看了" rightTopElement={<EditLink title="全部" />}>
        <UserSummaryRow data={member} />
      </SectionCard>
    </ScrollView>
  ),
  // `open` links the filter bar with the dropdown. The handler doesn't look at which filter was
  // pressed: it toggles in each case, and the mark goes to the city. Choosing a second-level value
  // closes the dropdown again.
  Bars: () => {
    // Created once by the initializer, so that toggling `open` doesn't hand the bar a new animated
    // value. It stays at 1, since nothing here animates it.
    const [opacity] = useState(() => new Animated.Value(1));
    const [open, setOpen] = useState(false);
    const banners = ['dinner', 'pitch-day', 'verify'].map((name) => ({ cover: picture(`banners/${name}`) }));
    // The box with the style `below` takes the height that the bars leave. It holds the dropdown
    // and the absolutely placed `ChatLatestButton`, which therefore sits 12 points from the corner
    // of that box.
    return (
      <View style={commonStyles.container}>
        <HeaderBar title="人脉" placeholder="查找好友" headerBarStyle={styles.side} onSearch={nothing} />
        <NavigationBar title="合伙人" leftElemet={<Text>返回</Text>} rightIcon={follow} />
        <View style={styles.detail}>
          <DetailNavigationBar title="排产助手：让小厂也能智能排产" barOpacity={opacity} hasLeftIcon />
        </View>
        <BannerSwiper data={banners} autoplay scrollViewItemStyle={styles.banner} onBanner={nothing} />
        <BannerSwiper
          data={[{ cover: picture('photos/workshop'), title: '周四，一起吃顿饭', button_text: '报名参加' }]}
          hasTextButton
          scrollViewItemStyle={styles.banner}
        />
        <NoticeBar show title="本周新增 218 位已实名的创始人  查看>>" />
        <NoticeBar show title="向左侧滑动可删除好友" tail="我知道了" />
        <NoticeBar show type="warning" title="对方账号存在风险，请谨慎转账" />
        <FilterBar
          filters={[
            { name: 'city', title: '城市' },
            { name: 'trade', title: '智能制造/工业软件' },
            { name: 'role', title: '角色' },
          ]}
          selectedFilter={open ? 'city' : undefined}
          onPress={() => setOpen(!open)}
        />
        <View style={styles.below}>
          {open ? (
            <DropdownSelector
              data={[
                { key: '上海', values: ['上海全省', '浦东', '徐汇'] },
                { key: '江苏', values: ['江苏全省', '苏州', '南京'] },
              ]}
              defaultOption="全部城市"
              selectedFirst="江苏"
              selectedSecond="苏州"
              onSelecteSecond={() => setOpen(false)}
              customizedStyles={styles.dropdown}
            />
          ) : null}
          <ChatLatestButton visible onPress={nothing} />
        </View>
        <FloatingTextButton title="动态" unreadCount={3} onPress={nothing} />
      </View>
    );
  },
  // The children are in the order of `tabs`: a full list, an empty one with its own picture, and a
  // failed one. `page` is held here because both the pages and the tab bar need it.
  Tabs: () => {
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
  Pictures: () => {
    // Undefined means closed. Picture 0 is a valid choice, so `visible` is compared with
    // undefined; a plain truth test would keep the first picture from opening.
    const [open, setOpen] = useState<number>();
    const images = ['workshop', 'whiteboard', 'team', 'coffee-field'].map((name) =>
      picture(`photos/${name}`),
    );
    return (
      <View style={commonStyles.container}>
        <MomentDayRow month={3} day={12} itemId={1} text={long} images={images} onPress={setOpen} />
        <PictureViewer
          visible={open !== undefined}
          images={images}
          index={open}
          text={long}
          onClose={() => setOpen(undefined)}
        />
      </View>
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
  'First load': () => <RefreshList data={[]} renderItem={() => null} skeletonImage={skeletonRows} />,
  // With neither `loaded` nor `error` the list is still waiting for its first answer. `First load`
  // differs only by its skeleton picture.
  Loading: () => <RefreshList data={[]} renderItem={() => null} />,
  Waiting: () => <LoadingErrorView loading />,
  Blocked: () => <GifLoadingModal loading />,
  Failed: () => <LoadingErrorView error onRetry={nothing} />,
  'Thousand rows': () => <Thousand />,
  Paged: () => {
    // The one part that asks the store for its records. `usePagedList` supplies the page number,
    // 25 records are requested at a time, and `listProps` carries the result into the list.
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
 * One row in five is a long one: index 3 gives id 4 with the long texts, yet with the short name
 * and a 4 after it, because `name` is set after the spread. The pictures repeat after 80 rows, so
 * index 80 uses face 1 again. Built once outside the component, so the list gets the same array on
 * each redraw.
 */
const rows: UserRecord[] = Array.from({ length: 1000 }, (_, index) => ({
  ...(index % 5 === 3 ? longMember : member),
  id: index + 1,
  name: `${member.name} ${index + 1}`,
  avatar: face((index % 80) + 1),
}));

/**
 * Each use has its own refreshing state but shares `rows`.
 */
function Thousand() {
  const [refreshing, setRefreshing] = useState(false);
  // Imitates loading for one second and leaves the rows as they are, so only the indicator
  // changes.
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

const styles = StyleSheet.create({
  side: { paddingHorizontal: 15 },
  white: { backgroundColor: themeConstants.WHITE_COLOR },
  controls: { padding: 15, gap: 15 },
  cells: { width: '100%' },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 15 },
  detail: { width: '100%', height: 34 },
  banner: { width: 345, height: 108, borderRadius: 10 },
  below: { width: '100%', flex: 1 },
  dropdown: { top: 0 },
});
