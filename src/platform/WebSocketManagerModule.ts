import type { KMMessage } from '../store/records/message';
import { onBackOnline } from './backOnline';
import { createChatSocket } from './chatSocket';
import { events } from './events';
import { handOver } from './handOver';

const socket = createChatSocket({
  onFrame(message) {
    if (message.type === 'group_agent')
      events.emit('DidReceiveGroupAgentMessage', { source_channel: 'chat', message });
    else if (message.type === 'task')
      events.emit('DidReceiveGroupAgentMessage', { source_channel: 'task', message });
    else events.emit('DidReceiveChatMessage', { message });
  },
  onState: tellState,
  onError: (message) => events.emit('DidReceiveErrorMessage', { message }),
});

// What was open before the network went may seem to be so for a while.
onBackOnline(() => socket.reconnect());

function tellState(open: boolean) {
  const state = open ? 'connected' : 'disconnected';
  events.emit('DidReceiveWebSocketState', { socket: state, chat_channel: state, task_channel: state });
}

/** The connection to the chat service. */
export const WebSocketManagerModule = handOver('WebSocketManagerModule', {
  socketConnect: (url: string, token: string, sessionKey: string | null) =>
    socket.connect({ url, token, sessionKey }),

  /** Until the next sign-in. */
  socketDisconnect: () => socket.close(),

  /** Tells the service that the message is stored here, so that it need not come again. */
  sendAck: ({ serverMessageId, messageId, senderId }: KMMessage) =>
    void socket.send({ type: 'ack', serverMessageId, messageId, senderId }),

  /** Without a connection the text is not kept here: whoever sends it watches for the answer. */
  sendMessage(text: string) {
    const sent = socket.send(text);
    events.emit('DidHandOverChatMessage', { text, sent });
  },

  /** Answers whether there is a connection, or one under way. Whoever came too late for its state is told again. */
  ensureConnection(callback: (connected: boolean) => void) {
    const connected = socket.ensure();
    if (socket.isOpen()) tellState(true);
    callback(connected);
  },
});
