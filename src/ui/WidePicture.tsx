import type { ImageStyle, StyleProp } from 'react-native';
import { palette } from '../theme';
import { Picture } from './Picture';
import { usePictureSize } from './usePictureSize';

interface WidePictureProps {
  uri: string;
  width: number;
  style?: StyleProp<ImageStyle>;
}

/** A usual size that reserves the space until the picture's own size is known. */
const USUAL = { width: 265, height: 180 };

/** A picture with a fixed width and its own proportions. If it can't be loaded, it takes no space. */
export function WidePicture({ uri, width, style }: WidePictureProps) {
  const loaded = usePictureSize(uri);
  if (loaded === null) return null;
  const { width: wide, height: high } = loaded ?? USUAL;
  const size = { width, height: (width * high) / wide, backgroundColor: palette.skeleton };
  return <Picture source={{ uri }} style={[size, style]} />;
}
