/*
 * Lays out a bar with a back button and a title, and gives the rest of the screen to the children.
 * It keeps no state: `onClose` leaves the closing to the caller, and `dark` switches the status
 * bar, arrow, title and background together.
 */
import type { ReactNode } from 'react';
import { Image, Pressable, StatusBar, StyleSheet, Text, View } from 'react-native';
import whiteArrow from '../image/navigation_back.png';
import darkArrow from '../image/navigation_back_black.png';
import { themeConstants } from '../theme';
import { statusBarHeight } from './device';

interface ViewerProps {
  title?: string;
  /** White on black, for videos. */
  dark?: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** A page above the whole app with a back button, for videos, web pages and documents. */
export function Viewer({ title, dark, onClose, children }: ViewerProps) {
  return (
    <View style={[styles.page, dark && styles.dark]}>
      <StatusBar barStyle={dark ? 'light-content' : 'dark-content'} />
      <View style={styles.bar}>
        <Pressable role="button" aria-label="返回" style={styles.back} onPress={onClose}>
          <Image source={dark ? whiteArrow : darkArrow} style={styles.arrow} />
        </Pressable>
        <Text style={[styles.title, dark && styles.light]} numberOfLines={1}>
          {title}
        </Text>
        <View style={styles.back} />
      </View>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const { TEXT_COLOR, TITLE_FONT, WHITE_COLOR } = themeConstants;

/**
 * The bar ends with an empty view in the same `back` style as the button, which keeps the title
 * centred. On a screen 390 wide, the title gets 390 − 2 × 52 = 286. The top padding keeps the bar
 * below the status bar.
 */
const styles = StyleSheet.create({
  page: { flex: 1, paddingTop: statusBarHeight, backgroundColor: WHITE_COLOR },
  dark: { backgroundColor: '#000' },
  bar: { height: 44, flexDirection: 'row', alignItems: 'center' },
  back: { width: 52, height: 44, paddingLeft: 15, justifyContent: 'center' },
  arrow: { width: 22, height: 22 },
  title: { flex: 1, fontSize: TITLE_FONT, lineHeight: 24, color: TEXT_COLOR, textAlign: 'center' },
  light: { color: WHITE_COLOR },
  content: { flex: 1 },
});
