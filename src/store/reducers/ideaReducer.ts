/*
 * Keeps the state of the project tab: three paged lists, a search, the opened projects and the
 * form for publishing one. Paging is left to pagedList, and the callbacks given to it add the
 * fields that come along with a page. Loaded projects go through mergeIdeaDetail, which sets
 * `detail` and merges the record into `detailList`, while following and reporting change just the
 * entry in `detailList`. Changes that also concern rows in lists are turned into one IdeaChange,
 * which is applied to the lists here and stored for lists outside. Ids of changed projects are
 * taken from the request.
 */
import type { GlobalAlert, SkillRecord } from '../records/common';
import type {
  AfterClick,
  IdeaCategory,
  IdeaCollectionRecord,
  IdeaDetailRecord,
  IdeaListBody,
  IdeaListRecord,
  IdeaRecord,
} from '../records/idea';
import type { RecruitListRecord } from '../records/recruit';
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
  withoutId,
} from '../slice';
import { ideaTypes as types } from '../types/ideaTypes';
import { profileTypes } from '../types/profileTypes';
import { recruitTypes } from '../types/recruitTypes';
import { withAnsweredNeed } from './answeredNeed';
import { type IdeaChange, ideaChanges, withIdeaChange } from './ideaRows';

type Row = IdeaListRecord | IdeaCollectionRecord;
type Meta = Partial<PageMeta>;

export interface IdeaState {
  /** Projects that look for partners. */
  list: Row[];
  loading: boolean;
  refreshing: boolean;
  /**
   * A failed page sets this and leaves the rows in place. The next answer resets it to null.
   */
  listError: unknown;
  meta: Meta;
  /**
   * True once the current page equals the number of pages.
   */
  noMore: boolean;

  /** Projects that look for agents. */
  hotList: Row[];
  hotLoading: boolean;
  hotRefreshing: boolean;
  hotListError: unknown;
  hotMeta: Meta;
  hotNoMore: boolean;
  hotAlert?: GlobalAlert;

  /** Quick-recruit listings. */
  recList: RecruitListRecord[];
  recLoading: boolean;
  recRefreshing: boolean;
  recListError: unknown;
  recMeta: Meta;
  recNoMore: boolean;
  recAlert?: GlobalAlert;

  /** These fields come from the latest first page of any of the three lists. */
  alert?: GlobalAlert;
  login?: boolean;
  /**
   * Also replaced by the answer to publishing a project, and its `action` is changed after a name
   * verification.
   */
  afterClick?: AfterClick;
  /**
   * The first page of listings may come without the three search fields. The earlier values are
   * then kept.
   */
  hotSearch?: string[];
  personalSearch?: string[];
  topSearch?: string;
  /**
   * Taken from the first page of partners, not from the other two lists.
   */
  banners?: IdeaListBody['banners'];
  /**
   * Taken from the first page of agents or listings, and from the answer after the member has
   * sorted the categories.
   */
  ideaCats?: IdeaCategory[];
  /**
   * Unlike the fields above, this is overwritten by further pages too, and becomes undefined if a
   * page has none.
   */
  flaggedText?: string;
  /** The latest change of a project, from which lists outside the store update their rows. */
  ideaChange?: IdeaChange;

  /**
   * `detail` is the project that was loaded last. `detailList` contains all that were opened since the start.
   */
  detail: IdeaDetailRecord | null;
  /**
   * In the order of first opening, with one entry for each id. Records without an id can't be
   * matched and are appended each time.
   */
  detailList: IdeaDetailRecord[];
  detailLoading: boolean;
  detailError: unknown;

  searchList: IdeaListRecord[];
  searchLoading: boolean;
  searchRefreshing: boolean;
  searchMeta: Meta;
  searchNoMore: boolean;
  searchAlert?: GlobalAlert;
  searchBanner?: IdeaListBody['banners'];
  searchFlaggedText?: string;
  searchError: unknown;

  /** Whether a project is being published or its pictures are being uploaded. */
  composeLoading: boolean;
  needTags: SkillRecord[];
  needTagsLoading: boolean;

  ideaFollowing: boolean;
  ideaCommentList: never[];
  ideaCommentListLoading: boolean;
  ideaCommentListMeta: Meta;
  ideaCommentListNoMore: boolean;
  ideaCommentListError: unknown;
}

