/*
 * Checks what stays in memory and in the storage when members sign in, sign out or change. The
 * tests share one `member` and one storage, so each begins by signing in the same member. Failures
 * of the storage are played by replacing a single method.
 */
import { restart } from '../platform/restart';
import { storage } from '../platform/storage';
import { member } from './member';

// Never settles, so `enter` stops there, before it takes over the new member. The later tests can
// therefore sign `lin` in again without a restart.
jest.mock('../platform/restart', () => ({ restart: jest.fn(() => new Promise(() => {})) }));

const lin = { token: 'T7', id: '7', number: '660007' };
const he = { token: 'T8', id: '8', number: '660008' };
const keys = ['user_token', 'user_id', 'user_number', 'user_profile_finished'] as const;

test('the same member can sign in again without a restart, another one can’t', async () => {
  await member.enter(lin);
  await storage.multiSet({
    user_profile_finished: 'finished',
    draft: '写了一半',
    agreement_agreed: 'agreed',
  });
  await member.leave();
  expect([member.token, member.chatId, await storage.get('user_token')]).toEqual(['', '', null]);
  // The member's data stays on the device after signing out.
  expect(await storage.get('draft')).toBe('写了一半');
  await member.enter(lin);
  expect(member.chatId).toBe('kinmora660007');
  expect(restart).not.toHaveBeenCalled();

  const entered = jest.fn();
  member.enter(he).then(entered);
  // The new token isn't used before the app has restarted.
  expect(member.token).not.toBe('T8');
  // Waits until `enter` has deleted the old data, stored the new sign-in and called `restart`.
  while (!jest.mocked(restart).mock.calls.length) await storage.get('');
  expect(member.token).toBe('');
  expect(await storage.multiGet([...keys, 'draft', 'agreement_agreed'])).toEqual({
    user_token: 'T8',
    user_id: '8',
    user_number: '660008',
    user_profile_finished: null,
    draft: null,
    agreement_agreed: 'agreed',
  });
  expect(entered).not.toHaveBeenCalled();
});

test('signing out works even if the storage’s keys can’t be listed', async () => {
  await member.enter(lin);
  // `forget` removes the keys of the sign-in before it lists the others, so they are gone although
  // it rejects.
  jest.spyOn(storage, 'keys').mockRejectedValueOnce(new Error('broken'));
  await expect(member.forget()).rejects.toThrow('broken');
  expect(await storage.multiGet(keys)).toEqual(Object.fromEntries(keys.map((key) => [key, null])));
});

test('if another member’s sign-in can’t be stored, nobody is signed in', async () => {
  await member.enter(lin);
  jest.spyOn(console, 'warn').mockImplementation();
  // The old data are already deleted when this write fails. For another member `enter` passes the
  // error on, whereas for the same one it only warns.
  const write = jest.spyOn(storage, 'multiSet').mockRejectedValue(new Error('full'));
  await expect(member.enter(he)).rejects.toThrow('full');
  expect([member.token, (await storage.keys()).filter((key) => key.startsWith('user'))]).toEqual(['', []]);
  write.mockRestore();
});
