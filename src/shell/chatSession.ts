/*
 * Connects the chat socket with the message store, the sign-in and the screens. `startChatSession`
 * registers the session object, loads the key and the user id, and starts push and the listeners
 * once consent is given. Frames from the socket then go through `handleFrame` to the entry in
 * `actions` for their action, which changes the store and tells the screens by an event. The key,
 * the user id and the token of the latest connection are shared by all these parts, and signing
 * out clears the first two.
 */
import { appConstants } from '../appConstants';
import type { ContentUpdate, IncomingMessage } from '../platform/chatStore/chatStore';
import { events } from '../platform/events';
import { KMEMModule } from '../platform/KMEMModule';
import { push } from '../platform/push';
import { storage } from '../platform/storage';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import { wechat } from '../platform/wechat';
import { settings } from '../settings';
import type { KMMessage } from '../store/records/message';
import { KMMessageStatus } from '../store/types/imMessageTypes';
import { DropDownHolder } from './DropDownHolder';
import { expireSignIn } from './expireSignIn';
import { member } from './member';
import { NotificationHandler } from './NotificationHandler';
import { navigationRef } from './navigation';
import { watchOutbox } from './outbox';
import { type ChatSession, SessionManager } from './SessionManager';

const SESSION_KEY = 'kinmora_session_key';

/** The token with which the latest connection was opened. */
let connectedAs = '';
/**
 * The key in memory. It is null until it has been loaded, and again after a sign-out or a refusal.
 */
let sessionKey: string | null = null;
let currentUserId: string | null = null;

const session: ChatSession = {
  getCurrentSessionKey: () => sessionKey,
  hasValidSessionKey: () => Boolean(sessionKey),
  async loadSessionKey() {
    try {
      sessionKey = await storage.get(SESSION_KEY);
      return sessionKey;
    } catch (error) {
      console.error('The chat session key cannot be read:', error);
      return null;
    }
  },
  async saveSessionKey(key) {
    try {
      // Storage comes first, so the key in memory changes only when the stored one has.
      // `clearSessionKey` keeps the same order.
      await storage.set(SESSION_KEY, key);
      sessionKey = key;
    } catch (error) {
      console.error('The chat session key cannot be stored:', error);
    }
  },
  async clearSessionKey() {
    try {
      await storage.remove(SESSION_KEY);
      sessionKey = null;
    } catch (error) {
      console.error('The chat session key cannot be removed:', error);
    }
  },
  async connectWebSocket(token) {
    const key = await session.loadSessionKey();
    // The member may have signed out meanwhile.
    if (!member.token) return;
    // Set only now, because until here a refusal belongs to the connection before.
    connectedAs = token;
    WebSocketManagerModule.socketConnect(settings.chatSocketUrl, token, key || null);
  },
  setCurrentUserId(id) {
    currentUserId = id;
    console.info('Chat user:', id);
  },
  getCurrentUserId: () => currentUserId,
};

/**
 * Starts everything that the chat needs. Screens can ask for a connection at once, but messages, push
 * notifications and WeChat wait until the member has accepted the privacy agreement.
 */
export async function startChatSession(): Promise<void> {
  // Must come before the first `await`, because a screen can ask for a connection while the key is
  // still being read.
  SessionManager.setAppInstance(session);
  await session.loadSessionKey();
  // A sign-in may have set the user while the key was loading, and that id must stay.
  if (!currentUserId) await loadUserId();
  // A failed read counts as no consent, so the app waits for the event.
  const agreed = await storage.get('agreement_agreed').catch(() => null);
  if (agreed) return afterConsent();
  const end = events.on('USER_AGREEMENT_AGREED', () => {
    // Removes the listener at its first call, so a repeated event doesn't start everything again.
    end();
    afterConsent();
  });
}

async function loadUserId() {
  try {
    await member.ready;
    session.setCurrentUserId(member.chatId || null);
  } catch (error) {
    console.warn('The chat user cannot be read:', error);
  }
}

function afterConsent() {
  // A failed registration is only logged, so push and chat start without WeChat.
  wechat.registerApp(settings.wechatAppId).catch(console.warn);
  setupPush();
  listen();
}

function setupPush() {
  push.onNotification(async ({ notificationEventType, extras }) => {
    console.info('Notification:', notificationEventType, Object.keys(extras));
    // Only a tap on the notification leads to a screen, not its mere arrival.
    if (notificationEventType !== 'notificationOpened') return;
    const finished = await storage.get('user_profile_finished');
    // A notification is dropped without a signed-in member, a finished profile or a mounted
    // navigator, since there would be no screen to open.
    if (!member.token || !finished || !navigationRef.current) return;
    const opened = { redirect: extras, navigator: navigationRef.current, needPopToTop: true };
    NotificationHandler.handleNotification(opened);
  });
  // This delivers the notification that started the app, so the listener above must exist before.
  push.init({ appKey: settings.pushAppKey, channel: appConstants.JPUSH_CHANNEL, production: true });
}

/**
 * Guards against a second `startChatSession`. With doubled listeners, each message would be stored
 * and acknowledged twice.
 */
