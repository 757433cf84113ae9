import type { ImageStyle, StyleProp } from 'react-native';
import placeholder from '../../image/rect_hor.png';
import { screenHeight, screenWidth } from '../../shell/commonUtils/metrics';
import { FallbackImage } from '../FallbackImage';
import { usePictureSize } from '../usePictureSize';

/** A single picture in its own proportions. */
export function AutoScaledImage({
  source,
  style,
}: {
  source: { uri: string };
  style?: StyleProp<ImageStyle>;
}) {
  const size = usePictureSize(source.uri);
  return (
    <FallbackImage
      source={size ? source : placeholder}
      alt={placeholder}
      style={size ? [style, fitted(size)] : style}
    />
  );
}

/** Returns the picture's size: at most half of the screen's width if wide, otherwise 30 % of its height. */
export function fitted(
  { width, height }: { width: number; height: number },
  window = { width: screenWidth, height: screenHeight },
) {
  if (width > height) {
    const shown = Math.min(width, window.width) / 2;
    return { width: shown, height: Math.max(100, (shown * height) / width) };
  }
  const shown = 0.3 * Math.min(height, window.height);
  return { width: (shown * width) / height, height: shown };
}
