/*
 * Draws the two participation blocks of an event's page: covers of the registered projects and
 * avatars of the registered partners, followed by places that can still be taken. Both blocks read
 * lists and limits from the event record, hold no state of their own and report a tap on a free
 * place through `onRegister`. Below the pictures stands a link to the full list or, while the list
 * is empty, a line that invites the member to join.
 */
import { StyleSheet, Text, View } from 'react-native';
import placeholder from '../../image/image.png';
import noAvatar from '../../image/no_avatar.png';
import seatPartner from '../../image/seat_partner.png';
import seatProject from '../../image/seat_project.png';
import type { Navigation } from '../../shell/navigation';
import type { EventRecord } from '../../store/records/event';
import { themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { Picture } from '../../ui/Picture';
import { TextButton } from '../../ui/TextButton';
import { Touch } from '../../ui/Touch';
import { EventSection, eventTexts } from './EventSection';

interface SeatsProps {
  event: EventRecord;
  navigation: Navigation;
  /**
   * Called for a tap on a free place. The blocks don't check whether the member may register; that
   * is left to the caller.
   */
  onRegister: () => void;
}

/** The projects that take part, followed by the free seats for projects. */
export function ProjectSeats({ event, navigation, onRegister }: SeatsProps) {
  // The heading takes its number from the total and the pictures come from the list. These are
  // separate fields, so a change of registrations has to update both.
  const { id, max_ideas: most, registered_ideas: ideas = [], registered_ideas_total: total } = event;
  return (
    <EventSection title={`项目参与进度(${total ?? 0}/${most ?? 0})`}>
      <View style={styles.seats}>
        {Array.from({ length: Math.max(1, most || 0, ideas.length) }, (_, seat) => {
          // The number of places is the largest of 1, the maximum and the projects listed. With a
          // maximum of 3 and two projects, places 0 and 1 show covers and place 2 is free. Without
          // a maximum or projects one free place remains, and projects beyond the maximum are
          // still shown.
          const idea = ideas[seat];
          return idea ? (
            <FallbackImage
              key={idea.idea_id}
              source={{ uri: idea.idea_cover }}
              alt={placeholder}
              style={styles.project}
            />
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: a free seat is its place
            <Touch key={`free ${seat}`} label="带项目报名" onPress={onRegister}>
              <Picture source={seatProject} style={styles.project} />
            </Touch>
          );
        })}
      </View>
      {ideas.length ? (
        <More title="查看全部报名项目>>" onPress={() => navigation.push('EventAllIdeas', { eventId: id })} />
      ) : (
        <Call text={`本次活动共有${most ?? 0}个项目席位，项目主快来加入吧！`} />
      )}
    </EventSection>
  );
}

/** The members who take part without a project, followed by the free seats for members. */
export function PartnerSeats({ event, navigation, onRegister }: SeatsProps) {
  // Unlike projects, partners get a single free place however many are left: with 5 of 8 listed,
  // five avatars and one button appear. A missing maximum makes the comparison below false, so
  // there is no button then.
  const { id, max_users: most, registered_users: users = [], registered_users_total: total } = event;
  return (
    <EventSection title={`合伙人参与进度(${total ?? 0}/${most ?? 0})`}>
      <View style={styles.seats}>
        {users.map(({ user_id, user_avatar }, index) => (
          <FallbackImage
            key={user_id}
            source={{ uri: user_avatar }}
            alt={noAvatar}
            style={[styles.partner, index > 0 && styles.overlapping]}
          />
        ))}
        {users.length < most ? (
          <Touch label="以合伙人身份报名" style={styles.free} onPress={onRegister}>
            <Picture source={seatPartner} style={styles.freeIcon} />
          </Touch>
        ) : null}
      </View>
      {users.length ? (
        <More
          title="查看全部报名合伙人>>"
          onPress={() => navigation.push('EventAllUsers', { eventId: id })}
        />
      ) : (
        <Call text="合伙人点击“+”即可报名参加活动" />
      )}
    </EventSection>
  );
}

const More = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <TextButton title={title} titleStyle={styles.more} buttonStyle={styles.moreArea} onPress={onPress} />
);

const Call = ({ text }: { text: string }) => <Text style={[eventTexts.caption, styles.call]}>{text}</Text>;

/**
 * The components above refer to `styles` before it is defined here. That works because they read
 * it only when they render, after the module has loaded.
 */
const { MAIN_COLOR, SMALLTITLE_FONT, WHITE_COLOR } = themeConstants;
/**
 * An overlapping avatar adds 30 to the row instead of 40, since it moves 10 over its neighbour;
 * the border keeps the two apart.
 */
const styles = StyleSheet.create({
  seats: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: 8 },
  project: { width: 45, height: 45, marginRight: 10, borderRadius: 5 },
  partner: { width: 40, height: 40, borderWidth: 2, borderColor: WHITE_COLOR, borderRadius: 20 },
  overlapping: { marginLeft: -10 },
  free: { marginLeft: 8 },
  freeIcon: { width: 40, height: 40 },
  more: { fontSize: SMALLTITLE_FONT, lineHeight: 20, color: MAIN_COLOR },
  moreArea: { alignSelf: 'flex-start', paddingVertical: 8 },
  call: { marginTop: 8 },
});