let listening = false;

function listen() {
  if (listening) return;
  listening = true;
  events.on('DidReceiveChatMessage', ({ message }) => {
    handleFrame(message).catch(complain);
  });
  events.on('DidReceiveErrorMessage', ({ message }) => {
    // Other errors don't concern the session and are ignored here.
    if (!/unauthorized|session|rejected/.test(message ?? '')) return;
    console.info('The chat service has refused the session');
    session.clearSessionKey();
    // Any refusal drops the key, but only "unauthorized" puts the token in doubt. Without a token
    // the member is already signed out.
    if (!message.includes('unauthorized') || !member.token) return;
    // The token may have been renewed since, in this window or another one.
    if (connectedAs !== member.token) return void session.connectWebSocket(member.token);
    DropDownHolder.showError('', '登录已过期，请重新登录');
    expireSignIn(connectedAs).catch(console.warn);
  });
  // The next member must not inherit the key or the user id of this one.
  events.on('SignedOut', () => {
    sessionKey = null;
    currentUserId = null;
    WebSocketManagerModule.socketDisconnect();
  });
  watchOutbox();
}

let lastFault: string | undefined;

/** Reports each error only once in a row, because the service keeps sending a message that can't be stored. */
function complain(error: unknown) {
  // The errors A, A, B, A are logged as A, B, A.
  const fault = String(error);
  if (fault !== lastFault) console.warn('A chat message cannot be kept:', fault);
  lastFault = fault;
}

/** A message from the chat socket. Any field can be missing. */
interface ChatSocketMessage extends IncomingMessage, Partial<Pick<ContentUpdate, 'imageRemoteUrl'>> {
  type?: string;
  action?: string;
  senderMessageId?: string;
  session_key?: string;
}

async function handleFrame(frame: ChatSocketMessage): Promise<void> {
  if (frame.type === 'ping') return;
  if (frame.type !== 'chat') return console.info('Unknown message type:', frame.type);
  const { action = '' } = frame;
  // The action comes from the service. `Object.hasOwn` keeps a name such as "constructor" from
  // reaching a method that every object inherits. Unknown actions do nothing.
  if (Object.hasOwn(actions, action)) await actions[action]?.(frame);
}

const actions: Record<string, (frame: ChatSocketMessage) => void | Promise<void>> = {
  /**
   * Confirms the message only after storing it. Otherwise it would be lost, since the service doesn't send
   * confirmed messages again.
   */
  async new_message({ type: _, action: __, ...message }) {
    // Tries again if the id couldn't be read at the start. Without it, the member's own messages
    // would count as incoming.
    if (!currentUserId) await loadUserId();
    // If this fails, the error goes to `complain` and the lines below are skipped, so there is no
    // acknowledgement and the service sends the message again.
    const saved = await KMEMModule.saveKMMessage({
      ...message,
      isOutgoing: message.senderId === SessionManager.getCurrentUserId(),
      status: KMMessageStatus.KMMessageStatusSucceed,
      text: message.text ?? '',
    });
    // After a success, even the same error as before is reported again.
    lastFault = undefined;
    WebSocketManagerModule.sendAck(saved);
    events.emit('DidSaveReceivedChatMessage', { message: saved });
  },

  // `senderMessageId` is the id under which this device stored the message. The service's own id
  // is saved with it as a string, and a missing one as an empty string.
  message_delivered({ senderMessageId: messageId, serverMessageId }) {
    if (!messageId) return console.warn('A delivery without the id of its message');
    const status = KMMessageStatus.KMMessageStatusDelivering;
    const update = { messageId, status, serverMessageId: String(serverMessageId ?? '') };
    KMEMModule.updateKMMessage(update, tell('DidUpdateMessageStatus'));
  },

  message_received() {
    console.info('The contact has received a message');
  },

  message_updated({ serverMessageId, senderId, ...content }) {
    if (!serverMessageId || !senderId) return console.warn('A change without the id of its message');
    // Picks the fields that a change may replace. Anything else in the frame is left out of the
    // update.
    const { text, ext, imageRemoteUrl, voiceRemoteUrl, fileRemoteUrl } = content as ContentUpdate;
    const urls = { imageRemoteUrl, voiceRemoteUrl, fileRemoteUrl };
    KMEMModule.updateMessageContent(
      { serverMessageId, senderId, text, ext, ...urls },
      tell('DidUpdateMessageContent'),
    );
  },

  async session_created({ session_key: key }) {
    if (!key) return console.warn('A new chat session without its key');
    // Stored before the event, so a listener that asks the session for its key gets the new one.
    await session.saveSessionKey(key);
    events.emit('SessionKeyUpdated', { sessionKey: key, timestamp: Date.now() });
  },
};

/**
 * Makes the callback for a store update. It receives no message if the store found none to change,
 * and then no event is sent.
 */
const tell = (name: 'DidUpdateMessageStatus' | 'DidUpdateMessageContent') => (message?: KMMessage) => {
  if (message) events.emit(name, { message });
  else console.warn('A chat message to be changed is not here');
};
