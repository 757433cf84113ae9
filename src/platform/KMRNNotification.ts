import { type AppEvents, events } from './events';

/** Sends events in the way of a native module. They arrive at the same listeners as the app's own events. */
export const KMRNNotification = {
  sendEventInJS<Name extends keyof AppEvents>(name: Name, payload: AppEvents[Name]): void {
    events.emit(name, payload);
  },
};
