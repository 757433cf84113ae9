/*
 * Checks what a sign-in sets in motion, using a fake chat session and the app's own storage and
 * events. The second test relies on the first, which leaves member 7 as the last one signed in.
 */
import { events } from '../../platform/events';
import { push } from '../../platform/push';
import { storage } from '../../platform/storage';
import { type ChatSession, SessionManager } from '../SessionManager';
import { afterLoginSignupStore } from './signIn';

/**
 * `record(7)` has the number 660007 and the token "token-7".
 */
const record = (id: number) => ({ id, number: id + 660_000, token: { auth_token: `token-${id}` } });

test('a sign-in is stored before anything else is read, connects the chat and names the device', async () => {
  const session = { setCurrentUserId: jest.fn(), connectWebSocket: jest.fn(async () => {}) };
  SessionManager.setAppInstance(session as unknown as ChatSession);
  const alias = jest.spyOn(push, 'setAlias');
  afterLoginSignupStore(record(7));
  // Reads at once, without waiting for the sign-in, so the values must already be on their way to
  // storage.
  expect(await storage.multiGet(['user_token', 'user_id', 'user_number'])).toEqual({
    user_token: 'token-7',
    user_id: '7',
    user_number: '660007',
  });
  expect(session.setCurrentUserId).toHaveBeenCalledWith('kinmora660007');
  expect(session.connectWebSocket).toHaveBeenCalledWith('token-7');
  expect(alias).toHaveBeenCalledWith('production660007');
});

test('only another member than the last one makes the app forget', () => {
  const changed = jest.fn();
  events.on('MemberChanged', changed);
  // The same member again, so nothing may be forgotten. Member 8 then counts as a change.
  afterLoginSignupStore(record(7));
  expect(changed).not.toHaveBeenCalled();
  afterLoginSignupStore(record(8));
  expect(changed).toHaveBeenCalledWith({ userId: '8' });
});
