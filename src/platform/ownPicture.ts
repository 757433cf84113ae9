import { getAssetByID } from '@react-native/assets-registry/registry';

/** Returns the name and size of one of the app's own pictures, or nothing for an address. */
export function ownPicture(source: unknown) {
  const asset = typeof source === 'number' ? getAssetByID(source) : undefined;
  return asset?.width && asset.height
    ? { name: asset.name, width: asset.width, height: asset.height }
    : undefined;
}
