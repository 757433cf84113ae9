import type { GlobalAlert } from '../records/common';
import type {
  Banner,
  HomeFeedPage,
  HomeRow,
  InvestorSearches,
  NavEntry,
  PromotedListing,
  QuestionCard,
  Registration,
  TagsCard,
} from '../records/home';
import type { MemberRecord, UserRecord } from '../records/member';
import type { NeedListBody } from '../records/need';
import { type PageMeta, rowsOf } from '../request';
import {
  answerOf,
  type Handler,
  pagedList,
  patchById,
  reducerOf,
  type StoreAction,
  sentWith,
  sets,
  withoutId,
} from '../slice';
import { homeTypes as types } from '../types/homeTypes';
import { momentTypes } from '../types/momentTypes';
import { profileTypes } from '../types/profileTypes';
import { withAnsweredNeed } from './answeredNeed';

export interface HomeState {
  /** The list of partners, including the two cards that the app adds. */
  list: HomeRow[];
  loading: boolean;
  refreshing: boolean;
  /** Whether the list was loaded since the start or the last sign-out. */
  loaded: boolean;
  noMore: boolean;
  listError: unknown;

  // These fields come with the list's first page. Further pages don't change them.
  /** False for guests. */
  login?: boolean;
  alert?: GlobalAlert;
  navs?: NavEntry[];
  totalSalute: { salute?: string; subtitle?: string; totalCount?: number };
  topSearch?: string;
  hotSearch?: string[];
  investorSearchs?: InvestorSearches;
  personalSearch?: string[];
  project?: PromotedListing;
  banners?: Banner[];
  groups?: unknown;
  /** Empty after the member has closed the notice. */
  noticeTxt?: string | null;
  eventAlert?: unknown;

  // These fields come with every page of the list.
  flaggedText?: string;
  showWeChatAlert?: boolean;
  showJdAlert?: boolean;
  showProfileAlert?: string;
  unreadMomentNotifications?: number;

  /** The members whose pages were opened since the start. */
  detailList: MemberRecord[];
  detail: MemberRecord | null;
  detailLoading: boolean;
  detailError: unknown;
  following: boolean;
  /** Whether a friend request is being sent or accepted. */
  adding: boolean;

  searchList: UserRecord[];
  searchLoading: boolean;
  searchRefreshing: boolean;
  searchMeta: Partial<PageMeta>;
  searchNoMore: boolean;
  searchAlert?: GlobalAlert;
  searchFlaggedText?: string;

  newList: UserRecord[];
  newLoading: boolean;
  newMeta: Partial<PageMeta>;
  newAlert?: GlobalAlert;
  unreadMomentsCount?: number;

  /** The registration for the user group or event that is open. */
  source?: Registration;
  jdOptions?: NeedListBody['options'];
  debugMode: boolean;
}

const initialState: HomeState = {
  list: [],
  loading: false,
  refreshing: false,
  loaded: false,
  noMore: false,
  listError: null,
  login: false,
  navs: [],
  totalSalute: {},
  hotSearch: [],
  personalSearch: [],
  eventAlert: false,
  showWeChatAlert: false,
  showJdAlert: false,
  unreadMomentNotifications: 0,
  detailList: [],
  detail: null,
  detailLoading: false,
  detailError: null,
  following: false,
  adding: false,
  searchList: [],
  searchLoading: false,
  searchRefreshing: false,
  searchMeta: {},
  searchNoMore: false,
  newList: [],
  newLoading: false,
  newMeta: {},
  debugMode: false,
};

/**
 * Adds the app's cards to the rows of the first page: the one with tags as the fifth row, the one with a
 * question as the last but one.
 */
function withCards(body: HomeFeedPage): HomeRow[] {
  const rows: HomeRow[] = rowsOf(body);
  const { skill_details: skills, personal_info_complete_notice: notice } = body;
  // If the server doesn't say which of the two lists of tags is meant, the card is left out.
  const lack = skills?.lack_of_skills ?? body.lack_of_skills;
  if (skills && lack) {
    const current = new Set(skills.current_skills?.map((skill) => skill.id));
    const card: TagsCard = {
      type: 'tags',
      id: '0004',
      lack_of_skills: lack,
      skills: (skills.popular_skills ?? []).map((skill) => ({ ...skill, selected: current.has(skill.id) })),
    };
    rows.splice(4, 0, card);
  }
  if (notice) {
    const card: QuestionCard = { ...notice, id: '00003', type: 'question' };
    rows.splice(Math.max(rows.length - 1, 0), 0, card);
  }
  return rows;
}

