/*
 * Draws a bar with a centred title and up to two pressable controls at its sides. Each control
 * shows the caller's element or, failing that, an icon, and is left out if there is neither. Both
 * are positioned absolutely, so the title stays in the middle whatever their width. Presses go to
 * `onLeft` and `onSearch`, also when the caller supplies the element.
 */
import type { ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import type { PictureSource } from '../pictureProps';
import { Touch } from '../Touch';

/** A number or an animated value, such as a list's scroll position. */
export type AnimatedNumber = Animated.Value | Animated.AnimatedInterpolation<number> | number;

/**
 * `AnimatedNavigationBar` and `DetailNavigationBar` pick some of these props by name, so a renamed
 * prop must change there too.
 */
export interface NavigationBarProps {
  title?: string;
  barOpacity?: AnimatedNumber;
  leftIcon?: PictureSource;
  /** Shown instead of the icon. */
  leftElemet?: ReactNode;
  /**
   * Has no effect unless `leftIcon` or `leftElemet` is given, as there is no control to press.
   */
  onLeft?: () => void;
  rightIcon?: PictureSource;
  rightElemet?: ReactNode;
  /** Called when the right control is pressed. */
  onSearch?: () => void;
}

/** The navigation bar for screens that draw it themselves. */
export function NavigationBar(props: NavigationBarProps) {
  // Passing `false` as the element hides the control even if an icon is set, since `??` keeps
  // `false` and the test below then fails. Null or undefined brings the icon back.
  const left =
    props.leftElemet ?? (props.leftIcon && <Picture source={props.leftIcon} style={styles.icon} />);
  const right =
    props.rightElemet ?? (props.rightIcon && <Picture source={props.rightIcon} style={styles.icon} />);
  // An element on the right gets no label, so its own content has to name the button for screen
  // readers. The left control is announced as the way back whatever it shows.
  return (
    <Animated.View style={[styles.bar, { opacity: props.barOpacity ?? 1 }]}>
      {left ? (
        <Touch label="返回" hitSlop={12} style={[styles.control, styles.left]} onPress={props.onLeft}>
          {left}
        </Touch>
      ) : null}
      <Animated.Text role={props.title ? 'heading' : undefined} numberOfLines={1} style={styles.title}>
        {props.title}
      </Animated.Text>
      {right ? (
        <Touch
          label={props.rightElemet ? undefined : '搜索'}
          hitSlop={10}
          style={[styles.control, styles.right]}
          onPress={props.onSearch}
        >
          <View>{right}</View>
        </Touch>
      ) : null}
    </Animated.View>
  );
}

/**
 * An icon of 25 at 10 from the bottom leaves 9 above it in the bar of 44. With the `hitSlop`
 * values its touch area is 49 on the left and 45 on the right.
 */
const styles = StyleSheet.create({
  bar: {
    width: '100%',
    height: 44,
    paddingHorizontal: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  title: { fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  control: { position: 'absolute', bottom: 10 },
  left: { left: 18 },
  right: { right: 18 },
  icon: { width: 25, height: 25 },
});
