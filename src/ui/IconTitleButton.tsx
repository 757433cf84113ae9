/*
 * Puts the picture and its caption into one `Touch`, so a press on either calls `onPress`. The
 * caller's styles follow the defaults and override them.
 */
import {
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';
import { Touch } from './Touch';

interface IconTitleButtonProps {
  image: PictureSource;
  title: string;
  imageStyle?: StyleProp<ImageStyle>;
  textStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** A picture with a caption, for grids of shortcuts. */
export function IconTitleButton(props: IconTitleButtonProps) {
  return (
    <Touch dim={0.7} style={[styles.container, props.containerStyle]} onPress={props.onPress}>
      <Picture source={props.image} style={[styles.image, props.imageStyle]} />
      <Text numberOfLines={2} style={[styles.title, props.textStyle]}>
        {props.title}
      </Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  container: { alignItems: 'center' },
  image: { width: 50, height: 50 },
  title: { width: 50, marginTop: 5, fontSize: 12, lineHeight: 16, color: '#333', textAlign: 'center' },
});
