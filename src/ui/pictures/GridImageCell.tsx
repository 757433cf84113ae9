import { StyleSheet, View } from 'react-native';
import placeholder from '../../image/image.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { FallbackImage } from '../FallbackImage';
import { Touch } from '../Touch';
import { AutoScaledImage } from './AutoScaledImage';
import { withOssImageStyle } from './withOssImageStyle';

interface GridImageCellProps {
  url?: unknown;
  /** The position in the grid. */
  index: number;
  /** The text of the moment that contains the picture. */
  text?: string;
  onPress?: (index: number, text?: string) => void;
  /** Keeps the picture's proportions, for a moment with only one picture. */
  autoScale?: boolean;
}

/** A small picture in a grid of three columns. */
export function GridImageCell({ url, index, text, onPress, autoScale }: GridImageCellProps) {
  if (typeof url !== 'string' || url === '') return null;
  const source = { uri: withOssImageStyle(url) };
  const picture = autoScale ? (
    <AutoScaledImage source={source} style={styles.picture} />
  ) : (
    <FallbackImage source={source} alt={placeholder} style={[styles.picture, styles.square]} />
  );
  if (!onPress) return <View style={styles.cell}>{picture}</View>;
  return (
    <Touch
      label={`查看第 ${index + 1} 张图片`}
      dim={0.9}
      style={styles.cell}
      onPress={() => onPress(index, text)}
    >
      {picture}
    </Touch>
  );
}

const side = 0.203 * screenWidth;
const styles = StyleSheet.create({
  cell: { marginTop: 5, marginRight: 5 },
  picture: { borderRadius: 2 },
  square: { width: side, height: side },
});
