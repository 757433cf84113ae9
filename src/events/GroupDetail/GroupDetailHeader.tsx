/*
 * Draws the part of a club's page that stands above its events: banners, name and membership
 * button, notice, tiles, hosts and impressions, closing with the heading for the events. The
 * content comes from the club record passed in, and the component itself stores only which picture
 * is enlarged. `useMembership` supplies the button's action. Nothing here alters the record, so a
 * new membership shows once the parent passes changed data.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { alert, confirm } from '../../platform/dialogs';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { phrase } from '../../shell/commonUtils/texts';
import { DropDownHolder } from '../../shell/DropDownHolder';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Navigation } from '../../shell/navigation';
import type { Id } from '../../shell/routeParams';
import { useAppSelector, useSend } from '../../shell/store';
import { joinLeaveGroup } from '../../store/actions/eventActions';
import type { Redirect } from '../../store/records/common';
import type { ClubRecord } from '../../store/records/event';
import { palette, themeConstants } from '../../theme';
import { Button, ButtonType } from '../../ui/Button';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { BannerSwiper } from '../../ui/pictures/BannerSwiper';
import { PictureViewer, type Viewed } from '../../ui/pictures/PictureViewer';
import { Separator } from '../../ui/Separator';
import { TextButton } from '../../ui/TextButton';
import { Touch } from '../../ui/Touch';
import { GroupStatTile } from './GroupStatTile';

interface GroupDetailHeaderProps {
  data: ClubRecord;
  groupId: Id;
  navigation: Navigation;
  /**
   * Makes a tap on a host push a new screen, and is passed on to the list of members.
   */
  fromUserPage?: boolean;
}

