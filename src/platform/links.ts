import { Linking } from 'react-native';

/** Opens an address in the app that is made for it; rejects when there is none. */
export const openURL = async (url: string): Promise<void> => {
  await Linking.openURL(url);
};

/** Whether an app for this address is installed. */
export const canOpenURL = (url: string): Promise<boolean> => Linking.canOpenURL(url).catch(() => false);

/** Calls the listener whenever the running app is opened through its own address, as payment apps do. */
export function onOpenedByURL(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}

/** The system's page of what this app may do. */
export const openSettings = (): Promise<void> => Linking.openSettings();
