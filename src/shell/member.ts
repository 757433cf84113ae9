import { chatOwner } from '../platform/chatOwner';
import { events } from '../platform/events';
import { restart } from '../platform/restart';
import { storage } from '../platform/storage';
import { windows } from '../platform/windows';

/** The data that identify a member to the service. All are empty for a guest. */
export interface Credentials {
  token: string;
  id: string;
  /** The member's public number, which chats use. */
  number: string;
}

const GUEST: Credentials = { token: '', id: '', number: '' };

/** Keys of settings that belong to the device, not to a member. They are kept when another member signs in. */
const DEVICE = [
  'kinmora_assistant_font_size',
  'kinmora_home_search',
  'kinmora_idea_search',
  'kinmora_message_routines',
  'agreement_agreed',
];

let current = GUEST;
/** The id of the last member who was signed in on this device. The stored data belong to this member. */
let owner = '';
/** Whether a sign-in or sign-out happened before the stored data were read. */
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

/** Also tells the app's other windows, which restart if the member has changed. */
async function save({ token, id, number }: Credentials) {
  await storage.multiSet({ user_token: token, user_id: id, user_number: number });
  windows.tell('member');
}

/**
 * The signed-in member. The data are read from the storage once at the start, so that everybody else can read
 * them here without waiting.
 *
 * Each run of the app belongs to one member. When another one signs in, in this window or another, the app
 * restarts. Uploads, payments and waiting messages of the first member therefore can't be sent as the second
 * one, and features needn't check for that.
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
  /** The id under which chats know the member. */
  get chatId() {
    return current.number && `kinmora${current.number}`;
  },
  /** Resolves when the stored data have been read. Until then the member looks like a guest. */
  ready: restore(),

  /** Signs a member in. If it isn't the same member as before, the app restarts and this never settles. */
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
      // The service will be asked again whether the sign-up is finished.
      await storage.remove('user_profile_finished');
      await save(next);
    } catch (error) {
      console.warn('The sign-in lasts until the app ends, since it cannot be stored:', error);
    }
  },

  /** Replaces the token of the signed-in member. */
  renew(token: string): Promise<void> {
    current = { ...current, token };
    return save(current);
  },

  /** Signs the member out. Their other stored data stay on the device for the next sign-in. */
  async leave(): Promise<void> {
    decided = true;
    const signedIn = current.token !== '';
    current = GUEST;
    if (signedIn) events.emit('SignedOut', {});
    await storage.multiRemove(['user_token', 'user_number', 'kinmora_session_key']);
    if (signedIn) windows.tell('member');
  },

  /**
   * Called after a change in another window. Returns whether the member has signed out or in again there. If another
   * member has signed in, the app restarts and this never settles.
   */
  async readAgain(): Promise<'left' | 'returned' | undefined> {
    const { now } = await read();
    if (now.id && now.id !== owner) await restart();
    const before = current;
    current = now;
    if (before.token && !now.token) {
      events.emit('SignedOut', {});
      return 'left';
    }
    return now.token && !before.token ? 'returned' : undefined;
  },

  /** Signs the member out and deletes all stored data except these keys. */
  async forget(kept: readonly string[] = DEVICE): Promise<void> {
    // Deletes the most important keys first, in case the others can't be listed.
    await member.leave();
    await storage.multiRemove(['user_id', 'user_profile_finished']);
    const keys = await storage.keys();
    await storage.multiRemove(keys.filter((key) => !kept.includes(key)));
  },
};

chatOwner.id = async () => {
  await member.ready;
  return member.chatId || undefined;
};
