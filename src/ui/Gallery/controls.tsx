/*
 * Draws two gallery pages: one scrolling page of buttons, tags, toggles, cells and cards, and one
 * of bars, banners, notices and a filter with its dropdown. Both are functions in the exported
 * map, which index.tsx merges with the other maps and renders as components. The controls page
 * holds no state, so its look comes from fixed props alone. The bars page keeps state, because its
 * filter bar and dropdown have to open and close together.
 */
import { type ReactNode, useState } from 'react';
import { Animated, ScrollView, StyleSheet, Text, View } from 'react-native';
import idIcon from '../../image/tabbar_profile_certification.png';
import settingIcon from '../../image/tabbar_profile_setting.png';
import follow from '../../image/tool_follow.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { Button, ButtonType } from '../Button';
import { DetailNavigationBar } from '../bars/DetailNavigationBar';
import { FloatingTextButton } from '../bars/FloatingTextButton';
import { HeaderBar } from '../bars/HeaderBar';
import { NavigationBar } from '../bars/NavigationBar';
import { NoticeBar } from '../bars/NoticeBar';
import { ChatLatestButton } from '../ChatLatestButton';
import { SectionCard } from '../cards/SectionCard';
import { TagsView, TagType } from '../cards/TagsView';
import { UserSummaryRow } from '../cards/UserSummaryRow';
import { commonStyles } from '../commonStyles';
import { EditLink } from '../EditLink';
import { SubmitButton } from '../forms/SubmitButton';
import { Toggle } from '../forms/Toggle';
import { IconTitle } from '../IconTitle';
import { IconTitleButton } from '../IconTitleButton';
import { MenuCell } from '../MenuCell';
import { BannerSwiper } from '../pictures/BannerSwiper';
import { StaticCell } from '../StaticCell';
import { DropdownSelector } from '../search/DropdownSelector';
import { FilterBar } from '../search/FilterBar';
import { long, member, nothing, picture } from './samples';

/**
 * Each key serves both as a row title in the gallery menu and as a value for the route's `part`.
 * The type allows any string, so the compiler won't notice when a rename here leaves a `part`
 * value elsewhere pointing at the old key.
 */
export const controls: Record<string, () => ReactNode> = {
  // The same component is repeated with one prop changed at a time, so the states can be compared
  // side by side: SubmitButton comes plain, busy, disabled and outlined. The toggles get a fixed
  // `value`, and their handler changes no state here, so the page keeps passing the same value
  // after a tap. The StaticCell with `long` as both title and tail makes two oversized texts
  // compete for one row.
  Controls: () => (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.controls}>
      <SubmitButton title="下一步" onPress={nothing} />
      <SubmitButton title="下一步" busy onPress={nothing} />
      <SubmitButton title="下一步" disabled onPress={nothing} />
      <SubmitButton title="重新选择" outlined onPress={nothing} />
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
  // Uses hooks, so it must be rendered as an element, as Gallery does with `<Part />`. Called as a
  // plain function, its useState calls would count as the caller's, and Gallery's hook order would
  // change when a part is picked.
  Bars: () => {
    // The initializer function makes React build the Animated.Value on the first render only and
    // hand back the same object later. The setter is left out because the object itself is never
    // replaced; it starts at 1.
    const [opacity] = useState(() => new Animated.Value(1));
    // One flag drives two components. A press on the filter bar flips it; while true,
    // `selectedFilter` is 'city' and the DropdownSelector is mounted. Choosing a second-level
    // option sets it back to false. The press handler ignores which filter was hit, so pressing
    // 'role' also marks 'city'.
    const [open, setOpen] = useState(false);
    // Turns 'dinner' into { cover: picture('banners/dinner') }, and so on. The array is rebuilt at
    // each render, so the first swiper gets a new `data` reference whenever `open` flips.
    const banners = ['dinner', 'pitch-day', 'verify'].map((name) => ({ cover: picture(`banners/${name}`) }));
    // Closing removes the dropdown from the tree instead of hiding it, so its internal state is
    // lost and each opening starts again from 江苏 and 苏州.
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
};

/**
 * The banner is 30 narrower than the screen, and its height keeps a 345:108 ratio: a screen width
 * of 375 gives 345 by 108, and 390 gives 360 by about 112.7. Both are worked out once, when the
 * module loads, so a later change of window size doesn't alter them.
 */
const styles = StyleSheet.create({
  side: { paddingHorizontal: 15 },
  controls: { padding: 15, gap: 15 },
  cells: { width: '100%' },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 15 },
  detail: { width: '100%', height: 34 },
  banner: { width: screenWidth - 30, height: ((screenWidth - 30) * 108) / 345, borderRadius: 10 },
  below: { width: '100%', flex: 1 },
  dropdown: { top: 0 },
});
