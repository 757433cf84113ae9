import { restoreMember } from './account/start';
import { events } from './platform/events';
import { restarted } from './platform/restart';
import { storage } from './platform/storage';
import { NotificationHandler } from './shell/NotificationHandler';
import type { RouteName, Steps } from './shell/navigation';
import { afterLoginSignupStore } from './shell/signIn';
import { send } from './shell/store';
import { loginGetToken } from './store/actions/loginActions';
import { bodyOf } from './store/request';

/** The password of all sample members in the local service. */
const PASSWORD = 'kinmora1';

async function signIn(phone: string) {
  const record = bodyOf(await send(loginGetToken({ phone, password: PASSWORD })))?.data;
  if (!record) return;
  await afterLoginSignupStore(record);
}

/** Parses numbers, booleans and records. Anything else is returned as text. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/**
 * For development and tests: the query of the app's address can sign in a sample member (`as`, a phone number),
 * open a route with its parameters (`open`) and follow a link (`redirect`).
 */
export async function openByAddress(query: string, navigator: Steps): Promise<void> {
  const { as, open, redirect, ...params } = Object.fromEntries(new URLSearchParams(query));
  await storage.set('agreement_agreed', 'agreed');
  // Must come before the sign-in, so that a listener exists when the chat service delivers the first messages.
  events.emit('USER_AGREEMENT_AGREED', {});
  if (as) {
    // After a restart of the app, another member may have signed in.
    if (!(await restarted)) await signIn(as);
    await storage.set('user_profile_finished', 'finished');
    // Does the same as a start of the app with a member signed in.
    await restoreMember(send);
  }
  navigator.navigate('Tab', { fetched: !!as });
  if (open) {
    const values = Object.entries(params).map(([key, text]) => [key, parsed(text)]);
    navigator.navigate(open as RouteName, Object.fromEntries(values));
  }
  if (redirect) NotificationHandler.handleNotification({ redirect, navigator, needPopToTop: true });
}
