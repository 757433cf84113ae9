import { useCallback, useEffect, useState } from 'react';
import { events } from '../platform/events';
import { KMEMModule } from '../platform/KMEMModule';
import { windows } from '../platform/windows';
import { member } from '../shell/member';
import type { Navigation } from '../shell/navigation';
import { send, store, useAppSelector } from '../shell/store';
import { countUnreadChats } from '../shell/unreadChats';
import { useOnce } from '../shell/useOnce';
import { markConversationAsRead, storeConversations } from '../store/actions/messageActions';
import type { KMChatConversation } from '../store/records/message';
import { useRenewal } from '../ui/useRenewal';

/** Messages that arrive within this many milliseconds cause only one update of the list. */
const BURST = 50;

/** Loads the chats on this device, the newest first, and their unread numbers. */
async function loadConversations(): Promise<void> {
  const { number } = member;
  if (!number) return;
  const found = await new Promise<KMChatConversation[]>((answer) => {
    KMEMModule.getAllConversations(number, answer);
  });
  if (Array.isArray(found)) send(storeConversations(found));
  readOpenChat();
  countUnreadChats();
}

/** Marks the open chat as read. Another tab may have counted its messages as unread. */
function readOpenChat() {
  const { conversations, currentConversationId: contactId } = store.getState().Message;
  const open = conversations.find((one) => one.contactId === contactId && one.unreadMessagesCount > 0);
  if (!open) return;
  KMEMModule.markConversationAsRead(open.conversationId);
  send(markConversationAsRead(open.conversationId));
}

/** Deletes a chat and its messages from this device. */
export async function removeConversation(id: string): Promise<void> {
  const { conversations } = store.getState().Message;
  send(storeConversations(conversations.filter(({ conversationId }) => conversationId !== id)));
  await KMEMModule.removeConversation(id);
  // Updates the badge too, and replaces the result of an earlier request that still contains the chat.
  loadConversations();
}

/** Returns the list of chats and updates it while the screen is in front. */
export function useConversations(navigation: Navigation) {
  const conversations = useAppSelector(({ Message }) => Message.conversations);
  const [loaded, setLoaded] = useState(conversations.length > 0);
  const load = useCallback(() => void loadConversations().then(() => setLoaded(true), console.warn), []);
  useOnce(load);
  // Also updates the ages of the messages.
  useRenewal(load);

  useEffect(() => {
    let due: ReturnType<typeof setTimeout> | undefined;
    const loadSoon = () => {
      if (!navigation.isFocused()) return;
      due ??= setTimeout(() => {
        due = undefined;
        load();
      }, BURST);
    };
    const ends = [windows.hear('chats', loadSoon), events.on('DidSaveReceivedChatMessage', loadSoon)];
    return () => {
      clearTimeout(due);
      for (const end of ends) end();
    };
  }, [navigation, load]);

  return { conversations, loaded };
}
