import { Image, type ImageStyle } from 'react-native';

interface StillPictureProps {
  /** One of the app's own pictures. */
  source: number;
  style: ImageStyle;
  onLoadEnd: () => void;
}

/** A picture of the app inside what is photographed. */
export const StillPicture = (props: StillPictureProps) => <Image {...props} />;
