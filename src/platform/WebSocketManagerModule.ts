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

// Reconnects at once, because the old connection can look open for a while after the network was lost.
onBackOnline(() => socket.reconnect());

function tellState(open: boolean) {
  const state = open ? 'connected' : 'disconnected';
  events.emit('DidReceiveWebSocketState', { socket: state, chat_channel: state, task_channel: state });
}

/** The connection to the chat service. */
export const WebSocketManagerModule = handOver('WebSocketManagerModule', {
  socketConnect: (url: string, token: string, sessionKey: string | null) =>
    socket.connect({ url, token, sessionKey }),

  /** Closes the connection until the next sign-in. */
  socketDisconnect: () => socket.close(),

  /** Tells the service that the message is stored on this device, so that it isn't sent again. */
  sendAck: ({ serverMessageId, messageId, senderId }: KMMessage) =>
    void socket.send({ type: 'ack', serverMessageId, messageId, senderId }),

  /** Without a connection the text isn't kept. The sender has to watch for the confirmation. */
  sendMessage(text: string) {
    const sent = socket.send(text);
    events.emit('DidHandOverChatMessage', { text, sent });
  },

  /**
   * Calls back with whether there is a connection or an attempt to connect. If it is open, the state event is
   * sent again for listeners that came later.
   */
  ensureConnection(callback: (connected: boolean) => void) {
    const connected = socket.ensure();
    if (socket.isOpen()) tellState(true);
    callback(connected);
  },
});
