import { Image, type ImageStyle } from 'react-native';

interface StillPictureProps {
  /** One of the app's own pictures. */
  source: number;
  style: ImageStyle;
  /** What a screen reader says; nothing for a decoration. */
  label?: string;
  onLoadEnd?: () => void;
}

/** A picture of the app inside what is photographed: drawn at once, never faded in. */
export const StillPicture = ({ label, ...props }: StillPictureProps) => (
  <Image fadeDuration={0} accessible={!!label} accessibilityLabel={label} {...props} />
);
