import Constants from 'expo-constants';
import { Platform } from 'react-native';

/** Height of the strip at the top of the screen that belongs to the system. */
export const statusBarHeight = Constants.statusBarHeight;

export const isAndroid: boolean = Platform.OS === 'android';

/** What the push service calls the device. */
export const deviceType: string = Platform.OS;

export const isTablet: boolean = Platform.OS === 'ios' && Platform.isPad;
