/*
 * Runs real message actions through the reducer and checks that messages stay in order and that
 * chats stay apart. The order of the actions matters: a chat is opened with its messages first,
 * then changed. Most checks compare message ids or whole lists, and the last one looks at unread
 * counters.
 */
import { stateAfter } from '../../../test/results';
import * as actions from '../actions/messageActions';
import type { KMChatConversation, KMMessage } from '../records/message';
import { messageReducer } from './messageReducer';

const message = (messageId: string, timestamp: number, more: Partial<KMMessage> = {}) =>
  ({ messageId, timestamp, text: '在吗', ...more }) as KMMessage;

/**
 * The gap between times 1 and 3 leaves room for a late message at 2. Only the first message has an
 * id by which a repeat with another `messageId` can be found.
 */
const held = [message('a', 1, { serverMessageId: '11' }), message('b', 3, { serverMessageId: '' })];
const open = actions.setConversationMessages('kinmora101', held);

/** Returns the ids of the open chat's messages after these changes. */
const idsAfter = (...changes: { type: string }[]) =>
  stateAfter(messageReducer, open, ...changes).messages.kinmora101?.map(({ messageId }) => messageId);

// A repeat takes over the place of the held message, so `c` stands first although its time is 4.
// In the last case both service ids are empty, and equal empty ids must not count as a match.
test.each([
  ['the newest comes last', message('c', 4), ['a', 'b', 'c']],
  ['a late one is put in its place', message('c', 2), ['a', 'c', 'b']],
  ['a repeat replaces the held one', message('c', 4, { serverMessageId: '11' }), ['c', 'b']],
  [
    'without the id of the service none is a repeat',
    message('c', 4, { serverMessageId: '' }),
    ['a', 'b', 'c'],
  ],
])('a message is added: %s', (_, added, ids) => {
  expect(idsAfter(actions.addMessage('kinmora101', added))).toEqual(ids);
});

test('a change only affects one message', () => {
  // Both chats hold messages with the same ids, so an update that ignored the chat id would show
  // up in the second one.
  const state = stateAfter(
    messageReducer,
    actions.setConversationMessages('kinmora102', held),
    open,
    actions.updateMessage('kinmora101', 'b', { status: 3 }),
  );
  expect(state.messages.kinmora101).toEqual([held[0], { ...held[1], status: 3 }]);
  expect(state.messages.kinmora102).toEqual(held);
});

test('the messages of one chat or of all can be cleared, and reading a chat only clears its own counter', () => {
  const other = actions.setConversationMessages('kinmora102');
  expect(idsAfter(other, actions.clearMessages('kinmora102'))).toEqual(['a', 'b']);
  expect(stateAfter(messageReducer, open, other, actions.clearMessages()).messages).toEqual({});

  const chats = ['1', '2'].map((conversationId) => ({ conversationId, unreadMessagesCount: 5 }));
  const { conversations } = stateAfter(
    messageReducer,
    actions.storeConversations(chats as KMChatConversation[]),
    actions.markConversationAsRead('2'),
  );
  expect(conversations.map(({ unreadMessagesCount }) => unreadMessagesCount)).toEqual([5, 0]);
});
