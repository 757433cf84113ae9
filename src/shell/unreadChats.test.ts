/*
 * Sets the counters in the real store, applies one change and compares the total and the chat
 * count.
 */
import { updateUnreadMessage } from '../store/actions/connectionActions';
import { store } from './store';
import { addUnreadChats, setUnreadChats } from './unreadChats';

// The old chat count leaves the total before the new one is added: 7 - 3 + 5 = 9. With a total of
// 2, the difference 2 - 3 counts as 0, so 5 remains.
test.each([
  ['the chats are counted again', { total: 7, EMUnreadCount: 3 }, () => setUnreadChats(5), [9, 5]],
  ['nothing is unread any more', { total: 7, EMUnreadCount: 3 }, () => setUnreadChats(0), [4, 0]],
  ['the total had missed some', { total: 2, EMUnreadCount: 3 }, () => setUnreadChats(5), [5, 5]],
  ['the count is a text', { total: 0, EMUnreadCount: 0 }, () => setUnreadChats('4'), [4, 4]],
  ['the count makes no sense', { total: 7, EMUnreadCount: 3 }, () => setUnreadChats(undefined), [4, 0]],
  ['a message arrives', { total: 4, EMUnreadCount: 0 }, () => addUnreadChats(1), [5, 1]],
])('%s', (_, before, change, after) => {
  store.dispatch(updateUnreadMessage(before));
  change();
  const { total, EMUnreadCount } = store.getState().Connection.unreadMessage;
  expect([total, EMUnreadCount]).toEqual(after);
});
