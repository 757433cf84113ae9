import { restart, restarted } from './restart';
import { storage } from './storage';

interface Place {
  name: string;
  params: object;
}

const KEY = 'kinmora_reopen';

/** Where the app stands, as far as it can be opened again. The navigator fills it in. */
export const front: { page: () => Place | undefined } = { page: () => undefined };

/** Starts the app anew and leads back to the page in front. */
export async function restartHere(): Promise<never> {
  const here = front.page();
  if (here) await storage.set(KEY, JSON.stringify(here)).catch(console.warn);
  return restart();
}

/** The page that was in front when the app started itself anew. Known once. */
export async function placeBefore(): Promise<Place | undefined> {
  if (!(await restarted)) return undefined;
  const stored = await storage.get(KEY).catch(console.warn);
  if (!stored) return undefined;
  await storage.remove(KEY).catch(console.warn);
  return JSON.parse(stored);
}
