/*
 * Draws a picture with `expo-image`, translating React Native's resize modes into its fits. Modes
 * missing from `fits`, such as `cover`, pass through unchanged.
 */
import { Image, type ImageContentFit } from 'expo-image';
import { ownPicture } from '../platform/ownPicture';
import { labelOf, type PictureProps } from './pictureProps';

const fits: Record<string, ImageContentFit> = { stretch: 'fill', center: 'scale-down' };

/** Shows all pictures of the app and caches them. */
export function Picture({ source, style, resizeMode = 'cover', label, onLoad, onError }: PictureProps) {
  const own = ownPicture(source);
  // An empty `label` is kept by `??`, so it overrides the label of the source and leaves the
  // picture inaccessible to screen readers.
  const text = label ?? labelOf(source);
  return (
    <Image
      source={typeof source === 'number' ? source : { uri: source.uri ?? undefined }}
      style={[own && { width: own.width, height: own.height }, style]}
      contentFit={fits[resizeMode] ?? (resizeMode as ImageContentFit)}
      recyclingKey={typeof source === 'number' ? null : source.uri}
      accessible={!!text}
      accessibilityLabel={text}
      onLoad={onLoad}
      onError={onError}
    />
  );
}
