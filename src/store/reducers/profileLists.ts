/*
 * Builds the handlers for the member's own projects, the listings shown among them, and the needs
 * on the member's page. Each handler takes a state and returns a new one without changing the old.
 * `listHandlers` joins handler tables by spreading them, so when two tables hold the same action
 * type, the later one wins. Project changes come from the `ideaChanges` table, while changes of
 * needs go into `detail` and are also stored apart, for the page that opened the editor. Requests
 * that act on one row find its id in the action that was sent, not in the answer.
 */
import { success } from '../actionTypes';
import type { MyIdeaRecord } from '../records/idea';
import type { MemberRecord } from '../records/member';
import type { JobDescriptionRecord } from '../records/need';
import {
  answerOf,
  busyRequest,
  type Handler,
  type PagedFields,
  pagedList,
  type StoreAction,
  sentWith,
  sets,
  withoutId,
} from '../slice';
import { ideaTypes } from '../types/ideaTypes';
import { profileTypes as types } from '../types/profileTypes';
import { recruitTypes } from '../types/recruitTypes';
import { ideaChanges, withIdeaChange } from './ideaRows';
import { listingRowHandlers } from './listingRows';
import type { ProfileState } from './profileState';

/** The fields for the list of the member's own projects. */
export const ownIdeas = {
  list: 'ideaList',
  meta: 'ideaMeta',
  loading: 'ideaLoading',
  noMore: 'ideaNoMore',
  error: 'ideaError',
} as const satisfies PagedFields<ProfileState>;

/**
 * Saving a project and uploading its image share these two fields, so the editor shows one busy
 * state for both.
 */
const updating = { loading: 'ideaUpdateLoading', error: 'ideaUpdateError' } as const;

/** Updates a need in the member's own page, or adds it in front. Also stores it as the latest change. */
function mergeNeed(
  state: ProfileState,
  need: JobDescriptionRecord,
  more?: Partial<MemberRecord>,
): ProfileState {
  // While the page hasn't loaded, `detail` is null. The list then counts as empty, `detail` stays
  // null, and only `updatedJDData` is set.
  const needs = state.detail?.job_descriptions ?? [];
  // A known need keeps its place: with ids 5 and 6, a new version of 6 gives 5, 6. With only 5 in
  // the list, 6 is unknown and gives 6, 5.
  const isKnown = needs.some(({ id }) => id === need.id);
  return {
    ...state,
    detail: state.detail && {
      ...state.detail,
      ...more,
      job_descriptions: isKnown ? needs.map((row) => (row.id === need.id ? need : row)) : [need, ...needs],
    },
    updatedJDData: need,
  };
}

/**
 * Returns just the changed field, not a whole state, so that `busyRequest` can use it as well as
 * the row handlers below. An action type without an entry in `ideaChanges` gives back the same
 * array.
 */
const changedIdeas = ({ ideaList }: ProfileState, action: StoreAction) => {
  const changeOf = ideaChanges[action.type];
  return { ideaList: changeOf ? withIdeaChange(ideaList, changeOf(action)) : ideaList };
};
/**
 * Makes one handler for each action type in `ideaChanges`. A type that is handled again further
 * down in `listHandlers` loses its handler from here, which is why `changedIdeas` is also passed
 * to the requests that track a busy flag.
 */
const rowHandlers = Object.fromEntries(
  Object.keys(ideaChanges).map((type): [string, Handler<ProfileState>] => [
    type,
    (state, action) => ({ ...state, ...changedIdeas(state, action) }),
  ]),
);

/** Checks `project`, because the list also contains listings, whose ids may be equal to a project's. */
const withIdea = (state: ProfileState, id: unknown, patch: Partial<MyIdeaRecord>): ProfileState => ({
  ...state,
  ideaList: state.ideaList.map((row) => (row.id === Number(id) && !row.project ? { ...row, ...patch } : row)),
});

/**
 * After these requests the lists of own projects and listings have to be loaded again, because only the service
 * knows the new row.
 */
