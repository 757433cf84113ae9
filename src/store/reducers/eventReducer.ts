import type { ClubListRecord, ClubRecord, ImageEventRecord } from '../records/event';
import type { PageMeta } from '../request';
import { answerOf, pagedList, reducerOf } from '../slice';
import { eventTypes as types } from '../types/eventTypes';

export interface EventState {
  /** The picture event loaded last. */
  detail?: ImageEventRecord;
  detailLoading: boolean;
  detailError?: unknown;

  groupList: ClubListRecord[];
  groupLoading: boolean;
  groupRefreshing: boolean;
  groupListError: unknown;
  groupMeta: Partial<PageMeta>;
  groupNoMore: boolean;
  /** False for a guest. */
  login: boolean;

  /** The club that is open. */
  groupDetail?: ClubRecord | null;
  groupDetailLoading: boolean;
  groupDetailError: unknown;
  /** The viewer is joining or leaving it. */
  memberLoading: boolean;

  loginLoading: boolean;
  groupEventList: never[];
}

/** Where the list of clubs lies in the slice. */
export const clubList = {
  list: 'groupList',
  meta: 'groupMeta',
  loading: 'groupLoading',
  refreshing: 'groupRefreshing',
  noMore: 'groupNoMore',
  error: 'groupListError',
} as const;

const initial: EventState = {
  detailLoading: false,
  groupList: [],
  groupLoading: false,
  groupRefreshing: false,
  groupListError: null,
  groupMeta: {},
  groupNoMore: false,
  login: false,
  groupDetail: null,
  groupDetailLoading: false,
  groupDetailError: null,
  memberLoading: false,
  loginLoading: false,
  groupEventList: [],
};

const withEvent = (state: EventState, patch: Partial<ImageEventRecord>): EventState => ({
  ...state,
  detail: { ...state.detail, ...patch } as ImageEventRecord,
});

const withClub = (state: EventState, patch: Partial<ClubRecord>): EventState =>
  state.groupDetail ? { ...state, groupDetail: { ...state.groupDetail, ...patch } } : state;

export const eventReducer = reducerOf<EventState>(initial, {
  [types.FETCH_IMAGE_EVENT_DETAIL]: (state) => ({ ...state, detailLoading: true, detailError: undefined }),
  [types.FETCH_IMAGE_EVENT_DETAIL_SUCCESS]: (state, action) => ({
    ...state,
    detailLoading: false,
    detailError: undefined,
    detail: answerOf(action).data,
  }),
  [types.FETCH_IMAGE_EVENT_DETAIL_FAIL]: (state, { error }) => ({
    ...state,
    detailLoading: false,
    detailError: error,
  }),
  [types.AFTER_PAY_EVENT]: (state) => withEvent(state, { status: 'rsvped', status_formatted: '已经报名' }),
  [types.ADD_ANSWERS_EVENT]: (state, { payload }) => withEvent(state, { form_data: payload.answers }),

  ...pagedList<EventState>(
    types.FETCH_GROUP_LIST,
    clubList,
    { pageFrom: 'answer', ends: '=' },
    (_state, body) => ({ login: body.login }),
  ),

  [types.FETCH_GROUP_DETAIL]: (state) => ({
    ...state,
    groupDetail: undefined,
    groupDetailLoading: true,
    groupDetailError: null,
  }),
  [types.FETCH_GROUP_DETAIL_SUCCESS]: (state, action) => ({
    ...state,
    groupDetail: answerOf(action),
    groupDetailLoading: false,
    groupDetailError: null,
  }),
  [types.FETCH_GROUP_DETAIL_FAIL]: (state, { error }) => ({
    ...state,
    groupDetailLoading: false,
    groupDetailError: error,
  }),
  [types.GROUP_COMPOSE_NOTICE_SUCCESS]: (state, action) => ({ ...state, groupDetail: answerOf(action) }),
  [types.UPDATE_GROUP_DETAIL]: (state, { payload }) => ({ ...state, groupDetail: payload.group }),
  [types.REMOVE_GROUP_DETAIL]: (state) => ({ ...state, groupDetail: undefined }),
  [types.JOIN_LEAVE_GROUP]: (state) => ({ ...state, memberLoading: true }),
  [types.JOIN_LEAVE_GROUP_SUCCESS]: (state) =>
    withClub({ ...state, memberLoading: false }, { member: !state.groupDetail?.member }),
  [types.JOIN_LEAVE_GROUP_FAIL]: (state) => ({ ...state, memberLoading: false }),
  [types.APPLY_GROUP_HOST_SUCCESS]: (state) => withClub(state, { host_application_pending: true }),
});
