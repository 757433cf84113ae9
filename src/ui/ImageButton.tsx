import { Image, type ImageStyle, Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import noAvatar from '../image/no_avatar.png';

interface ImageButtonProps {
  /** One of the app's own pictures, or an address; without a usable one the grey avatar shows. */
  image?: number | string | { uri?: string | null } | null;
  imageStyle?: StyleProp<ImageStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  /** What a screen reader calls it. */
  label?: string;
  onPress?: () => void;
  onLongPress?: () => void;
}

const SMALLEST = 44;

/** A picture that can be pressed. */
export function ImageButton({
  image,
  imageStyle,
  buttonStyle,
  label,
  onPress,
  onLongPress,
}: ImageButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={slopOf(imageStyle)}
      style={buttonStyle}
      onPress={onPress}
      onLongPress={onLongPress}
    >
      <Image source={sourceOf(image)} style={imageStyle} />
    </Pressable>
  );
}

function sourceOf(image: ImageButtonProps['image']) {
  if (typeof image === 'number') return image;
  return image && typeof image === 'object' && image.uri ? { uri: image.uri } : noAvatar;
}

/** Small pictures can be pressed a little beyond their edges. */
function slopOf(style: StyleProp<ImageStyle>) {
  const { width, height } = StyleSheet.flatten(style) ?? {};
  const missing = (size: unknown) => (typeof size === 'number' ? Math.max(0, (SMALLEST - size) / 2) : 0);
  return { left: missing(width), right: missing(width), top: missing(height), bottom: missing(height) };
}
