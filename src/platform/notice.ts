import { events } from './events';

/** Tells the member in a banner that the platform couldn't do something, or did it in another way. */
export function notice(text: string, kind: 'info' | 'success' | 'error' = 'info'): void {
  events.emit('PlatformNotice', { kind, text });
}
