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

export function addUnreadChats(count = 1): void {
  setUnreadChats(store.getState().Connection.unreadMessage.EMUnreadCount + count);
}

/** Updates the number from the chat store. */
export async function countUnreadChats(): Promise<void> {
  await member.ready;
  if (member.number) KMEMModule.getUnreadMessageCount(member.number, setUnreadChats);
}
