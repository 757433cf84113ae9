import { events } from '../platform/events';
import { storage } from '../platform/storage';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import { startChatSession } from './chatSession';
import { member } from './member';
import { SessionManager } from './SessionManager';

const lin = { token: 'first', id: '7', number: '660007' };
const connect = jest.spyOn(WebSocketManagerModule, 'socketConnect').mockImplementation();
const refuse = () => events.emit('DidReceiveErrorMessage', { message: 'unauthorized' });

beforeAll(async () => {
  await storage.set('agreement_agreed', 'agreed');
  await startChatSession();
});

beforeEach(async () => {
  await member.enter(lin);
  await SessionManager.connectWebSocket(lin.token);
  connect.mockClear();
});

test('a new sign-in outlives the refusal of the connection before it, but not its own', async () => {
  await member.enter({ ...lin, token: 'second' });
  const connected = SessionManager.connectWebSocket('second');
  refuse();
  await connected;
  expect(member.token).toBe('second');
  expect(connect).toHaveBeenCalledWith(expect.any(String), 'second', null);
  refuse();
  expect(member.token).toBe('');
});

test('who signs out while the chat connects stays disconnected', async () => {
  const connected = SessionManager.connectWebSocket(lin.token);
  await member.leave();
  await connected;
  expect(connect).not.toHaveBeenCalled();
});
