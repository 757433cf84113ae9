import type { KMMessage } from '../store/records/message';
import { createChatSocket } from './chatSocket';
import { events } from './events';
import { handOver } from './handOver';

const socket = createChatSocket({
  onFrame: (message) => events.emit('DidReceiveChatMessage', { message }),
  onState: (open) =>
    events.emit('DidReceiveWebSocketState', {
      socket: open ? 'connected' : 'disconnected',
      chat_channel: open ? 'subscribed' : 'unsubscribed',
      task_channel: open ? 'subscribed' : 'unsubscribed',
    }),
  onError: (message) => events.emit('DidReceiveErrorMessage', { message }),
});

/** The connection to the chat service. */
export const WebSocketManagerModule = handOver('WebSocketManagerModule', {
  socketConnect: (url: string, token: string, sessionKey: string | null) =>
    socket.connect({ url, token, sessionKey }),

  /** Tells the service that the message is stored here, so that it need not come again. */
  sendAck: ({ serverMessageId, messageId, senderId }: KMMessage) =>
    void socket.send({ type: 'ack', serverMessageId, messageId, senderId }),

  /** Without a connection the text is not kept here: whoever sends it watches for the answer. */
  sendMessage(text: string) {
    const sent = socket.send(text);
    events.emit('DidHandOverChatMessage', { text, sent });
  },

  /** Answers whether there is a connection, or one under way. */
  ensureConnection: (callback: (connected: boolean) => void) => callback(socket.ensure()),
});
