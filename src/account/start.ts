import { KMEMModule } from '../platform/KMEMModule';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { push } from '../platform/push';
import { storage } from '../platform/storage';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import { wechat } from '../platform/wechat';
import { pushAlias, registerPushAlias } from '../shell/commonUtils/signIn';
import type { Navigation } from '../shell/navigation';
import { SessionManager } from '../shell/SessionManager';
import type { Send } from '../shell/store';
import { UserToken } from '../shell/UserToken';
import * as homeActions from '../store/actions/homeActions';
import * as loginActions from '../store/actions/loginActions';
import { fetchProfileData } from '../store/actions/profileAccountActions';
import { bodyOf } from '../store/request';
import { finishOnboarding, OnboardingRouter } from './OnboardingRouter';

/** Who has signed in on this device. Storage that can't be read holds nobody. */
async function readMember() {
  const keys = ['user_token', 'user_profile_finished', 'user_number'] as const;
  const stored = await storage.multiGet(keys).catch(console.warn);
  return {
    token: stored?.user_token,
    finished: stored?.user_profile_finished,
    number: stored?.user_number ?? '',
  };
}

/** Brings back what a sign-in had set up, and fetches what the first tab will show. */
export async function restoreMember(send: Send): Promise<void> {
  const { token, finished, number } = await readMember();
  if (!token || finished) send(homeActions.fetchUserList(1));
  if (!token || !finished) return push.setAuthorised(false);
  send(fetchProfileData());
  SessionManager.connectWebSocket(token).catch(console.warn);
  registerPushAlias(number);
  KMEMModule.loginPushService(pushAlias(number), (deviceType, deviceToken) => {
    send(loginActions.reportDevice(deviceType, deviceToken));
    tagDevice(deviceType);
  });
}

/** Push messages for one kind of device go by its tag. A refusal is only reported. */
async function tagDevice(deviceType: string) {
  const [tag = ''] = deviceType.split(',');
  const answer = await push.setTags([tag]);
  if (answer.errorCode === 0) return;
  KMNativeBridge.log(`set tags err:${JSON.stringify(answer)}`);
  UMAnalyticsModule.onEventWithMap('jpush_set_tags_error', { error: answer });
}

/** Ends the start: in the tabs, or at the open step of the sign-up. */
export async function goOn(navigation: Navigation, send: Send): Promise<void> {
  const { token, finished, number } = await readMember();
  if (token && !finished) {
    const wechatInstalled = await wechat.isWXAppInstalled().catch(() => false);
    const status = bodyOf(await send(loginActions.fetchUserStatus()))?.data;
    // An expired sign-in opens the sign-in page by itself.
    if (!UserToken.token) return;
    if (status?.needs_onboarding) {
      return OnboardingRouter.navigateWithOnboardingStatus(
        status.onboarding_status,
        wechatInstalled,
        navigation,
      );
    }
    // Without an answer the next start asks again.
    if (status) finishOnboarding();
  }
  if (token) registerPushAlias(number);
  navigation.navigate('Tab');
}