const initial: IdeaState = {
  list: [],
  loading: false,
  refreshing: false,
  listError: null,
  meta: {},
  noMore: false,
  hotList: [],
  hotLoading: false,
  hotRefreshing: false,
  hotListError: null,
  hotMeta: {},
  hotNoMore: false,
  recList: [],
  recLoading: false,
  recRefreshing: false,
  recListError: null,
  recMeta: {},
  recNoMore: false,
  login: false,
  afterClick: {},
  hotSearch: [],
  banners: [],
  detail: null,
  detailList: [],
  detailLoading: false,
  detailError: null,
  searchList: [],
  searchLoading: false,
  searchRefreshing: false,
  searchMeta: {},
  searchNoMore: false,
  searchError: null,
  composeLoading: false,
  needTags: [],
  needTagsLoading: false,
  ideaFollowing: false,
  ideaCommentList: [],
  ideaCommentListLoading: false,
  ideaCommentListMeta: {},
  ideaCommentListNoMore: false,
  ideaCommentListError: null,
};

/** Stores a loaded project. Fields that are already known about it and missing in the record are kept. */
export function mergeIdeaDetail(state: IdeaState, record: IdeaDetailRecord | undefined): IdeaState {
  // An answer without a record ends the loading but leaves the opened project as it was.
  if (!record) return { ...state, detailLoading: false };
  const id = record.detail?.id;
  // Without the check for undefined, two records that lack an id would be taken for the same
  // project.
  const isKnown = id !== undefined && state.detailList.some((entry) => entry.detail?.id === id);
  // The merge is shallow: an entry with `share_url` keeps it if the record has none, but the
  // nested `detail` is replaced whole. The state's own `detail` gets the bare record, so it may
  // have fewer fields than the entry in the list.
  return {
    ...state,
    detail: record,
    detailList: isKnown
      ? state.detailList.map((entry) => (entry.detail?.id === id ? { ...entry, ...record } : entry))
      : [...state.detailList, record],
    detailLoading: false,
    detailError: null,
  };
}

/** Changes a project in `detailList`. The id may be a string, because it can come from a route. */
function patchEntry(
  state: IdeaState,
  ideaId: unknown,
  patch: (entry: IdeaDetailRecord) => Partial<IdeaDetailRecord>,
): IdeaDetailRecord[] {
  // '1' and 1 both find project 1. An id that isn't a number becomes NaN, which equals nothing, so
  // no entry changes. Entries that don't match keep their identity.
  return state.detailList.map((entry) =>
    entry.detail?.id === Number(ideaId) ? { ...entry, ...patch(entry) } : entry,
  );
}

/**
 * A missing count is taken as 0, and the result doesn't go below 0: 1 - 1 gives 0, and so does 0 -
 * 1.
 */
const withFollower = (project: IdeaRecord, change: 1 | -1): IdeaRecord => ({
  ...project,
  followers_count: Math.max(0, (project.followers_count ?? 0) + change),
});

/** Updates the button of the investor group, which is all that the answer contains. */
function takeGroupButton(state: IdeaState, button: unknown): IdeaState {
  const id = state.detail?.detail?.id;
  // The entry in `detailList` is newer than `detail`: it also contains the member's own changes, such as
  // following.
  const held = state.detailList.find((entry) => entry.detail?.id === id) ?? state.detail;
  // While a project is loading, `detail` is null and `id` undefined, which could still match an
  // entry without an id. Therefore `held` alone doesn't show that a project is open.
  if (!state.detail || !held) return state;
  // The other fields of the group, such as its title, are kept, since the answer doesn't repeat
  // them.
  const funders_group = { ...held.detail.funders_group, button } as IdeaRecord['funders_group'];
  // Going through the merge puts the new button into `detail` and into the list entry alike, so
  // the two agree again.
  return mergeIdeaDetail(state, { ...held, detail: { ...held.detail, funders_group } });
}

/** The fields of each paged list in the project tab. */
export const ideaLists = {
  partners: {
    list: 'list',
    meta: 'meta',
    loading: 'loading',
    refreshing: 'refreshing',
    noMore: 'noMore',
    error: 'listError',
  },
  agents: {
    list: 'hotList',
    meta: 'hotMeta',
    loading: 'hotLoading',
    refreshing: 'hotRefreshing',
    noMore: 'hotNoMore',
    error: 'hotListError',
  },
  listings: {
    list: 'recList',
    meta: 'recMeta',
    loading: 'recLoading',
    refreshing: 'recRefreshing',
    noMore: 'recNoMore',
    error: 'recListError',
  },
} as const satisfies Record<string, PagedFields<IdeaState>>;

/**
 * The page number is read from the answer, not from the request, and the list ends when it equals
 * the number of pages. Page 2 of 2 ends it, but page 1 of 0 doesn't.
 */
const rules: PagedRules = { pageFrom: 'answer', ends: '=' };

/** The fields about the whole tab, which come with the first page of each list. */
const tabFields = (body: IdeaListBody) => ({
  alert: body.alert,
  login: body.login,
  afterClick: body.after_click,
  hotSearch: body.hot_searches,
  personalSearch: body.personal_searches,
  topSearch: body.top_search,
});

