import { type ReactNode, useState } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View } from 'react-native';
import { ownPicture } from '../platform/ownPicture';
import { palette } from '../theme';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

interface FallbackImageProps {
  source?: PictureSource | null;
  /** Stands in while there is no address, or none that can be loaded. */
  alt: number;
  style?: StyleProp<ImageStyle>;
  /** Shows all of the picture; without it, the picture fills its place. */
  whole?: boolean;
  label?: string;
  /** Drawn over the picture. */
  children?: ReactNode;
}

/** A remote picture with one of the app's own to fall back to. */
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
  /** Marks the place until the picture has arrived. */
  ground: { backgroundColor: palette.skeleton },
  frame: { overflow: 'hidden' },
  fill: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
});
