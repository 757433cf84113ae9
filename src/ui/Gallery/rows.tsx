/*
 * Draws five gallery pages of list rows: recruiting listings, comments, member cards, compact rows
 * and projects. None of them keeps state; each variant is a fixed record with fixed props. Most
 * records start from a shared sample, spread into a new object with a few fields overridden after
 * it, so the samples themselves stay unchanged. An edit to a base record therefore shows up in
 * each variant that doesn't override that field.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { themeConstants } from '../../theme';
import { IdeaListItem } from '../cards/IdeaListItem';
import { MomentDayRow } from '../cards/MomentDayRow';
import { PartnerCard } from '../cards/PartnerCard';
import { RecruitListItem } from '../cards/RecruitListItem';
import { UserListItem } from '../cards/UserListItem';
import { UserSummaryRow } from '../cards/UserSummaryRow';
import { CommentEntryCard } from '../comments/CommentEntryCard';
import { CommentItem } from '../comments/CommentItem';
import { commonStyles } from '../commonStyles';
import { SwipeRow } from '../lists/SwipeRow';
import { Separator } from '../Separator';
import { bareMember, idea, long, longMember, member, nothing, picture, promotion } from './samples';

/**
 * The base for all three rows of the listings page: the first replaces its title and slogan with
 * `long`, and the other two reach it through `own`.
 */
const listing = {
  id: 1,
  title: '让小厂也能智能排产',
  slogan: '十分钟排好明天的活',
  banner: picture('listings/factory'),
  vertical: '智能制造',
  partner_model: '全职合伙',
  partner_geo: '苏州',
  lifted_at: '昨天刷新',
  total_applys_message: '37人已报名',
};
/**
 * `as const` keeps 'active' and 'lift' as literal types instead of widening them to string, so
 * they fit props typed as a union of such values. The fields spread in from `listing` keep their
 * ordinary types.
 */
const own = {
  ...listing,
  project: true,
  video: 'video',
  status: 'active',
  status_formatted: '已上架',
  action: 'lift',
  action_formatted: '刷新到前排',
} as const;
const comment = {
  id: 1,
  user_id: 1,
  name: member.name,
  avatar: member.avatar,
  comment: '换模时间算进去没有？',
  created_at_friendly: '昨天',
};

export const rows: Record<string, () => ReactNode> = {
  // The last row overrides three fields of `own`, to show an owner's listing without banner or
  // video and with a different `action`. The overrides must come after the spread, or the values
  // of `own` would win.
  Listings: () => (
    <ScrollView style={commonStyles.scrollView}>
      <RecruitListItem itemData={{ ...listing, title: long, slogan: long }} />
      <RecruitListItem isMine itemData={own} />
      <RecruitListItem isMine itemData={{ ...own, banner: '', video: undefined, action: 'today_lifted' }} />
    </ScrollView>
  ),
  // The comment text serves as the React key because all three records share id 1. The texts
  // therefore have to stay different from each other. Only the second record sets `can_delete`,
  // although all three are given the delete handler.
  Comments: () => (
    <ScrollView style={commonStyles.scrollView}>
      <CommentEntryCard avatar={member.avatar} onComment={nothing} />
      {[
        comment,
        { ...comment, name: longMember.name, comment: long, can_delete: true },
        { ...comment, avatar: '', comment: '==补充了两张照片==' },
      ].map((data) => (
        <CommentItem key={data.comment} data={data} onAvatar={nothing} onReply={nothing} onDelete={nothing} />
      ))}
    </ScrollView>
  ),
  // One card component is fed several record shapes: a promotion, members, an ad, and records with
  // another `type`. The last card borrows the `idea` sample and sets `skills` to undefined after
  // the spread, which drops the skills it would otherwise inherit. `bareMember` stands beside the
  // full and the long member with the same props, so differences between those cards come from the
  // data alone.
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
          skills: undefined,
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
  // Varies UserListItem through props such as `isButton` as well as through record fields such as
  // `loading` and `last_visited_at`. The two MomentDayRow samples contrast four pictures, a link
  // text and handlers with a single picture and no handlers. Both SwipeRow samples carry the same
  // name but wrap a usual and a long member, so the swipe can be tried on differing content.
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
      <SwipeRow name="叶清和" onDelete={nothing}>
        <UserListItem itemData={member} containerStyle={styles.white} onPress={nothing} />
      </SwipeRow>
      <SwipeRow name="叶清和" onDelete={nothing}>
        <UserListItem itemData={longMember} containerStyle={styles.white} onPress={nothing} />
      </SwipeRow>
    </ScrollView>
  ),
  // Seven states of one row, with separators between them. The owner's variants differ in two
  // ways: `isRetoppable` and `isRetopping` are props over an unchanged record, while the hint and
  // the rejected status are fields of the record itself. A new state has to be added in the place
  // where the component reads it.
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
};

/**
 * `white` is given only to the rows wrapped in a SwipeRow; the other user rows set no background
 * here.
 */
const styles = StyleSheet.create({
  side: { paddingHorizontal: 15 },
  white: { backgroundColor: themeConstants.WHITE_COLOR },
});
