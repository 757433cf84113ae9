import { Dimensions } from 'react-native';
import { isAndroid, isTablet, statusBarHeight } from '../../platform/device';

const { width: screenWidth, height: screenHeight } = Dimensions.get('window');

// Tablets without a home button are at least 1180 points long.
const roundedTablet = isTablet && Math.max(screenWidth, screenHeight) >= 1180;

/** Whether the system uses the lower edge of the screen. On Android, `SafeArea` leaves it free. */
const isIPhoneX = !isAndroid && (statusBarHeight >= 44 || roundedTablet);
const bottomSafeHeight = isIPhoneX ? 34 : 0;
const NAVIGATION_BAR_HEIGHT = isIPhoneX ? 88 : 64;
const TAB_BAR_HEIGHT = 49;

const pageHeightNoTabNav = screenHeight - bottomSafeHeight;
const pageHeightNoTab = pageHeightNoTabNav - NAVIGATION_BAR_HEIGHT;
const tabScreenHeight = pageHeightNoTab - TAB_BAR_HEIGHT;

export {
  bottomSafeHeight,
  isAndroid,
  isIPhoneX,
  isTablet,
  NAVIGATION_BAR_HEIGHT,
  pageHeightNoTab,
  pageHeightNoTabNav,
  screenHeight,
  screenWidth,
  statusBarHeight,
  tabScreenHeight,
};
