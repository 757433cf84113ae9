/*
 * Draws one row of an event list: the cover with a badge, the texts and at most one action in the
 * lower right corner. Badge, highlighting and action are worked out from the record and the
 * current time at each render. The row keeps no state and leaves what a tap does to the functions
 * of its parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import cancelled from '../image/event_icon_cancelled.png';
import ended from '../image/event_icon_end.png';
import full from '../image/event_icon_full.png';
import ongoing from '../image/event_icon_ongoing.png';
import pending from '../image/event_icon_pending.png';
import registering from '../image/event_icon_registering.png';
import rejected from '../image/event_icon_rejected.png';
import noCover from '../image/no_cover.png';
import progress from '../image/small_progress.png';
import { timeOf } from '../shell/commonUtils/dates';
import { screenWidth } from '../shell/commonUtils/metrics';
import { phrase } from '../shell/commonUtils/texts';
import type { EventListRecord } from '../store/records/event';
import { palette, themeConstants } from '../theme';
import { FallbackImage } from '../ui/FallbackImage';
import { memoRow } from '../ui/memoRow';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

/**
 * Looked up by the event's status. A status without an entry gives undefined, and the cover then
 * carries no badge.
 */
const ICONS: Partial<Record<string, { icon: number; label: string }>> = {
  happening: { icon: ongoing, label: '进行中' },
  rejected: { icon: rejected, label: '未通过' },
  pending: { icon: pending, label: '审核中' },
  recruiting: { icon: registering, label: '报名中' },
  finished: { icon: ended, label: '已结束' },
  cancelled: { icon: cancelled, label: '已取消' },
};

/**
 * Kept apart from `ICONS` because being full isn't a status: it follows from the counts of a
 * recruiting event. With 20 of 20 registered this badge replaces the one for recruiting, with 19
 * of 20 it doesn't. In another status the counts play no part.
 */
const FULL = { icon: full, label: '已满员' };

/** Returns the badge for the event's cover. */
const stateOf = ({ status, registered_total, max_total }: EventListRecord) =>
  status === 'recruiting' && registered_total >= max_total ? FULL : ICONS[status];

/**
 * One hour in milliseconds, the unit of `Date.now()`.
 */
const HOUR = 3_600_000;

/** Whether the event ends within three days, so that its time is highlighted. */
function isSoon(end: string, now = Date.now()): boolean {
  const hours = (timeOf(end) - now) / HOUR;
  // An end exactly 72 hours away still counts, one 73 hours away doesn't. An event that ended an
  // hour ago gives -1 and isn't highlighted either.
  return hours > 0 && hours <= 72;
}

interface EventListItemProps {
  data: EventListRecord;
  /**
   * Called for a tap on the row and for the review button alike, so the caller can't tell the two
   * apart.
   */
  onPress: () => void;
  onEdit: () => void;
  onScanner: () => void;
}

/** One event in a list, with the action that it offers the member. */
export const EventListItem = memoRow(function EventListItem({ data, ...does }: EventListItemProps) {
  const state = stateOf(data);
  // The order of the conditions decides which action wins when several flags are set: editing,
  // reviewing, checking in, and last the plain note that the member has registered. An event that
  // is both editable and open for check-in shows only the edit button; without a flag the corner
  // stays empty. The highlight depends on the end although the text shows the start, so an event
  // that has begun keeps it until it ends.
  return (
    <View style={styles.row}>
      <Touch dim={0.9} style={styles.event} onPress={does.onPress}>
        <View>
          <FallbackImage source={{ uri: data.cover }} alt={noCover} style={styles.cover} />
          {state ? <Picture source={state.icon} label={state.label} style={styles.state} /> : null}
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {data.title}
          </Text>
          <Text numberOfLines={1} style={styles.text}>
            {data.address}
          </Text>
          <Text style={[styles.text, isSoon(data.end_at_formatted) && styles.soon]}>
            {data.start_at_formatted_cn}
          </Text>
          <View style={styles.progress}>
            {screenWidth < 360 ? null : <Picture source={progress} />}
            <Text
              numberOfLines={1}
              style={styles.count}
            >{phrase`参与进度${data.registered_total}/${data.max_total}`}</Text>
          </View>
        </View>
      </Touch>
      <View style={styles.action}>
        {data.editable ? (
          <Step title="编辑" onPress={does.onEdit} />
        ) : data.reviewable ? (
          <Step title="评价" onPress={does.onPress} />
        ) : data.checkinable ? (
          <Step title="签到" urgent onPress={does.onScanner} />
        ) : data.rsvped ? (
          <Text maxFontSizeMultiplier={1.3} style={styles.joined}>
            {'已报名>'}
          </Text>
        ) : null}
      </View>
    </View>
  );
});

/**
 * The button is 24 high, and `hitSlop` widens its touch area by 10 on each side. The cap on font
 * scaling keeps the label inside: a line of 16 grows to 20.8 at most.
 */
const Step = ({ title, urgent, onPress }: { title: string; urgent?: boolean; onPress: () => void }) => (
  <Touch hitSlop={10} style={[styles.button, urgent && styles.urgent]} onPress={onPress}>
    <Text maxFontSizeMultiplier={1.3} style={styles.buttonText}>
      {title}
    </Text>
  </Touch>
);

const { MAIN_COLOR, SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The texts are at least as tall as the cover, 98, so the automatic margin pushes the progress
 * line down to the cover's lower edge. Its right margin of 54 leaves a gap of 2 beside the button,
 * which is 52 wide; change these numbers together.
 */
const styles = StyleSheet.create({
  row: { paddingHorizontal: 15, paddingVertical: 15 },
  event: { flexDirection: 'row', gap: 12 },
  cover: { width: 130, height: 98, borderRadius: 5 },
  state: { position: 'absolute', right: 0, bottom: 0 },
  texts: { flex: 1, minHeight: 98 },
  title: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  text: { marginTop: 2, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  soon: { color: '#ff4c4c' },
  // Leaves room for the action's button at the right.
  progress: {
    marginTop: 'auto',
    marginRight: 54,
    minHeight: 24,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
  },
  count: { flexShrink: 1, fontSize: 12, lineHeight: 16, color: palette.caption },
  // Outside the row's own touch area, since a button can't contain another one.
  action: { position: 'absolute', right: 15, bottom: 15, height: 24, justifyContent: 'center' },
  button: {
    width: 52,
    height: 24,
    borderRadius: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: MAIN_COLOR,
  },
  urgent: { backgroundColor: '#ff6c00' },
  buttonText: { fontSize: 12, lineHeight: 16, color: WHITE_COLOR },
  joined: { fontSize: 12, lineHeight: 16, color: MAIN_COLOR },
});
