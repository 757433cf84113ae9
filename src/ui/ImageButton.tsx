import { type ImageStyle, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import { FallbackImage } from './FallbackImage';
import type { PictureSource } from './pictureProps';
import { Touch } from './Touch';

interface ImageButtonProps {
  /** If it is missing or can't be loaded, the grey avatar is shown. */
  image?: PictureSource | string | null;
  imageStyle?: StyleProp<ImageStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  /** The name for screen readers. */
  label?: string;
  onPress?: () => void;
  onLongPress?: () => void;
}

/** A picture that can be pressed. */
export function ImageButton({
  image,
  imageStyle,
  buttonStyle,
  label,
  onPress,
  onLongPress,
}: ImageButtonProps) {
  const usable = typeof image === 'number' || (typeof image === 'object' && image?.uri);
  return (
    <Touch
      label={label}
      hitSlop={slopOf(imageStyle)}
      style={buttonStyle}
      onPress={onPress}
      onLongPress={onLongPress}
    >
      <FallbackImage
        source={usable ? (image as PictureSource) : undefined}
        alt={noAvatar}
        style={imageStyle}
      />
    </Touch>
  );
}

/** Extends the touch area of small pictures to 44 points. */
function slopOf(style: StyleProp<ImageStyle>) {
  const { width, height } = StyleSheet.flatten(style) ?? {};
  const missing = (size: unknown) => (typeof size === 'number' ? Math.max(0, (44 - size) / 2) : 0);
  const [x, y] = [missing(width), missing(height)];
  return x || y ? { left: x, right: x, top: y, bottom: y } : undefined;
}
