const MARK = 'kinmora restarted';

/** Starts the app anew. Whoever waits for it waits for ever: nothing that was begun goes on. */
export function restart(): Promise<never> {
  // It stays with this window, and the reload leaves it as it is.
  window.name = MARK;
  location.reload();
  return new Promise(() => {});
}

const again = globalThis.window?.name === MARK;
if (again) window.name = '';

/** Whether the app has started itself: then nobody wants to look at its logo. */
export const restarted = Promise.resolve(again);
