import { reloadAppAsync } from 'expo';
import { storage } from './storage';

const KEY = 'kinmora_restarted';

/** Starts the app anew. Whoever waits for it waits for ever: nothing that was begun goes on. */
export async function restart(): Promise<never> {
  await storage.set(KEY, 'yes').catch(console.warn);
  const closed = storage.close();
  await reloadAppAsync();
  return closed;
}

/** Whether the app has started itself: then nobody wants to look at its logo. */
export const restarted: Promise<boolean> = storage.get(KEY).then(
  async (stored) => {
    if (stored) await storage.remove(KEY);
    return stored !== null;
  },
  () => false,
);
