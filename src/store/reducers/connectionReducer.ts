/*
 * Holds the state of a member's contacts: friends, friend requests, introductions, notices, the
 * friend search and the unread counters. The five paged lists get their handlers from `pagedList`,
 * which is told by `connectionLists` which fields to write, so the screens and the reducer share
 * one table of names. Handlers for single rows are spread around them and find their row by the id
 * in the action or in the request that a result answers. Accepting a request is the step that
 * touches two lists, because the requester also becomes a friend.
 */
import type {
  ContactInfoRecord,
  FriendRequestRecord,
  IntroductionRecord,
  NotificationRecord,
  UnreadMessage,
} from '../records/connection';
import type { UserRecord } from '../records/member';
import type { PageMeta } from '../request';
import {
  answerOf,
  type Handler,
  type PagedFields,
  type PagedRules,
  pagedList,
  patchById,
  reducerOf,
  sentWith,
  sets,
  withoutId,
} from '../slice';
import { connectionTypes as types } from '../types/connectionTypes';

/**
 * Apart from the friends' own fields, each paged list names its fields with a common prefix plus
 * Loading, Meta, NoMore and Error. `fieldsOf` builds the names from that prefix, so renaming one
 * field here means changing its whole group.
 */
export interface ConnectionState {
  /** The member's friends. */
  list: UserRecord[];
  /**
   * Belongs to the list of friends. It stays false when the first page is requested again, because
   * `refreshing` is set then.
   */
  loading: boolean;
  refreshing: boolean;
  /**
   * Empty until the first answer, which is why its fields are optional.
   */
  meta: Partial<PageMeta>;
  /**
   * True as soon as the answer's page number reaches or passes the number of pages, so page 1 of 0
   * also ends the list.
   */
  noMore: boolean;
  listError: unknown;

  receivedIntrList: IntroductionRecord[];
  receivedLoading: boolean;
  receivedMeta: Partial<PageMeta>;
  /**
   * Set only if the page number equals the number of pages. An answer with page 1 of 0 leaves it
   * false, unlike in the list of friends.
   */
  receivedNoMore: boolean;
  receivedError: unknown;

  sentIntrList: IntroductionRecord[];
  sentLoading: boolean;
  sentMeta: Partial<PageMeta>;
  sentNoMore: boolean;
  sentError: unknown;

  /** The friend requests that the member has received. */
  pendingFriendList: FriendRequestRecord[];
  pendingFriendLoading: boolean;
  pendingFriendMeta: Partial<PageMeta>;
  /**
   * Follows the `>=` rule of the friends, not the `=` rule of the other prefixed lists.
   */
  pendingFriendNoMore: boolean;
  pendingFriendError: unknown;

  /** Notices about other members' actions that concern this one. */
  interMessageList: NotificationRecord[];
  interMessageLoading: boolean;
  interMessageMeta: Partial<PageMeta>;
  interMessageNoMore: boolean;
  interMessageError: unknown;

  /** Friends found by name. */
  searchList: UserRecord[];
  searchLoading: boolean;
  searchError: unknown;

  /** What the page for writing a speed contact needs. */
  connectionInfo: ContactInfoRecord | null;
  connectionInfoLoading: boolean;
  /**
   * Reset by success and by failure alike. The answer itself isn't stored.
   */
  sendConnectionLoading: boolean;

  /**
   * `total` is stored, not computed on reading, so a handler that changes a counter must also
   * supply a new total if the total should follow.
   */
  unreadMessage: UnreadMessage;
}

const initialState: ConnectionState = {
  list: [],
  loading: false,
  refreshing: false,
  meta: {},
  noMore: false,
  listError: null,
  receivedIntrList: [],
  receivedLoading: false,
  receivedMeta: {},
  receivedNoMore: false,
  receivedError: null,
  sentIntrList: [],
  sentLoading: false,
  sentMeta: {},
  sentNoMore: false,
  sentError: null,
  pendingFriendList: [],
  pendingFriendLoading: false,
  pendingFriendMeta: {},
  pendingFriendNoMore: false,
  pendingFriendError: null,
  interMessageList: [],
  interMessageLoading: false,
  interMessageMeta: {},
  interMessageNoMore: false,
  interMessageError: null,
  searchList: [],
  searchLoading: false,
  searchError: null,
  connectionInfo: null,
  connectionInfoLoading: false,
  sendConnectionLoading: false,
  unreadMessage: { total: 0, EMUnreadCount: 0, EMKefuUnreadCount: 0 },
};

