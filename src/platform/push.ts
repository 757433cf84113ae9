import { events } from './events';
import { handOver } from './handOver';
import { onNotificationOpened, showNotification } from './notifications';
import { storage } from './storage';
import type { Note } from './types';

export interface PushEvent {
  notificationEventType: 'notificationOpened' | 'notificationArrived';
  /** A link into the app; it comes from outside, so it may be anything. */
  extras: Record<string, unknown>;
}

/** 0 = done. */
export interface PushAnswer {
  errorCode: number;
}

let authorised = true;
let started = false;

/** Keeps what the push service knows of this device. */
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
    /** The name under which the service reaches this device. */
    setAlias(alias: string): Promise<PushAnswer> {
      authorised = true;
      return register('push_alias', alias);
    },
    /** Replaces all tags. */
    setTags: (tags: string[]): Promise<PushAnswer> => register('push_tags', JSON.stringify(tags)),
    /** Without it no notification appears: guests get none. */
    setAuthorised(value: boolean): void {
      authorised = value;
    },
    /** A notification that the app itself raises. */
    notify(note: Note): void {
      if (authorised) showNotification(note).catch(console.warn);
    },
  }),

  onNotification: (listener: (event: PushEvent) => void): (() => void) =>
    events.on('PushNotification', listener),

  /** Does what opening a notification with these extras does; also for trying it out by hand. */
  simulateOpened(extras: Record<string, unknown>): void {
    events.emit('PushNotification', { notificationEventType: 'notificationOpened', extras });
  },
};
