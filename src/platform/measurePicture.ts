import { Image } from 'react-native';

export interface Size {
  width: number;
  height: number;
}

/** Loads a remote picture ahead of its use; false when it can't be had. */
export const fetchPicture = (uri: string): Promise<boolean> => Image.prefetch(uri);

/** The size in pixels of a remote picture. */
export const measurePicture = (uri: string) =>
  new Promise<Size>((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve({ width, height }), reject);
  });
