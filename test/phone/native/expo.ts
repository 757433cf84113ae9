/*
 * Builds the table of native modules that the Expo packages look up by name. Most entries read or
 * change the shared `device`: pickers take their results from it, while saved files, opened
 * addresses and injected scripts are recorded there for tests to check. Databases and files come
 * from their own factories. Permissions are granted without asking, and modules that merely have
 * to exist are left empty.
 */
import { createHash } from 'node:crypto';
import { basename } from 'node:path';
import { expo } from '../../../app.json';
import { createDatabases } from './database';
import type { Device } from './device';
import { createFiles } from './files';

/**
 * Answers both the question whether a permission is held and the request for it, so no journey
 * meets a refusal.
 */
const granted = async () => ({ granted: true, status: 'granted', canAskAgain: true, expires: 'never' });

/** The packages need these modules to exist, but the app calls none of their functions. */
const UNASKED = [
  'ExpoApplication',
  'ExpoBackgroundNotificationTasksModule',
  'ExpoBadgeModule',
  'ExpoNotificationCategoriesModule',
  'ExpoNotificationChannelGroupManager',
  'ExpoNotificationChannelManager',
  'ExpoNotificationPresenter',
  'ExpoNotificationScheduler',
  'ExpoNotificationsHandlerModule',
  'ExpoPushTokenManager',
  'ExpoVideoThumbnails',
];

/** Stand-ins for the native modules of the Expo packages that the app uses. */
export function expoModules(device: Device): Record<string, object> {
  // Read when the function is called, not on import, so `globalThis.expo` has to be set up before
  // that.
  const { NativeModule, SharedObject } = globalThis.expo;
  // Gives each module an instance of its own. The functions in `own` are assigned last and so
  // replace inherited ones of the same name.
  const module = (own: object) => Object.assign(new NativeModule(), { __expo_module_name__: 'played' }, own);
  // `canceled` is worked out before `splice` empties the list. With two files chosen, the first
  // picker returns both and the next one reports that it was cancelled.
  const chosen = async () => ({ canceled: device.chosen.length === 0, assets: device.chosen.splice(0) });
  return {
    ...Object.fromEntries(UNASKED.map((name) => [name, module({})])),
    ExponentConstants: {
      // Expo Go adds the address from which it has loaded the app.
      get manifest() {
        // A getter, so a change of `hosted` shows at the next read. This object isn't passed
        // through `module`, because `Object.assign` would read the getter once and keep that
        // value. The presence of `ExpoGo` below, however, is decided when the table is built.
        return device.hosted
          ? { ...expo, hostUri: 'service:8081' }
          : { ...expo, extra: { service: 'http://service:8080' } };
      },
      executionEnvironment: 'storeClient',
      statusBarHeight: device.window.statusBar,
    },
    ...(device.hosted && { ExpoGo: module({ projectConfig: {} }) }),
    ExpoAsset: module({ downloadAsync: async (url: string) => url }),
    ExpoSQLite: module(createDatabases()),
    FileSystem: module(createFiles(device)),
    ExponentFileSystem: module({
      getContentUriAsync: async (uri: string) => uri.replace('file:', 'content:'),
    }),
    ExponentImagePicker: module({
      requestCameraPermissionsAsync: granted,
      launchCameraAsync: chosen,
      launchImageLibraryAsync: chosen,
    }),
    ExpoDocumentPicker: module({ getDocumentAsync: chosen }),
    ExpoMediaLibraryNext: module({
      requestPermissionsAsync: granted,
      Query: SharedObject,
      Album: SharedObject,
      Asset: class extends SharedObject {
        static async create(uri: string) {
          // The name is still percent-encoded here, and the pattern allows `%`. So `%E5%9B%BE.jpg`
          // passes, while a name without an extension throws.
          const name = basename(uri);
          // Android finds no type for other names, and only takes pictures and videos.
          if (!/^[\w.\-()%]+\.\w+$/.test(name))
            throw new Error(`Primary directory DCIM not allowed: ${name}`);
          // Decoded, so that tests compare the readable name. A refused name is never recorded.
          device.saved.push(decodeURIComponent(name));
        }
      },
    }),
    ExpoIntentLauncher: module({
      startActivity: async (action: string, { data }: { data: string }) => {
        // One entry holds the action and the address, separated by a space.
        device.opened.push(`${action} ${data}`);
      },
    }),
    ExpoClipboard: module({
      setStringAsync: async (text: string) => {
        device.clipboard = text;
        return true;
      },
      getStringAsync: async () => device.clipboard,
    }),
    ExpoCamera: module({ requestCameraPermissionsAsync: granted, getCameraPermissionsAsync: granted }),
    ExpoCrypto: module({
      digest: (algorithm: string, digest: Uint8Array, data: Uint8Array) => {
        // Node takes `SHA256` where the caller says `SHA-256`. The result goes into the caller's
        // array, which must be long enough for the hash, or `set` throws.
        digest.set(createHash(algorithm.replace('-', '')).update(data).digest());
      },
    }),
    ExpoCryptoAES: module({ EncryptionKey: SharedObject, SealedData: SharedObject }),
    ExpoDomWebViewModule: module({
      ViewPrototypes: {
        ExpoDomWebViewModule: { injectJavaScript: (script: string) => void device.injected.push(script) },
      },
    }),
    ExpoFetchModule: module({ NativeRequest: SharedObject, NativeResponse: SharedObject }),
    ExpoImage: module({ Image: SharedObject }),
    ExpoVideo: module({
      VideoPlayer: class extends SharedObject {
        play() {}
      },
    }),
    ExpoNotificationsEmitter: module({
      // Returns the same tap on every call until it is cleared.
      getLastNotificationResponse: () => device.startedBy,
      clearLastNotificationResponse() {
        device.startedBy = null;
      },
    }),
    ExpoNotificationPermissionsModule: module({
      getPermissionsAsync: granted,
      requestPermissionsAsync: granted,
    }),
    NotificationsServerRegistrationModule: module({ getRegistrationInfoAsync: async () => null }),
  };
}
