/*
 * Wraps a single MomentDayRow in a SectionCard and adds a link below it with the total number of
 * moments. Presses on pictures and on the history link go to the caller's callbacks, while the
 * moment's own link is handled here through NotificationHandler. No onDelete is passed to the row,
 * so a moment can't be deleted from this card.
 */
import { StyleSheet, Text } from 'react-native';
import redMark from '../../image/need_red.png';
import person from '../../image/small_people.png';
import { NotificationHandler } from '../../shell/NotificationHandler';
import type { Steps } from '../../shell/navigation';
import type { MomentPreview } from '../../store/records/moment';
import { themeConstants } from '../../theme';
import { memoRow } from '../memoRow';
import { Picture } from '../Picture';
import { renderIcon } from '../renderIcon';
import { Touch } from '../Touch';
import { MomentDayRow } from './MomentDayRow';
import { SectionCard } from './SectionCard';
import { sectionStyles } from './sectionStyles';

interface LatestMomentCardProps {
  title?: string;
  moment: MomentPreview;
  /**
   * Shown as 0 when omitted, so the history link is drawn even without a count.
   */
  totalMoments?: number;
  /** Whether there are moments that the viewer hasn't seen. */
  newMoments?: boolean;
  /**
   * Gets the index alone, because the wrapper below drops the text that the row's onPress may also
   * receive.
   */
  onImageGridPress?: (index: number) => void;
  /** Opens the list of all moments. */
  onRedirect?: () => void;
  /** Opens the link in the moment. Without it the link does nothing. */
  navigation?: Steps;
}

/** The latest moment of a member or project, with a link to the others. */
export const LatestMomentCard = memoRow(function LatestMomentCard(props: LatestMomentCardProps) {
  const { moment, navigation } = props;
  // May be null or undefined, hence the optional chaining below. Without a link text the row draws
  // no link, so handleNotification can't be reached by a press.
  const link = moment.attached_link;
  return (
    <SectionCard title={props.title} tailStyle={sectionStyles.space}>
      <MomentDayRow
        itemId={moment.id}
        month={moment.month}
        day={moment.day}
        text={moment.text ?? ''}
        images={moment.images ?? undefined}
        attached_link_text={link?.text}
        onPress={(index) => props.onImageGridPress?.(index)}
        onAttachedLink={() =>
          NotificationHandler.handleNotification({
            redirect: link?.redirect,
            navigator: navigation,
            currentRoute: 'Home',
          })
        }
      />
      <Touch role="link" hitSlop={13} style={styles.history} onPress={props.onRedirect}>
        <Picture source={person} />
        <Text style={styles.text}>{`总共${props.totalMoments ?? 0}条历史动态 >`}</Text>
        {renderIcon(props.newMoments, redMark, styles.red)}
      </Touch>
    </SectionCard>
  );
});

const styles = StyleSheet.create({
  history: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 18, color: themeConstants.MAIN_COLOR },
  red: { width: 8, height: 8 },
});
