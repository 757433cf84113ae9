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

/** All sample members of the local service have this one. */
const PASSWORD = 'kinmora1';

async function signIn(phone: string) {
  const record = bodyOf(await send(loginGetToken({ phone, password: PASSWORD })))?.data;
  if (!record) return;
  await afterLoginSignupStore(record);
}

/** A number, a switch or a record; anything else is the text itself. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/**
 * For development, tests and pictures: what stands behind the "?" of the app's own address signs in a sample
 * member (`as`, a phone number) and opens a route with its parameters (`open`) or follows a link (`redirect`).
 */
export async function openByAddress(query: string, navigator: Steps): Promise<void> {
  const { as, open, redirect, ...params } = Object.fromEntries(new URLSearchParams(query));
  await storage.set('agreement_agreed', 'agreed');
  // Before the sign-in: what the chat service delivers right after it must find a listener.
  events.emit('USER_AGREEMENT_AGREED', {});
  if (as) {
    // Where the app has started itself, somebody else may have signed in since.
    if (!(await restarted)) await signIn(as);
    await storage.set('user_profile_finished', 'finished');
    // As on any start of a member who has signed in before.
    await restoreMember(send);
  }
  navigator.navigate('Tab', { fetched: !!as });
  if (open) {
    const values = Object.entries(params).map(([key, text]) => [key, parsed(text)]);
    navigator.navigate(open as RouteName, Object.fromEntries(values));
  }
  if (redirect) NotificationHandler.handleNotification({ redirect, navigator, needPopToTop: true });
}
