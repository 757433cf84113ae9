/*
 * Builds the actions for friends, friend requests, introductions, notices and unread counters.
 * Functions that call `request` describe an HTTP call, while the others return plain actions that
 * involve no server. Nothing happens until the caller dispatches the result. Where a request also
 * has a `payload`, it names the entry concerned, so that code handling the action needn't take the
 * id out of the path.
 */
import type {
  ConnectionStatus,
  ContactInfoRecord,
  FriendRequestRecord,
  IntroductionRecord,
  NotificationRecord,
  SentIntroductionBody,
  SystemNotificationRecord,
  UnreadMessage,
} from '../records/connection';
import type { UserRecord } from '../records/member';
import { type ListBody, type Paginate, type ResponseBody, request, seg } from '../request';
import { connectionTypes as types } from '../types/connectionTypes';

type Id = number | string;

/**
 * Shared by the paged lists, which pass it on whole as query parameters.
 */
type Page = {
  paginate: Paginate;
  /** The `pid` of the link that opened the page. */
  pid?: string;
};

// Friends

export const fetchFriendList = (params: Page) =>
  request<ListBody<UserRecord>>(types.GET_CONNECTION_DATA, 'GET', '/users/friends', { params });

/**
 * Takes only a name and no page, unlike the other lists here.
 */
export const fetchSearchList = (params: { name: string }) =>
  request<ListBody<UserRecord>>(types.FETCH_SEARCH_LIST, 'GET', '/users/friends_search', { params });

export const cleanSearchData = () => ({ type: types.CLEAN_CONNECTION_SEARCH_DATA });

export const removeFriend = (userId: Id) =>
  request(types.REMOVE_FRIEND, 'DELETE', `users/${seg(userId)}/remove_friend`, { payload: { userId } });

// Friend requests

export const fetchPendingFriendList = (params: Page) =>
  request<ListBody<FriendRequestRecord>>(types.GET_PENDING_FRIEND_LIST, 'GET', '/users/pending_requests', {
    params,
  });

/**
 * `itemId` holds the member's id, just as in the two local actions below, so both ways identify
 * the entry alike.
 */
export const accpetNewFriend = (memberId: Id) =>
  request(types.ACCPET_NEW_FRIEND, 'POST', `/users/${seg(memberId)}/accept_friend`, {
    payload: { itemId: memberId },
  });

export const refuseNewFriend = (memberId: Id) =>
  request(types.REFUSE_NEW_FRIEND, 'POST', `/users/${seg(memberId)}/decline_friend`, {
    payload: { itemId: memberId },
  });

/** Used after another slice's request has accepted the friend request. */
export const accpetLocalFriend = (memberId: Id) => ({
  type: types.ACCPET_FRIEND_LOCAL,
  payload: { itemId: memberId },
});

/**
 * Carries the same payload as `refuseNewFriend` but sends nothing, so it doesn't tell the server
 * about the refusal.
 */
export const refuseLocalFriend = (memberId: Id) => ({
  type: types.REFUSE_FRIEND_LOCAL,
  payload: { itemId: memberId },
});

// Speed contacts

export const fetchReceivedIntrList = (params: Page) =>
  request<ListBody<IntroductionRecord>>(
    types.GET_RECEIVE_INTRO_LIST,
    'GET',
    '/introductions/received_introductions',
    { params },
  );

export const fetchSentIntrList = (params: Page) =>
  request<ListBody<IntroductionRecord>>(
    types.GET_SENT_INTRO_LIST,
    'GET',
    '/introductions/sent_introductions',
    { params },
  );

/**
 * The person can be given by `user_id` or by `number`. The type requires at least one of them.
 */
export const fetchContactInfo = (params: { user_id: Id } | { number: Id }) =>
  request<ResponseBody<ContactInfoRecord>>(types.GET_CONTACT_INFO, 'GET', '/introductions/templates', {
    params,
  });

/** The server expects the text in the query. */
export const sendIntroToUser = (params: { receiver_id: Id; content: string; as_template: boolean }) =>
  request<SentIntroductionBody>(types.SENT_CONTACT_TO_USER, 'POST', '/introductions', { params });

/**
 * `introId` is the id of the introduction, not of the member who sent it. `newFriend` is no part
 * of the path, query or body; it only accompanies the action in `payload`, and stays undefined if
 * the caller omits it.
 */
export const acceptFriendRequest = (introId: Id, newFriend?: unknown) =>
  request(types.ACCEPT_FRIEND_REQUEST, 'POST', `/introductions/${seg(introId)}/accept_intro`, {
    payload: { itemId: introId, newFriend },
  });

/**
 * Mirrors `acceptFriendRequest`, with the same payload shape.
 */
export const refuseFriendRequest = (introId: Id, newFriend?: unknown) =>
  request(types.REFUSE_FRIEND_REQUEST, 'POST', `/introductions/${seg(introId)}/reject_intro`, {
    payload: { itemId: introId, newFriend },
  });

// Notices

export const fetchInterMessageList = (params: Page) =>
  request<ListBody<NotificationRecord>>(types.FETCH_INTERACTION_LIST, 'GET', '/users/notifications', {
    params,
  });

export const fetchSystemMessageList = (params: Page) =>
  request<ListBody<SystemNotificationRecord>>(types.FETCH_SYSTEM_LIST, 'GET', '/users/system_notifications', {
    params,
  });

/**
 * The ids travel in the request body, so one call can archive several notices.
 */
export const removeSysMessage = (ids: number[]) =>
  request(types.REMOVE_SYSTEM_MEASSAGE, 'DELETE', '/users/archive_system_notifications', { data: { ids } });

// Unread counters

export const fetchUnreadMessageCount = () =>
  request<ResponseBody<ConnectionStatus>>(
    types.FETCH_UNREAD_MESSAGE_COUNT,
    'GET',
    '/users/connection_status',
  );

/** The caller calculates `total` from all counters. */
export const updateUnreadMessage = (counters: Partial<UnreadMessage>) => ({
  type: types.UPDATE_UNREAD_MESSAGE,
  payload: { unreadObject: counters },
});

/**
 * Carries a single bare number, whereas `updateUnreadMessage` carries an object that may hold
 * several counters.
 */
export const fetchUnreadEM = (count: number) => ({
  type: types.FETCH_UNREAD_EM,
  payload: { unreadCount: count },
});
