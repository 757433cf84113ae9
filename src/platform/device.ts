import Constants from 'expo-constants';
import { Platform } from 'react-native';

/** Height of the system's status bar. */
export const statusBarHeight = Constants.statusBarHeight;

export const isAndroid: boolean = Platform.OS === 'android';

/** The type of this device for the push service. */
export const deviceType: string = Platform.OS;

export const isTablet: boolean = Platform.OS === 'ios' && Platform.isPad;
