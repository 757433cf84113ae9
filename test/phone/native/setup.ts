import { format } from 'node:util';
import type { Device } from './device';
import { systemModules } from './system';
import { createTimers } from './timers';
import { createViews } from './views';

// Developer tools, which would try to connect to their servers.
jest.mock('react-native/Libraries/Core/setUpReactDevTools', () => ({}));
jest.mock('expo/src/async-require/messageSocket', () => ({}));
jest.mock('expo/devtools', () => ({ getDevToolsPluginClientAsync: () => new Promise(() => {}) }));

// Journeys have many steps, and the computer may be busy.
jest.setTimeout(60_000);

/** Functions of the app's JavaScript that native code can call. */
const callable = new Map<string, () => Record<string, (...values: unknown[]) => void>>();
const call = (module: string, operation: string, ...values: unknown[]) =>
  callable
    .get(module)?.()
    [operation]?.(...values);

// On a phone, Expo's native library installs these two before the packages run.
require('expo-modules-core/src/polyfill/dangerous-internal').installExpoGlobalPolyfill();
const { expo } = globalThis;

const device: Device = {
  // A small phone, because the keyboard leaves the least room there.
  window: { width: 360, height: 640, statusBar: 24, navigationBar: 48 },
  address: { host: '127.0.0.1', port: 0 },
  emit: (event, value) => call('RCTDeviceEventEmitter', 'emit', event, value),
  hosted: !!process.env.EXPO_GO_CODE,
  reload() {},
  waiting: new Set(),
  endings: new Set(),
  opened: [],
  saved: [],
  chosen: [],
  clipboard: '',
  clock: '',
  injected: [],
  startedBy: null,
  startedWith: null,
  faults: [],
  left: false,
};

const views = createViews(outside.yoga, device);
const modules: Record<string, object> = {
  ...systemModules(device),
  NativeDOMCxx: views.references,
  RNCWebViewModule: views.webPages.module,
};
Object.assign(globalThis, {
  ...createTimers(device),
  __DEV__: true,
  window: globalThis,
  HermesInternal: { hasPromise: () => true },
  RN$Bridgeless: true,
  RN$registerCallableModule: (name: string, load: () => never) => callable.set(name, load),
  nativeFabricUIManager: views.manager,
  nativeModuleProxy: {},
  __turboModuleProxy: (name: string) => modules[name],
  __nativeComponentRegistry__hasComponent: (name: string) => name !== 'DebuggingOverlay',
  phone: { device, views, call },
});
Object.assign(expo, {
  modules: require('./expo').expoModules(device),
  reloadAppAsync: async () => device.hosted || device.reload(),
  getViewConfig: () => ({
    validAttributes: { source: true },
    directEventTypes: {
      topLoad: { registrationName: 'onLoad' },
      topMessage: { registrationName: 'onMessage' },
    },
  }),
});

// React Native replaces these functions at each start of the app, so they are set again when it ends.
const silent = () => {};
function report(...words: unknown[]) {
  const fault = format(...words);
  // The app hides this warning, because it doesn't use push notifications.
  if (!/^\[expo-notifications\].*unavailable in Expo Go/.test(fault)) device.faults.push(fault);
}
device.endings.add(() => Object.assign(console, { error: report, warn: report, info: silent, log: silent }));

// React Native's globals load a module when they are read. Jest reads all enumerable globals in the end, so
// they are hidden from it.
afterAll(() => {
  for (const [name, { get }] of Object.entries(Object.getOwnPropertyDescriptors(globalThis)))
    if (get) Object.defineProperty(globalThis, name, { enumerable: false });
});
