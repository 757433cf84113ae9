import { restart } from '../platform/restart';
import { windows } from '../platform/windows';
import { openSignIn } from '../shell/expireSignIn';
import { member } from '../shell/member';
import type { Steps } from '../shell/navigation';
import { send } from '../shell/store';
import { resumeSession } from './start';

/**
 * Follows what the member does in the app's other windows. After a sign-out there, this one shows the sign-in page.
 * It keeps a half-filled form, which returns when the same member signs in again, in any window.
 */
export function followOtherWindows(navigation: Steps, hasForm: () => boolean): () => void {
  async function follow() {
    const change = await member.readAgain();
    if (change === 'left') openSignIn();
    if (change !== 'returned') return;
    if (!hasForm()) await restart();
    resumeSession(send, member.token, member.number);
    navigation.resume();
  }
  return windows.hear('member', () => void follow().catch(console.warn));
}
