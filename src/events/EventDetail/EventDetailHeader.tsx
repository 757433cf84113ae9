/*
 * Lays out an event record from top to bottom: title and state, remarks, description, sharing,
 * host, time, place, seats, feedback tags and action buttons. Sections whose data is missing are
 * left out, so the same component serves sparse and complete records. It holds no state and sends
 * no requests itself: taps either navigate to a member, start sharing or go to the callbacks
 * received from the parent.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import reward from '../../image/mission_reward_icon.png';
import noAvatar from '../../image/no_avatar.png';
import type { Navigation } from '../../shell/navigation';
import type { EventActionEntry, EventRecord } from '../../store/records/event';
import { palette, themeConstants } from '../../theme';
import { Button, ButtonType } from '../../ui/Button';
import { UserNameRow } from '../../ui/cards/UserNameRow';
import { FallbackImage } from '../../ui/FallbackImage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { Picture } from '../../ui/Picture';
import { Separator } from '../../ui/Separator';
import { Touch } from '../../ui/Touch';
import { EventTagList } from '../EventTagList';
import { EventPlace } from './EventPlace';
import { PartnerSeats, ProjectSeats } from './EventSeats';
import { EventSection, eventTexts } from './EventSection';
import { shareEvent } from './leadOutside';

/**
 * Background of the state label by event status, running from left to right. Partial makes a
 * lookup of an unlisted status count as possibly undefined, which is why the reader must supply a
 * fallback.
 */
const GRADIENTS: Partial<Record<string, [string, string]>> = {
  happening: ['#555555', '#333333'],
  rejected: ['#ff5555', '#ff1313'],
  pending: ['#ffaf03', '#ff7403'],
  recruiting: ['#4d88ff', '#4367ff'],
};
/**
 * Used for every status without an entry in GRADIENTS, so a new status shows grey until it gets
 * its own colours.
 */
const PAST: [string, string] = ['#cccccc', '#aaabaa'];

/**
 * The callbacks are gathered into one object named does, and each is passed down to the part of
 * the page that triggers it.
 */
interface EventDetailHeaderProps {
  data: EventRecord;
  navigation: Navigation;
  /**
   * Receives the whole entry, since a single handler serves every button built from data.actions.
   * The entry's type is also the React key, so types must be unique within an event.
   */
  onBigButton: (entry: EventActionEntry) => void;
  /**
   * Reaches ProjectSeats under the name onRegister; onRegister below goes to PartnerSeats.
   * Swapping the two would still compile but start the wrong registration.
   */
  onIdea: () => void;
  onRegister: () => void;
  /**
   * Gets the position of the tapped photo within the venue's images.
   */
  onImage: (index: number) => void;
}

/** The event's page above the reviews. */
export function EventDetailHeader({ data, navigation, ...does }: EventDetailHeaderProps) {
  // An event without a facilitator shows no host section.
  const { facilitator: host } = data;
  // Joins whichever remarks exist: two give 'a,b', one gives 'a' without a comma, and none gives
  // an empty string, which hides the line. The text is red for the member's own event and softer
  // for others.
  const warning = [data.title_instruction, data.description_instruction].filter(Boolean).join(',');
  // Shared by the host's button and by the venue provider in EventPlace, whose id may be missing.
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
      {/* The organiser reads the reviewers' remarks here, everybody else the instructions. */}
      {warning ? <Text style={[styles.warning, !data.own_event && styles.hint]}>{warning}</Text> : null}
      <Text style={[eventTexts.text, styles.description]}>{data.description}</Text>
      {data.share ? (
        <Touch style={styles.share} onPress={() => shareEvent(data)}>
          <Picture source={reward} style={styles.gift} />
          <Text style={styles.shareText}>{data.share.hint}</Text>
          <Text style={styles.shareText}>{'>'}</Text>
        </Touch>
      ) : null}

      {host ? (
        <EventSection title="活动发起人">
          <View style={styles.host}>
            <FallbackImage source={{ uri: host.avatar }} alt={noAvatar} style={styles.avatar} />
            <View style={styles.fill}>
              <UserNameRow
                data={{ name: host.name, is_vip: host.is_vip, zhima_verified: host.zhima_verified }}
              />
              <Text numberOfLines={1} style={eventTexts.caption}>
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
        </EventSection>
      ) : null}
      {data.start_end_formatted ? (
        <EventSection title="活动时间">
          <Text style={eventTexts.text}>{data.start_end_formatted}</Text>
        </EventSection>
      ) : null}
      <EventPlace event={data} onImage={does.onImage} onMember={openMember} />
      <ProjectSeats event={data} navigation={navigation} onRegister={does.onIdea} />
      <PartnerSeats event={data} navigation={navigation} onRegister={does.onRegister} />
      {data.review_tags?.length ? (
        <EventSection title="活动现场反馈">
          <EventTagList reviewTag tags={data.review_tags} />
        </EventSection>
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

const { BLUE_BACK_COLOR, MAIN_COLOR, SMALLTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The page padding of 15 is cancelled by the end style's margin of -15, so the closing separator
 * spans the full width. Change both together; EventPlace's photo strip relies on the same number.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: 15, paddingTop: 8 },
  fill: { flex: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  title: { flexShrink: 1, fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: TEXT_COLOR },
  state: { paddingHorizontal: 8, borderRadius: 2 },
  stateText: { fontSize: 12, lineHeight: 18, color: WHITE_COLOR },
  warning: { marginTop: 6, fontSize: SMALLTITLE_FONT, lineHeight: 19, color: '#e0312f' },
  hint: { color: palette.inkSoft },
  description: { marginTop: 8 },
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
  host: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  avatar: { width: 44, height: 44, borderRadius: 22 },
  visit: { width: 'auto', minWidth: 70, paddingHorizontal: 8 },
  action: { marginTop: 20 },
  end: { marginTop: 20, marginHorizontal: -15 },
});
