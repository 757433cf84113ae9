import type { ChatWarningBody, KMChatConversation, KMMessage } from '../records/message';
import { request, seg } from '../request';
import { messageTypes as types } from '../types/messageTypes';

// What the chat screens share of the local chat store

export const storeConversations = (conversations: KMChatConversation[]) => ({
  type: types.STORE_CONVERSATIONS,
  payload: { conversations },
});

export const markConversationAsRead = (conversationId: string) => ({
  type: types.MARK_CONVERSATION_READ,
  payload: { conversationId },
});

/** Also makes this chat the open one. */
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

/** Of one chat, or of all. */
export const clearMessages = (conversationId?: string) => ({
  type: types.CLEAR_MESSAGES,
  payload: { conversationId },
});

export const resetCurrentConversationId = () => ({
  type: types.RESET_CURRENT_CONVERSATION_ID,
  payload: {},
});

export const storeRoutines = (routines: string[]) => ({ type: types.STORE_ROUTINE, payload: { routines } });

// By the contact's member number

export const fetchWarningText = (number: number | string) =>
  request<ChatWarningBody>(
    types.FETCH_WARNING,
    'GET',
    `/users/${seg(number)}?number=true&check_warning=true`,
  );

/** Tells the service that the two are in touch. */
export const heartbeat = (number: number | string) =>
  request(types.HEART_BEAT, 'POST', `/users/${seg(number)}/refresh_friend`, { data: { number: 'true' } });
