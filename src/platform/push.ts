import { events } from './events';
import { handOver } from './handOver';
import { onNotificationOpened, showNotification } from './notifications';
import { storage } from './storage';
import type { Note } from './types';

export interface PushEvent {
  notificationEventType: 'notificationOpened' | 'notificationArrived';
  /** A link into the app. It comes from outside, so it can contain anything. */
  extras: Record<string, unknown>;
}

/** 0 means success. */
export interface PushAnswer {
  errorCode: number;
}

let authorised = true;
let started = false;

/** Stores what the push service needs to know about this device. */
const register = (key: string, value: string): Promise<PushAnswer> =>
  storage.set(key, value).then(
    () => ({ errorCode: 0 }),
    () => ({ errorCode: 1 }),
  );

export const push = {
  ...handOver('PushModule', {
    init(_config: { appKey: string; channel: string; production: boolean }): void {
      if (started) return;
      started = true;
      onNotificationOpened(push.simulateOpened);
    },
    /** Sets the name with which the service addresses this device. */
    setAlias(alias: string): Promise<PushAnswer> {
      authorised = true;
      return register('push_alias', alias);
    },
    /** Replaces all tags. */
    setTags: (tags: string[]): Promise<PushAnswer> => register('push_tags', JSON.stringify(tags)),
    /** Turns notifications on or off. Guests get none. */
    setAuthorised(value: boolean): void {
      authorised = value;
    },
    /** Shows a notification from the app itself. */
    notify(note: Note): void {
      if (authorised) showNotification(note).catch(console.warn);
    },
  }),

  onNotification: (listener: (event: PushEvent) => void): (() => void) =>
    events.on('PushNotification', listener),

  /** Acts as if the member had opened a notification with these extras. Also useful for testing by hand. */
  simulateOpened(extras: Record<string, unknown>): void {
    events.emit('PushNotification', { notificationEventType: 'notificationOpened', extras });
  },
};
