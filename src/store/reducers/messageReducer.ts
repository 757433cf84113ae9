import { byTime, type KMChatConversation, type KMMessage } from '../records/message';
import { type Handler, reducerOf } from '../slice';
import { messageTypes as types } from '../types/messageTypes';

export interface MessageState {
  conversations: KMChatConversation[];
  /** The messages of the chats that were opened, oldest first, by the contact's chat id. */
  messages: Record<string, KMMessage[]>;
  /** The chat that is open. */
  currentConversationId?: string;
  /** Quick replies. */
  routines?: string[];
}

const initial: MessageState = { conversations: [], messages: {} };

/** The service's ids of the messages in a list, so that a new message needn't be looked for in all of them. */
const idsOf = new WeakMap<KMMessage[], Set<string | undefined>>();

/** A message that is here already is replaced; a late one is put in its place. */
function withMessage(list: KMMessage[], message: KMMessage): KMMessage[] {
  const { serverMessageId: id } = message;
  const ids = idsOf.get(list) ?? new Set(list.map(({ serverMessageId }) => serverMessageId));
  const at = id && ids.has(id) ? list.findLastIndex((held) => held.serverMessageId === id) : -1;
  const next = list.slice();
  const before = at >= 0 ? at : list.findLastIndex((held) => byTime(held, message) <= 0);
  // Without the service's id the sender's own tells that it is the same.
  const same = at >= 0 || list[before]?.messageId === message.messageId;
  next.splice(same ? before : before + 1, same ? 1 : 0, message);
  // The older list shares the set: an id too many only costs it a search.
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
