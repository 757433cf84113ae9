import type { ChatWarningBody, KMChatConversation, KMMessage } from '../records/message';
import { request, seg } from '../request';
import { messageTypes as types } from '../types/messageTypes';

// The part of the local chat store that the chat screens share

export const storeConversations = (conversations: KMChatConversation[]) => ({
  type: types.STORE_CONVERSATIONS,
  payload: { conversations },
});

export const markConversationAsRead = (conversationId: string) => ({
  type: types.MARK_CONVERSATION_READ,
  payload: { conversationId },
});

/** Also makes this the open chat. */
export const setConversationMessages = (conversationId: string, messages?: KMMessage[]) => ({
  type: types.SET_CONVERSATION_MESSAGES,
  payload: { conversationId, messages },
});

export const addMessage = (conversationId: string, message: KMMessage) => ({
  type: types.ADD_MESSAGE,
  payload: { conversationId, message },
});

export const updateMessage = (conversationId: string, messageId: string, updates: Partial<KMMessage>) => ({
  type: types.UPDATE_MESSAGE,
  payload: { conversationId, messageId, updates },
});

/** Without an id, clears the messages of all chats. */
export const clearMessages = (conversationId?: string) => ({
  type: types.CLEAR_MESSAGES,
  payload: { conversationId },
});

export const resetCurrentConversationId = () => ({
  type: types.RESET_CURRENT_CONVERSATION_ID,
  payload: {},
});

export const storeRoutines = (routines: string[]) => ({ type: types.STORE_ROUTINE, payload: { routines } });

// Requests about a contact, by the member number

export const fetchWarningText = (number: number | string) =>
  request<ChatWarningBody>(
    types.FETCH_WARNING,
    'GET',
    `/users/${seg(number)}?number=true&check_warning=true`,
  );

/** Tells the service that the member is in contact with this one. */
export const heartbeat = (number: number | string) =>
  request(types.HEART_BEAT, 'POST', `/users/${seg(number)}/refresh_friend`, { data: { number: 'true' } });
