import { events } from './events';

/** Tells the member in a banner what the platform could not do, or did in another way. */
export const notice = (text: string, kind: 'info' | 'success' | 'error' = 'info') =>
  events.emit('PlatformNotice', { kind, text });
