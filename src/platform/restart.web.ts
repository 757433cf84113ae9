import { RESTART_MARK } from './restartMark';
import { storage } from './storage';

/** Restarts the app. Never settles, so the caller doesn't continue. */
export function restart(): Promise<never> {
  // A window keeps its name when the page is reloaded.
  window.name = RESTART_MARK;
  location.reload();
  // The page continues to run until the new one has loaded. Closing the storage keeps it from writing data that
  // the next member would find.
  return storage.close();
}

const again = globalThis.window?.name === RESTART_MARK;
if (again) window.name = '';

/** Whether the app has restarted itself. The launch screen is skipped then. */
export const restarted = Promise.resolve(again);
