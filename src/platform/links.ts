import { Linking } from 'react-native';
import { isFileAddress } from './fileAddress';

/** Opens an address in the app that is responsible for it. Rejects if there is none. */
export const openURL = async (url: string): Promise<void> => {
  await Linking.openURL(url);
};

/** Opens the system's settings for this app. */
export const openSettings = (): Promise<void> => Linking.openSettings();

/**
 * Calls the listener when an address of the app brings it to the front again. Returns a function that removes
 * it.
 */
export function onOpenedByAddress(listener: (here: boolean) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => {
    if (!isFileAddress(url)) listener(true);
  });
  return () => subscription.remove();
}
