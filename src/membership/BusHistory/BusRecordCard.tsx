/*
 * Shows one application with its text, dates, video and state, and offers up to two separate press
 * targets. One covers the whole card and exists if there is something to open, the other lies on
 * the video. Which of them exist, and whether the foot shows visits or a refusal, follows from the
 * record alone. The parent decides what a press does.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/image.png';
import arrow from '../../image/tabbar_home_acc.png';
import play from '../../image/zuzuduvazu_play_acc.png';
import type { ThroughTrainRecord } from '../../store/records/payment';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';

interface BusRecordCardProps {
  itemData: ThroughTrainRecord;
  /**
   * Can run only for a refused record or one with visits. The parent's handler tests the same two
   * cases, so a change to one belongs in both.
   */
  onPress: () => void;
  /**
   * Can run only if the record has a video.
   */
  onVideo: () => void;
}

/** One application for the through-train with its state. */
export const BusRecordCard = memoRow(function BusRecordCard(props: BusRecordCardProps) {
  const { itemData: record, onPress, onVideo } = props;
  const refused = record.status === 'rejected';
  // A refused record opens even with 0 visits. Any other needs at least one: with 0 the card has
  // no button, with 3 it has one and the foot shows 累计访问3.
  const opens = refused || record.access_number > 0;
  // The card's button comes first so that what follows is drawn over it. It contains no text of
  // its own, so its label repeats the state and the description for screen readers.
  return (
    <View style={styles.card}>
      {opens ? (
        // The card's button lies below the texts instead of around them, because a button can't contain the
        // video's button.
        <Touch
          label={`${record.status_format}，${record.description}`}
          style={styles.under}
          onPress={onPress}
        />
      ) : null}
      <View style={styles.still}>
        <Text style={styles.text}>{record.description}</Text>
        <Text style={styles.time}>提交时间：{record.submit_at}</Text>
        <Text style={styles.time}>展示时间：{record.deliver_date}</Text>
      </View>
      {record.video ? (
        <Touch label="播放视频" dim={0.9} style={styles.video} onPress={onVideo}>
          <FallbackImage source={{ uri: record.video.cover }} alt={noCover} style={styles.cover} />
          <Picture source={play} style={styles.play} />
        </Touch>
      ) : null}
      <View style={[styles.still, styles.foot]}>
        <Text style={[styles.status, refused && styles.refused]}>{record.status_format}</Text>
        {!refused && record.access_number > 0 ? (
          <View style={styles.visits}>
            <Text style={styles.time}>累计访问{record.access_number}</Text>
            <Picture source={arrow} />
          </View>
        ) : null}
      </View>
      {refused ? <Text style={[styles.still, styles.reason]}>{record.failed_reason}</Text> : null}
    </View>
  );
});

const { LINE_BORDER_COLOR, MAIN_COLOR, RED_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * `still` lets presses pass through the texts to the button below. Without it they would cover the
 * button and swallow the press. The video's frame must not have it, since it takes its own
 * presses. `play` has no offsets, so the centring of `video` places it in the middle of the cover.
 */
const styles = StyleSheet.create({
  card: {
    marginTop: 15,
    marginHorizontal: 15,
    padding: 15,
    borderRadius: 8,
    backgroundColor: WHITE_COLOR,
    boxShadow: '0 0 0 1px #f0f2f6, 0 2px 8px rgba(31, 33, 38, 0.05)',
  },
  under: StyleSheet.absoluteFill,
  still: { pointerEvents: 'none' },
  text: { marginBottom: 6, fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  time: { marginTop: 2, fontSize: 12, lineHeight: 16, color: palette.caption },
  foot: {
    marginTop: 12,
    paddingTop: 12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    borderTopWidth: 1,
    borderTopColor: LINE_BORDER_COLOR,
  },
  status: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: MAIN_COLOR },
  refused: { color: RED_COLOR },
  visits: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  reason: { fontSize: 13, lineHeight: 18, color: RED_COLOR },
  video: { alignSelf: 'flex-start', marginTop: 10, alignItems: 'center', justifyContent: 'center' },
  cover: { width: 160, height: 90, borderRadius: 5 },
  play: { position: 'absolute' },
});
