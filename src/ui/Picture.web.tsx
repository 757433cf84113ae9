import { getAssetByID } from '@react-native/assets-registry/registry';
import createElement from 'react-native-web/dist/exports/createElement';
import { labelOf, type PictureProps } from './pictureProps';

const fits = { cover: 'cover', contain: 'contain', stretch: 'fill', center: 'scale-down' };

/** Every picture of the app: one plain element, which the browser loads, keeps and scales. */
export function Picture({ source, style, resizeMode = 'cover', label, onError }: PictureProps) {
  const own = typeof source === 'number' ? ownPicture(source) : undefined;
  return createElement('img', {
    alt: label ?? labelOf(source) ?? '',
    src: own?.src ?? (typeof source === 'number' ? undefined : (source.uri ?? undefined)),
    srcSet: own?.srcSet,
    decoding: 'async',
    // Dragging belongs to the lists and carousels around it.
    draggable: false,
    onError,
    style: [base, own?.size, { objectFit: fits[resizeMode] }, style],
  });
}

const base = { display: 'block', flexShrink: 0 };

interface OwnPicture {
  src: string;
  srcSet: string;
  size: { width?: number; height?: number };
}

const known = new Map<number, OwnPicture>();

function ownPicture(id: number): OwnPicture | undefined {
  const found = known.get(id);
  if (found) return found;
  const asset = getAssetByID(id);
  if (!asset) return undefined;
  const at = (scale: number) =>
    `${asset.httpServerLocation}/${asset.name}${scale === 1 ? '' : `@${scale}x`}.${asset.type}`;
  const picture = {
    src: at(asset.scales[0] ?? 1),
    srcSet: asset.scales.map((scale) => `${at(scale)} ${scale}x`).join(', '),
    size: { width: asset.width, height: asset.height },
  };
  known.set(id, picture);
  return picture;
}
