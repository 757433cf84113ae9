import { type AppEvents, events } from './events';

/** The native side's event source. Its events and the app's own share one bus. */
export const KMRNNotification = {
  sendEventInJS<Name extends keyof AppEvents>(name: Name, payload: AppEvents[Name]): void {
    events.emit(name, payload);
  },
};
