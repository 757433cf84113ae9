import createElement from 'react-native-web/dist/exports/createElement';

interface StillPictureProps {
  /** One of the app's own pictures. */
  source: number;
  style: object;
  /** The text for screen readers. Decorations have none. */
  label?: string;
  onLoadEnd?: () => void;
}

/**
 * A picture in a view that is captured as an image. React Native's own pictures are backgrounds in the browser,
 * which would become blurred.
 */
export const StillPicture = ({ source, style, label = '', onLoadEnd }: StillPictureProps) =>
  createElement('img', {
    // The build refers to the smallest of three sizes. This selects the largest.
    src: Object(source).uri.replace(/\.(png|jpg)$/, '@3x.$1'),
    alt: label,
    style,
    onLoad: onLoadEnd,
    onError: onLoadEnd,
  });
