import { storage } from '../platform/storage';
import { afterLoginSignupStore } from '../shell/commonUtils';
import { member } from '../shell/member';
import type { SignInRecord } from '../store/records/signIn';

/** Takes over a fresh sign-in. All requests carry its token from now on, also when there was another before. */
export function enterSession(record: SignInRecord) {
  afterLoginSignupStore(record);
  // It may be left from somebody else.
  storage.remove('user_profile_finished').catch(console.warn);
}

/** Goes on under the token that the server has given in place of the old one, if it has. */
export function renewSession(token: string | undefined) {
  if (token) member.renew(token).catch(console.warn);
}

/** Signs out on this device and removes everything that is stored, except for what these keys hold. */
export async function leaveSession(kept: readonly string[]): Promise<void> {
  // By name and first, even if the rest can't be listed.
  await Promise.all([member.leave(), storage.multiRemove(['user_profile_finished', 'kinmora_session_key'])]);
  const keys = await storage.keys();
  await storage.multiRemove(keys.filter((key) => !kept.includes(key)));
}
