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

/** Reads who is signed in on this device. If the storage can't be read, that is a guest. */
async function readMember() {
  const finished = await storage.get('user_profile_finished').catch(console.warn);
  await member.ready;
  const { token, number } = member;
  return { token, number, finished };
}

/** Loads the content of the first tab, and resumes the session of a member who has finished the sign-up. */
export async function restoreMember(send: Send): Promise<void> {
  const { token, finished, number } = await readMember();
  if (!token || finished) send(homeActions.fetchUserList(1));
  if (token && finished) resumeSession(send, token, number);
  else push.setAuthorised(false);
}

/** Sets up again what a sign-in sets up. */
export function resumeSession(send: Send, token: string, number: string) {
  send(fetchProfileData());
  SessionManager.connectWebSocket(token).catch(console.warn);
  registerPushAlias(number);
  KMEMModule.loginPushService(pushAlias(number), (deviceType, deviceToken) => {
    send(loginActions.reportDevice(deviceType, deviceToken));
    tagDevice(deviceType);
  });
}

/** Push messages for one kind of device are addressed to its tag. */
async function tagDevice(deviceType: string) {
  const [tag = ''] = deviceType.split(',');
  const answer = await push.setTags([tag]);
  if (answer.errorCode === 0) return;
  KMNativeBridge.log(`set tags err:${JSON.stringify(answer)}`);
  UMAnalyticsModule.onEventWithMap('jpush_set_tags_error', { error: answer });
}

/** The start waits at most this long for the server. */
const PATIENCE = 10_000;

/**
 * Asks for the unfinished steps of the sign-up. Resolves with undefined if the server doesn't answer in time.
 */
const askForStatus = (send: Send) =>
  new Promise<OnboardingStatus | undefined>((resolve) => {
    const timer = setTimeout(() => resolve(undefined), PATIENCE);
    send(loginActions.fetchUserStatus()).then((answer) => {
      clearTimeout(timer);
      resolve(bodyOf(answer)?.data);
    });
  });

/** Ends the start with the page of a shared link, or with the next step of an unfinished sign-up. */
export async function goOnTo(redirect: Redirect, navigation: Navigation, send: Send): Promise<void> {
  await goOn(navigation, send);
  const { token, finished } = await readMember();
  if (!token || finished) NotificationHandler.handleNotification({ redirect, navigator: navigation });
}

/** Ends the start: opens the tabs, or the next step of an unfinished sign-up. */
export async function goOn(navigation: Navigation, send: Send): Promise<void> {
  const { token, finished, number } = await readMember();
  if (token && !finished) {
    const wechatInstalled = await wechat.isWXAppInstalled().catch(() => false);
    const status = await askForStatus(send);
    // If the sign-in has expired, the sign-in page has opened by itself. The member may also have followed an
    // ad.
    if (!member.token || !navigation.isFocused()) return;
    resumeSession(send, token, number);
    if (status) return OnboardingRouter.navigateAfterSignIn(status, wechatInstalled, navigation);
    // Without a status the tabs open, and the next start asks again.
  } else if (token) {
    registerPushAlias(number);
  }
  navigation.navigate('Tab', { fetched: !token || !!finished });
  const before = await placeBefore();
  if (before) navigation.navigate(before.name as RouteName, before.params);
}
