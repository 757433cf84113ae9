/*
 * Builds the actions for moments and their votes, comments and notifications. `fetchMoments` and
 * `fetchMomentList` read the same path, so the action type decides which list an answer belongs
 * to. The `cache` flag also changes only the type, not the request. New comments and replies share
 * one type, and both kinds of vote share another.
 */
import type {
  CommentRecord,
  Momentable,
  MomentBody,
  MomentForm,
  MomentListBody,
  MomentNotificationRecord,
  MomentRecord,
} from '../records/moment';
import { type ListBody, type PageQuery, type PlainAction, type ResponseBody, request, seg } from '../request';
import { momentTypes as types } from '../types/momentTypes';

type Id = number | string;

/** The moments for the feed. */
export const fetchMoments = (params: PageQuery, cache?: boolean) =>
  request<MomentListBody>(cache ? types.FETCH_MOMENTS_CACHE : types.FETCH_MOMENTS, 'GET', '/moments', {
    params,
  });

/** The moments by a member, or about projects, listings and members. */
export const fetchMomentList = (
  params: PageQuery & { momentable?: Momentable; momentables?: Momentable[]; user_id?: Id },
) => request<MomentListBody>(types.FETCH_MOMENT_LIST, 'GET', '/moments', { params });

export const postMoment = (body: MomentForm) =>
  request<MomentBody>(types.POST_MOMENT, 'POST', '/moments', { data: body });

/**
 * The answer has no declared body, so `momentId` goes along to tell handlers which moment is gone.
 */
export const deleteMoment = (momentId: Id) =>
  request(types.DELETE_MOMENT, 'DELETE', `/moments/${seg(momentId)}`, { payload: { momentId } });

/**
 * The direction is the last part of the path: an upvote for moment 8 is a PUT to
 * `/moments/8/upvote`. The answer is typed as a whole `MomentRecord`, so handlers needn't count
 * votes or know the direction.
 */
const vote = (momentId: Id, direction: 'upvote' | 'downvote') =>
  request<ResponseBody<MomentRecord>>(types.VOTE_MOMENT, 'PUT', `/moments/${seg(momentId)}/${direction}`);

export const upVoteMoment = (momentId: Id) => vote(momentId, 'upvote');

export const downVoteMoment = (momentId: Id) => vote(momentId, 'downvote');

/**
 * Passes no `momentId` as payload, so the action itself doesn't name the moment to handlers.
 */
export const fetchComments = (params: PageQuery, momentId: Id) =>
  request<ListBody<CommentRecord>>(types.FETCH_COMMENTS, 'GET', `/moments/${seg(momentId)}/comments`, {
    params,
  });

/** The server expects the text in the query. */
export const postComment = (text: string, momentId: Id) =>
  request<ResponseBody<CommentRecord>>(types.POST_COMMENT, 'POST', `/moments/${seg(momentId)}/comment`, {
    params: { comment: text },
  });

/**
 * Uses the type of `postComment`, as both answer with a `CommentRecord`. Here the text goes in the
 * body, together with the id of the comment being answered.
 */
export const replyComment = (body: { comment_id: number; comment: string }, momentId: Id) =>
  request<ResponseBody<CommentRecord>>(types.POST_COMMENT, 'POST', `/moments/${seg(momentId)}/recomment`, {
    data: body,
  });

/** This path contains the id of the comment, not of the moment. */
export const deleteComment = (commentId: Id) =>
  request<ResponseBody<Pick<CommentRecord, 'id' | 'moment_id'>>>(
    types.DELETE_COMMENT,
    'DELETE',
    `/moments/${seg(commentId)}/uncomment`,
  );

export const fetchMomentNotifications = (params: PageQuery) =>
  request<ListBody<MomentNotificationRecord>>(
    types.FETCH_MOMENT_NOTIFICATIONS,
    'GET',
    '/moments/notifications',
    { params },
  );

/**
 * The type speaks of deleting, but the path archives. The ids go in `params`, although this is a
 * POST.
 */
export const archiveMomentNotifications = (params: { ids: number[] }) =>
  request(types.DELETE_MOMENT_NOTIFICATIONS, 'POST', '/moments/archive_notifications', { params });

/** Clears the latest results, which one screen leaves for another. */
export const resetAllTmpVars = (): PlainAction => ({ type: types.RESET_ALL_TMP_VARS });
