/*
 * Fills the shared store with a conversation, messages and unread counts, runs `logout` on it and
 * compares the state afterwards.
 */
import { type Send, store } from '../shell/store';
import { updateUnreadMessage } from '../store/actions/connectionActions';
import * as messageActions from '../store/actions/messageActions';
import type { KMChatConversation } from '../store/records/message';
import { logout } from './logout';

test('signing out clears all chats and counters, except for that of the customer service', () => {
  const send = store.dispatch as Send;
  send(messageActions.storeConversations([{ conversationId: '1' } as KMChatConversation]));
  send(messageActions.setConversationMessages('kinmora660002'));
  // `logout` passes no value for the customer service, so its 3 has to survive while the 2, 4 and
  // 9 drop to 0.
  send(updateUnreadMessage({ EMUnreadCount: 2, EMKefuUnreadCount: 3, notifications: 4, total: 9 }));
  logout(send);
  const { Connection, Message } = store.getState();
  expect([Message.conversations, Message.messages]).toEqual([[], {}]);
  expect(Connection.unreadMessage).toMatchObject({
    EMUnreadCount: 0,
    EMKefuUnreadCount: 3,
    notifications: 0,
    total: 0,
  });
});
