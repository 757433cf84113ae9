import type { News } from './types';

const channel = globalThis.BroadcastChannel && new BroadcastChannel('kinmora');

/** Sends news to the app's other windows in this browser. They share the storage, but not the memory. */
export const windows = {
  tell: (news: News): void => channel?.postMessage(news),
  /** Adds a listener and returns a function that removes it. */
  hear(news: News, listener: () => void): () => void {
    const hear = ({ data }: MessageEvent) => data === news && listener();
    channel?.addEventListener('message', hear);
    return () => channel?.removeEventListener('message', hear);
  },
};
