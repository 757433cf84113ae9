import { StyleSheet, View } from 'react-native';
import placeholder from '../../image/image.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { FallbackImage } from '../FallbackImage';
import { Touch } from '../Touch';
import { AutoScaledImage } from './AutoScaledImage';
import { withOssImageStyle } from './withOssImageStyle';

interface GridImageCellProps {
  url?: unknown;
  /** Position in the grid. */
  index: number;
  /** Text of the post that the picture belongs to. */
  text?: string;
  onPress?: (index: number, text?: string) => void;
  /** For the only picture of a post: keeps its proportions. */
  autoScale?: boolean;
}

/** One picture of a grid of three columns, loaded in a small size. */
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
