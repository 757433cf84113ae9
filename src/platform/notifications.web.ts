import { notice } from './notice';
import type { Note } from './types';

/** Some browsers have none, or none outside https. */
const offered = 'Notification' in globalThis;

export const areNotificationsAllowed = async (): Promise<boolean> =>
  offered && Notification.permission === 'granted';

/** Where the member allows or forbids them. */
export async function openNotificationSettings(): Promise<void> {
  if (offered && Notification.permission === 'default') {
    await Notification.requestPermission();
    // Screens ask again whenever the app comes back from the settings.
    document.dispatchEvent(new Event('visibilitychange'));
  } else {
    notice(offered ? '请点地址栏左边的图标，在网站设置里修改通知权限' : '这个浏览器不支持通知');
  }
}

let opened: (extras: Record<string, unknown>) => void = () => {};

/** Shows a notification of the system; nothing where the member has forbidden them. */
export async function showNotification({ title, content, extras }: Note): Promise<void> {
  if (!offered || (await Notification.requestPermission()) !== 'granted') return;
  try {
    const note = new Notification(title, { body: content });
    note.onclick = () => {
      window.focus();
      note.close();
      opened(extras);
    };
  } catch {
    // Browsers on phones allow them to installed pages only.
    notice(`${title}：${content}`);
  }
}

/** Calls the listener for each opened notification. */
export function onNotificationOpened(listener: (extras: Record<string, unknown>) => void): void {
  opened = listener;
}
