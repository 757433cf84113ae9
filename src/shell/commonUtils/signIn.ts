import { appConstants } from '../../appConstants';
import { events } from '../../platform/events';
import { KMNativeBridge } from '../../platform/KMNativeBridge';
import { push } from '../../platform/push';
import { UMAnalyticsModule } from '../../platform/UMAnalyticsModule';
import { chatIdOf } from '../../store/records/message';
import type { SignInRecord } from '../../store/records/signIn';
import { member } from '../member';
import { SessionManager } from '../SessionManager';

/** Whose records the store may hold. */
let lastMember = '';
member.ready.then(() => {
  lastMember ||= member.id;
});

/** What follows every sign-in and sign-up. Nothing is waited for: storage keeps the order. */
export function afterLoginSignupStore({ id, number, token: { auth_token } }: SignInRecord): void {
  const userId = String(id);
  if (lastMember && lastMember !== userId) events.emit('MemberChanged', { userId });
  lastMember = userId;
  SessionManager.setCurrentUserId(chatIdOf(number));
  SessionManager.connectWebSocket(auth_token).catch(console.warn);
  KMNativeBridge.saveTokenToLocal(auth_token);
  member.enter({ token: auth_token, id: userId, number: String(number) });
  registerPushAlias(number);
}

/** The name under which the push service knows a member. */
export const pushAlias = (userNumber: number | string) => `${appConstants.KINMORA_JPSUH_PREFIX}${userNumber}`;

/** Lets the push service reach this member here. A refusal is only reported. */
export async function registerPushAlias(userNumber: number | string): Promise<void> {
  const answer = await push.setAlias(pushAlias(userNumber));
  if (answer.errorCode === 0) return;
  KMNativeBridge.log(`set alias err:${JSON.stringify(answer)}`);
  UMAnalyticsModule.onEventWithMap('jpush_set_alias_error', { error: answer });
}
