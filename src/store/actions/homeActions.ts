/*
 * Builds the actions for the partner list, a member's page, member search, themes and groups, and
 * partnership needs. Creators that call `request` describe a server call, and the others return a
 * type with at most some local data. The first and the following pages of the partner list come
 * from different paths but share one type, so handlers tell them apart by `currentPage`.
 * `fetchUserDetail` also repeats the id and its options in `meta.detailV2`, where they can be read
 * without taking the path apart.
 */
import type { GlobalAlert } from '../records/common';
import type { FormAnswer } from '../records/form';
import type {
  ComposeBody,
  GroupListBody,
  HomeFeedPage,
  MemberRow,
  MemberSearchBody,
  RegistrantListBody,
  Registration,
} from '../records/home';
import type { IdeaListRecord } from '../records/idea';
import type { MemberRecord, MemberVerification, UserRecord } from '../records/member';
import type { JobDescriptionRecord, NeedListBody } from '../records/need';
import { type ListBody, type Paginate, type Query, type ResponseBody, request, seg } from '../request';
import { homeTypes as types } from '../types/homeTypes';

/**
 * `fetchUserDetail` accepts a member's id or a member's number under this one type. The compiler
 * can't catch a mix-up, so `isNumber` has to match the value passed.
 */
type Id = number | string;

// The partner list

export const fetchUserList = (page: number) =>
  request<HomeFeedPage>(types.GET_HOME_DATA, 'GET', '/users', {
    params: { include_ad: true },
    payload: { currentPage: page },
  });

/** The server remembers which page comes next. `page` only tells the reducer to append the rows. */
export const fetchNextUserList = (page: number) =>
  request<HomeFeedPage>(types.GET_HOME_DATA, 'GET', '/users/next_users', {
    params: { include_ad: true },
    payload: { currentPage: page },
  });

/**
 * Takes a page that was loaded earlier and puts it under `payload.data`. The separate type lets
 * handlers tell cached rows from fresh ones, and no `currentPage` is set.
 */
export const fetchUserListFirstPageFromCache = (body: HomeFeedPage) => ({
  type: types.GET_HOME_DATA_CACHE,
  payload: { data: body },
});

/**
 * The server gets the reason in the body, while `userId` goes along in the payload so that a
 * handler can find the ignored member.
 */
export const ignoreUser = (userId: Id, reason: string) =>
  request(types.INGORE_REC_USER, 'PUT', `/users/${seg(userId)}/dislike_user`, {
    data: { reason },
    payload: { userId },
  });

/**
 * The argument `skillId` becomes `itemId` in the payload, and handlers have to read it under that
 * name.
 */
export const chooseItemTag = (skillId: number) => ({
  type: types.CHOOSE_TAG_ITEM,
  payload: { itemId: skillId },
});

/**
 * Carries no tag, so the change has to come from what the state already holds.
 */
export const removeTagItem = () => ({ type: types.UPDATE_SELF_TAGS });
export const closeNoticeBar = () => ({ type: types.CLOSE_NOTICE_BAR });
export const cleanEventAlert = () => ({ type: types.CLEAN_EVENT_ALERT });
export const logoutClear = () => ({ type: types.HOME_LOGOUT_CLEAN });
export const toggleDebugMode = () => ({ type: types.TOGGLE_APP_DEBUG });

/**
 * Besides the rows, the answer may contain an alert and an unread count. Both are optional, so a
 * missing count must not be read without a check.
 */
export const fetchNewUserList = (params: Query) =>
  request<ListBody<UserRecord> & { alert?: GlobalAlert; unreadMomentsCount?: number }>(
    types.GET_NEW_USE,
    'GET',
    '/users/new_users',
    { params },
  );

// A member's page

export const fetchUserDetail = (
  idOrNumber: Id,
  isNumber = false,
  pid?: string,
  { isSelf = false, forceLegacy = false } = {},
) =>
  request<ResponseBody<MemberRecord>>(types.GET_HOME_DETAIL, 'GET', `/users/${seg(idOrNumber)}`, {
    params: { number: isNumber, pid },
    meta: { detailV2: { resource: 'users', id: idOrNumber, isNumber, pid, isSelf, forceLegacy } },
  });

export const fetchVerification = (userId: Id) =>
  request<ResponseBody<MemberVerification>>(
    types.FETCH_USER_VERFICATION,
    'GET',
    `/users/${seg(userId)}/verifications`,
  );

/**
 * The follow, friend and block calls declare no body type for the answer. The `userId` in the
 * payload therefore tells a handler whose relation has changed: following member 12 sends PUT to
 * `/users/12/star_user` with `{ userId: 12 }` as payload.
 */
export const followUser = (userId: Id) =>
  request(types.FOLLOW_USE_DETAIL, 'PUT', `/users/${seg(userId)}/star_user`, { payload: { userId } });

/**
 * Method and last path part change together: PUT goes with `star_user`, DELETE with `unstar_user`.
 */
export const unfollowUser = (userId: Id) =>
  request(types.UNFOLLOW_USE_DETAIL, 'DELETE', `/users/${seg(userId)}/unstar_user`, { payload: { userId } });

/**
 * The request takes effect in two steps: this one asks, and `accpetNewFriend` answers.
 */
