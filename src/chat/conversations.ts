import { useEffect, useState } from 'react';
import { events } from '../platform/events';
import { KMEMModule } from '../platform/KMEMModule';
import { windows } from '../platform/windows';
import { member } from '../shell/member';
import type { Navigation } from '../shell/navigation';
import { send, store, useAppSelector } from '../shell/store';
import { countUnreadChats } from '../shell/unreadChats';
import { markConversationAsRead, storeConversations } from '../store/actions/messageActions';
import type { KMChatConversation } from '../store/records/message';

/** Within this time several messages, such as those of a whole night, cause one reading of the list. */
const BURST = 50;

/** Reads the conversations of this device, newest first, and what is unread in them. */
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

/** A chat may still stand open in another tab: what it shows isn't unread. */
function readOpenChat() {
  const { conversations, currentConversationId: contactId } = store.getState().Message;
  const open = conversations.find((one) => one.contactId === contactId && one.unreadMessagesCount > 0);
  if (!open) return;
  KMEMModule.markConversationAsRead(open.conversationId);
  send(markConversationAsRead(open.conversationId));
}

/** Takes a conversation and its messages off this device. */
export async function removeConversation(id: string): Promise<void> {
  const { conversations } = store.getState().Message;
  send(storeConversations(conversations.filter(({ conversationId }) => conversationId !== id)));
  await KMEMModule.removeConversation(id);
  // Also takes its unread messages off the badge, and undoes an answer that was under way with it.
  loadConversations();
}

/** The conversations as they are whenever the screen is in front. */
export function useConversations(navigation: Navigation) {
  const conversations = useAppSelector(({ Message }) => Message.conversations);
  const [loaded, setLoaded] = useState(conversations.length > 0);

  useEffect(() => {
    let due: ReturnType<typeof setTimeout> | undefined;
    const load = () => {
      due = undefined;
      loadConversations().then(() => setLoaded(true), console.warn);
    };
    const loadSoon = () => {
      if (navigation.isFocused()) due ??= setTimeout(load, BURST);
    };
    const ends = [
      navigation.addListener('focus', load),
      windows.hear('chats', loadSoon),
      events.on('DidSaveReceivedChatMessage', loadSoon),
    ];
    return () => {
      clearTimeout(due);
      for (const end of ends) end();
    };
  }, [navigation]);

  return { conversations, loaded };
}
