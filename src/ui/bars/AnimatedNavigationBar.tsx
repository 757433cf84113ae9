import { Animated, StyleSheet } from 'react-native';
import search from '../../image/tabbar_home_navigationBarSearch.png';
import { themeConstants } from '../../theme';
import { type AnimatedNumber, NavigationBar, type NavigationBarProps } from './NavigationBar';

interface AnimatedNavigationBarProps extends Pick<NavigationBarProps, 'title' | 'rightElemet' | 'onSearch'> {
  navigationBarOpacity: AnimatedNumber;
  /** How far the bar stands below the upper edge. */
  navigationBarTop: AnimatedNumber;
  /** Too faint to be used yet. */
  hidden?: boolean;
}

/** The bar that comes down over a tab's list as it scrolls; the screen ties both values to its offset. */
export function AnimatedNavigationBar(props: AnimatedNavigationBarProps) {
  return (
    <Animated.View
      inert={props.hidden}
      style={[
        styles.bar,
        // Moving it costs no layout, as a margin would.
        { opacity: props.navigationBarOpacity, transform: [{ translateY: props.navigationBarTop }] },
      ]}
    >
      <NavigationBar
        title={props.title}
        rightIcon={search}
        rightElemet={props.rightElemet}
        onSearch={props.onSearch}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    top: 0,
    zIndex: 10,
    width: '100%',
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
