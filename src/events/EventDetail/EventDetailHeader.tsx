import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import place from '../../image/event_place.png';
import placeholder from '../../image/image.png';
import reward from '../../image/mission_reward_icon.png';
import noAvatar from '../../image/no_avatar.png';
import seatPartner from '../../image/seat_partner.png';
import seatProject from '../../image/seat_project.png';
import type { Navigation } from '../../shell/navigation';
import type { EventActionEntry, EventRecord } from '../../store/records/event';
import { palette, themeConstants } from '../../theme';
import { Button, ButtonType } from '../../ui/Button';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { Picture } from '../../ui/Picture';
import { Separator } from '../../ui/Separator';
import { TextButton } from '../../ui/TextButton';
import { Touch } from '../../ui/Touch';
import { EventTagList } from '../EventTagList';
import { openMap, shareEvent } from './leadOutside';

const GRADIENTS: Partial<Record<string, [string, string]>> = {
  happening: ['#555555', '#333333'],
  rejected: ['#ff5555', '#ff1313'],
  pending: ['#ffaf03', '#ff7403'],
  recruiting: ['#4d88ff', '#4367ff'],
};
const PAST: [string, string] = ['#cccccc', '#aaabaa'];

interface EventDetailHeaderProps {
  data: EventRecord;
  navigation: Navigation;
  onBigButton: (entry: EventActionEntry) => void;
  onIdea: () => void;
  onRegister: () => void;
  onImage: (index: number) => void;
}

/** All that is said of an event above its reviews. */
export function EventDetailHeader({ data, navigation, ...does }: EventDetailHeaderProps) {
  const { facilitator: host, venue, registered_ideas: ideas = [], registered_users: users = [] } = data;
  const warning = [data.title_instruction, data.description_instruction].filter(Boolean).join(',');
  const openMember = (userId?: number) => navigation.navigate('HomeDetail', { userId });
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <Text role="heading" aria-level={2} style={styles.title}>
          {data.title}
        </Text>
        <LinearGradient
          colors={GRADIENTS[data.status] ?? PAST}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          style={styles.state}
        >
          <Text style={styles.stateText}>{data.status_formatted}</Text>
        </LinearGradient>
      </View>
      {/* The organiser reads what to mend, everybody else how to take part. */}
      {warning ? <Text style={[styles.warning, !data.own_event && styles.hint]}>{warning}</Text> : null}
      <Text style={styles.text}>{data.description}</Text>
      {data.share ? (
        <Touch style={styles.share} onPress={() => shareEvent(data)}>
          <Picture source={reward} style={styles.gift} />
          <Text style={styles.shareText}>{data.share.hint}</Text>
          <Text style={styles.shareText}>{'>'}</Text>
        </Touch>
      ) : null}

      {host ? (
        <Section title="活动发起人">
          <View style={styles.host}>
            <FallbackImage source={{ uri: host.avatar }} alt={noAvatar} style={styles.avatar} />
            <View style={styles.fill}>
              <UserNameRow
                data={{ name: host.name, is_vip: host.is_vip, zhima_verified: host.zhima_verified }}
              />
              <Text numberOfLines={1} style={styles.caption}>
                {host.exp}
              </Text>
            </View>
            <Button
              type={ButtonType.ghost}
              title="查看主页"
              buttonStyle={styles.visit}
              onPress={() => openMember(host.id)}
            />
          </View>
        </Section>
      ) : null}
      {data.start_end_formatted ? (
        <Section title="活动时间">
          <Text style={styles.text}>{data.start_end_formatted}</Text>
        </Section>
      ) : null}
      {venue?.name || data.address ? (
        <Section title="活动地址">
          <View style={styles.place}>
            <View style={styles.fill}>
              <Text style={styles.text}>{venue?.name}</Text>
              <Text style={styles.caption}>{data.address}</Text>
            </View>
            <Touch label="在地图里打开" hitSlop={10} onPress={() => openMap(data.address)}>
              <Picture source={place} />
            </Touch>
          </View>
          <EventTagList tags={venue?.features} tagContainer={styles.tags} />
        </Section>
      ) : null}
      {venue?.images?.length ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.strip}
          contentContainerStyle={styles.photos}
        >
          {venue.images.map((uri, index) => (
            <Touch key={uri} label={`查看第 ${index + 1} 张场地照片`} onPress={() => does.onImage(index)}>
              <FallbackImage source={{ uri }} alt={placeholder} style={styles.photo} />
            </Touch>
          ))}
        </ScrollView>
      ) : null}
      {venue?.user_name ? (
        <Touch style={styles.provider} onPress={() => openMember(venue.user_id)}>
          <FallbackImage source={{ uri: venue.user_avatar }} alt={noAvatar} style={styles.face} />
          <Text style={styles.providerText}>{`${venue.user_name} / 提供场地支持`}</Text>
        </Touch>
      ) : null}

      <Section title={`项目参与进度(${data.registered_ideas_total ?? 0}/${data.max_ideas ?? 0})`}>
        <View style={styles.seats}>
          {Array.from({ length: Math.max(1, data.max_ideas || 0, ideas.length) }, (_, seat) => {
            const idea = ideas[seat];
            return idea ? (
              <FallbackImage
                key={idea.idea_id}
                source={{ uri: idea.idea_cover }}
                alt={placeholder}
                style={styles.seat}
              />
            ) : (
              // biome-ignore lint/suspicious/noArrayIndexKey: a free seat is its place
              <Touch key={`free ${seat}`} label="带项目报名" onPress={does.onIdea}>
                <Picture source={seatProject} style={styles.seat} />
              </Touch>
            );
          })}
        </View>
        {ideas.length ? (
          <More
            title="查看全部报名项目>>"
            onPress={() => navigation.push('EventAllIdeas', { eventId: data.id })}
          />
        ) : (
          <Text
            style={styles.call}
          >{`本次活动共有${data.max_ideas ?? 0}个项目席位，项目主快来加入吧！`}</Text>
        )}
      </Section>
      <Section title={`合伙人参与进度(${data.registered_users_total ?? 0}/${data.max_users ?? 0})`}>
        <View style={styles.seats}>
          {users.map(({ user_id, user_avatar }, index) => (
            <FallbackImage
              key={user_id}
              source={{ uri: user_avatar }}
              alt={noAvatar}
              style={[styles.partner, index > 0 && styles.overlapping]}
            />
          ))}
          {users.length < data.max_users ? (
            <Touch label="以合伙人身份报名" style={styles.free} onPress={does.onRegister}>
              <Picture source={seatPartner} style={styles.freeIcon} />
            </Touch>
          ) : null}
        </View>
        {users.length ? (
          <More
            title="查看全部报名合伙人>>"
            onPress={() => navigation.push('EventAllUsers', { eventId: data.id })}
          />
        ) : (
          <Text style={styles.call}>合伙人点击“+”即可报名参加活动</Text>
        )}
      </Section>
      {data.review_tags?.length ? (
        <Section title="活动现场反馈">
          <EventTagList reviewTag tags={data.review_tags} />
        </Section>
      ) : null}
      {data.actions?.map((entry) => (
        <SubmitButton
          key={entry.type}
          outlined
          title={entry.title}
          style={styles.action}
          onPress={() => does.onBigButton(entry)}
        />
      ))}
      <View style={styles.end}>
        <Separator height={1} />
      </View>
    </View>
  );
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Text role="heading" aria-level={2} style={styles.sectionTitle}>
      {title}
    </Text>
    {children}
  </View>
);

