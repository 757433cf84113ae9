/*
 * Builds the table from which React Native's JavaScript gets its native modules by name. Much of
 * it answers with fixed values that describe one Android phone in the foreground. The other part
 * shares the device record: it reads the window and the starting address from there and notes what
 * the app does, such as opened addresses and faults, so that a test can look at it later.
 * Animations and network come from their own factories and are merged into the same table.
 */
import { join } from 'node:path';
import { clearImmediate, setImmediate } from 'node:timers';
import { pathToFileURL } from 'node:url';
import { expo } from '../../../app.json';
import { dependencies } from '../../../package.json';
import { createAnimations } from './animations';
import type { Device } from './device';
import { createNetwork } from './network';

const nothing = () => {};
/**
 * Expects an exact version: 1.2.3 gives 1, 2 and 3, while a range sign in front would turn major
 * into NaN.
 */
const [major, minor, patch] = dependencies['react-native'].split('.').map(Number);

/** Stand-ins for React Native's own native modules on Android. */
export function systemModules(device: Device): Record<string, object> {
  const { width, height, statusBar, navigationBar } = device.window;
  // The window is given in layout units and the phone has two pixels for each. A window of 360 by
  // 640 becomes 720 by 1280 pixels, and the density is 320 because Android counts 160 dots per
  // inch as scale 1.
  const pixels = { width: width * 2, height: height * 2, scale: 2, fontScale: 1, densityDpi: 320 };
  // Wraps values as a module that hands out its constants on request. Each call returns the same
  // object.
  const constants = (values: object) => ({ getConstants: () => values });
  const events = { addListener: nothing, removeListeners: nothing };
  return {
    PlatformConstants: constants({
      isTesting: true,
      isDisableAnimations: false,
      reactNativeVersion: { major, minor, patch, prerelease: null },
      Version: 35,
      Release: '15',
      Model: 'phone',
      uiMode: 'normal',
    }),
    DeviceInfo: constants({
      Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
      isEdgeToEdge: true,
    }),
    RNCSafeAreaContext: constants({
      initialWindowMetrics: {
        frame: { x: 0, y: 0, width, height },
        insets: { top: statusBar, bottom: navigationBar, left: 0, right: 0 },
      },
    }),
    SourceCode: constants({ scriptURL: 'http://service:8081/index.bundle' }),
    I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
    UIManager: constants({}),
    NativeMicrotasksCxx: { queueMicrotask: (task: () => void) => void Promise.resolve().then(task) },
    NativeIdleCallbacksCxx: { requestIdleCallback: setImmediate, cancelIdleCallback: clearImmediate },
    StatusBarManager: {
      ...constants({ HEIGHT: statusBar, DEFAULT_BACKGROUND_COLOR: 0 }),
      setColor: nothing,
      setTranslucent: nothing,
      // Keeps only the latest style, which colours the clock and icons of the status bar.
      setStyle: (style: string) => {
        device.clock = style;
      },
      setHidden: nothing,
    },
    AppState: {
      ...events,
      ...constants({ initialAppState: 'active' }),
      // Answers through the callback before it returns, not through a promise.
      getCurrentAppState: (report: (state: object) => void) => report({ app_state: 'active' }),
    },
    Appearance: { ...events, getColorScheme: () => 'light', setColorScheme: nothing },
    AccessibilityInfo: {
      isReduceMotionEnabled: (report: (on: boolean) => void) => report(false),
      isTouchExplorationEnabled: (report: (on: boolean) => void) => report(false),
    },
    ExceptionsManager: {
      // Only the message is kept. It joins the list that also receives the app's console errors
      // and warnings.
      reportException: ({ message }: { message: string }) => device.faults.push(message),
    },
    DeviceEventManager: {
      // React Native calls this when nothing in the app has handled the back button, which on a
      // phone leaves the app.
      invokeDefaultBackPressHandler: () => {
        device.left = true;
      },
    },
    IntentAndroid: {
      // Read at the time of the call, so an address set before the app asks still counts. It is
      // null after a plain start.
      getInitialURL: async () => device.startedWith,
      canOpenURL: async () => false,
      // Notes every address, but one with the app's own scheme also comes back as a url event, as
      // when a phone hands a link to an app that is already running.
      async openURL(url: string) {
        device.opened.push(url);
        if (url.startsWith(`${expo.scheme}:`)) device.emit('url', { url });
      },
      // Goes into the same list as the addresses, as the plain word settings.
      openSettings: async () => void device.opened.push('settings'),
    },
    ShareModule: {
      // Reports the share as completed at once, and the message can be found among the opened
      // addresses.
      share: async ({ message }: { message: string }) => {
        device.opened.push(message);
        return { action: 'sharedAction' };
      },
    },
    ImageLoader: { getSize: async () => ({ width: 320, height: 240 }), prefetchImage: async () => true },
    RNViewShot: { captureRef: async () => pathToFileURL(join(__dirname, '../../../art/screens.png')).href },
    SoundManager: { playTouchSound: nothing },
    KeyboardObserver: events,
    FileReaderModule: {},
    DevSettings: { ...events, addMenuItem: nothing, reload: () => device.reload() },
    NativeAnimatedModule: { ...events, ...createAnimations() },
    ...createNetwork(device),
  };
}
