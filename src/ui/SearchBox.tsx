/*
 * Draws a rounded button with a magnifier and one line of text that only imitates an input:
 * nothing can be typed into it, and a press just calls `onSearch`. The caller's styles come last
 * in their arrays, so they win over the defaults, such as the width of 100.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, type ViewStyle } from 'react-native';
import magnifier from '../image/tabbar_home_search.png';
import { themeConstants } from '../theme';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';
import { Touch } from './Touch';

interface SearchBoxProps {
  placeholder?: string;
  onSearch?: () => void;
  searchStyle?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  searchIcon?: PictureSource;
}

/** Looks like a search field. A tap opens the search page. */
export function SearchBox({ placeholder, onSearch, searchStyle, textStyle, searchIcon }: SearchBoxProps) {
  // An empty placeholder also gets the fallback name, because `||` replaces '' where `??` would
  // keep it. The box is 34 high, and 5 more above and below make a touch area of 44.
  return (
    <Touch
      label={placeholder || '搜索'}
      hitSlop={{ top: 5, bottom: 5 }}
      style={[styles.box, searchStyle]}
      onPress={onSearch}
    >
      <Picture source={searchIcon ?? magnifier} label="" style={styles.icon} />
      <Text numberOfLines={1} style={[styles.text, textStyle]}>
        {placeholder}
      </Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  box: {
    width: 100,
    height: 34,
    paddingRight: 15,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 20,
    backgroundColor: themeConstants.GRAY_BACK_COLOR,
  },
  icon: { width: 16, height: 16, marginLeft: 15, marginRight: 8 },
  text: {
    flexShrink: 1,
    fontSize: themeConstants.MINITEXT_FONT,
    lineHeight: 16,
    color: themeConstants.ASSIST_COLOR,
  },
});
