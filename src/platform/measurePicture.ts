import { Image } from 'react-native';

export interface Size {
  width: number;
  height: number;
}

/** Loads a picture in advance. Resolves with false if that fails. */
export const fetchPicture = (uri: string): Promise<boolean> => Image.prefetch(uri);

/** Returns a remote picture's size in pixels. */
export const measurePicture = (uri: string) =>
  new Promise<Size>((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve({ width, height }), reject);
  });
