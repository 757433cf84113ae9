/*
 * Lays a bar with a centred title over the top of a page, with an optional back arrow and an
 * element of the caller's on the right. The caller drives the fading through `barOpacity`; the bar
 * holds no state of its own. Only the title takes part in the row's layout, which is why the
 * controls beside it need absolute positions: in the flow they would push it off centre.
 */
import type { ReactNode } from 'react';
import { Animated, StyleSheet } from 'react-native';
import back from '../../image/navigation_back_black.png';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import { Touch } from '../Touch';
import type { NavigationBarProps } from './NavigationBar';

interface DetailNavigationBarProps extends Pick<NavigationBarProps, 'title' | 'barOpacity'> {
  /**
   * Without it no arrow is drawn, and `onBack` is never called.
   */
  hasLeftIcon?: boolean;
  onBack?: () => void;
  /** Must have an absolute position. */
  rightEelement?: ReactNode;
}

/** The bar that fades in on a detail page as it is scrolled. */
export function DetailNavigationBar(props: DetailNavigationBarProps) {
  // Only a missing opacity means fully visible. A 0 is kept, because `??` doesn't replace it.
  return (
    <Animated.View style={[styles.bar, { opacity: props.barOpacity ?? 1 }]}>
      {props.hasLeftIcon ? (
        <Touch label="返回" hitSlop={5} style={styles.back} onPress={props.onBack}>
          <Picture source={back} style={styles.arrow} />
        </Touch>
      ) : null}
      <Animated.Text role="heading" numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.title}>
        {props.title}
      </Animated.Text>
      {props.rightEelement}
    </Animated.View>
  );
}

/**
 * The numbers for arrow and title belong together. Above the border of 1 the bar has 33 points.
 * The back button reaches from -1 to 37 and the title from 6 to 30, so both are centred at 18. A
 * change to one height or offset needs a matching change to the other.
 */
const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    zIndex: 100000,
    // Lets presses through to the page while the bar is invisible.
    pointerEvents: 'box-none',
    width: '100%',
    height: 34,
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'flex-end',
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.DIVISION_BACK_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  back: {
    position: 'absolute',
    left: 0,
    // Aligns the arrow with the title.
    bottom: -4,
    width: 60,
    height: 38,
    paddingLeft: 15,
    justifyContent: 'center',
  },
  arrow: { width: 22, height: 22 },
  title: {
    maxWidth: 120,
    marginBottom: 3,
    fontSize: 18,
    lineHeight: 24,
    fontWeight: 'bold',
    color: '#333',
  },
});
