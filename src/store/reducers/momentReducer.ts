import { success } from '../actionTypes';
import type { GlobalAlert } from '../records/common';
import type { CommentRecord, CreateMomentAlert, MomentRecord } from '../records/moment';
import { answerOf, type Handler, reducerOf, sentWith } from '../slice';
import { articleTypes } from '../types/articleTypes';
import { momentTypes as types } from '../types/momentTypes';

/** The latest changes of moments and comments, from which pages update their own lists. */
interface HandedOver {
  newMoment: MomentRecord | null;
  deletedMoment: { id: number | string } | null;
  updatedMoment: MomentRecord | null;
  newComment: CommentRecord | null;
  deletedComment: Pick<CommentRecord, 'id' | 'moment_id'> | null;
}

export interface MomentState extends HandedOver {
  /**
   * How many articles the member has published since the start. Each one makes the feed load again, because
   * only the server creates the moments for them.
   */
  articles: number;
  error: unknown;
  /** Whether the feed tab that was loaded last has no more pages. */
  noMore: boolean;
  /** Shown instead of the page for writing a moment. */
  create_moment_alert?: CreateMomentAlert | null;
  alertOnCreate?: GlobalAlert | null;
  bannerData: object;
  latestDataUnloaded: boolean;
}

const nothing: HandedOver = {
  newMoment: null,
  deletedMoment: null,
  updatedMoment: null,
  newComment: null,
  deletedComment: null,
};

const initial: MomentState = {
  articles: 0,
  error: null,
  noMore: false,
  create_moment_alert: null,
  alertOnCreate: null,
  ...nothing,
  bannerData: {},
  latestDataUnloaded: false,
};

const failed: Handler<MomentState> = (state, { error }) => ({ ...state, error });

export const momentReducer = reducerOf<MomentState>(initial, {
  [types.FETCH_MOMENTS_SUCCESS]: (state, action) => {
    const { meta, create_moment_alert, alert_on_create } = answerOf(action);
    return {
      ...state,
      error: null,
      noMore: meta?.current_page === meta?.total_pages,
      create_moment_alert,
      alertOnCreate: meta?.current_page === 1 ? alert_on_create : state.alertOnCreate,
    };
  },
  [types.FETCH_MOMENTS_FAIL]: failed,

  [types.POST_MOMENT_SUCCESS]: (state, action) => ({
    ...state,
    newMoment: answerOf(action).data,
    create_moment_alert: answerOf(action).create_moment_alert,
  }),
  [types.POST_MOMENT_FAIL]: failed,
  [success(articleTypes.POST_ARTICLE)]: (state, action) =>
    sentWith(action).published ? { ...state, articles: state.articles + 1 } : state,
  [types.DELETE_MOMENT_SUCCESS]: (state, action) => ({
    ...state,
    deletedMoment: { id: sentWith(action).momentId as number | string },
    create_moment_alert: null,
  }),
  [types.DELETE_MOMENT_FAIL]: failed,

  [types.VOTE_MOMENT_SUCCESS]: (state, action) => ({ ...state, updatedMoment: answerOf(action).data }),
  [types.POST_COMMENT_SUCCESS]: (state, action) => ({ ...state, newComment: answerOf(action).data }),
  [types.DELETE_COMMENT_SUCCESS]: (state, action) => ({ ...state, deletedComment: answerOf(action).data }),
  [types.RESET_ALL_TMP_VARS]: (state) => ({ ...state, ...nothing }),
});