const firstPage = (state: HomeState, body: HomeFeedPage): HomeState => ({
  ...everyPage(state, body),
  list: withCards(body),
  noMore: false,
  login: body.login,
  alert: body.alert,
  navs: body.navs,
  totalSalute: { salute: body.salute, subtitle: body.subtitle, totalCount: body.total_user_count },
  topSearch: body.top_search,
  hotSearch: body.hot_searches,
  investorSearchs: body.investor_searches,
  personalSearch: body.personal_searches,
  project: body.project,
  banners: body.banners,
  groups: body.groups,
  noticeTxt: body.notice_text,
  eventAlert: body.event_alert,
});

const furtherPage = (state: HomeState, body: HomeFeedPage): HomeState => ({
  ...everyPage(state, body),
  list: [...state.list, ...rowsOf(body)],
  noMore: !body.more_data,
});

const everyPage = (state: HomeState, body: HomeFeedPage): HomeState => ({
  ...state,
  loading: false,
  loaded: true,
  refreshing: false,
  listError: null,
  flaggedText: body.flaggedText,
  showWeChatAlert: body.wechat_subscribe_remind,
  showJdAlert: body.jdAlert,
  showProfileAlert: body.incompleteProfileText,
  unreadMomentNotifications: body.unread_moment_notifications,
});

/**
 * Whether the list was refreshed while a further page was being loaded. The answer is then ignored, because the
 * server has started again as well.
 */
const isOutdated = (state: HomeState, result: StoreAction) =>
  sentWith(result).currentPage !== 1 && !state.loading;

/**
 * Changes the stored registration if it belongs to this group or event. Another one may have been opened
 * meanwhile.
 */
const withSource = (state: HomeState, id: unknown, patch: Partial<Registration>): HomeState =>
  state.source && String(state.source.sourceId) === String(id)
    ? { ...state, source: { ...state.source, ...patch } }
    : state;

/** Compares ids or numbers, since a record may have only one of the two. */
const sameMember = (a: MemberRecord, b: MemberRecord) =>
  (a.id !== undefined && a.id === b.id) || (a.number !== undefined && a.number === b.number);

/** Changes the member in `detailList` to whom the request refers. */
const patchMember =
  (
    patch: Partial<MemberRecord> | ((member: MemberRecord) => Partial<MemberRecord>),
    flags?: Partial<HomeState>,
  ): Handler<HomeState> =>
  (state, action) => ({
    ...state,
    ...flags,
    detailList: patchById(state.detailList, Number(sentWith(action).userId), patch),
  });