/**
 * Builds the field names from a prefix: "sent" gives `sentLoading`, `sentMeta`, `sentNoMore` and
 * `sentError`. The list's name is passed separately because it doesn't follow the pattern, as in
 * `receivedIntrList`. The type parameters and `as const` keep the exact names in the type, so that
 * the check against `PagedFields` below can reject a name that the state lacks.
 */
const fieldsOf = <Name extends string, List extends string>(name: Name, list: List) =>
  ({
    list,
    loading: `${name}Loading`,
    meta: `${name}Meta`,
    noMore: `${name}NoMore`,
    error: `${name}Error`,
  }) as const;

/** The fields of each paged list, used by the reducer and by the screens. */
export const connectionLists = {
  friends: {
    list: 'list',
    loading: 'loading',
    refreshing: 'refreshing',
    meta: 'meta',
    noMore: 'noMore',
    error: 'listError',
  },
  friendRequests: fieldsOf('pendingFriend', 'pendingFriendList'),
  received: fieldsOf('received', 'receivedIntrList'),
  sent: fieldsOf('sent', 'sentIntrList'),
  interactions: fieldsOf('interMessage', 'interMessageList'),
} as const satisfies Record<string, PagedFields<ConnectionState>>;

/**
 * Links each list to the type of its rows, so `patchRow` accepts only fields that such a row has.
 */
type Rows = { pendingFriendList: FriendRequestRecord; receivedIntrList: IntroductionRecord };

/** Changes the row whose id is `itemId` in the action or, for a result, in its request. */
const patchRow =
  <List extends keyof Rows>(list: List, patch: Partial<Rows[List]>): Handler<ConnectionState> =>
  (state, action) => {
    // A request or a local action carries the id itself. A success or failure doesn't, so the id
    // is read from the request that it answers.
    const id = action.payload?.itemId ?? sentWith(action).itemId;
    // The cast is needed because the compiler can't tie the type of `state[list]` to the generic
    // `List`.
    return { ...state, [list]: patchById<Rows[List]>(state[list] as Rows[List][], id, patch) };
  };

/** Accepts a friend request and puts the new friend first in the list of friends. */
const befriend: Handler<ConnectionState> = (state, action) => {
  const id = action.payload?.itemId ?? sentWith(action).itemId;
  // Looked up before the row is patched, so the friend is added without the "friended" mark. The
  // request stays in its own list with that mark. If the id isn't listed, the friends stay as they
  // are.
  const requester = state.pendingFriendList.find((row) => row.id === id);
  return {
    ...state,
    pendingFriendList: patchById(state.pendingFriendList, id, { state: 'friended' }),
    list: requester ? [requester, ...state.list] : state.list,
  };
};

/**
 * Merges the given counters into the old ones, and those not given keep their values. It doesn't
 * add up `total`, so callers pass it if it must change.
 */
const countAgain = (state: ConnectionState, counters: Partial<UnreadMessage>): ConnectionState => ({
  ...state,
  unreadMessage: { ...state.unreadMessage, ...counters },
});

/**
 * Shared by the lists that have no refresh sign: their old rows disappear as soon as the first
 * page is requested. The friend requests replace `ends` after spreading these rules.
 */
const rules: PagedRules = { pageFrom: 'request', ends: '=', emptyOnFirst: true };

