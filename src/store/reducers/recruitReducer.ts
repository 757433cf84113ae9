/*
 * Keeps the member's own recruit listings, the listing that is open and the options for prices and
 * recruiting in one slice. Each action is looked up by its type in a single table of handlers,
 * built from the paged-list handlers, the row handlers and the entries written here. Results carry
 * the request they belong to, so handlers read ids and flags from it as well as the body of the
 * answer. Some answers touch both the open listing and its row in the list, and these two copies
 * must be kept in step.
 */
import { success } from '../actionTypes';
import type { MyRecruitRecord, PriceOption, RecruitOptions, RecruitRecord } from '../records/recruit';
import type { PageMeta } from '../request';
import { answerOf, type PagedFields, pagedList, patchById, reducerOf, sentWith } from '../slice';
import { recruitTypes as types } from '../types/recruitTypes';
import { listingRowHandlers } from './listingRows';

export interface RecruitState {
  /** The member's own listings. */
  myList: MyRecruitRecord[];
  /**
   * Set while a further page loads. The first page sets `myRefreshing` instead, because
   * `ownListings` names a field for it.
   */
  myLoading: boolean;
  myRefreshing: boolean;
  myMeta: Partial<PageMeta>;
  myNoMore: boolean;
  myError: unknown;

  /** The listing that was loaded last, or an empty record. */
  detail: Partial<RecruitRecord>;
  /** The id of the listing that was deleted last. Its page closes then. */
  removedId?: unknown;
  loading?: boolean;
  error?: unknown;
  priceOptions?: PriceOption[];
  recruitOptions?: RecruitOptions;
}

/** The fields for the list of the member's own listings. */
export const ownListings = {
  list: 'myList',
  meta: 'myMeta',
  loading: 'myLoading',
  refreshing: 'myRefreshing',
  noMore: 'myNoMore',
  error: 'myError',
} as const satisfies PagedFields<RecruitState>;

/**
 * Has no `id`, so the first listing that arrives replaces it completely instead of being merged
 * into it.
 */
const placeholder = {
  moments: [],
  momentsLoading: false,
  momentsMeta: {},
  momentsNoMore: false,
  momentsError: undefined,
  momentsCanDelete: false,
};

const initial: RecruitState = {
  myList: [],
  myLoading: false,
  myRefreshing: false,
  myMeta: {},
  myNoMore: false,
  myError: null,
  detail: placeholder,
};

/**
 * Merges one level deep. An `undefined` in the patch overwrites the old value, which is how
 * `without` clears a field.
 */
const withDetail = (state: RecruitState, patch: Partial<RecruitRecord>): RecruitState => ({
  ...state,
  detail: { ...state.detail, ...patch },
});

/**
 * Removes a field after its content was deleted. A later answer couldn't do that, since missing fields are
 * kept.
 */
const without = (state: RecruitState, id: unknown, key: 'bp' | 'video'): RecruitState =>
  String(state.detail.id) === String(id) && state.detail[key]
    ? withDetail(state, { [key]: undefined })
    : state;

const ownRows = listingRowHandlers<RecruitState>('myList');

/**
 * In a spread, the later of two equal keys wins. The page number comes from the answer, and an
 * answer without `meta` counts as page 1, so it replaces the rows. With '=', page 3 of 3 ends the
 * list, but page 1 of 0 doesn't.
 */
export const recruitReducer = reducerOf<RecruitState>(initial, {
  ...pagedList<RecruitState>(types.FETCH_RECRUIT_MINE, ownListings, {
    pageFrom: 'answer',
    ends: '=',
    forgetsError: true,
  }),
  ...ownRows,
  // Must stay below `...ownRows`, whose handler for the same type it replaces. It calls that
  // handler itself, so the row handling still runs before `removedId` is set.
  [types.REMOVE_RECRUIT_SUCCESS]: (state, action) => ({
    ...(ownRows[types.REMOVE_RECRUIT_SUCCESS]?.(state, action) ?? state),
    removedId: sentWith(action).recruitId,
  }),

  [types.FETCH_RECRUIT_DETAIL]: (state) => ({ ...state, error: undefined, loading: true }),
  [types.FETCH_RECRUIT_DETAIL_SUCCESS]: (state, action) => {
    const { data: fresh = {}, price_options, options } = answerOf(action);
    // Ids are compared as text, so 12 matches '12'. The check for `undefined` is needed because
    // two missing ids would both become the text 'undefined' and match.
    const { detail } = state;
    // Answers don't all contain the same fields, so those that are missing in this one are kept.
    const same = detail.id !== undefined && String(detail.id) === String(fresh.id);
    // With `{ id: 5, bp }` in the state, an answer `{ id: 5, title }` keeps `bp`, while one for id
    // 6 drops it. The two sets of options outlive a change of listing, until an answer brings new
    // ones.
    const next: RecruitState = {
      ...state,
      detail: same ? { ...detail, ...fresh } : fresh,
      loading: false,
      priceOptions: price_options ?? state.priceOptions,
      recruitOptions: options ?? state.recruitOptions,
    };
    if (!sentWith(action).refreshList) return next;
    const paid = { status: 'active', action: 'lift', action_formatted: '刷新' } as const;
    // Unlike the check above, `patchById` compares with `===`, so a row with id '12' isn't changed
    // by an answer with id 12.
    return { ...next, myList: patchById(next.myList, fresh.id, paid) };
  },
  [types.FETCH_RECRUIT_DETAIL_FAIL]: (state, { error }) => ({ ...state, loading: false, error }),
  [types.SAVE_RECRUIT_OPATIONS]: (state, { payload }) => ({ ...state, recruitOptions: payload }),
  // An edit from the detail page replaces the whole record, so fields missing in the answer are
  // lost here. Otherwise only a missing `bp` matters: it is cleared if the open listing has the
  // same id.
  [success(types.UPDARTE_RECRUIT)]: (state, action) => {
    const { data } = answerOf(action);
    if (sentWith(action).isFromDetail && data?.id) return { ...state, detail: data };
    return data?.bp ? state : without(state, data?.id, 'bp');
  },
  // The id comes from the request, so this doesn't depend on what the answer contains.
  [success(types.REMOVE_RECRUIT_VIDEO)]: (state, action) =>
    without(state, sentWith(action).recruitId, 'video'),
  // Changes the open listing at once, without loading it again. A later detail answer with these
  // fields overwrites them.
  [types.APPLY_RECRUIT_SUCCESS]: (state) =>
    withDetail(state, { bottom_action: 'applied', bottom_title: '已报名' }),
  [types.CLEAN_RECRUIT_DETAIL_UNREAD]: (state) => withDetail(state, { new_applys: false }),
  [types.CLEAN_RECRUIT_MOMENTS_UNREAD]: (state) => withDetail(state, { new_moments: false }),
});
