/*
 * Checks in the storage and in memory what a sign-in and a sign-out leave behind. Each test starts
 * as member 6 with a finished sign-up, so that leftovers would show.
 */
import { storage } from '../platform/storage';
import { member } from '../shell/member';
import { enterSession, leaveSession } from './session';

const record = { id: 7, number: 660007, token: { auth_token: 'new' } };

beforeEach(async () => {
  await storage.multiSet({ user_profile_finished: 'finished', agreement_agreed: 'agreed' });
  await member.enter({ token: 'old', id: '6', number: '660006' });
});

test('a sign-in leaves nothing of the one before, neither its token nor its finished sign-up', async () => {
  enterSession(record);
  expect(member.token).toBe('new');
  expect(await storage.multiGet(['user_token', 'user_profile_finished'])).toEqual({
    user_token: 'new',
    user_profile_finished: null,
  });
});

test('leaving removes what is stored except for the kept keys', async () => {
  await leaveSession(['agreement_agreed']);
  expect(member.token).toBe('');
  expect(await storage.keys()).toEqual(['agreement_agreed']);
});

test('whoever leaves is signed out even when storage can’t be listed', async () => {
  // Only the first listing fails. `leaveSession` removes the token by name before it lists the
  // keys, so the token is gone although the promise rejects.
  jest.spyOn(storage, 'keys').mockRejectedValueOnce(new Error('broken'));
  await expect(leaveSession([])).rejects.toThrow('broken');
  expect(await storage.get('user_token')).toBeNull();
});
