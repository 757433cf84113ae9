import { Image } from 'react-native';

export interface Size {
  width: number;
  height: number;
}

/** The size in pixels of a remote picture. */
export const measurePicture = (uri: string) =>
  new Promise<Size>((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve({ width, height }), reject);
  });
