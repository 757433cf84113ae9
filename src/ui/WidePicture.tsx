import type { ImageStyle, StyleProp } from 'react-native';
import { palette } from '../theme';
import { Picture } from './Picture';
import { usePictureSize } from './usePictureSize';

interface WidePictureProps {
  uri: string;
  width: number;
  style?: StyleProp<ImageStyle>;
}

/** Keeps a place of about the right size until the picture's own is known. */
const USUAL = { width: 265, height: 180 };

/** A picture of the given width, as high as its own proportions ask. One that can't be loaded takes no room. */
export function WidePicture({ uri, width, style }: WidePictureProps) {
  const own = usePictureSize(uri);
  if (own === null) return null;
  const { width: wide, height: high } = own ?? USUAL;
  const size = { width, height: (width * high) / wide, backgroundColor: palette.skeleton };
  return <Picture source={{ uri }} style={[size, style]} />;
}
