import { appConstants } from '../appConstants';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { push } from '../platform/push';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import { chatIdOf } from '../store/records/message';
import type { SignInRecord } from '../store/records/signIn';
import { member } from './member';
import { SessionManager } from './SessionManager';

/**
 * Called after every sign-in and sign-up. If another member was signed in before, the app restarts and this
 * never settles.
 */
export async function afterLoginSignupStore({ id, number, token }: SignInRecord): Promise<void> {
  await member.enter({ token: token.auth_token, id: String(id), number: String(number) });
  SessionManager.setCurrentUserId(chatIdOf(number));
  SessionManager.connectWebSocket(token.auth_token).catch(console.warn);
  KMNativeBridge.saveTokenToLocal(token.auth_token);
  registerPushAlias(number);
}

/** Returns the name by which the push service knows a member. */
export const pushAlias = (userNumber: number | string) => `${appConstants.KINMORA_JPSUH_PREFIX}${userNumber}`;

/** Registers this device for the member's push messages. A failure is only reported. */
export async function registerPushAlias(userNumber: number | string): Promise<void> {
  const answer = await push.setAlias(pushAlias(userNumber));
  if (answer.errorCode === 0) return;
  KMNativeBridge.log(`set alias err:${JSON.stringify(answer)}`);
  UMAnalyticsModule.onEventWithMap('jpush_set_alias_error', { error: answer });
}
