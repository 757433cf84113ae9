/*
 * Lays out a row with an icon and a title on the left and one of several endings on the right.
 * `rightElement` comes first, then the accessory group with its tail and arrow, then the plain
 * tail text. The same content goes into a pressable `Touch` or a plain `View`, depending on
 * `onPress`. The shrink factors in the styles decide which side gives way when the texts are too
 * long.
 */
import type { ReactNode } from 'react';
import {
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import arrow from '../image/tabbar_home_acc.png';
import { themeConstants } from '../theme';
import { commonStyles } from './commonStyles';
import { memoRow } from './memoRow';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';
import { Touch } from './Touch';

interface StaticCellProps {
  icon?: PictureSource;
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  tail?: string;
  tailStyle?: StyleProp<TextStyle>;
  /**
   * Drawn only together with the accessory, between the tail and the arrow.
   */
  tailIcon?: PictureSource;
  /** Shown instead of the tail text if the cell has an accessory. */
  tailElement?: ReactNode;
  hasAccessory?: boolean;
  accessoryIcon?: PictureSource;
  /**
   * Replaces the arrow's own style completely, so it has to bring a width and height. It also
   * switches the picture from 'center' to 'cover', so that it fills that size.
   */
  accStyle?: StyleProp<ImageStyle>;
  /** Shown instead of everything on the right. */
  rightElement?: ReactNode;
  hasBottomBorder?: boolean;
  staticCellStyle?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

/** A row of a menu, of the settings or of a list of facts. */
export const StaticCell = memoRow(function StaticCell(props: StaticCellProps) {
  const { icon, hasAccessory, rightElement, onPress } = props;
  const style = [
    commonStyles.row_sb_ctr,
    styles.cell,
    props.hasBottomBorder && styles.border,
    props.staticCellStyle,
  ];
  // An empty tail yields null rather than an empty text, which would still take up the gap of 15
  // beside the title.
  const tail = props.tail ? (
    <Text numberOfLines={1} style={[styles.text, styles.tail, props.tailStyle]}>
      {props.tail}
    </Text>
  ) : null;
  // `??` lets null and undefined fall through to the next choice, while `false` as `rightElement`
  // counts as given and leaves the right side empty.
  const content = (
    <>
      <View style={[styles.left, !!(props.tail || props.tailElement) && styles.beside]}>
        {icon ? <Picture source={icon} style={styles.icon} /> : null}
        <Text numberOfLines={1} style={[styles.text, props.titleStyle]}>
          {props.title}
        </Text>
      </View>
      {rightElement ??
        (hasAccessory ? (
          <View style={styles.right}>
            {props.tailElement ?? tail}
            {props.tailIcon ? <Picture source={props.tailIcon} style={styles.tailIcon} /> : null}
            <Picture
              source={props.accessoryIcon ?? arrow}
              resizeMode={props.accStyle ? 'cover' : 'center'}
              style={props.accStyle ?? styles.arrow}
            />
          </View>
        ) : (
          tail
        ))}
    </>
  );
  // Without a handler the row isn't a `Touch`, so screen readers don't announce a button that does
  // nothing.
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Touch hitSlop={reach} style={style} onPress={onPress}>
      {content}
    </Touch>
  );
});

/**
 * Extends the row's height of 40 to a touch area of 45.
 */
const reach = { top: 2, bottom: 3 };

const { TEXT_FONT, TEXT_COLOR, ASSIST_COLOR, WHITE_COLOR, DIVISION_BACK_COLOR } = themeConstants;
/**
 * A factor of 1000 against 1 makes the tail lose nearly all the missing width before the title
 * does. With `beside` the title side doesn't shrink at all but stops at 75%: of 300 points it gets
 * at most 225, which leaves 60 for the tail after the gap of 15.
 */
const styles = StyleSheet.create({
  cell: { height: 40, gap: 15, backgroundColor: WHITE_COLOR },
  border: { borderBottomWidth: 1, borderBottomColor: DIVISION_BACK_COLOR },
  left: { flexShrink: 1, flexDirection: 'row', alignItems: 'center' },
  icon: { width: 25, height: 25, marginRight: 10 },
  text: { flexShrink: 1, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  tail: { flexShrink: 1000, color: ASSIST_COLOR, textAlign: 'right' },
  /** The title may take up to three quarters of the row before the tail gets more room. */
  beside: { flexShrink: 0, maxWidth: '75%' },
  right: { flexShrink: 1000, flexDirection: 'row', alignItems: 'center' },
  tailIcon: { width: 16, height: 16, marginLeft: 6, marginBottom: 3 },
  arrow: { width: 7, height: 18, marginLeft: 8 },
});