const More = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <TextButton title={title} titleStyle={styles.more} buttonStyle={styles.moreArea} onPress={onPress} />
);

const { BLUE_BACK_COLOR, MAIN_COLOR, SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, TEXT_FONT, WHITE_COLOR } =
  themeConstants;
const caption = { fontSize: SMALLTITLE_FONT, lineHeight: 19, color: palette.caption };
const styles = StyleSheet.create({
  page: { paddingHorizontal: 15, paddingTop: 8 },
  fill: { flex: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { flexShrink: 1, fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: TEXT_COLOR },
  state: { paddingHorizontal: 8, borderRadius: 2 },
  stateText: { fontSize: 12, lineHeight: 18, color: WHITE_COLOR },
  warning: { marginTop: 6, fontSize: SMALLTITLE_FONT, lineHeight: 19, color: '#e0312f' },
  hint: { color: palette.inkSoft },
  text: { marginTop: 4, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  share: {
    marginTop: 14,
    minHeight: 40,
    paddingHorizontal: 12,
    borderRadius: 5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    backgroundColor: BLUE_BACK_COLOR,
  },
  gift: { width: 18, height: 18 },
  shareText: { flexShrink: 1, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: MAIN_COLOR },
  section: { marginTop: 20 },
  sectionTitle: {
    marginBottom: 4,
    fontSize: SUBTITLE_FONT,
    lineHeight: 24,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  host: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  avatar: { width: 44, height: 44, borderRadius: 22 },
  caption,
  visit: { width: 70, height: 30 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tags: { marginTop: 10 },
  // From edge to edge.
  strip: { marginTop: 12, marginHorizontal: -15 },
  photos: { gap: 8, paddingHorizontal: 15 },
  photo: { width: 186, height: 140, borderRadius: 5 },
  provider: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
  face: { width: 24, height: 24, borderRadius: 12 },
  providerText: caption,
  seats: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: 8 },
  seat: { width: 45, height: 45, marginRight: 10, borderRadius: 5 },
  partner: { width: 40, height: 40, borderWidth: 2, borderColor: WHITE_COLOR, borderRadius: 20 },
  overlapping: { marginLeft: -10 },
  free: { marginLeft: 8 },
  freeIcon: { width: 40, height: 40 },
  more: { fontSize: SMALLTITLE_FONT, lineHeight: 20, color: MAIN_COLOR },
  moreArea: { alignSelf: 'flex-start', paddingVertical: 8 },
  call: { ...caption, marginTop: 8 },
  action: { marginTop: 20 },
  end: { marginTop: 20, marginHorizontal: -15 },
});
