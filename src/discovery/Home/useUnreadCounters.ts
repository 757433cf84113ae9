import { useEffect } from 'react';
import { events } from '../../platform/events';
import { push } from '../../platform/push';
import { windows } from '../../platform/windows';
import { member } from '../../shell/member';
import { send, store } from '../../shell/store';
import { addUnreadChats, countUnreadChats } from '../../shell/unreadChats';
import { fetchUnreadMessageCount } from '../../store/actions/connectionActions';

/** Keeps the badge of the chat tab up to date. */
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

/** Tells the app's other windows when messages were read, so that their badges agree. */
function tellWhatIsRead() {
  const { total } = store.getState().Connection.unreadMessage;
  if (total < unread) windows.tell('unread');
  unread = total;
}

/** Guests have no counters, and this request would send them to the sign-in page. */
async function countServer() {
  await member.ready;
  if (member.token) await send(fetchUnreadMessageCount());
}

async function countAll() {
  await countServer();
  await countUnreadChats();
}

/**
 * A saved message may be one that the service has repeated, so the chat store counts. The company's native module
 * reports only numbers, as `unreadCount`.
 */
function countNew({ unreadCount: count }: { message?: object; unreadCount?: number }) {
  if (!count) return countUnreadChats();
  addUnreadChats(count);
  push.notify({
    title: '私信通知',
    content: `您有${count}条新的未读私信`,
    extras: { check_messages: 'true' },
  });
}
