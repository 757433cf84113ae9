import { useEffect } from 'react';
import { events } from '../../platform/events';
import { push } from '../../platform/push';
import { windows } from '../../platform/windows';
import { member } from '../../shell/member';
import { send, store } from '../../shell/store';
import { addUnreadChats, countUnreadChats } from '../../shell/unreadChats';
import { fetchUnreadMessageCount } from '../../store/actions/connectionActions';

/** Keeps the badge of the chat tab up to date while the first tab lives. */
export function useUnreadCounters(): void {
  useEffect(() => {
    const count = () => void countAll().catch(console.warn);
    count();
    const ends = [
      windows.hear('unread', count),
      windows.hear('chats', countUnreadChats),
      store.subscribe(tellWhatIsRead),
      push.onNotification(() => void countServer().catch(console.warn)),
      events.on('DidSaveReceivedChatMessage', countNew),
    ];
    return () => {
      for (const end of ends) end();
    };
  }, []);
}

let unread = 0;

/** The badge of the app's other windows counts the same. */
function tellWhatIsRead() {
  const { total } = store.getState().Connection.unreadMessage;
  if (total < unread) windows.tell('unread');
  unread = total;
}

/** A guest has no counters, and asking for them would open the sign-in page. */
async function countServer() {
  await member.ready;
  if (member.token) await send(fetchUnreadMessageCount());
}

async function countAll() {
  await countServer();
  await countUnreadChats();
}

/** One message was saved; the maker's own module may instead tell how many there are. */
function countNew({ message, unreadCount: count }: { message?: { isRead?: boolean }; unreadCount?: number }) {
  // Such as the member's own from another device, or one of the chat that is open.
  if (message?.isRead) return;
  addUnreadChats(count);
  if (!count) return;
  push.notify({
    title: '私信通知',
    content: `您有${count}条新的未读私信`,
    extras: { check_messages: 'true' },
  });
}
