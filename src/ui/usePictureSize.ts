import { useEffect, useState } from 'react';
import { measurePicture, type Size } from '../platform/measurePicture';

/** The known sizes, so that rows keep their height. `null` means that the picture can't be loaded. */
const sizes = new Map<string, Size | null>();

/** Returns a remote picture's size in pixels: undefined until known, null if it can't be loaded. */
export function usePictureSize(uri: string): Size | null | undefined {
  const [, draw] = useState({});
  useEffect(() => {
    if (sizes.has(uri)) return;
    measurePicture(uri)
      .catch((error) => {
        console.log('error:', error);
        return null;
      })
      .then((size) => {
        sizes.set(uri, size);
        draw({});
      });
  }, [uri]);
  return sizes.get(uri);
}