export const connectionReducer = reducerOf<ConnectionState>(initialState, {
  ...pagedList<ConnectionState>(types.GET_CONNECTION_DATA, connectionLists.friends, {
    pageFrom: 'request',
    ends: '>=',
  }),
  // The friend may be shown in both lists, so both drop the row. The id comes from the request, as
  // the answer isn't read.
  [types.REMOVE_FRIEND_SUCCESS]: (state, action) => {
    const { userId } = sentWith(action);
    return { ...state, list: withoutId(state.list, userId), searchList: withoutId(state.searchList, userId) };
  },
  [types.FETCH_SEARCH_LIST]: sets({ searchLoading: true }),
  // An answer without data counts as no matches, so the list stays an array.
  [types.FETCH_SEARCH_LIST_SUCCESS]: (state, action) => ({
    ...state,
    searchList: answerOf(action).data ?? [],
    searchLoading: false,
  }),
  [types.FETCH_SEARCH_LIST_FAIL]: sets({ searchLoading: false }),
  [types.CLEAN_CONNECTION_SEARCH_DATA]: sets({ searchList: [], searchLoading: false }),

  ...pagedList<ConnectionState>(types.GET_PENDING_FRIEND_LIST, connectionLists.friendRequests, {
    ...rules,
    ends: '>=',
  }),
  [types.ACCPET_NEW_FRIEND]: patchRow('pendingFriendList', { accepting: true }),
  // `loading` comes after the spread so that it overrides the value that `befriend` copies from
  // the old state.
  [types.ACCPET_NEW_FRIEND_SUCCESS]: (state, action) => ({ ...befriend(state, action), loading: false }),
  [types.ACCPET_NEW_FRIEND_FAIL]: patchRow('pendingFriendList', { accepting: false }),
  [types.ACCPET_FRIEND_LOCAL]: befriend,
  [types.REFUSE_NEW_FRIEND]: patchRow('pendingFriendList', { refusing: true }),
  [types.REFUSE_NEW_FRIEND_SUCCESS]: patchRow('pendingFriendList', { state: 'rejected' }),
  [types.REFUSE_NEW_FRIEND_FAIL]: patchRow('pendingFriendList', { refusing: false }),
  [types.REFUSE_FRIEND_LOCAL]: patchRow('pendingFriendList', { state: 'rejected' }),

  ...pagedList<ConnectionState>(types.GET_RECEIVE_INTRO_LIST, connectionLists.received, rules),
  [types.ACCEPT_FRIEND_REQUEST]: patchRow('receivedIntrList', { accepting: true }),
  [types.ACCEPT_FRIEND_REQUEST_SUCCESS]: patchRow('receivedIntrList', {
    accepting: false,
    status: 'accepted',
    can_add_friend: false,
  }),
  [types.ACCEPT_FRIEND_REQUEST_FAIL]: patchRow('receivedIntrList', { accepting: false }),
  [types.REFUSE_FRIEND_REQUEST]: patchRow('receivedIntrList', { refusing: true }),
  [types.REFUSE_FRIEND_REQUEST_SUCCESS]: patchRow('receivedIntrList', {
    refusing: false,
    status: 'rejected',
    can_add_friend: false,
  }),
  [types.REFUSE_FRIEND_REQUEST_FAIL]: patchRow('receivedIntrList', { refusing: false }),
  ...pagedList<ConnectionState>(types.GET_SENT_INTRO_LIST, connectionLists.sent, rules),
  [types.GET_CONTACT_INFO]: sets({ connectionInfoLoading: true }),
  // The earlier record stays in the state during a request and after a failure, because those
  // handlers change only the loading flag.
  [types.GET_CONTACT_INFO_SUCCESS]: (state, action) => ({
    ...state,
    connectionInfo: answerOf(action).data,
    connectionInfoLoading: false,
  }),
  [types.GET_CONTACT_INFO_FAIL]: sets({ connectionInfoLoading: false }),
  [types.SENT_CONTACT_TO_USER]: sets({ sendConnectionLoading: true }),
  [types.SENT_CONTACT_TO_USER_SUCCESS]: sets({ sendConnectionLoading: false }),
  [types.SENT_CONTACT_TO_USER_FAIL]: sets({ sendConnectionLoading: false }),

  ...pagedList<ConnectionState>(types.FETCH_INTERACTION_LIST, connectionLists.interactions, rules),

  [types.FETCH_UNREAD_MESSAGE_COUNT_SUCCESS]: (state, action) => {
    // Without data the server's share counts as 0, and the total is then just the chats' number.
    const counts = answerOf(action).data ?? {};
    // `total` also includes the unread messages in this device's chats, which the server doesn't know.
    return countAgain(state, { ...counts, total: (counts.total ?? 0) + state.unreadMessage.EMUnreadCount });
  },
  // Changes only the counters in the payload. A new `EMUnreadCount` alone leaves `total` as it was
  // until the next count from the server arrives.
  [types.UPDATE_UNREAD_MESSAGE]: (state, { payload }) => countAgain(state, payload.unreadObject),
  [types.FETCH_UNREAD_EM]: (state, { payload }) =>
    countAgain(state, {
      EMUnreadCount: payload.unreadCount,
      total: state.unreadMessage.total + payload.unreadCount,
    }),
});
