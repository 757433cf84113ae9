import { Animated, StyleSheet } from 'react-native';
import search from '../../image/tabbar_home_navigationBarSearch.png';
import { themeConstants } from '../../theme';
import { type AnimatedNumber, NavigationBar, type NavigationBarProps } from './NavigationBar';

interface AnimatedNavigationBarProps extends Pick<NavigationBarProps, 'title' | 'rightElemet' | 'onSearch'> {
  navigationBarOpacity: AnimatedNumber;
  /** The distance from the upper edge of the screen. */
  navigationBarTop: AnimatedNumber;
  /** Set while the bar is too transparent to be used. */
  hidden?: boolean;
}

/** The bar that appears above a tab's list as it is scrolled. `useFadingBar` calculates its values. */
export function AnimatedNavigationBar(props: AnimatedNavigationBarProps) {
  return (
    <Animated.View
      inert={props.hidden}
      style={[
        styles.bar,
        // A transform doesn't cause a new layout, as a margin would.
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
