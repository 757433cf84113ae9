import type { ClubListRecord, ClubRecord, ImageEventRecord } from '../records/event';
import type { PageMeta } from '../request';
import { answerOf, type Handler, pagedList, reducerOf, type StoreAction, sentWith } from '../slice';
import { eventTypes as types } from '../types/eventTypes';
import { type EventChange, eventChanges } from './eventRows';

export interface EventState {
  /** The picture event that was loaded last. */
  detail?: ImageEventRecord;
  /** The id of the picture event that was requested last. */
  detailId?: unknown;
  detailLoading: boolean;
  detailError?: unknown;

  groupList: ClubListRecord[];
  groupLoading: boolean;
  groupRefreshing: boolean;
  groupListError: unknown;
  groupMeta: Partial<PageMeta>;
  groupNoMore: boolean;
  /** False for guests. */
  login: boolean;

  /** The club that was loaded last. */
  groupDetail?: ClubRecord | null;
  /** The id of the club that was requested last. */
  groupDetailId?: unknown;
  groupDetailLoading: boolean;
  groupDetailError: unknown;
  /** Whether the viewer is joining or leaving the club. */
  memberLoading: boolean;

  /** The latest change of an event, from which the lists of events update their rows. */
  eventChange?: EventChange;

  loginLoading: boolean;
  groupEventList: never[];
}

/** The fields for the list of clubs. */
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

// The store holds only one event and one club. When an answer arrives, another one may be open by then, so ids
// are compared.
const same = (id: unknown, other: unknown) => String(id) === String(other);

const withEvent = (state: EventState, id: unknown, patch: Partial<ImageEventRecord>): EventState =>
  state.detail && same(state.detail.id, id) ? { ...state, detail: { ...state.detail, ...patch } } : state;

const ofClub = (state: EventState, action: StoreAction) => same(sentWith(action).clubId, state.groupDetailId);

const withClub = (state: EventState, action: StoreAction, patch: Partial<ClubRecord>): EventState =>
  state.groupDetail && ofClub(state, action)
    ? { ...state, groupDetail: { ...state.groupDetail, ...patch } }
    : state;

/** Returns the picture event with this id if the store holds it. */
export const heldEvent =
  (id: unknown) =>
  ({ Event: { detail } }: { Event: EventState }) =>
    detail && same(detail.id, id) ? detail : undefined;

/**
 * Returns the club with this id if the store holds it. The id of the request is compared, because the record
 * may lack one.
 */
export const heldClub =
  (id: unknown) =>
  ({ Event: { groupDetail, groupDetailId } }: { Event: EventState }) =>
    groupDetail && same(groupDetailId, id) ? groupDetail : undefined;

const changeHandlers = Object.fromEntries(
  Object.entries(eventChanges).map(([type, changeOf]): [string, Handler<EventState>] => [
    type,
    (state, action) => ({ ...state, eventChange: changeOf(action) }),
  ]),
);

export const eventReducer = reducerOf<EventState>(initial, {
  ...changeHandlers,
  [types.FETCH_IMAGE_EVENT_DETAIL]: (state, { payload }) => ({
    ...state,
    detailId: payload?.eventId,
    detailLoading: true,
    detailError: undefined,
  }),
  [types.FETCH_IMAGE_EVENT_DETAIL_SUCCESS]: (state, action) =>
    same(sentWith(action).eventId, state.detailId)
      ? { ...state, detailLoading: false, detailError: undefined, detail: answerOf(action).data }
      : state,
  [types.FETCH_IMAGE_EVENT_DETAIL_FAIL]: (state, action) =>
    same(sentWith(action).eventId, state.detailId)
      ? { ...state, detailLoading: false, detailError: action.error }
      : state,
  [types.AFTER_PAY_EVENT]: (state, action) => ({
    ...withEvent(state, action.payload.eventId, { status: 'rsvped', status_formatted: '已经报名' }),
    eventChange: eventChanges[types.AFTER_PAY_EVENT]?.(action),
  }),
  [types.ADD_ANSWERS_EVENT]: (state, { payload }) =>
    withEvent(state, payload.eventId, { form_data: payload.answers }),

  ...pagedList<EventState>(
    types.FETCH_GROUP_LIST,
    clubList,
    { pageFrom: 'answer', ends: '=' },
    (_state, body) => ({ login: body.login }),
  ),

  [types.FETCH_GROUP_DETAIL]: (state, { payload }) => ({
    ...state,
    groupDetail: undefined,
    groupDetailId: payload?.clubId,
    groupDetailLoading: true,
    groupDetailError: null,
  }),
  [types.FETCH_GROUP_DETAIL_SUCCESS]: (state, action) =>
    ofClub(state, action)
      ? { ...state, groupDetail: answerOf(action), groupDetailLoading: false, groupDetailError: null }
      : state,
  [types.FETCH_GROUP_DETAIL_FAIL]: (state, action) =>
    ofClub(state, action) ? { ...state, groupDetailLoading: false, groupDetailError: action.error } : state,
  [types.GROUP_COMPOSE_NOTICE_SUCCESS]: (state, action) => withClub(state, action, answerOf(action)),
  [types.UPDATE_GROUP_DETAIL]: (state, { payload }) => ({ ...state, groupDetail: payload.group }),
  [types.REMOVE_GROUP_DETAIL]: (state) => ({ ...state, groupDetail: undefined }),
  [types.JOIN_LEAVE_GROUP]: (state) => ({ ...state, memberLoading: true }),
  [types.JOIN_LEAVE_GROUP_SUCCESS]: (state, action) =>
    withClub({ ...state, memberLoading: false }, action, { member: !sentWith(action).isMember }),
  [types.JOIN_LEAVE_GROUP_FAIL]: (state) => ({ ...state, memberLoading: false }),
  [types.APPLY_GROUP_HOST_SUCCESS]: (state, action) =>
    withClub(state, action, { host_application_pending: true }),
});
