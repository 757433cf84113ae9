/*
 * Defines the action types for conversations, their messages and the routine list, all under one
 * prefix.
 */
import { actionTypes } from '../actionTypes';

export const messageTypes = actionTypes('kinmora_rn/message/', [
  'STORE_CONVERSATIONS',
  'FETCH_ROUTINE_LIST',
  'STORE_ROUTINE',
  'FETCH_WARNING',
  'HEART_BEAT',
  'SET_CONVERSATION_MESSAGES',
  'ADD_MESSAGE',
  'UPDATE_MESSAGE',
  'CLEAR_MESSAGES',
  'MARK_CONVERSATION_READ',
  'RESET_CURRENT_CONVERSATION_ID',
]);
