import { reloadAppAsync } from 'expo';
import { DevSettings } from 'react-native';
import { storage } from './storage';

const KEY = 'kinmora_restarted';

/** Restarts the app. Never settles, so the caller doesn't continue. */
export async function restart(): Promise<never> {
  await storage.set(KEY, 'yes').catch(console.warn);
  const closed = storage.close();
  await reloadAppAsync().catch(console.warn);
  // Inside another app, such as Expo Go, the call above may do nothing.
  setTimeout(() => DevSettings.reload(), 1000);
  return closed;
}

/** Whether the app has restarted itself. The launch screen is skipped then. */
export const restarted: Promise<boolean> = storage.get(KEY).then(
  async (stored) => {
    if (stored) await storage.remove(KEY);
    return stored !== null;
  },
  () => false,
);
