import { member } from './member';
import { navigationRef } from './navigation';

/**
 * The service doesn't take this token any more: the member has to sign in again. A late answer to an older token
 * must not sign out whoever has signed in since.
 */
export async function expireSignIn(token: string): Promise<void> {
  if (token !== member.token) return;
  await member.leave();
  navigationRef.current?.navigate('Signup');
  navigationRef.current?.navigate('Login');
}
