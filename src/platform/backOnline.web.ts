/** Calls the listener whenever the network is there again. */
export const onBackOnline = (listener: () => void): void =>
  globalThis.window?.addEventListener('online', listener);
