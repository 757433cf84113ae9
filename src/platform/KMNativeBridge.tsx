import { appConstants } from '../appConstants';
import { settings } from '../settings';
import { compressVideo } from './compressVideo';
import { showOverlay } from './dialogs';
import { events } from './events';
import { exitApp } from './exitApp';
import { handOver } from './handOver';
import { onOpenedByAddress, openURL } from './links';
import { pickVideo } from './media';
import { offerNewVersion } from './newVersion';
import { notice } from './notice';
import { areNotificationsAllowed, openNotificationSettings } from './notifications';
import { snapshot } from './snapshot';
import type { FlyerRecord, PickedVideo } from './types';
import { sendEvents } from './UMAnalyticsModule';

/**
 * Waits for the code of a viewer. If it can't be loaded, the member is told, because nothing else would happen
 * on the screen.
 */
async function fetched<const Parts extends readonly unknown[]>(parts: Parts) {
  try {
    return await Promise.all(parts);
  } catch (error) {
    if (!(await offerNewVersion())) notice('请检查当前的网络连接', 'error');
    throw error;
  }
}

/** The compressed copies of videos, by the address of the original. */
const copies = new Map<string, Promise<string>>();

/** The native functions that the app needs besides chat, sharing, picking pictures and analytics. */
export const KMNativeBridge = handOver('KMNativeBridge', {
  /** Only needed by a native module that sends requests itself. This app adds the token to each request. */
  saveTokenToLocal: (_token: string): void => {},

  /** Returns the channel through which the app was distributed. */
  getCurrentChannel: (callback: (channel: string) => void): void => callback(appConstants.JPUSH_CHANNEL),

  log: (text: string): void => console.log(text),

  /** Allows sending analytics, because the member has accepted the privacy agreement. */
  allowInitUM: (): void => void sendEvents().catch(console.warn),

  getCurrentNotificationState: (callback: (allowed: boolean) => void): void =>
    void areNotificationsAllowed().then(callback, () => callback(false)),

  goToAppSystemSetting: (): void => void openNotificationSettings().catch(console.warn),

  downloadNewApp: (url: string): void =>
    void openURL(url).catch(() => notice('新版本暂时无法下载，请稍后再试', 'error')),

  exitApp,

  /** Calls back with the address of a compressed copy. `onProgress` receives values from 0 to 1. */
  compressVideo: (
    uri: string,
    _megabytes: number,
    callback: (error: unknown, copy?: string) => void,
    onProgress?: (done: number) => void,
  ): void => {
    // Reuses the copy when a form is sent again. Otherwise the service wouldn't recognise it as the same file.
    const copy = copies.get(uri) ?? compressVideo(uri, onProgress);
    copies.set(uri, copy);
    copy.then(
      (made) => callback(null, made),
      (error) => {
        copies.delete(uri);
        callback(error);
      },
    );
  },

  async pushToVideoPlayerController(uri: string): Promise<void> {
    const [{ VideoView }, { Viewer }] = await fetched([import('./VideoView'), import('./Viewer')]);
    showOverlay({
      as: 'page',
      label: '视频',
      draw: (close) => (
        <Viewer dark onClose={close}>
          <VideoView uri={uri} />
        </Viewer>
      ),
    });
  },

  /**
   * Shows an outside web page, such as one for payments. When that reaches the return page, or the member comes
   * back from another app, the page closes and an `EMFUURL` event is sent. Returns a function that closes it
   * earlier, which the company's native module may lack.
   */
  async pushToWebView(uri: string): Promise<(() => void) | undefined> {
    const [{ WebFrame }, { Viewer }] = await fetched([import('./WebFrame'), import('./Viewer')]);
    // The page may report its return several times before it has closed.
    let returned = false;
    const comeBack = () => {
      if (returned) return;
      returned = true;
      close();
      events.emit('EMFUURL', {});
    };
    const stopWaiting = onOpenedByAddress((here) => here && comeBack());
    const close = showOverlay({
      as: 'page',
      label: '网页',
      draw: (closePage) => (
        <Viewer onClose={closePage}>
          <WebFrame
            uri={uri}
            onAddress={(address) => address.startsWith(settings.returnPage) && comeBack()}
          />
        </Viewer>
      ),
      onClosed: stopWaiting,
    });
    return close;
  },

  /**
   * Draws an invitation flyer and calls back with the picture's local address, or without one if that fails.
   */
  async drawShareImage(flyer: FlyerRecord, callback: (picture?: string) => void): Promise<void> {
    const [code] = await fetched([import('./Flyer')]).catch(() => []);
    if (!code) return callback();
    showOverlay({
      as: 'hidden',
      label: '邀请海报',
      draw: (close) => (
        <code.Flyer
          flyer={flyer}
          onReady={(view) =>
            snapshot(view)
              .then(callback, () => {
                notice('海报暂时无法生成，请稍后再试', 'error');
                callback();
              })
              .finally(close)
          }
        />
      ),
    });
  },

  async pushToPDFController(uri: string): Promise<void> {
    const [{ PdfView }, { Viewer }] = await fetched([import('./PdfView'), import('./Viewer')]);
    showOverlay({
      as: 'page',
      label: '文件',
      draw: (close) => (
        <Viewer onClose={close}>
          <PdfView uri={uri} />
        </Viewer>
      ),
    });
  },

  /** Calls back with one video, whatever the count. Isn't called if none was chosen. */
  pushToVideoPickerController(_count: number, callback: (video: PickedVideo) => void): void {
    pickVideo().then((video) => video && callback(video), console.warn);
  },
});