/** The page of a club above its events. */
export function GroupDetailHeader({ data, groupId, navigation, fromUserPage }: GroupDetailHeaderProps) {
  // Absent lists become empty ones, so the code below can use `length` and `map` without further
  // checks.
  const { name, banners = [], hosts = [], event_reviews: impressions = [] } = data;
  // The button's loading state is read from the store; `join` keeps none itself.
  const joining = useAppSelector(({ Event }) => Event.memberLoading);
  const join = useMembership(data, groupId, navigation);
  // Undefined while no picture is enlarged. A tap on a banner stores the whole set with the
  // position of the tapped one, so the viewer gets all banners.
  const [viewed, setViewed] = useState<Viewed>();
  // `push` puts another member's page on top even if one is open already, while `navigate` may go
  // back to the open one.
  const openMember = (userId: number) =>
    (fromUserPage ? navigation.push : navigation.navigate)('HomeDetail', { userId });

  function apply() {
    // Reached through the link beside the hosts' heading, which appears only if the member isn't a
    // host and may apply. An application still under review brings up a notice instead of the
    // form, so a second one can't be started from here.
    if (data.host_application_pending)
      alert('', '您的申请已经提交，请耐心等待审核结果', [{ text: '知道了', style: 'cancel' }]);
    else navigation.navigate('EventRegister', { groupId });
  }
  // Route parameters that the three destinations below share, with the club's name as their title.
  const all = { groupId, title: name };
  // In the order of the service's pictures: members, projects, events.
  const tiles = [
    {
      title: phrase`${data.total_members}位成员`,
      open: () => navigation.push('EventAllUsers', { ...all, paginate: true, fromUserPage }),
    },
    {
      title: `${data.total_ideas}个项目`,
      open: () => navigation.push('EventAllIdeas', { ...all, paginate: true }),
    },
    { title: `${data.total_events}场活动`, open: () => navigation.navigate('Event', all) },
  ];

  // The tiles are matched by position, not by key: the first entry of `data.avatars` gets
  // `tiles[0]`, the second `tiles[1]`. The order of the keys in the record therefore decides which
  // title and action a set of pictures gets. One tile is drawn for each entry of `avatars`, so
  // adding to `tiles` alone shows nothing, and a fourth entry in `avatars` would have neither
  // title nor action.
  return (
    <>
      <View style={styles.top}>
        <BannerSwiper
          data={banners}
          autoplay
          onPictures
          swiperStyle={styles.swiper}
          scrollViewItemStyle={styles.banner}
          onBanner={(banner) => setViewed({ images: banners, index: banners.indexOf(banner) })}
        />
        <View style={styles.head}>
          <Text role="heading" aria-level={2} style={styles.name}>
            {name}
          </Text>
          <Button
            type={data.member ? ButtonType.ghost : ButtonType.primary}
            title={data.member ? '已加入' : '+加入我们'}
            titleStyle={data.member && styles.joined}
            buttonStyle={[styles.join, data.member && styles.joinedFrame]}
            loading={joining}
            onPress={join}
          />
        </View>
        {data.last_broadcasted_message ? (
          <Text style={styles.notice}>{`公告：${data.last_broadcasted_message}`}</Text>
        ) : null}
        {data.host ? (
          <TextButton
            title="修改公告"
            titleStyle={styles.link}
            buttonStyle={styles.edit}
            onPress={() => navigation.navigate('AddEditNotice', { groupId })}
          />
        ) : null}
        <View style={styles.tiles}>
          {Object.entries(data.avatars ?? {}).map(([key, pictures], index) => (
            <GroupStatTile
              key={key}
              title={tiles[index]?.title}
              pictures={pictures}
              onPress={tiles[index]?.open}
            />
          ))}
        </View>
      </View>
      <Separator />
      <Title
        text="速配会召集人"
        link={!data.host && data.can_apply ? '申请成为召集人' : undefined}
        onLink={apply}
      />
      {hosts.map((host) => (
        <Touch key={host.id} style={styles.host} onPress={() => openMember(host.id)}>
          <FallbackImage source={{ uri: host.avatar }} alt={noAvatar} style={styles.avatar} />
          <View style={styles.hostTexts}>
            <UserNameRow data={{ name: host.name, is_vip: true, zhima_verified: true }} />
            <Text numberOfLines={1} style={styles.caption}>
              {host.status_role}
            </Text>
          </View>
          {host.did_event > 0 ? <Text style={styles.caption}>{`已召集${host.did_event}次`}</Text> : null}
        </Touch>
      ))}
      {hosts.length === 0 ? (
        <Text style={styles.nobody}>
          {'该速配会还没有召集人哦\n申请成为召集人可以发布活动并获得更多权益'}
        </Text>
      ) : null}
      {impressions.length ? (
        <>
          <Title text="社群印象" />
          <ScrollView
            horizontal
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.impressions}
          >
            {impressions.map((entry, index) => (
              <Touch
                // biome-ignore lint/suspicious/noArrayIndexKey: impressions have no identity and never change places
                key={index}
                style={styles.impression}
                onPress={() => navigation.navigate('EventDetail', { eventId: entry.event_id })}
              >
                <Text numberOfLines={2} style={styles.comment}>{`“${entry.comment}”`}</Text>
                <View style={styles.writer}>
                  <FallbackImage source={{ uri: entry.avatar }} alt={noAvatar} style={styles.face} />
                  <Text numberOfLines={1} style={[styles.caption, styles.writerName]}>
                    {entry.name}
                  </Text>
                </View>
              </Touch>
            ))}
          </ScrollView>
        </>
      ) : null}
      <View style={styles.gap} />
      <Separator />
      <Title text="可报名活动" />
      <PictureViewer viewed={viewed} onClose={() => setViewed(undefined)} />
    </>
  );
}

