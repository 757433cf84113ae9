import { byTime, type KMChatConversation, type KMMessage } from '../records/message';
import { type Handler, reducerOf } from '../slice';
import { messageTypes as types } from '../types/messageTypes';

export interface MessageState {
  conversations: KMChatConversation[];
  /** The messages of all chats opened so far, oldest first, by the other member's chat id. */
  messages: Record<string, KMMessage[]>;
  /** The other member's chat id in the open chat. */
  currentConversationId?: string;
  /** The texts for quick replies. */
  routines?: string[];
}

const initial: MessageState = { conversations: [], messages: {} };

/**
 * The service's ids of all messages in a list, so that adding a message doesn't have to search the whole list.
 */
const idsOf = new WeakMap<KMMessage[], Set<string | undefined>>();

/** Replaces a message that the list already contains, or inserts it in the order of time. */
function withMessage(list: KMMessage[], message: KMMessage): KMMessage[] {
  const { serverMessageId: id } = message;
  const ids = idsOf.get(list) ?? new Set(list.map(({ serverMessageId }) => serverMessageId));
  const at = id && ids.has(id) ? list.findLastIndex((held) => held.serverMessageId === id) : -1;
  const next = list.slice();
  const before = at >= 0 ? at : list.findLastIndex((held) => byTime(held, message) <= 0);
  // Messages that the service hasn't confirmed are compared by the sender's id.
  const same = at >= 0 || list[before]?.messageId === message.messageId;
  next.splice(same ? before : before + 1, same ? 1 : 0, message);
  // The previous list uses the same set. An additional id in it only causes an unnecessary search.
  idsOf.set(next, ids.add(id));
  return next;
}

const setList =
  (
    next: (
      list: KMMessage[],
      payload: { message: KMMessage; messageId: string; updates: object },
    ) => KMMessage[],
  ): Handler<MessageState> =>
  (state, { payload }) => {
    const key = payload.conversationId as string;
    return { ...state, messages: { ...state.messages, [key]: next(state.messages[key] ?? [], payload) } };
  };

export const messageReducer = reducerOf(initial, {
  [types.STORE_CONVERSATIONS]: (state, { payload }) => ({ ...state, conversations: payload.conversations }),
  [types.STORE_ROUTINE]: (state, { payload }) => ({ ...state, routines: payload.routines }),
  [types.SET_CONVERSATION_MESSAGES]: (state, { payload }) => ({
    ...state,
    currentConversationId: payload.conversationId,
    messages: { ...state.messages, [payload.conversationId]: payload.messages ?? [] },
  }),
  [types.ADD_MESSAGE]: setList((list, { message }) => withMessage(list, message)),
  [types.UPDATE_MESSAGE]: setList((list, { messageId, updates }) =>
    list.map((message) =>
      messageId && message.messageId === messageId ? { ...message, ...updates } : message,
    ),
  ),
  [types.CLEAR_MESSAGES]: (state, { payload }) => {
    if (!payload.conversationId) return { ...state, messages: {} };
    const { [payload.conversationId]: _, ...messages } = state.messages;
    return { ...state, messages };
  },
  [types.MARK_CONVERSATION_READ]: (state, { payload }) => ({
    ...state,
    conversations: state.conversations.map((conversation) =>
      conversation.conversationId === payload.conversationId
        ? { ...conversation, unreadMessagesCount: 0 }
        : conversation,
    ),
  }),
  [types.RESET_CURRENT_CONVERSATION_ID]: (state) => ({ ...state, currentConversationId: undefined }),
});
