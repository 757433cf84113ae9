/*
 * Checks what `watchOutbox` does about chat messages that are still waiting: when it tries to
 * connect, when it sends them and when it marks them as failed. Before each test the watcher
 * starts under fake timers and with a mocked store. The tests then drive it by emitting events,
 * refilling `pending` and moving the clock.
 */
import { events } from '../platform/events';
import { chatStore } from '../platform/KMEMModule';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import type { KMMessage } from '../store/records/message';
import { watchOutbox } from './outbox';

const message = { messageId: 'm1', conversationId: 'kinmora2', status: 0, timestamp: 0 } as KMMessage;
const text = JSON.stringify(message);
const connection = (socket: string) =>
  events.emit('DidReceiveWebSocketState', { socket, chat_channel: socket, task_channel: socket });

let end: () => void;
let pending: KMMessage[];
beforeEach(() => {
  jest.useFakeTimers();
  pending = [];
  // Reads `pending` at each call, so that a test can change the list after the watcher has
  // started.
  jest.spyOn(chatStore, 'pending').mockImplementation(async () => pending);
  jest.spyOn(chatStore, 'find').mockResolvedValue(message);
  end = watchOutbox();
});
afterEach(() => {
  end();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('while a message is waiting, the app tries to connect every second, and then sends it once', async () => {
  const look = jest.spyOn(WebSocketManagerModule, 'ensureConnection').mockImplementation((on) => on(true));
  const send = jest.spyOn(WebSocketManagerModule, 'sendMessage').mockImplementation(() => {});
  await jest.advanceTimersByTimeAsync(5000);
  expect(look).not.toHaveBeenCalled();
  events.emit('DidHandOverChatMessage', { text, sent: false });
  await jest.advanceTimersByTimeAsync(3000);
  expect(look).toHaveBeenCalledTimes(3);
  connection('connected');
  await jest.advanceTimersByTimeAsync(5000);
  // The five seconds after the connection bring no fourth try and no second sending.
  expect([look.mock.calls.length, send.mock.calls]).toEqual([3, [[text]]]);
});

test('a message from an earlier start fails, even if it was dated by a clock that is ahead', async () => {
  const fail = jest.spyOn(chatStore, 'setStatus').mockResolvedValue(undefined);
  pending = [{ ...message, timestamp: Date.now() + 600_000 }];
  // The mocked `setStatus` leaves the message in `pending`, so it is still listed at the second
  // connection. The single expected call shows that it isn't marked twice.
  for (let time = 0; time < 2; time++) {
    connection('connected');
    await jest.advanceTimersByTimeAsync(30_000);
    connection('disconnected');
  }
  expect(fail.mock.calls).toEqual([['m1', 3]]);
});

test('messages from before the sign-out can be sent again after the next sign-in', async () => {
  const fail = jest.spyOn(chatStore, 'setStatus').mockResolvedValue(undefined);
  await jest.advanceTimersByTimeAsync(60_000);
  // Until now nobody was signed in.
  pending = [message];
  connection('connected');
  await jest.advanceTimersByTimeAsync(30_000);
  expect(fail.mock.calls).toEqual([['m1', 3]]);
});
