/*
 * Runs the sign-in follow-up with a fake chat session and checks what the chat and the push
 * service receive.
 */
import { push } from '../platform/push';
import { type ChatSession, SessionManager } from './SessionManager';
import { afterLoginSignupStore } from './signIn';

test('a sign-in connects the chat and registers the device', async () => {
  const session = { setCurrentUserId: jest.fn(), connectWebSocket: jest.fn(async () => {}) };
  SessionManager.setAppInstance(session as unknown as ChatSession);
  const alias = jest.spyOn(push, 'setAlias');
  await afterLoginSignupStore({ id: 7, number: 660_007, token: { auth_token: 'token-7' } });
  // The chat id and the push alias are both built from `number`; `id` appears in neither.
  expect(session.setCurrentUserId).toHaveBeenCalledWith('kinmora660007');
  expect(session.connectWebSocket).toHaveBeenCalledWith('token-7');
  expect(alias).toHaveBeenCalledWith('production660007');
});
