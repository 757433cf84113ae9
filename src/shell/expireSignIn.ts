import { member } from './member';
import { navigationRef } from './navigation';

/**
 * Called when the service refuses this token: signs the member out and opens the sign-in page. Does nothing if
 * the token has been replaced meanwhile, since the refusal then belongs to an earlier sign-in.
 */
export async function expireSignIn(token: string): Promise<void> {
  if (token !== member.token) return;
  // For a guest there is nothing to end. While the app restarts for another member, it already stores their sign-in.
  if (token) await member.leave();
  openSignIn();
}

/** Opens the sign-in page for a member whose sign-in has ended. */
export function openSignIn(): void {
  navigationRef.current?.navigate('Signup');
  navigationRef.current?.navigate('Login');
}
