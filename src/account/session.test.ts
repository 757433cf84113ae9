import { storage } from '../platform/storage';
import { UserToken } from '../shell/UserToken';
import { enterSession, leaveSession } from './session';

const member = { id: 7, number: 660007, token: { auth_token: 'new' } };

beforeEach(async () => {
  await storage.multiSet({
    user_token: 'old',
    user_profile_finished: 'finished',
    agreement_agreed: 'agreed',
  });
  UserToken.setToken('old');
});

test('a sign-in leaves nothing of the one before, neither its token nor its finished sign-up', async () => {
  enterSession(member);
  expect(UserToken.token).toBe('new');
  expect(await storage.multiGet(['user_token', 'user_profile_finished'])).toEqual({
    user_token: 'new',
    user_profile_finished: null,
  });
});

test('leaving removes what is stored except for the kept keys', async () => {
  // A request that has just begun asks storage for the token.
  const request = storage.get('user_token').then(UserToken.setToken);
  await leaveSession(['agreement_agreed']);
  await request;
  expect(UserToken.token).toBe('');
  expect(await storage.keys()).toEqual(['agreement_agreed']);
});

test('whoever leaves is signed out even when storage can’t be listed', async () => {
  jest.spyOn(storage, 'keys').mockRejectedValueOnce(new Error('broken'));
  await expect(leaveSession([])).rejects.toThrow('broken');
  expect(await storage.get('user_token')).toBeNull();
});
