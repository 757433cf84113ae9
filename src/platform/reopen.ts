import { restart, restarted } from './restart';
import { storage } from './storage';

interface Place {
  name: string;
  params: object;
}

const KEY = 'kinmora_reopen';

/** Returns the page to open again after a restart. The app's root sets this function. */
export const front: { page: () => Place | undefined } = { page: () => undefined };

/** Restarts the app and opens the current page again. */
export async function restartHere(): Promise<never> {
  const here = front.page();
  if (here) await storage.set(KEY, JSON.stringify(here)).catch(console.warn);
  return restart();
}

/** Returns the page that was open when the app restarted itself. Later calls return nothing. */
export async function placeBefore(): Promise<Place | undefined> {
  if (!(await restarted)) return undefined;
  const stored = await storage.get(KEY).catch(console.warn);
  if (!stored) return undefined;
  await storage.remove(KEY).catch(console.warn);
  return JSON.parse(stored);
}
