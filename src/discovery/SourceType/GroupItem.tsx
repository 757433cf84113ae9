/*
 * Draws a user group as a row: cover picture, title with an optional subtitle, a coloured tag and
 * up to two lines of description. It holds no state and leaves the tap to its owner through
 * onPress.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/no_cover.png';
import type { GroupRecord } from '../../store/records/home';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Touch } from '../../ui/Touch';

/** One user group in the list. */
export const GroupItem = memoRow(function GroupItem(props: { group: GroupRecord; onPress: () => void }) {
  // Subtitle and tag are optional. The title 'A' with the subtitle 'B' reads "A | B"; without a
  // subtitle the bar goes too. The tag's background colour comes from the record, not from the
  // theme.
  const { title, subtitle, thumbnail, description, colored_tag: tag } = props.group;
  return (
    <Touch style={styles.row} onPress={props.onPress}>
      <FallbackImage source={{ uri: thumbnail }} alt={noCover} style={styles.picture} />
      <View style={styles.column}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.texts}>
            <Text style={styles.title}>{title}</Text>
            {subtitle ? ` | ${subtitle}` : null}
          </Text>
          {tag ? <Text style={[styles.tag, { backgroundColor: tag.color }]}>{tag.title}</Text> : null}
        </View>
        <Text numberOfLines={2} style={styles.description}>
          {description}
        </Text>
      </View>
    </Touch>
  );
});

const { SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * In the head the text may shrink and the tag may not, so a long title is cut off while the tag
 * keeps its full width. Title and subtitle are nested in one Text and therefore share the single
 * line.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 15, paddingVertical: 20 },
  picture: { width: 40, height: 40, borderRadius: 5 },
  column: { flex: 1, marginLeft: 15, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  texts: { flexShrink: 1, fontSize: SMALLTITLE_FONT, lineHeight: 22, color: palette.inkSoft },
  title: { fontSize: SUBTITLE_FONT, fontWeight: 'bold', color: TEXT_COLOR },
  tag: {
    flexShrink: 0,
    paddingHorizontal: 6,
    borderRadius: 2,
    overflow: 'hidden',
    fontSize: 11,
    lineHeight: 18,
    color: WHITE_COLOR,
  },
  description: { fontSize: SMALLTITLE_FONT, lineHeight: 20, color: palette.inkSoft },
});
