import type { News } from './types';

const channel = globalThis.BroadcastChannel && new BroadcastChannel('kinmora');

/** The app's other windows in this browser. They share its storage, but nothing that is in memory. */
export const windows = {
  tell: (news: News): void => channel?.postMessage(news),
  /** Listens until the returned function is called. */
  hear(news: News, listener: () => void): () => void {
    const hear = ({ data }: MessageEvent) => data === news && listener();
    channel?.addEventListener('message', hear);
    return () => channel?.removeEventListener('message', hear);
  },
};
