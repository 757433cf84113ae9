/*
 * Draws a button in one of two forms: a plain `View` without handlers when disabled, otherwise a
 * `Touch` that holds a spinner, a picture or the title, in that order of precedence. An unread
 * badge may lie on top of the second form only.
 */
import {
  ActivityIndicator,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { palette, themeConstants } from '../theme';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';
import { Touch } from './Touch';

interface RoundButtonProps {
  title?: string;
  /** Must set the size and colour, because the button has none of its own. */
  buttonStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  /** The largest factor by which the system's text size may enlarge the title, for buttons of a fixed size. */
  largestScale?: number;
  onPress?: () => void;
  onLongPress?: () => void;
  disable?: boolean;
  loading?: boolean;
  /** Shown instead of the title, which is then the name for screen readers. */
  backImage?: PictureSource;
  imageStyle?: StyleProp<ImageStyle>;
  unreadCount?: number | string;
}

/** The general button of forms and dialogs. */
export function RoundButton(props: RoundButtonProps) {
  const { title, buttonStyle, titleStyle, onPress, onLongPress, disable, loading, backImage } = props;
  const words = (
    <Text numberOfLines={1} maxFontSizeMultiplier={props.largestScale} style={[styles.title, titleStyle]}>
      {title}
    </Text>
  );
  // Loading takes precedence over `disable`, so the spinner still shows when both are set. Here
  // the grey comes after `buttonStyle` and wins; the loading colour below comes before it, so a
  // background set by the caller replaces it.
  if (disable && !loading) {
    return (
      <View role="button" aria-disabled style={[styles.container, buttonStyle, styles.disabled]}>
        {words}
      </View>
    );
  }
  // Hides the badge for 0, `'0'` and an empty string. A text such as `'99+'` becomes NaN, which
  // isn't 0, so it is shown as it is.
  const unread = Number(props.unreadCount) === 0 ? undefined : props.unreadCount;
  // A label is needed when the title isn't drawn or when a count has to be read with it: the title
  // 消息 with 3 unread gives "消息，3 条未读".
  return (
    <Touch
      label={unread === undefined ? (backImage || loading ? title : undefined) : `${title}，${unread} 条未读`}
      busy={loading}
      onPress={onPress}
      onLongPress={onLongPress}
      hitSlop={reach}
      style={[styles.container, loading && styles.loading, buttonStyle]}
    >
      {loading ? (
        <ActivityIndicator size="small" color={themeConstants.WHITE_COLOR} />
      ) : backImage ? (
        <Picture source={backImage} style={props.imageStyle} />
      ) : (
        words
      )}
      {unread === undefined ? null : (
        <View style={styles.badge}>
          <Text style={styles.count}>{unread}</Text>
        </View>
      )}
    </Touch>
  );
}

/**
 * Adds 2 points above and below, so a button 40 high can be touched over 44.
 */
const reach = { top: 2, bottom: 2 };

const styles = StyleSheet.create({
  container: { alignItems: 'center', justifyContent: 'center', borderRadius: 20 },
  loading: { backgroundColor: '#e58594' },
  disabled: { backgroundColor: themeConstants.DISABLE_COLOR },
  title: { fontSize: themeConstants.SUNTEXT_FONT, color: themeConstants.WHITE_COLOR },
  badge: {
    position: 'absolute',
    top: 2,
    left: 35,
    zIndex: 1,
    minWidth: 16,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.unread,
  },
  count: { fontSize: 12, lineHeight: 16, fontWeight: '500', color: themeConstants.WHITE_COLOR },
});
