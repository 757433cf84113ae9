import { storage } from './storage';

const MARK = 'kinmora restarted';

/** Starts the app anew. Never settles, so the caller doesn't continue. */
export function restart(): Promise<never> {
  // It stays with this window, and the reload leaves it as it is.
  window.name = MARK;
  location.reload();
  // The page runs on until the new one is here. What it stored now, the next member would find.
  return storage.close();
}

const again = globalThis.window?.name === MARK;
if (again) window.name = '';

/** Whether the app has started itself: then nobody wants to look at its logo. */
export const restarted = Promise.resolve(again);
