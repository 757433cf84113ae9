import { storage } from '../platform/storage';
import { afterLoginSignupStore } from '../shell/commonUtils';
import { UserToken } from '../shell/UserToken';
import type { SignInRecord } from '../store/records/signIn';

/** Takes over a fresh sign-in. All requests carry its token from now on, also when there was another before. */
export function enterSession(member: SignInRecord) {
  afterLoginSignupStore(member);
  UserToken.setToken(member.token.auth_token);
  // It may be left from somebody else.
  storage.remove('user_profile_finished').catch(console.warn);
}

/** Goes on under the token that the server has given in place of the old one, if it has. */
export function renewSession(token: string | undefined) {
  if (!token) return;
  UserToken.setToken(token);
  storage.set('user_token', token).catch(console.warn);
}

const CREDENTIALS = [
  'user_token',
  'user_id',
  'user_number',
  'user_profile_finished',
  'kinmora_session_key',
] as const;

/** Signs out on this device and removes everything that is stored, except for what these keys hold. */
export async function leaveSession(kept: readonly string[]): Promise<void> {
  const token = storage.get('user_token');
  // By name and first: nothing that is read from now on finds the member, even if the rest can't be listed.
  const gone = storage.multiRemove(CREDENTIALS);
  UserToken.setToken('');
  await gone;
  // A request on its way may have taken the old token over once more.
  if (UserToken.token === (await token)) UserToken.setToken('');
  const keys = await storage.keys();
  await storage.multiRemove(keys.filter((key) => !kept.includes(key)));
}
