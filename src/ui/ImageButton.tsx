import { type ImageStyle, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';
import { Touch } from './Touch';

interface ImageButtonProps {
  /** One of the app's own pictures, or an address; without a usable one the grey avatar shows. */
  image?: PictureSource | string | null;
  imageStyle?: StyleProp<ImageStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  /** What a screen reader calls it. */
  label?: string;
  onPress?: () => void;
  onLongPress?: () => void;
}

const SMALLEST = 44;

/** A picture that can be pressed. */
export function ImageButton(props: ImageButtonProps) {
  const { image, imageStyle, buttonStyle, label, onPress, onLongPress } = props;
  const usable = typeof image === 'number' || (typeof image === 'object' && image?.uri);
  return (
    <Touch
      label={label}
      hitSlop={slopOf(imageStyle)}
      style={buttonStyle}
      onPress={onPress}
      onLongPress={onLongPress}
    >
      <Picture source={usable ? (image as PictureSource) : noAvatar} style={imageStyle} />
    </Touch>
  );
}

/** Small pictures can be pressed a little beyond their edges. */
function slopOf(style: StyleProp<ImageStyle>) {
  const { width, height } = StyleSheet.flatten(style) ?? {};
  const missing = (size: unknown) => (typeof size === 'number' ? Math.max(0, (SMALLEST - size) / 2) : 0);
  return { left: missing(width), right: missing(width), top: missing(height), bottom: missing(height) };
}
