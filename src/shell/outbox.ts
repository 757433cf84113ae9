import { events } from '../platform/events';
import { chatStore } from '../platform/KMEMModule';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import type { KMMessage } from '../store/records/message';
import { KMMessageStatus, type MessageStatus } from '../store/types/imMessageTypes';

/** How long the service may take to confirm a message on an open connection. */
const PATIENCE = 20_000;

const { KMMessageStatusPending, KMMessageStatusFailed } = KMMessageStatus;

interface Waiting {
  text: string;
  timer?: ReturnType<typeof setTimeout>;
}

/**
 * Watches over own messages until the service has confirmed them. Without a connection they wait and go out once
 * it is back; without an answer they fail, and only the member sends them again.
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
    // The group agent's envelopes have a watch of their own.
    if (!messageId || !conversationId) return;
    settle(messageId);
    waiting.set(messageId, { text, timer: sent ? setTimeout(() => fail(messageId), PATIENCE) : undefined });
    if (!sent) hurry();
    if (status === KMMessageStatusFailed) setStatus(messageId, KMMessageStatusPending).catch(console.warn);
  };

  let state = '';
  const connection = ({ socket }: { socket: string }) => {
    // The state may be told again without a change.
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
  /** The pauses between two tries grow with time, but not for a member who waits for a message to leave. */
  const hurry = () => {
    hurrying ??= setInterval(() => {
      if (!waiting.size || state === 'connected') return calm();
      WebSocketManagerModule.ensureConnection((possible) => possible || calm());
    }, 1000);
  };

  const sendWaiting = async () => {
    for (const [messageId, { text }] of [...waiting]) {
      // It may have been deleted with its chat.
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
  // What an earlier start has left behind is not sent by itself: the member may have thought better of it.
  const failOld = async () => {
    const pending = await chatStore.pending().catch(() => []);
    for (const { messageId, timestamp } of pending) {
      if (!waiting.has(messageId) && Date.now() - timestamp >= PATIENCE) fail(messageId);
    }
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
