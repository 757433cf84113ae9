import { StyleSheet } from 'react-native';
import createElement from 'react-native-web/dist/exports/createElement';
import { ownPicture } from '../platform/ownPicture';
import { sharp } from '../platform/sharp';
import { labelOf, type PictureProps } from './pictureProps';

/** An empty picture: in place of one that can't be loaded the browser would draw an icon of torn paper. */
const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

type Loaded = { currentTarget: HTMLImageElement };

/** Every picture of the app: one plain element, which the browser loads, keeps and scales. */
export function Picture({ source, style, resizeMode = 'cover', label, onLoad, onError }: PictureProps) {
  const own = ownPicture(source);
  const src = (typeof source === 'object' && source.uri) || undefined;
  return createElement('img', {
    alt: label ?? labelOf(source) ?? '',
    src: own && src ? sharp(src) : src,
    decoding: 'async',
    // Dragging belongs to the lists and carousels around it.
    draggable: false,
    onLoad: ({ currentTarget }: Loaded) => currentTarget.src === NOTHING || onLoad?.(),
    onError({ currentTarget }: Loaded) {
      currentTarget.src = NOTHING;
      onError?.();
    },
    style: [styles.picture, own && { width: own.width, height: own.height }, styles[resizeMode], style],
  });
}

const styles = StyleSheet.create({
  picture: { display: 'block' as 'flex', flexShrink: 0 },
  cover: { objectFit: 'cover' },
  contain: { objectFit: 'contain' },
  stretch: { objectFit: 'fill' },
  center: { objectFit: 'scale-down' },
});
