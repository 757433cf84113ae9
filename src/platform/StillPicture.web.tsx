import createElement from 'react-native-web/dist/exports/createElement';

interface StillPictureProps {
  /** One of the app's own pictures. */
  source: number;
  style: object;
  /** What a screen reader says; nothing for a decoration. */
  label?: string;
  onLoadEnd?: () => void;
}

/** A picture of the app inside what is photographed: the camera blurs React Native's own, which are backgrounds. */
export const StillPicture = ({ source, style, label = '', onLoadEnd }: StillPictureProps) =>
  createElement('img', {
    // The build names the smallest of three sizes.
    src: Object(source).uri.replace(/\.(png|jpg)$/, '@3x.$1'),
    alt: label,
    style,
    onLoad: onLoadEnd,
    onError: onLoadEnd,
  });