const PUBLISHING = [
  ideaTypes.COMPOSE_IDEA,
  recruitTypes.COMPOSE_RECRUIT,
  recruitTypes.UPDARTE_RECRUIT,
  recruitTypes.REMOVE_RECRUIT_VIDEO,
];
/**
 * A count rather than a flag, because each publication must give a new value: two in a row go from
 * 0 to 1 to 2, while a flag would stay true and hide the second.
 */
const published: Handler<ProfileState> = (state) => ({ ...state, publications: state.publications + 1 });
const publishing: Record<string, Handler<ProfileState>> = {
  ...Object.fromEntries(PUBLISHING.map((type) => [success(type), published])),
  // With `refreshList` the listing was just paid for and is now published.
  [recruitTypes.FETCH_RECRUIT_DETAIL_SUCCESS]: (state, action) =>
    sentWith(action).refreshList ? published(state, action) : state,
};

/** Handlers for the member's own projects and partnership needs. */
export const listHandlers: Record<string, Handler<ProfileState>> = {
  ...pagedList<ProfileState>(
    types.GET_PROFILE_IDEAS,
    ownIdeas,
    { pageFrom: 'answer', ends: '=' },
    (_state, body) => ({ ideaAlertText: body.alertTextOnNewIdea ?? null }),
  ),
  ...rowHandlers,
  ...publishing,
  ...listingRowHandlers<ProfileState>('ideaList', (row) => row.project),
  ...busyRequest<ProfileState>(types.UPDATE_IDEA_DATA, updating, changedIdeas),
  [types.UPLOAD_IMAGE_LOADING]: sets({ ideaUpdateLoading: true, ideaUpdateError: null }),
  [types.UPLOAD_IMAGE_ERROR]: sets({ ideaUpdateLoading: false }),
  ...busyRequest<ProfileState>(types.REMOVE_IDEA_DATA, { loading: 'ideaDeleting' }, changedIdeas),
  // The starting action carries the id in its own payload. The two results below get it from the
  // request they belong to.
  [types.RETOP_IDEA]: (state, { payload }) => withIdea(state, payload.ideaId, { retopping: true }),
  // The answer's content isn't read: success alone means that this project can't be lifted again
  // for now.
  [types.RETOP_IDEA_SUCCESS]: (state, action) =>
    withIdea(state, sentWith(action).ideaId, { retopping: false, retoppable: false }),
  // `retoppable` stays as it was, so the member can try again. Only the row of the failed request
  // changes, and a lift still running on another row keeps its mark.
  [types.RETOP_IDEA_FAIL]: (state, action) => withIdea(state, sentWith(action).ideaId, { retopping: false }),

  [types.CREATE_HIRE_JOIN_NEED_SUCCESS]: (state, action) => {
    // `jd_options` comes beside the need in the answer, and belongs to the page rather than to the
    // need.
    const { data, jd_options } = answerOf(action);
    return mergeNeed(state, data, { jd_options });
  },
  // This answer is used for the need alone, so the page keeps the `jd_options` it has.
  [types.BUSINESS_ASSET_UPLOAD_SUCCESS]: (state, action) => mergeNeed(state, answerOf(action).data),
  [types.REMOVE_HIRE_JOIN_NEED_SUCCESS]: (state, action) => {
    // The id may have been sent as text, but the rows and `deletedJDData` hold numbers. Without a
    // loaded page, only `deletedJDData` is set.
    const id = Number(sentWith(action).itemId);
    return {
      ...state,
      detail: state.detail && {
        ...state.detail,
        job_descriptions: withoutId(state.detail.job_descriptions ?? [], id),
      },
      deletedJDData: { id },
    };
  },
  // Hands the need over without touching `detail`, so a list on the member's page doesn't show
  // this change.
  [types.REGISTER_UI_JH_NEED_SUCCESS]: (state, action) => ({
    ...state,
    updatedJDData: answerOf(action).data,
  }),
  [types.RESET_UPDATED_JD_DATA]: sets({ updatedJDData: null, deletedJDData: null }),
};
