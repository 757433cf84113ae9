import { NativeEventEmitter, NativeModules } from 'react-native';

/** A message from the chat store or the chat socket. */
// biome-ignore lint/suspicious/noExplicitAny: the listener knows which fields its event carries
type Message = Record<string, any>;

/** The events of the app, with the data of each. */
export interface AppEvents {
  /** A message from the chat socket has arrived. */
  DidReceiveChatMessage: { message: Message };
  /** The chat socket has reported an error. The text gives the reason. */
  DidReceiveErrorMessage: { message: string };
  /** A message from the AI host has arrived. */
  DidReceiveGroupAgentMessage: { source_channel: 'chat' | 'task'; message: Message };
  DidReceiveWebSocketState: { socket: string; chat_channel: string; task_channel: string; reason?: string };
  /** A message was passed to the chat socket. `sent` is false if there is no connection. */
  DidHandOverChatMessage: { text: string; sent: boolean };
  DidSaveReceivedChatMessage: { message: Message };
  DidUpdateMessageStatus: { message: Message };
  DidUpdateMessageContent: { message: Message };
  SessionKeyUpdated: { sessionKey: string; timestamp: number };
  USER_AGREEMENT_AGREED: Record<string, never>;
  /** Another app has handed over a PDF. Its size is in megabytes. */
  KinmoraDidChoosePlanPDF: { filePath: string; fileName: string; fileSize: number | string };
  /** The member has returned from an outside page for a payment or a credit check. */
  EMFUURL: Record<string, unknown>;
  /** A push notification has arrived or was opened. */
  PushNotification: {
    notificationEventType: 'notificationOpened' | 'notificationArrived';
    extras: Record<string, unknown>;
  };
  /** The member has signed out, so their data in memory must be cleared and running tasks must end. */
  SignedOut: Record<string, never>;
  /** A text to be shown in a banner, for example because the platform lacks a function or has refused it. */
  PlatformNotice: { kind: 'info' | 'success' | 'error'; text: string };
}

type Listener<Name extends keyof AppEvents> = (payload: AppEvents[Name]) => void;

/** The events of the company's native modules, if these are part of the build. */
const native: NativeEventEmitter | undefined =
  NativeModules.KMRNNotification && new NativeEventEmitter(NativeModules.KMRNNotification);

const listeners = new Map<string, Set<Listener<never>>>();

export const events = {
  /** Adds a listener and returns a function that removes it. */
  on<Name extends keyof AppEvents>(name: Name, listener: Listener<Name>): () => void {
    const group = listeners.get(name) ?? new Set();
    if (!listeners.has(name))
      native?.addListener(name, (payload: AppEvents[Name]) => events.emit(name, payload));
    listeners.set(name, group);
    // A new function for each call, so that the same listener can be added twice and removed separately.
    const own: Listener<Name> = (payload) => listener(payload);
    group.add(own);
    return () => void group.delete(own);
  },

  /**
   * Calls the listeners in the order in which they were added. If one throws, the others are still called.
   * Returns false if there are none.
   */
  emit<Name extends keyof AppEvents>(name: Name, payload: AppEvents[Name]): boolean {
    const called = [...(listeners.get(name) ?? [])] as Listener<Name>[];
    for (const listener of called) {
      try {
        listener(payload);
      } catch (error) {
        console.error(`A listener of ${name} failed`, error);
      }
    }
    return called.length > 0;
  },
};
