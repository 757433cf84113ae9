import { events } from './events';

/** Tells the member in a banner that the platform couldn't do something, or did it in another way. */
export const notice = (text: string, kind: 'info' | 'success' | 'error' = 'info') =>
  events.emit('PlatformNotice', { kind, text });
