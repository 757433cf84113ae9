import { KMEMModule } from '../platform/KMEMModule';
import { updateUnreadMessage } from '../store/actions/connectionActions';
import { getUnreadMessage } from './commonUtils';
import { member } from './member';
import { send, store } from './store';

/**
 * Stores the number of unread chat messages, and adjusts the total, which also contains the server's notices.
 */
export function setUnreadChats(count: unknown): void {
  const { total, EMUnreadCount: before } = store.getState().Connection.unreadMessage;
  const now = getUnreadMessage(count);
  send(updateUnreadMessage({ EMUnreadCount: now, total: getUnreadMessage(total - before) + now }));
}

export function addUnreadChats(count: number): void {
  setUnreadChats(store.getState().Connection.unreadMessage.EMUnreadCount + count);
}

let counting = false;
let again = false;

/** Updates the number from the chat store. Requests that come while it is counted cause only one more count. */
export async function countUnreadChats(): Promise<void> {
  await member.ready;
  const { number } = member;
  if (!number) return;
  again = counting;
  if (counting) return;
  counting = true;
  KMEMModule.getUnreadMessageCount(number, (count) => {
    counting = false;
    if (number === member.number) setUnreadChats(count);
    if (again) countUnreadChats();
  });
}
