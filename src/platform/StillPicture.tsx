import { Image, type ImageStyle } from 'react-native';

interface StillPictureProps {
  /** One of the app's own pictures. */
  source: number;
  style: ImageStyle;
  /** The text for screen readers. Decorations have none. */
  label?: string;
  onLoadEnd?: () => void;
}

/** A picture in a view that is captured as an image. It appears at once, without fading in. */
export const StillPicture = ({ label, ...props }: StillPictureProps) => (
  <Image fadeDuration={0} accessible={!!label} accessibilityLabel={label} {...props} />
);
