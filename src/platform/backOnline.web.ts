/** Calls the listener when the network is available again. */
export const onBackOnline = (listener: () => void): void =>
  globalThis.window?.addEventListener('online', listener);
