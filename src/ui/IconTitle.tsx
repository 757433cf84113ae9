/*
 * Stacks a picture and a one-line caption in a box of 40 by 40. It takes no press handler, so
 * whatever wraps it has to react to touches.
 */
import {
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { commonStyles } from './commonStyles';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

interface IconTitleProps {
  icon: PictureSource;
  title: string | number;
  iconStyle?: StyleProp<ImageStyle>;
  iconContainerStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
}

/** An icon above a small title, as the content of a `Button` in a tool bar. */
export function IconTitle({ icon, title, iconStyle, iconContainerStyle, titleStyle }: IconTitleProps) {
  // The caller's styles come last and win over the defaults. The 25 high icon leaves 15 for the
  // title, which is why its enlargement by the system's text size is capped at 1.3.
  return (
    <View style={[commonStyles.column_s_ctr, styles.container, iconContainerStyle]}>
      <Picture source={icon} style={[styles.icon, iconStyle]} />
      <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={[commonStyles.font_12_nrl_blk, titleStyle]}>
        {title}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { width: 40, height: 40 },
  icon: { width: 25, height: 25 },
});
