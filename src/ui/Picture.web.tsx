import { StyleSheet } from 'react-native';
import createElement from 'react-native-web/dist/exports/createElement';
import { ownPicture } from '../platform/ownPicture';
import { sharp } from '../platform/sharp';
import { labelOf, type PictureProps } from './pictureProps';

/** An empty picture that replaces broken ones, for which the browser would show an icon. */
const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

/** Repeats what React has missed: a picture that loaded or failed before it was on the page. */
function report(picture: HTMLImageElement | null) {
  if (picture?.complete && picture.src)
    picture.dispatchEvent(new Event(picture.naturalWidth ? 'load' : 'error'));
}

type Loaded = { currentTarget: HTMLImageElement };

/** Shows all pictures of the app as plain `img` elements, which the browser loads, caches and scales. */
export function Picture({ source, style, resizeMode = 'cover', label, onLoad, onError }: PictureProps) {
  const own = ownPicture(source);
  const src = (typeof source === 'object' && source.uri) || undefined;
  return createElement('img', {
    ref: report,
    alt: label ?? labelOf(source) ?? '',
    src: own && src ? sharp(src) : src,
    decoding: 'async',
    // The browser would otherwise drag the picture instead of scrolling the list or carousel around it.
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