export const homeReducer = reducerOf<HomeState>(initialState, {
  [types.GET_HOME_DATA]: (state, { payload }) => {
    const first = payload.currentPage === 1;
    return { ...state, loading: !first, refreshing: first };
  },
  [types.GET_HOME_DATA_SUCCESS]: (state, action) => {
    if (isOutdated(state, action)) return state;
    return (sentWith(action).currentPage === 1 ? firstPage : furtherPage)(state, answerOf(action));
  },
  [types.GET_HOME_DATA_FAIL]: (state, action) => {
    if (isOutdated(state, action)) return state;
    return { ...state, loading: false, refreshing: false, loaded: true, listError: action.error };
  },
  [types.GET_HOME_DATA_CACHE]: (state, { payload }) => ({
    ...firstPage(state, payload.data),
    noticeTxt: '当前页面展示的是缓存数据',
  }),
  [types.CHOOSE_TAG_ITEM]: (state, { payload }) => ({
    ...state,
    list: state.list.map((row) =>
      row.type === 'tags'
        ? {
            ...row,
            skills: patchById(row.skills, payload.itemId, ({ selected }) => ({ selected: !selected })),
          }
        : row,
    ),
  }),
  [types.UPDATE_SELF_TAGS]: (state) => ({ ...state, list: state.list.filter((row) => row.type !== 'tags') }),
  [types.INGORE_REC_USER]: (state, { payload }) => ({
    ...state,
    list: withoutId(state.list, payload.userId),
  }),
  [types.CLOSE_NOTICE_BAR]: sets({ noticeTxt: null }),
  [types.CLEAN_EVENT_ALERT]: sets({ eventAlert: false }),
  [types.HOME_LOGOUT_CLEAN]: sets({ loaded: false }),
  [momentTypes.FETCH_MOMENT_NOTIFICATIONS]: sets({ unreadMomentNotifications: 0 }),
  [types.TOGGLE_APP_DEBUG]: (state) => ({ ...state, debugMode: !state.debugMode }),

  [types.GET_HOME_DETAIL]: sets({ detail: null, detailLoading: true }),
  [types.GET_HOME_DETAIL_SUCCESS]: (state, action) => {
    const detail: MemberRecord = { ...answerOf(action).data };
    const isKnown = state.detailList.some((member) => sameMember(member, detail));
    return {
      ...state,
      detailList: isKnown
        ? state.detailList.map((member) => (sameMember(member, detail) ? { ...member, ...detail } : member))
        : [...state.detailList, detail],
      detail,
      detailLoading: false,
      detailError: null,
    };
  },
  [types.GET_HOME_DETAIL_FAIL]: (state, { error }) => ({
    ...state,
    detailLoading: false,
    detailError: error,
  }),
  [types.FOLLOW_USE_DETAIL]: sets({ following: true }),
  [types.FOLLOW_USE_DETAIL_SUCCESS]: patchMember({ star_status: true }, { following: false }),
  [types.FOLLOW_USE_DETAIL_FAIL]: sets({ following: false }),
  [types.UNFOLLOW_USE_DETAIL]: sets({ following: true }),
  [types.UNFOLLOW_USE_DETAIL_SUCCESS]: patchMember({ star_status: false }, { following: false }),
  [types.UNFOLLOW_USE_DETAIL_FAIL]: sets({ following: false }),
  [types.HOME_FRIEND_REQUEST]: sets({ adding: true }),
  [types.HOME_FRIEND_REQUEST_SUCCESS]: patchMember(
    // If the member has already sent a request to the viewer, the two are friends now.
    ({ friend_status }) => ({ friend_status: friend_status === 'none' ? 'waiting' : 'friended' }),
    { adding: false },
  ),
  [types.HOME_FRIEND_REQUEST_FAIL]: sets({ adding: false }),
  [types.ACCPET_FRIEND_DETAIL]: sets({ adding: true }),
  [types.ACCPET_FRIEND_DETAIL_SUCCESS]: patchMember({ friend_status: 'friended' }, { adding: false }),
  [types.ACCPET_FRIEND_DETAIL_FAIL]: sets({ adding: false }),
  [types.USER_REPORT_SUCCESS]: patchMember({ user_flagged: true }),
  [types.BLOCK_USER_SUCCESS]: patchMember({ black_listed: true }),
  [types.UNBLOCK_USER_SUCCESS]: patchMember({ black_listed: false }),
  [profileTypes.REGISTER_UI_JH_NEED_SUCCESS]: (state, action) => ({
    ...state,
    detailList: withAnsweredNeed(state.detailList, answerOf(action).data),
  }),
  [types.REGISTER_UI_JH_NEED_SUCCESS]: (state, { payload }) => ({
    ...state,
    detailList: withAnsweredNeed(state.detailList, payload.jd),
  }),

  ...pagedList<HomeState>(
    types.GET_HOME_SEARCH,
    {
      list: 'searchList',
      loading: 'searchLoading',
      refreshing: 'searchRefreshing',
      meta: 'searchMeta',
      noMore: 'searchNoMore',
    },
    { pageFrom: 'answer', ends: '=' },
    (state, body, page) => ({
      searchAlert: page === 1 ? (body.alert as GlobalAlert) : state.searchAlert,
      searchFlaggedText: body.flaggedText as string,
    }),
  ),
  [types.CLEAN_HOME_SEARCH_DATA]: sets({ searchList: [], searchNoMore: false }),
  [types.UPDATE_FLAGGEDTEXT]: (state, { payload }) => ({
    ...state,
    flaggedText: payload.text,
    searchFlaggedText: payload.text,
  }),

  ...pagedList<HomeState>(
    types.GET_NEW_USE,
    { list: 'newList', loading: 'newLoading', meta: 'newMeta' },
    { pageFrom: 'answer', ends: '=', emptyOnFirst: true },
    (state, body, page) => ({
      newAlert: page === 1 ? (body.alert as GlobalAlert) : state.newAlert,
      unreadMomentsCount: (body.unreadMomentsCount as number) || state.unreadMomentsCount,
    }),
  ),

  [types.SAVE_SOURCE_DATA]: (state, { payload }) => ({ ...state, source: payload.data }),
  [types.UPDATE_SOURCE_STATUS]: (state, { payload }) =>
    withSource(state, payload.sourceId, { status: 'rsvped', status_formatted: '已经报名成功' }),
  [types.UPDATE_SOURCE_FORMDATA]: (state, { payload }) =>
    withSource(state, payload.sourceId, { form_data: payload.data }),
  [types.FETCH_HOME_NEEDS_SUCCESS]: (state, action) => {
    const { options } = answerOf(action);
    return options ? { ...state, jdOptions: options } : state;
  },
});
