import { chatOwner } from '../platform/chatOwner';
import { events } from '../platform/events';
import { restart } from '../platform/restart';
import { storage } from '../platform/storage';
import { windows } from '../platform/windows';

/** How the service knows a member. A guest has none of it. */
export interface Credentials {
  token: string;
  id: string;
  /** The public number; chats know the member by it. */
  number: string;
}

const GUEST: Credentials = { token: '', id: '', number: '' };

/** What belongs to the device and not to a member. */
const DEVICE = [
  'kinmora_assistant_font_size',
  'kinmora_home_search',
  'kinmora_idea_search',
  'kinmora_message_routines',
  'agreement_agreed',
];

let current = GUEST;
/** The one member whom this run of the app has known, and whose things the device keeps. */
let owner = '';
/** A sign-in or sign-out has come before the stored one was read. */
let decided = false;

async function read() {
  const {
    user_token: token,
    user_id,
    user_number,
  } = await storage.multiGet(['user_token', 'user_id', 'user_number']);
  const id = user_id ?? '';
  return { last: id, now: token ? { token, id, number: user_number ?? '' } : GUEST };
}

async function restore() {
  const found = await read().catch(console.warn);
  if (decided || !found) return;
  current = found.now;
  owner = found.last;
}

/** Tells the other windows, which start again where somebody else is signed in now. */
async function save({ token, id, number }: Credentials) {
  await storage.multiSet({ user_token: token, user_id: id, user_number: number });
  windows.tell('member');
}

/**
 * Who is signed in. It is read from the device once and written through to it, so that everybody can ask at once;
 * nobody else reads the stored values.
 *
 * One run of the app knows one member. When another one signs in, here or in another window, the app starts again.
 * So whatever a member has begun, such as an upload, a payment or a waiting message, ends with them or waits on the
 * device for their return: it can't go out under another name, and no feature has to think of it.
 */
export const member = {
  get token() {
    return current.token;
  },
  get id() {
    return current.id;
  },
  get number() {
    return current.number;
  },
  /** By which the chat knows the member. */
  get chatId() {
    return current.number && `kinmora${current.number}`;
  },
  /** Until then everybody looks like a guest. */
  ready: restore(),

  /** Never resolves for another member than the last one: the app starts again as theirs. */
  async enter(next: Credentials): Promise<void> {
    decided = true;
    if (owner && owner !== next.id) {
      await member.forget();
      await save(next);
      await restart();
    }
    current = next;
    owner = next.id;
    try {
      // The service will tell anew whether the sign-up is done.
      await storage.remove('user_profile_finished');
      await save(next);
    } catch (error) {
      console.warn('The sign-in lasts until the app ends, since it cannot be stored:', error);
    }
  },

  /** Goes on under another token of the same member. */
  renew(token: string): Promise<void> {
    current = { ...current, token };
    return save(current);
  },

  /** What they have stored waits for their return. */
  async leave(): Promise<void> {
    decided = true;
    const signedIn = current.token !== '';
    current = GUEST;
    if (signedIn) events.emit('SignedOut', {});
    await storage.multiRemove(['user_token', 'user_number', 'kinmora_session_key']);
    if (signedIn) windows.tell('member');
  },

  /** Leaves, and removes everything that is stored, except for what these keys hold. */
  async forget(kept: readonly string[] = DEVICE): Promise<void> {
    // By name and first, even if the rest can't be listed.
    await member.leave();
    await storage.multiRemove(['user_id', 'user_profile_finished']);
    const keys = await storage.keys();
    await storage.multiRemove(keys.filter((key) => !kept.includes(key)));
  },
};

async function follow() {
  const { now } = await read();
  if (now.id === current.id) current = now;
  else await restart();
}
windows.hear('member', () => void follow().catch(console.warn));

chatOwner.id = async () => {
  await member.ready;
  return member.chatId || undefined;
};
