/** Height of the strip at the top of the screen that belongs to the system; the app draws one itself here. */
export const statusBarHeight: number = 24;

/** The browser offers whatever the Android app does. */
export const isAndroid: boolean = true;

/** What the push service calls the device. */
export const deviceType: string = 'browser';

export const isTablet: boolean = false;
