import { clearDetailV2Logs } from '../shell/detailV2Log';
import { member } from '../shell/member';
import type { Send } from '../shell/store';
import { updateUnreadMessage } from '../store/actions/connectionActions';
import { logoutClear } from '../store/actions/homeActions';
import { clearMessages, storeConversations } from '../store/actions/messageActions';

/**
 * Removes the member's data from this device. The server isn't told. The chat's data stays until the next
 * sign-in replaces it.
 */
export function logout(send: Send) {
  clearDetailV2Logs();
  member.forget().catch(console.warn);
  send(logoutClear());
  send(clearMessages());
  send(storeConversations([]));
  send(
    updateUnreadMessage({
      notifications: 0,
      system_notifications: 0,
      introductions: 0,
      pending_friends: 0,
      EMUnreadCount: 0,
      total: 0,
    }),
  );
}