export const addFriendRequest = (userId: Id) =>
  request(types.HOME_FRIEND_REQUEST, 'POST', `/users/${seg(userId)}/request_friend`, { payload: { userId } });

export const accpetNewFriend = (userId: Id) =>
  request(types.ACCPET_FRIEND_DETAIL, 'POST', `/users/${seg(userId)}/accept_friend`, { payload: { userId } });

/**
 * Blocking and unblocking are both PUT calls. Only the last path part, `black_list` or
 * `white_list`, sets the direction.
 */
export const blockUser = (userId: Id) =>
  request(types.BLOCK_USER, 'PUT', `/users/${seg(userId)}/black_list`, { payload: { userId } });

export const unblockUser = (userId: Id) =>
  request(types.UNBLOCK_USER, 'PUT', `/users/${seg(userId)}/white_list`, { payload: { userId } });

/**
 * The report comes first and the member second, unlike in the calls above. Only `category` is
 * required.
 */
export const reportUser = (data: { category: string; image?: string; description?: string }, userId: Id) =>
  request(types.USER_REPORT, 'POST', `/users/${seg(userId)}/flag`, { data, payload: { userId } });

// Member search

export const fetchSearchList = (params: {
  investor?: boolean;
  query?: string;
  /**
   * Values have to be strings, so a number such as 5 is passed as '5'.
   */
  filter?: Record<string, string>;
  /**
   * The only required field. A search with neither text nor filter still has to say which page it
   * wants.
   */
  paginate: Paginate;
}) => request<MemberSearchBody>(types.GET_HOME_SEARCH, 'GET', '/users/search', { params });

export const cleanSearchData = () => ({ type: types.CLEAN_HOME_SEARCH_DATA });
export const upldateHomeFlaggedText = (text: string) => ({
  type: types.UPDATE_FLAGGEDTEXT,
  payload: { text },
});

// Themes, groups and their registrants

export const fetchSeekersInCollection = (paginate: Paginate, theme: string, pid?: string) =>
  request<ListBody<MemberRow>>(types.GET_SEEKERS_IN_COLLECTION, 'GET', '/users/seekers_in_collection', {
    params: { paginate, theme, pid },
  });

/**
 * Takes the same arguments as `fetchSeekersInCollection`, but the rows are ideas and not members,
 * so the two need separate types.
 */
export const fetchHirersInCollection = (paginate: Paginate, theme: string, pid?: string) =>
  request<ListBody<IdeaListRecord>>(types.GET_HIRERS_IN_COLLECTION, 'GET', '/users/hirers_in_collection', {
    params: { paginate, theme, pid },
  });

/**
 * The answer lists groups, while `fetchSourceUserList` gets registrants under the same action
 * type. Code that handles this type has to expect both shapes.
 */
export const fetchSourcesList = (params: Query) =>
  request<GroupListBody>(types.FETCH_SOURCES_LIST, 'GET', '/events/groups', { params });

export const fetchSourceUserList = (eventId: Id, params: Query) =>
  request<RegistrantListBody>(types.FETCH_SOURCES_LIST, 'GET', `/events/${seg(eventId)}/users`, { params });

/**
 * Keeps a registration in the store without a request. The next two creators refer to one by
 * `sourceId`.
 */
export const saveSoureData = (data: Registration) => ({ type: types.SAVE_SOURCE_DATA, payload: { data } });
/**
 * Carries only the id and not the new status, so the reducer decides which status follows.
 */
export const updateSourceStatus = (sourceId: Id) => ({
  type: types.UPDATE_SOURCE_STATUS,
  payload: { sourceId },
});
/**
 * The answers are stored under `data`, not under `answers` as in `addEventAnswers`.
 */
export const addSoureAnswers = (sourceId: Id, answers: FormAnswer[]) => ({
  type: types.UPDATE_SOURCE_FORMDATA,
  payload: { sourceId, data: answers },
});

/**
 * This `type` is a query value for the server and has nothing to do with the type of the action.
 */
export const fetchForms = (params: { type: string }) =>
  request<ComposeBody>(types.FETCH_FORMS, 'GET', '/users/forms', { params });

// Partnership needs

export const fetchHomeNeeds = (params: Query) =>
  request<NeedListBody>(types.FETCH_HOME_NEEDS, 'GET', '/job_descriptions', { params });

/** Without a type the reducers don't see the answer. Only the caller gets it. */
export const fetchHomeNeed = (id: Id) =>
  request<JobDescriptionRecord>(null as unknown as string, 'GET', `/job_descriptions/${seg(id)}`);

export const topMyJD = (id: Id) => request(types.TOP_MY_JD, 'PUT', `/job_descriptions/${seg(id)}/top`);

/** Opens recruiting for the needs `jids` and closes it for `ujids`. */
export const recruitMyJD = (data: { jids?: number[]; ujids?: number[] }) =>
  request(types.RECRUIT_MY_JD, 'POST', '/job_descriptions/recruit', { data });

/** Updates a need of this member to `jd` after the viewer has shown interest in it. */
export const homeRegisterNeedSuccess = (payload: { userId: Id; jdId: Id; jd: JobDescriptionRecord }) => ({
  type: types.REGISTER_UI_JH_NEED_SUCCESS,
  payload,
});
