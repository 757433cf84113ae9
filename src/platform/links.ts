import { Linking } from 'react-native';

/** Opens an address in the app that is made for it; rejects when there is none. */
export const openURL = async (url: string): Promise<void> => {
  await Linking.openURL(url);
};

/** Whether an app for this address is installed. */
export const canOpenURL = (url: string): Promise<boolean> => Linking.canOpenURL(url).catch(() => false);

/** Calls the listener whenever the running app is opened through its own address. */
export function onOpenedByURL(listener: (url: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}
