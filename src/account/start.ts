import { KMEMModule } from '../platform/KMEMModule';
import { KMNativeBridge } from '../platform/KMNativeBridge';
import { push } from '../platform/push';
import { placeBefore } from '../platform/reopen';
import { storage } from '../platform/storage';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import { wechat } from '../platform/wechat';
import { member } from '../shell/member';
import { NotificationHandler } from '../shell/NotificationHandler';
import type { Navigation, RouteName } from '../shell/navigation';
import { SessionManager } from '../shell/SessionManager';
import { pushAlias, registerPushAlias } from '../shell/signIn';
import type { Send } from '../shell/store';
import * as homeActions from '../store/actions/homeActions';
import * as loginActions from '../store/actions/loginActions';
import { fetchProfileData } from '../store/actions/profileAccountActions';
import type { Redirect } from '../store/records/common';
import type { OnboardingStatus } from '../store/records/signIn';
import { bodyOf } from '../store/request';
import { OnboardingRouter } from './OnboardingRouter';

/** Reads who has signed in on this device; a guest when the storage can't be read. */
async function readMember() {
  const finished = await storage.get('user_profile_finished').catch(console.warn);
  await member.ready;
  const { token, number } = member;
  return { token, number, finished };
}

/** Fetches what the first tab will show, and goes on with the session of whoever has finished the sign-up. */
export async function restoreMember(send: Send): Promise<void> {
  const { token, finished, number } = await readMember();
  if (!token || finished) send(homeActions.fetchUserList(1));
  if (token && finished) resumeSession(send, token, number);
  else push.setAuthorised(false);
}

/** Sets up again what a sign-in had set up. */
function resumeSession(send: Send, token: string, number: string) {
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

/** The start waits for the server no longer than this. */
const PATIENCE = 10_000;

/** What the sign-up still wants; nothing when the server can't be asked or takes too long. */
const askForStatus = (send: Send) =>
  new Promise<OnboardingStatus | undefined>((resolve) => {
    const timer = setTimeout(() => resolve(undefined), PATIENCE);
    send(loginActions.fetchUserStatus()).then((answer) => {
      clearTimeout(timer);
      resolve(bodyOf(answer)?.data);
    });
  });

/** Ends the start on the page of a shared link, or at the open step of the sign-up. */
export async function goOnTo(redirect: Redirect, navigation: Navigation, send: Send): Promise<void> {
  await goOn(navigation, send);
  const { token, finished } = await readMember();
  if (!token || finished) NotificationHandler.handleNotification({ redirect, navigator: navigation });
}

/** Ends the start: in the tabs, or at the open step of the sign-up. */
export async function goOn(navigation: Navigation, send: Send): Promise<void> {
  const { token, finished, number } = await readMember();
  if (token && !finished) {
    const wechatInstalled = await wechat.isWXAppInstalled().catch(() => false);
    const status = await askForStatus(send);
    // An expired sign-in opens the sign-in page by itself, and an ad may have led away meanwhile.
    if (!member.token || !navigation.isFocused()) return;
    resumeSession(send, token, number);
    if (status) return OnboardingRouter.navigateAfterSignIn(status, wechatInstalled, navigation);
    // The next start asks again.
  } else if (token) {
    registerPushAlias(number);
  }
  navigation.navigate('Tab', { fetched: !token || !!finished });
  const before = await placeBefore();
  if (before) navigation.navigate(before.name as RouteName, before.params);
}
