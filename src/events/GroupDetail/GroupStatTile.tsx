/*
 * Draws a pressable tile with a two-by-two grid of pictures above a caption. A position without a
 * picture keeps a grey square, so the grid has the same size with none, one or four pictures.
 */
import { StyleSheet, Text, View } from 'react-native';
import noCover from '../../image/no_cover.png';
import { palette } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { Touch } from '../../ui/Touch';

interface GroupStatTileProps {
  title?: string;
  pictures: readonly string[];
  onPress?: () => void;
}

/**
 * Pictures after the fourth are ignored.
 */
const PLACES = [0, 1, 2, 3];

/** A number about a club, such as its members, with some of their pictures. */
export const GroupStatTile = ({ title, pictures, onPress }: GroupStatTileProps) => (
  <Touch style={styles.tile} onPress={onPress}>
    <View style={styles.pictures}>
      {PLACES.map((place) =>
        pictures?.[place] ? (
          <FallbackImage key={place} source={{ uri: pictures[place] }} alt={noCover} style={styles.picture} />
        ) : (
          <View key={place} style={styles.picture} />
        ),
      )}
    </View>
    <Text style={styles.title}>{title}</Text>
  </Touch>
);

/**
 * Two squares of 25 and the gap of 4 fill the width of 54 exactly. A wider square or gap would
 * push the second square onto a row of its own.
 */
const styles = StyleSheet.create({
  tile: { width: 80, alignItems: 'center' },
  pictures: { width: 54, height: 54, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  picture: { width: 25, height: 25, borderRadius: 3, backgroundColor: '#eff1f5' },
  title: { marginTop: 4, fontSize: 12, lineHeight: 18, color: palette.caption },
});
