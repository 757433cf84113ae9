/*
 * Checks with a fake `WebSocket`, which only notes addresses, that going online reconnects once an
 * address is known.
 */
import { WebSocketManagerModule } from './WebSocketManagerModule';

test('opens a new connection at once when the network is back', () => {
  const opened: string[] = [];
  globalThis.WebSocket = class {
    constructor(url: string) {
      opened.push(url);
    }
    close() {}
  } as never;
  dispatchEvent(new Event('online'));
  expect(opened).toEqual([]);
  WebSocketManagerModule.socketConnect('ws://chat', 'T', null);
  dispatchEvent(new Event('online'));
  expect(opened).toEqual(['ws://chat', 'ws://chat']);
  // Also clears the timer for silent connections, which would outlast the test.
  WebSocketManagerModule.socketDisconnect();
});
