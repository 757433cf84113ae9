import { clearDetailV2Logs } from '../shell/detailV2Log';
import type { Send } from '../shell/store';
import { updateUnreadMessage } from '../store/actions/connectionActions';
import { logoutClear } from '../store/actions/homeActions';
import { clearMessages, storeConversations } from '../store/actions/messageActions';
import { leaveSession } from './session';

/** What belongs to the device and not to the member. */
const KEPT = [
  'kinmora_assistant_font_size',
  'kinmora_home_search',
  'kinmora_idea_search',
  'kinmora_message_routines',
  'agreement_agreed',
];

/** Forgets the member on this device. The server is not told; the next sign-in replaces what the chat keeps. */
export function logout(send: Send) {
  clearDetailV2Logs();
  leaveSession(KEPT).catch(console.warn);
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
