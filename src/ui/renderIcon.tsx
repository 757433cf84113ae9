import type { ImageStyle, StyleProp } from 'react-native';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

/** Returns the icon if `shown` is true. */
export const renderIcon = (shown: unknown, picture: PictureSource, style?: StyleProp<ImageStyle>) =>
  shown ? <Picture source={picture} style={style} /> : null;
