import { useEffect, useState } from 'react';
import { measurePicture, type Size } from '../platform/measurePicture';

/** What was asked for so far, so that a row that comes back into view keeps its height; null = can't be loaded. */
const known = new Map<string, Size | null>();

/** The size in pixels of a remote picture: nothing until it is known, null when it can't be loaded. */
export function usePictureSize(uri: string): Size | null | undefined {
  const [, draw] = useState({});
  useEffect(() => {
    if (known.has(uri)) return;
    measurePicture(uri)
      .catch((error) => {
        console.log('error:', error);
        return null;
      })
      .then((size) => {
        known.set(uri, size);
        draw({});
      });
  }, [uri]);
  return known.get(uri);
}
