import { useEffect, useState } from 'react';
import { Image, type ImageStyle, type StyleProp } from 'react-native';
import { palette } from '../theme';
import { Picture } from './Picture';

interface WidePictureProps {
  uri: string;
  width: number;
  style?: StyleProp<ImageStyle>;
}

/** Keeps a place of about the right size until the picture's own is known. */
const USUAL_RATIO = 265 / 180;

/** A picture of the given width, as high as its own proportions ask. One that can't be loaded takes no room. */
export function WidePicture({ uri, width, style }: WidePictureProps) {
  const [ratio, setRatio] = useState(USUAL_RATIO);
  useEffect(() => {
    let current = true;
    const learn = (value: number) => current && setRatio(value);
    Image.getSize(
      uri,
      (wide, high) => learn(wide / high),
      () => learn(0),
    );
    return () => {
      current = false;
    };
  }, [uri]);
  if (!ratio) return null;
  const size = { width, height: width / ratio, backgroundColor: palette.skeleton };
  return <Picture source={{ uri }} style={[size, style]} />;
}
