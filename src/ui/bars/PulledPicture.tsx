import { useState } from 'react';
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { Picture } from '../Picture';
import type { PictureSource } from '../pictureProps';

interface PulledPictureProps {
  source: PictureSource;
  height: number;
  /** The page's scroll position. */
  offset: Animated.Value;
  /** The scale of the picture when the page is pulled down by `pull`. */
  at: [pull: number, scale: number];
  style?: StyleProp<ViewStyle>;
}

/** The picture at the top of a page. It grows as the page is pulled down. */
export function PulledPicture({ source, height, offset, at: [pull, scale], style }: PulledPictureProps) {
  const [grown] = useState(() =>
    offset.interpolate({ inputRange: [-pull, 0], outputRange: [scale, 1], extrapolate: 'clamp' }),
  );
  return (
    <Animated.View style={[style, { transform: [{ scale: grown }] }]}>
      <Picture source={source} style={{ width: screenWidth, height }} />
    </Animated.View>
  );
}
