/** Height of the status bar, which the app draws itself in the browser. */
export const statusBarHeight: number = 24;

/** True, because the browser build offers the same as the Android app. */
export const isAndroid: boolean = true;

/** The type of this device for the push service. */
export const deviceType: string = 'browser';

export const isTablet: boolean = false;