/** Applies changes made on a project's page or form to the rows of all lists. */
const rowHandlers = Object.fromEntries(
  Object.entries(ideaChanges).map(([type, changeOf]): [string, Handler<IdeaState>] => [
    type,
    (state, action) => {
      // Computed once, so that the three lists and the stored change agree. `recList` is left out
      // because its rows are recruit listings, not projects.
      const ideaChange = changeOf(action);
      return {
        ...state,
        ideaChange,
        list: withIdeaChange(state.list, ideaChange),
        hotList: withIdeaChange(state.hotList, ideaChange),
        searchList: withIdeaChange(state.searchList, ideaChange),
      };
    },
  ]),
);

/**
 * Handlers are merged by action type, and a later one replaces an earlier one instead of running
 * after it. That matters for the types in `rowHandlers`, which come first. In the callbacks for
 * pages, spreading `false` adds no fields, so pages after the first leave the fields of the tab
 * untouched.
 */
export const ideaReducer = reducerOf<IdeaState>(initial, {
  ...rowHandlers,
  ...pagedList<IdeaState>(
    types.GET_IDEA_DATA,
    ideaLists.partners,
    rules,
    (_state, body: IdeaListBody, page) => ({
      flaggedText: body.flaggedText,
      ...(page === 1 && { ...tabFields(body), banners: body.banners }),
    }),
  ),
  ...pagedList<IdeaState>(
    types.GET_SCALING_IDEA_DATA,
    ideaLists.agents,
    rules,
    (_state, body: IdeaListBody, page) => ({
      flaggedText: body.flaggedText,
      ...(page === 1 && { ...tabFields(body), hotAlert: body.alert, ideaCats: body.cats }),
    }),
  ),
  ...pagedList<IdeaState>(
    types.GET_IDEA_REC_DATA,
    ideaLists.listings,
    rules,
    (state, body: IdeaListBody, page) => ({
      flaggedText: body.flaggedText,
      ...(page === 1 && {
        ...tabFields(body),
        recAlert: body.alert,
        ideaCats: body.cats,
        hotSearch: body.hot_searches ?? state.hotSearch,
        personalSearch: body.personal_searches ?? state.personalSearch,
        topSearch: body.top_search ?? state.topSearch,
      }),
    }),
  ),
  ...pagedList<IdeaState>(
    types.GET_IDEA_SEARCH,
    {
      list: 'searchList',
      meta: 'searchMeta',
      loading: 'searchLoading',
      refreshing: 'searchRefreshing',
      noMore: 'searchNoMore',
    },
    rules,
    (_state, body: IdeaListBody & { banner?: IdeaListBody['banners'] }, page) => ({
      searchFlaggedText: body.flaggedText,
      ...(page === 1 && { searchAlert: body.alert, searchBanner: body.banner }),
    }),
  ),
  // `searchNoMore` described the rows that are removed here, so it is reset with them. The alert
  // and the banner stay until the next first page.
  [types.CLEAN_IDEA_SEARCH_DATA]: (state) => ({ ...state, searchList: [], searchNoMore: false }),

  // The id comes from the request and is converted, because the rows are compared by number.
  [recruitTypes.REMOVE_RECRUIT_SUCCESS]: (state, action) => ({
    ...state,
    recList: withoutId(state.recList, Number(sentWith(action).recruitId)),
  }),

  [types.SAVE_IDEA_CAT_SORT_SUCCESS]: (state, action) => ({ ...state, ideaCats: answerOf(action).cats }),
  // The text is shared by the tab and the search, so both copies have to change together.
  [types.UPDATE_FLAGGEDTEXT]: (state, { payload }) => ({
    ...state,
    flaggedText: payload.text,
    searchFlaggedText: payload.text,
  }),

  // The previous project must not pass for the one being loaded. Its entry in `detailList` stays,
  // so a project opened before can be shown meanwhile.
  [types.GET_IDEA_DETAIL]: (state) => ({ ...state, detail: null, detailLoading: true }),
  [types.GET_IDEA_DETAIL_SUCCESS]: (state, action) => mergeIdeaDetail(state, answerOf(action).data),
  [types.GET_IDEA_DETAIL_FAIL]: (state, { error }) => ({
    ...state,
    detailLoading: false,
    detailError: error,
  }),
  // The edited project is stored like a loaded one, so it also becomes the current `detail`.
  [types.AFTER_UPDATE_IDEA]: (state, action) => mergeIdeaDetail(state, answerOf(action).data),
  [profileTypes.REGISTER_UI_JH_NEED_SUCCESS]: (state, action) => ({
    ...state,
    detailList: withAnsweredNeed(state.detailList, answerOf(action).data),
  }),
  // Here the need is in the action itself, while the handler above takes it from the service's
  // answer.
  [types.REGISTER_UI_JH_NEED_SUCCESS]: (state, { payload }) => ({
    ...state,
    detailList: withAnsweredNeed(state.detailList, payload.jd),
  }),

  // The count is adjusted here from the stored one, without reading it from the answer. `detail`
  // keeps the old count, which is why takeGroupButton prefers the list entry.
  [types.FOLLOW_IDEA_SUCCESS]: (state, action) => ({
    ...state,
    ideaFollowing: false,
    detailList: patchEntry(state, sentWith(action).ideaId, (entry) => ({
      follow_status: true,
      detail: withFollower(entry.detail, 1),
    })),
  }),
  [types.UNFOLLOW_IDEA_SUCCESS]: (state, action) => ({
    ...state,
    ideaFollowing: false,
    detailList: patchEntry(state, sentWith(action).ideaId, (entry) => ({
      follow_status: false,
      detail: withFollower(entry.detail, -1),
    })),
  }),
  [types.IDEA_REPORT_SUCCESS]: (state, action) => ({
    ...state,
    detailList: patchEntry(state, sentWith(action).ideaId, () => ({ user_flagged: true })),
  }),

  [types.CREATE_FUNDERS_GROUP_SUCCESS]: (state, action) =>
    takeGroupButton(state, answerOf(action).data?.button),
  [types.JOIN_FUNDERS_GROUP_SUCCESS]: (state, action) =>
    takeGroupButton(state, answerOf(action).data?.button),
  [types.CLEAN_FUNDERS_LIST_UNREAD]: (state) => {
    const group = state.detail?.detail.funders_group;
    // Returning the same object tells subscribers that nothing has changed.
    if (!state.detail || !group) return state;
    // Each level down to the group is copied, since the stored objects may be in use elsewhere and
    // must not be modified.
    const detail = { ...state.detail.detail, funders_group: { ...group, new_funder: false } };
    return { ...state, detail: { ...state.detail, detail } };
  },

  [types.COMPOSE_IDEA]: (state) => ({ ...state, composeLoading: true }),
  // Publishing and uploading share one flag. It is cleared when publishing ends either way or when
  // an upload fails.
  [types.UPLOAD_IMAGE_LOADING]: (state) => ({ ...state, composeLoading: true }),
  [types.COMPOSE_IDEA_SUCCESS]: (state, action) => ({
    ...state,
    composeLoading: false,
    afterClick: answerOf(action).after_click,
  }),
  [types.COMPOSE_IDEA_FAIL]: (state) => ({ ...state, composeLoading: false }),
  [types.UPLOAD_IMAGE_ERROR]: (state) => ({ ...state, composeLoading: false }),
  // Just `action` changes. The other fields from the last answer are kept, and {} becomes {
  // action: 'idea_create_page' }.
  [types.AFTER_NAME_VERIFICATION]: (state) => ({
    ...state,
    afterClick: { ...state.afterClick, action: 'idea_create_page' },
  }),

  [types.FETCH_NEED_TAGS]: (state) => ({ ...state, needTagsLoading: true }),
  [types.FETCH_NEED_TAGS_SUCCESS]: (state, action) => {
    // `create` was sent with the request. Without an opened project the server's tags are used as
    // well, even if `create` isn't set.
    const project = sentWith(action).create ? undefined : state.detail?.detail;
    // If the project has no skills, the set is empty and no tag is ticked.
    const chosen = new Set(project?.skills?.map((tag) => tag.id));
    // With skills [2] and all_skills [1, 2], tag 1 gets `selected: false` and tag 2 `selected:
    // true`. A project without all_skills gives an empty list, not the server's tags.
    const needTags = project
      ? (project.all_skills ?? []).map((tag) => ({ ...tag, selected: chosen.has(tag.id) }))
      : (answerOf(action).data ?? []);
    return { ...state, needTagsLoading: false, needTags };
  },
  [types.FETCH_NEED_TAGS_FAIL]: (state) => ({ ...state, needTagsLoading: false }),
  // A tag from the server may have no `selected` yet. That counts as not selected, so the first
  // tap ticks it.
  [types.CHOOSE_NEED_TAG]: (state, { payload }) => ({
    ...state,
    needTags: patchById(state.needTags, payload.itemId, (tag) => ({ selected: !tag.selected })),
  }),
  // A tag that the member has just created is ticked at once and goes to the end.
  [types.CREATE_NEED_TAG_SUCCESS]: (state, action) => ({
    ...state,
    needTags: [...state.needTags, { ...answerOf(action).data, selected: true }],
  }),
  // The tag is added as it is in the action, so whether it is ticked depends on the sender.
  [types.ADD_TAG_TO_TAGS]: (state, { payload }) => ({ ...state, needTags: [...state.needTags, payload.tag] }),
});
