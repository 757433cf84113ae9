/*
 * Checks which sign-in a refused connection or request may end. Each test starts with the same
 * member signed in and connected, and `refuse` plays the service's refusal as an event. The socket
 * is mocked, so the tests see only whether and with which token a connection is opened.
 */
import { events } from '../platform/events';
import { restart } from '../platform/restart';
import { storage } from '../platform/storage';
import { WebSocketManagerModule } from '../platform/WebSocketManagerModule';
import { startChatSession } from './chatSession';
import { expireSignIn } from './expireSignIn';
import { member } from './member';
import { SessionManager } from './SessionManager';

jest.mock('../platform/restart', () => ({ restart: jest.fn(() => new Promise(() => {})) }));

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
  // Forgets the connection made just above, so that a test counts only its own.
  connect.mockClear();
});

test('a new sign-in outlives the refusal of the connection before it, but not its own', async () => {
  await member.enter({ ...lin, token: 'second' });
  const connected = SessionManager.connectWebSocket('second');
  // Comes before the second connection is awaited, so it still concerns the first one.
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

test('a late refusal doesn’t undo the change to another member', async () => {
  member.enter({ token: 'other', id: '8', number: '660008' });
  // `enter` never settles here, so it can't be awaited. Each read gives it time to go on until it
  // has stored the new member and asks for the restart.
  while (!jest.mocked(restart).mock.calls.length) await storage.get('');
  // A request of the first member has been sent without a token.
  await expireSignIn('');
  expect(await storage.get('user_token')).toBe('other');
});
