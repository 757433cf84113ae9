import { StyleSheet, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { listOf } from '../../store/request';
import { GridImageCell } from './GridImageCell';

interface PictureGridProps {
  images?: readonly string[] | null;
  /** The text of the moment that contains the pictures. */
  text?: string;
  onPress?: (index: number, text?: string) => void;
  /** A single picture keeps its proportions. */
  scalesOne?: boolean;
}

/** Small pictures, three in a row. */
export function PictureGrid({ images, text, onPress, scalesOne }: PictureGridProps) {
  const pictures = listOf(images);
  if (!pictures.length) return null;
  return (
    <View style={styles.grid}>
      {pictures.map((url, index) => (
        <GridImageCell
          // biome-ignore lint/suspicious/noArrayIndexKey: the pictures never change places
          key={index}
          url={url}
          index={index}
          text={text}
          autoScale={scalesOne && pictures.length === 1}
          onPress={onPress}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  /** The width of exactly three cells. */
  grid: { maxWidth: 3 * (0.203 * screenWidth + 5) + 1, marginTop: 5, flexDirection: 'row', flexWrap: 'wrap' },
});
