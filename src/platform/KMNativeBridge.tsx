import { appConstants } from '../appConstants';
import { settings } from '../settings';
import { compressVideo } from './compressVideo';
import { showOverlay } from './dialogs';
import { events } from './events';
import { exitApp } from './exitApp';
import { handOver } from './handOver';
import { openURL } from './links';
import { pickVideo } from './media';
import { offerNewVersion } from './newVersion';
import { notice } from './notice';
import { areNotificationsAllowed, openNotificationSettings } from './notifications';
import { snapshot } from './snapshot';
import type { FlyerRecord, PickedVideo } from './types';
import { sendEvents } from './UMAnalyticsModule';

/** The code of what covers the app. Without it nothing would show, so the member hears of it. */
async function fetched<const Parts extends readonly unknown[]>(parts: Parts) {
  try {
    return await Promise.all(parts);
  } catch (error) {
    if (!(await offerNewVersion())) notice('请检查当前的网络连接', 'error');
    throw error;
  }
}

/** Smaller copies of videos, by the address of the original. */
const copies = new Map<string, Promise<string>>();

/** Whatever the app needs of its own native side besides chat, sharing, pictures and analytics. */
export const KMNativeBridge = handOver('KMNativeBridge', {
  /** For a native side that sends requests of its own; ours is given the token with each. */
  saveTokenToLocal: (_token: string): void => {},

  /** Through which channel the app was handed out. */
  getCurrentChannel: (callback: (channel: string) => void): void => callback(appConstants.JPUSH_CHANNEL),

  log: (text: string): void => console.log(text),

  /** Analytics may leave the device from now on: the member has agreed. */
  allowInitUM: (): void => void sendEvents().catch(console.warn),

  getCurrentNotificationState: (callback: (allowed: boolean) => void): void =>
    void areNotificationsAllowed().then(callback, () => callback(false)),

  goToAppSystemSetting: (): void => void openNotificationSettings().catch(console.warn),

  downloadNewApp: (url: string): void =>
    void openURL(url).catch(() => notice('新版本暂时无法下载，请稍后再试', 'error')),

  exitApp,

  /** Answers the address of a copy that is quicker to send; `onProgress` hears from 0 to 1 how far it is. */
  compressVideo: (
    uri: string,
    _megabytes: number,
    callback: (error: unknown, copy?: string) => void,
    onProgress?: (done: number) => void,
  ): void => {
    // The same copy for a form that is sent again, by which the service knows it.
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
   * Shows an outside page. When it reaches the return address, it closes and `EMFUURL` tells the screens.
   * Answers a function that closes it before; a linked module may have none.
   */
  async pushToWebView(uri: string): Promise<(() => void) | undefined> {
    const [{ WebFrame }, { Viewer }] = await fetched([import('./WebFrame'), import('./Viewer')]);
    // The page goes on reporting while it leaves the screen.
    let returned = false;
    return showOverlay({
      as: 'page',
      label: '网页',
      draw: (close) => (
        <Viewer onClose={close}>
          <WebFrame
            uri={uri}
            onAddress={(address) => {
              if (returned || !address.startsWith(settings.returnUrl)) return;
              returned = true;
              close();
              events.emit('EMFUURL', {});
            }}
          />
        </Viewer>
      ),
    });
  },

  /** Draws a member's invitation flyer and answers the picture's local address; nothing when that has failed. */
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

  /** Answers one video, whatever the count; never when none was chosen. */
  pushToVideoPickerController(_count: number, callback: (video: PickedVideo) => void): void {
    pickVideo().then((video) => video && callback(video), console.warn);
  },
});
