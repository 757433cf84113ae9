import { type ReactNode, useState } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View } from 'react-native';
import { ownPicture } from '../platform/ownPicture';
import { palette } from '../theme';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

interface FallbackImageProps {
  source?: PictureSource | null;
  /** Shown if there is no address or the picture can't be loaded. */
  alt: number;
  style?: StyleProp<ImageStyle>;
  /** Shows the whole picture. Otherwise it is cropped to fill its frame. */
  whole?: boolean;
  label?: string;
  /** Rendered above the picture. */
  children?: ReactNode;
}

/** A remote picture that is replaced by one of the app's own if it can't be loaded. */
export function FallbackImage({ source, alt, style, whole, label, children }: FallbackImageProps) {
  const own = source && ownPicture(source) ? source : undefined;
  const uri = typeof source === 'object' ? source?.uri : undefined;
  const [broken, setBroken] = useState<string>();
  const remote = !own && !!uri && uri !== broken;
  const picture = (shape: StyleProp<ImageStyle>) => (
    <Picture
      source={remote ? { uri } : (own ?? alt)}
      style={remote ? [styles.ground, shape] : shape}
      resizeMode={whole ? 'contain' : undefined}
      label={label}
      onError={remote ? () => setBroken(uri) : undefined}
    />
  );
  if (!children) return picture(style);
  return (
    <View style={[styles.frame, style]}>
      {picture(styles.fill)}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  /** The background until the picture has loaded. */
  ground: { backgroundColor: palette.skeleton },
  frame: { overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
});
