import { chatOwner } from '../platform/chatOwner';
import { storage } from '../platform/storage';
import { chatIdOf } from '../store/records/message';

/** How the service knows a member. A guest has none of it. */
export interface Credentials {
  token: string;
  id: string;
  /** The public number; chats know the member by it. */
  number: string;
}

const GUEST: Credentials = { token: '', id: '', number: '' };

let current = GUEST;
/** A sign-in or sign-out has come before the stored one was read. */
let decided = false;

const keysOf = ({ token, id, number }: Credentials) => ({
  user_token: token,
  user_id: id,
  user_number: number,
});
const KEYS = ['user_token', 'user_id', 'user_number'] as const;

async function restore() {
  const stored = await storage.multiGet(KEYS).catch(console.warn);
  if (decided || !stored?.user_token) return;
  const { user_token: token, user_id, user_number } = stored;
  current = { token, id: user_id ?? '', number: user_number ?? '' };
}

/**
 * Who is signed in. It is read from the device once and written through to it, so that everybody can ask at once;
 * nobody else reads the stored values.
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
    return current.number && chatIdOf(current.number);
  },
  /** Until then everybody looks like a guest. */
  ready: restore(),

  enter(credentials: Credentials): Promise<void> {
    decided = true;
    current = credentials;
    return write();
  },
  /** Goes on under another token of the same member. */
  renew(token: string): Promise<void> {
    return member.enter({ ...current, token });
  },
  leave(): Promise<void> {
    decided = true;
    current = GUEST;
    return storage.multiRemove(KEYS);
  },
};

/** All or nothing: a part of somebody else's sign-in must not stay beside this one. */
async function write() {
  try {
    await storage.multiSet(keysOf(current));
  } catch (error) {
    await storage.multiRemove(KEYS);
    console.warn('The sign-in lasts until the app ends, since it cannot be stored:', error);
  }
}

chatOwner.id = async () => {
  await member.ready;
  return member.chatId || undefined;
};
