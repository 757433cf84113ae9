import { notice } from './notice';
import type { Note } from './types';

/** Some browsers have no notifications, or only on https pages. */
const offered = 'Notification' in globalThis;

export const areNotificationsAllowed = async (): Promise<boolean> =>
  offered && Notification.permission === 'granted';

/** Lets the member allow notifications. */
export async function openNotificationSettings(): Promise<void> {
  if (offered && Notification.permission === 'default') {
    await Notification.requestPermission();
    // Makes the screens check the permission again. They do that when the member returns from the system's
    // settings.
    document.dispatchEvent(new Event('visibilitychange'));
  } else {
    notice(offered ? '请点地址栏左边的图标，在网站设置里修改通知权限' : '这个浏览器不支持通知');
  }
}

let opened: (extras: Record<string, unknown>) => void = () => {};

/** Shows a system notification if the member has allowed it. */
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
    // Browsers on phones only allow notifications to installed pages, so a banner is shown instead.
    notice(`${title}：${content}`);
  }
}

/** Calls the listener for each notification that the member opens. */
export function onNotificationOpened(listener: (extras: Record<string, unknown>) => void): void {
  opened = listener;
}
