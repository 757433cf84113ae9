import { events } from '../platform/events';
import { chatStore } from '../platform/KMEMModule';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import type { KMMessage } from '../store/records/message';
import { KMMessageStatus, type MessageStatus } from '../store/types/imMessageTypes';

/** How long to wait for the service to confirm a message while the connection is open. */
const PATIENCE = 20_000;

const { KMMessageStatusPending, KMMessageStatusFailed } = KMMessageStatus;

interface Waiting {
  text: string;
  timer?: ReturnType<typeof setTimeout>;
}

/**
 * Watches the member's messages until the service confirms them. Without a connection they wait, and are sent
 * when it is back. If the service doesn't confirm one, it fails, and only the member can send it again.
 */
export function watchOutbox(): () => void {
  const waiting = new Map<string, Waiting>();

  const settle = (messageId: string) => {
    clearTimeout(waiting.get(messageId)?.timer);
    waiting.delete(messageId);
  };

  const setStatus = async (messageId: string, status: MessageStatus) => {
    const message = await chatStore.setStatus(messageId, status);
    if (message) events.emit('DidUpdateMessageStatus', { message });
  };

  const fail = (messageId: string) => {
    settle(messageId);
    setStatus(messageId, KMMessageStatusFailed).catch(console.warn);
  };

  const handedOver = ({ text, sent }: { text: string; sent: boolean }) => {
    const { messageId, conversationId, status } = JSON.parse(text) as Partial<KMMessage>;
    // Messages to the AI host have no `conversationId` here. They are watched elsewhere.
    if (!messageId || !conversationId) return;
    settle(messageId);
    waiting.set(messageId, { text, timer: sent ? setTimeout(() => fail(messageId), PATIENCE) : undefined });
    if (!sent) hurry();
    if (status === KMMessageStatusFailed) setStatus(messageId, KMMessageStatusPending).catch(console.warn);
  };

  let state = '';
  const connection = ({ socket }: { socket: string }) => {
    // The event can also repeat the current state.
    if (socket === state) return;
    state = socket;
    for (const { timer } of waiting.values()) clearTimeout(timer);
    if (socket !== 'connected') return hurry();
    sendWaiting().catch(console.warn);
    lookSoon();
  };

  let hurrying: ReturnType<typeof setInterval> | undefined;
  const calm = () => {
    clearInterval(hurrying);
    hurrying = undefined;
  };
  /**
   * Tries to connect every second while a message is waiting. Otherwise the pauses between attempts grow
   * longer.
   */
  const hurry = () => {
    hurrying ??= setInterval(() => {
      if (!waiting.size || state === 'connected') return calm();
      WebSocketManagerModule.ensureConnection((possible) => possible || calm());
    }, 1000);
  };

  const sendWaiting = async () => {
    for (const [messageId, { text }] of [...waiting]) {
      // The message may have been deleted with its chat.
      if (await chatStore.find(messageId)) WebSocketManagerModule.sendMessage(text);
      else settle(messageId);
    }
  };

  const ends = [
    events.on('DidHandOverChatMessage', handedOver),
    events.on('DidReceiveWebSocketState', connection),
    events.on('DidUpdateMessageStatus', ({ message }) => {
      if (message.status !== KMMessageStatusPending) settle(message.messageId);
    }),
  ];
  /** The messages that were pending at the last look. Their own time may be ahead of this phone's clock. */
  let seen = new Set<string>();
  // Marks messages from an earlier run of the app as failed. They aren't sent automatically, because the member
  // may no longer want that.
  const failOld = async () => {
    const pending = await chatStore.pending().catch(() => []);
    for (const { messageId, timestamp } of pending) {
      const isOld = seen.has(messageId) || Date.now() - timestamp >= PATIENCE;
      if (isOld && !waiting.has(messageId)) fail(messageId);
    }
    seen = new Set(pending.map(({ messageId }) => messageId));
  };
  let look: ReturnType<typeof setTimeout> | undefined;
  const lookSoon = () => {
    clearTimeout(look);
    look = setTimeout(failOld, PATIENCE + 1000);
  };
  failOld();
  lookSoon();

  return () => {
    for (const end of ends) end();
    clearTimeout(look);
    calm();
    for (const messageId of [...waiting.keys()]) settle(messageId);
  };
}
