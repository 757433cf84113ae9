import { NativeEventEmitter, NativeModules } from 'react-native';

/** A chat message as the local chat store keeps it, or a frame of the chat socket. */
// biome-ignore lint/suspicious/noExplicitAny: the listener knows which fields its event carries
type Message = Record<string, any>;

/** What each event of the process-wide bus carries. */
export interface AppEvents {
  /** A frame of the chat socket has arrived. */
  DidReceiveChatMessage: { message: Message };
  /** The chat socket has failed; the text says why. */
  DidReceiveErrorMessage: { message: string };
  /** A frame of the group agent has arrived. */
  DidReceiveGroupAgentMessage: { source_channel: 'chat' | 'task'; message: Message };
  DidReceiveWebSocketState: { socket: string; chat_channel: string; task_channel: string; reason?: string };
  /** A message was given to the chat socket; `sent` is false without a connection. */
  DidHandOverChatMessage: { text: string; sent: boolean };
  DidSaveReceivedChatMessage: { message: Message };
  DidUpdateMessageStatus: { message: Message };
  DidUpdateMessageContent: { message: Message };
  SessionKeyUpdated: { sessionKey: string; timestamp: number };
  USER_AGREEMENT_AGREED: Record<string, never>;
  /** A PDF file was handed to the app; its size is in megabytes. */
  KinmoraDidChoosePlanPDF: { filePath: string; fileName: string; fileSize: number | string };
  /** The member has come back from an outside payment or credit-check page. */
  EMFUURL: Record<string, unknown>;
  /** A notification of the push service has arrived or was opened. */
  PushNotification: {
    notificationEventType: 'notificationOpened' | 'notificationArrived';
    extras: Record<string, unknown>;
  };
  /** The member has left: what is kept and under way for them in memory must go. */
  SignedOut: Record<string, never>;
  /** Something that only a banner can tell: a platform facility that is missing or has refused. */
  PlatformNotice: { kind: 'info' | 'success' | 'error'; text: string };
}

type Listener<Name extends keyof AppEvents> = (payload: AppEvents[Name]) => void;

/** Where the maker's native modules raise their events, if they are linked into the build. */
const native: NativeEventEmitter | undefined =
  NativeModules.KMRNNotification && new NativeEventEmitter(NativeModules.KMRNNotification);

const listeners = new Map<string, Set<Listener<never>>>();

export const events = {
  /** Listens until the returned function is called. */
  on<Name extends keyof AppEvents>(name: Name, listener: Listener<Name>): () => void {
    const group = listeners.get(name) ?? new Set();
    if (!listeners.has(name))
      native?.addListener(name, (payload: AppEvents[Name]) => events.emit(name, payload));
    listeners.set(name, group);
    // Wrapped, so that one function may listen twice and each time end on its own.
    const own: Listener<Name> = (payload) => listener(payload);
    group.add(own);
    return () => void group.delete(own);
  },

  /** Calls the listeners in the order in which they came; one that throws doesn't stop the others. */
  emit<Name extends keyof AppEvents>(name: Name, payload: AppEvents[Name]): void {
    for (const listener of [...(listeners.get(name) ?? [])] as Listener<Name>[]) {
      try {
        listener(payload);
      } catch (error) {
        console.error(`A listener of ${name} failed`, error);
      }
    }
  },
};
