import createElement from 'react-native-web/dist/exports/createElement';

interface StillPictureProps {
  /** One of the app's own pictures. */
  source: number;
  style: object;
  onLoadEnd: () => void;
}

/** A picture of the app inside what is photographed: the camera blurs React Native's own, which are backgrounds. */
export const StillPicture = ({ source, style, onLoadEnd }: StillPictureProps) =>
  createElement('img', {
    // The build names the smallest of three sizes.
    src: Object(source).uri.replace(/\.(png|jpg)$/, '@3x.$1'),
    alt: '',
    style,
    onLoad: onLoadEnd,
    onError: onLoadEnd,
  });
