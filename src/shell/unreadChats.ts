import { KMEMModule } from '../platform/KMEMModule';
import { updateUnreadMessage } from '../store/actions/connectionActions';
import { getUnreadMessage } from './commonUtils';
import { member } from './member';
import { send, store } from './store';

/** Notes how many chat messages are unread. The total counts the server's notices too, so only their part changes. */
export function setUnreadChats(count: unknown): void {
  const { total, EMUnreadCount: before } = store.getState().Connection.unreadMessage;
  const now = getUnreadMessage(count);
  send(updateUnreadMessage({ EMUnreadCount: now, total: getUnreadMessage(total - before) + now }));
}

export function addUnreadChats(count = 1): void {
  setUnreadChats(store.getState().Connection.unreadMessage.EMUnreadCount + count);
}

/** Takes the count of the chat store, which knows what was read. */
export async function countUnreadChats(): Promise<void> {
  await member.ready;
  if (member.number) KMEMModule.getUnreadMessageCount(member.number, setUnreadChats);
}
