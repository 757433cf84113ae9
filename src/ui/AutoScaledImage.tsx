import { useEffect, useState } from 'react';
import { Image, type ImageStyle, type StyleProp } from 'react-native';
import placeholder from '../image/rect_hor.png';
import { screenHeight, screenWidth } from '../shell/commonUtils/metrics';
import { FallbackImage } from './FallbackImage';

interface Size {
  width: number;
  height: number;
}

/** The sizes asked for so far, so that a row that comes back into view keeps its height. */
const measured = new Map<string, Size>();

/** A single picture in its own proportions. */
export function AutoScaledImage({
  source,
  style,
}: {
  source: { uri: string };
  style?: StyleProp<ImageStyle>;
}) {
  const { uri } = source;
  const [, redraw] = useState(0);
  const size = measured.get(uri);
  useEffect(() => {
    if (measured.has(uri)) return;
    Image.getSize(
      uri,
      (width, height) => {
        measured.set(uri, { width, height });
        redraw((count) => count + 1);
      },
      (error) => console.log('error:', error),
    );
  }, [uri]);
  return (
    <FallbackImage
      source={size ? source : placeholder}
      alt={placeholder}
      style={size ? [style, fitted(size)] : style}
    />
  );
}

/** A wide picture takes at most half of the screen's width, any other three tenths of its height. */
export function fitted({ width, height }: Size, window = { width: screenWidth, height: screenHeight }): Size {
  if (width > height) {
    const shown = Math.min(width, window.width) / 2;
    return { width: shown, height: Math.max(100, (shown * height) / width) };
  }
  const shown = 0.3 * Math.min(height, window.height);
  return { width: (shown * width) / height, height: shown };
}
