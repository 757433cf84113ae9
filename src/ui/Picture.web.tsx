import createElement from 'react-native-web/dist/exports/createElement';
import { ownPicture } from '../platform/ownPicture';
import { labelOf, type PictureProps } from './pictureProps';

const fits = { cover: 'cover', contain: 'contain', stretch: 'fill', center: 'scale-down' };

/** Every picture of the app: one plain element, which the browser loads, keeps and scales. */
export function Picture({ source, style, resizeMode = 'cover', label, onError }: PictureProps) {
  const own = ownPicture(source);
  const src = (typeof source === 'object' && source.uri) || undefined;
  return createElement('img', {
    alt: label ?? labelOf(source) ?? '',
    src,
    srcSet: own && src && sharper(src),
    decoding: 'async',
    // Dragging belongs to the lists and carousels around it.
    draggable: false,
    onError,
    style: [base, own && { width: own.width, height: own.height }, { objectFit: fits[resizeMode] }, style],
  });
}

/** Every drawn picture lies there in three sizes, but the build names the smallest alone. */
const sharper = (src: string) =>
  [2, 3]
    .map((scale) => src.replace(/\.(png|jpg)$/, `@${scale}x.$1 ${scale}x`))
    .filter((larger) => larger !== src)
    .join(', ') || undefined;

const base = { display: 'block', flexShrink: 0 };
