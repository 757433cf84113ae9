/*
 * Draws the row of a collection: title and description above, a strip of covers and the number of
 * projects below. The screen's width, read once when the module loads, limits the covers, so the
 * strip stays bounded however many the record brings. The whole row is a single touch area that
 * calls `onPress`.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/no_cover.png';
import { screenWidth } from '../../shell/commonUtils';
import type { IdeaCollectionRecord } from '../../store/records/idea';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { memoRow } from '../../ui/memoRow';
import { Touch } from '../../ui/Touch';

interface IdeaCollectionItemProps {
  itemData: IdeaCollectionRecord;
  onPress: () => void;
}

/** As many covers as fit beside the count. */
const COVERS = Math.ceil((screenWidth - 150) / 40);

/** The row of a themed collection in the list of projects. */
export const IdeaCollectionItem = memoRow(function IdeaCollectionItem(props: IdeaCollectionItemProps) {
  // A record without covers leaves the strip empty. `COVERS` is 6 on a screen 375 wide: 225 / 40
  // is 5.625, rounded up. Six covers of 32 with five gaps of 8 take 232, so of the 345 inside the
  // padding 103 remain for the count after the gap of 10.
  const { title, description, covers = [], total } = props.itemData;
  return (
    <Touch style={styles.row} onPress={props.onPress}>
      <View>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <Text numberOfLines={2} style={styles.description}>
          {description}
        </Text>
      </View>
      <View style={styles.line}>
        <View style={styles.covers}>
          {covers.slice(0, COVERS).map((cover, index) => (
            <FallbackImage
              // biome-ignore lint/suspicious/noArrayIndexKey: the covers never change places
              key={index}
              source={{ uri: cover }}
              alt={noCover}
              style={styles.cover}
            />
          ))}
        </View>
        <Text style={styles.total}>{`共${total}个项目>`}</Text>
      </View>
    </Touch>
  );
});

const { MINITEXT_FONT, SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The row's height is used up exactly with two lines of description: 12 + 22 + 32 + 32 + 12 = 110.
 * A taller cover or line needs a taller row.
 */
const styles = StyleSheet.create({
  row: {
    height: 110,
    paddingHorizontal: 15,
    paddingVertical: 12,
    justifyContent: 'space-between',
    backgroundColor: WHITE_COLOR,
  },
  title: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: TEXT_COLOR },
  description: { fontSize: SMALLTITLE_FONT, lineHeight: 16, color: palette.inkSoft },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  covers: { flexDirection: 'row', gap: 8 },
  cover: { width: 32, height: 32, borderRadius: 3 },
  total: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.inkSoft },
});
