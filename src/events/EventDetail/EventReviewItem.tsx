/*
 * Shows a review as an avatar beside a column with name, time, comment and pictures. The row keeps
 * no state; taps on the avatar and on pictures are passed to the callbacks of the list that
 * renders it.
 */
import { StyleSheet, Text, View } from 'react-native';
import placeholder from '../../image/image.png';
import noAvatar from '../../image/no_avatar.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import type { EventReviewRecord } from '../../store/records/event';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Touch } from '../../ui/Touch';

/**
 * The row doesn't pass its record back, so the list has to bind the review to both callbacks.
 */
interface EventReviewItemProps {
  itemData: EventReviewRecord;
  onUser: () => void;
  /**
   * Gets the zero-based position within this review's images, so the viewer must be given the same
   * array in the same order.
   */
  onImage: (index: number) => void;
}

/** One participant's review of an event. */
export const EventReviewItem = memoRow(function EventReviewItem(props: EventReviewItemProps) {
  // The default covers a review without an images field, which then shows no picture row.
  const { user_name: name, user_avatar, created_at_formatted, comment, images = [] } = props.itemData;
  return (
    <View style={styles.row}>
      <Touch label={`${name}的主页`} hitSlop={4} onPress={props.onUser}>
        <FallbackImage source={{ uri: user_avatar }} alt={noAvatar} style={styles.avatar} />
      </Touch>
      <View style={styles.column}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.time}>{created_at_formatted}</Text>
        <Text style={styles.comment}>{comment}</Text>
        {images.length ? (
          <View style={styles.pictures}>
            {images.map((uri, index) => (
              <Touch key={uri} label={`查看第 ${index + 1} 张图片`} onPress={() => props.onImage(index)}>
                <FallbackImage source={{ uri }} alt={placeholder} style={styles.picture} />
              </Touch>
            ))}
          </View>
        ) : null}
      </View>
    </View>
  );
});

/**
 * Divides the column's width among three pictures. The 88 is what the row uses up: 30 for its side
 * padding, 36 for the avatar, 12 for the gap beside it and 10 for two gaps of 5 between pictures.
 * A width of 388 gives (388 - 88) / 3 = 100. Changing any of those styles means changing this
 * number too. It is computed once, when the module loads.
 */
const side = (screenWidth - 88) / 3;
const { SUBTITLE_FONT, TEXT_COLOR, TEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 15, paddingVertical: 14 },
  avatar: { width: 36, height: 36, borderRadius: 18 },
  column: { flex: 1 },
  name: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  time: { fontSize: 12, lineHeight: 16, color: palette.caption },
  comment: { marginTop: 6, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  pictures: { marginTop: 8, flexDirection: 'row', gap: 5 },
  picture: { width: side, height: side, borderRadius: 3 },
});
