import * as Notifications from 'expo-notifications';
import { LogBox } from 'react-native';
import { openSettings } from './links';
import type { Note } from './types';

// Expo Go lacks push notifications, which the app doesn't use. The warning would cover the tabs.
LogBox.ignoreLogs([/expo-notifications.*Expo Go/]);

export async function areNotificationsAllowed(): Promise<boolean> {
  return (await Notifications.getPermissionsAsync()).granted;
}

/** Opens the settings in which the member can allow notifications. */
export const openNotificationSettings = openSettings;

/** Shows a system notification if the member has allowed it. */
export async function showNotification({ title, content, extras }: Note): Promise<void> {
  if (!(await Notifications.requestPermissionsAsync()).granted) return;
  await Notifications.scheduleNotificationAsync({
    content: { title, body: content, data: extras },
    trigger: null,
  });
}

/** Calls the listener for each notification that the member opens, including the one that started the app. */
export function onNotificationOpened(listener: (extras: Record<string, unknown>) => void): void {
  Notifications.setNotificationHandler({
    handleNotification: async () => ({
      shouldShowBanner: true,
      shouldShowList: true,
      shouldPlaySound: false,
      shouldSetBadge: false,
    }),
  });
  const open = ({ notification }: Notifications.NotificationResponse) =>
    listener(notification.request.content.data ?? {});
  const first = Notifications.getLastNotificationResponse();
  if (first) {
    Notifications.clearLastNotificationResponse();
    open(first);
  }
  Notifications.addNotificationResponseReceivedListener(open);
}
