import type { ImageStyle, StyleProp } from 'react-native';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

/** A badge that shows only while its condition holds. */
export const renderIcon = (shown: unknown, picture: PictureSource, style?: StyleProp<ImageStyle>) =>
  shown ? <Picture source={picture} style={style} /> : null;