/** Returns the action that joins the club or, after a question, leaves it. */
function useMembership({ member, alert: gate }: ClubRecord, groupId: Id, navigation: Navigation) {
  const send = useSend();
  // Membership is checked before the gate, so a member can leave even if the record carries a
  // gate. Someone who isn't a member sees the gate's notice if there is one, and no request to
  // join is sent in that case.
  return async function toggle() {
    if (member) {
      const question = '您是否要退出该速配会，退出后将无法及时收到该速配会的活动通知';
      // The first argument of `joinLeaveGroup` is true for leaving and false for joining. The
      // request sits in the callback, so asking the question alone sends nothing.
      return confirm(question, '确定', () => void send(joinLeaveGroup(true, groupId)));
    }
    // The record's `alert` is renamed to `gate`, because the imported `alert` function is called
    // in this block and would otherwise be hidden.
    if (gate) {
      // A button of the gate leads to its target in the same way as a notification with that
      // redirect.
      const follow = (redirect?: Redirect) =>
        NotificationHandler.handleNotification({
          redirect,
          navigator: navigation,
          currentRoute: 'Group',
        });
      // Cancelling comes first, followed by one button for each entry of the gate. A gate without
      // buttons can only be dismissed.
      return alert(gate.title, gate.description, [
        { text: '取消', style: 'cancel' },
        ...(gate.buttons ?? []).map(({ title, redirect }) => ({
          text: title,
          onPress: () => follow(redirect),
        })),
      ]);
    }
    const { error } = await send(joinLeaveGroup(false, groupId));
    // Success is announced only if the answer carries no error; on a failure this function shows
    // nothing itself.
    if (!error) DropDownHolder.showSuccess('', '太棒了！组织的队伍又壮大啦！');
  };
}

/**
 * A heading with an optional link at its right. Callers leave the link out by passing no text, as
 * the hosts' section does for a host. `hitSlop` adds 11 above and below, so a line of 22 can be
 * touched over a height of 44.
 */
const Title = ({ text, link, onLink }: { text: string; link?: string; onLink?: () => void }) => (
  <View style={styles.title}>
    <Text role="heading" aria-level={2} style={styles.titleText}>
      {text}
    </Text>
    {link ? <TextButton title={link} titleStyle={styles.link} hitSlop={11} onPress={onLink} /> : null}
  </View>
);

/**
 * The screen less the padding of 15 on both sides, computed once when the module loads. A screen
 * 375 wide gives 345, and the banners, half as high as wide, are then 172.5 high.
 */
const width = screenWidth - 30;
const { LINE_BORDER_COLOR, MAIN_COLOR, SELECTABLE_BACK_COLOR, SMALLTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR } =
  themeConstants;
/**
 * The impression cards have fixed sizes that depend on one another. A comment of two lines ends at
 * 12 + 2 × 20 = 52, and the writer's row, 20 high and 10 above the lower edge of a card of 90,
 * begins at 60. That leaves 8 between them; a third line of text would run into the row.
 */
const styles = StyleSheet.create({
  top: { paddingHorizontal: 15, paddingBottom: 20 },
  swiper: { width, height: width / 2, borderRadius: 8, overflow: 'hidden' },
  banner: { width, height: width / 2 },
  head: { marginTop: 15, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: TEXT_COLOR },
  join: { width: 'auto', minWidth: 80, minHeight: 32, paddingHorizontal: 8 },
  joinedFrame: { borderColor: LINE_BORDER_COLOR },
  joined: { color: palette.caption },
  notice: {
    marginTop: 12,
    padding: 12,
    borderRadius: 5,
    overflow: 'hidden',
    fontSize: SMALLTITLE_FONT,
    lineHeight: 19,
    color: '#5c6173',
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  edit: { alignSelf: 'flex-end', marginTop: 8 },
  link: { fontSize: SUNTEXT_FONT, lineHeight: 22, color: MAIN_COLOR },
  tiles: { marginTop: 16, flexDirection: 'row', justifyContent: 'space-evenly' },
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    paddingTop: 22,
    paddingBottom: 8,
  },
  titleText: { fontSize: 18, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  host: { flexDirection: 'row', gap: 12, paddingHorizontal: 15, paddingVertical: 8 },
  avatar: { width: 36, height: 36, borderRadius: 18 },
  hostTexts: { flex: 1 },
  caption: { fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  nobody: {
    paddingVertical: 20,
    fontSize: SMALLTITLE_FONT,
    lineHeight: 22,
    textAlign: 'center',
    color: palette.caption,
  },
  impressions: { gap: 10, paddingHorizontal: 15 },
  impression: { width: 240, height: 90, padding: 12, borderRadius: 5, backgroundColor: '#f8f9fa' },
  comment: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
  writer: {
    position: 'absolute',
    left: 12,
    right: 12,
    bottom: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 6,
  },
  writerName: { flexShrink: 1 },
  face: { width: 20, height: 20, borderRadius: 10 },
  gap: { height: 20 },
});
