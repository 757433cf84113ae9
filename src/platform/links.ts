import { Linking } from 'react-native';

/** Opens an address in the app that is made for it; rejects when there is none. */
export const openURL = async (url: string): Promise<void> => {
  await Linking.openURL(url);
};

/** The system's page of what this app may do. */
export const openSettings = (): Promise<void> => Linking.openSettings();

/** Tells when an address of the app's own brings the running app back; the answer ends that. */
export function onOpenedByAddress(listener: (here: boolean) => void): () => void {
  const subscription = Linking.addEventListener('url', () => listener(true));
  return () => subscription.remove();
}
