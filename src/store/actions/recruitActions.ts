/*
 * Builds the actions for quick-recruit listings, which the service calls projects: browsing,
 * publishing and changing them, their video, and the applications they receive. Requests put the
 * listing's id into the path, and many repeat it in the payload so that reducers know which
 * listing an answer concerns. Three plain actions change the store alone: they keep the options
 * and clear the two unread marks.
 */
import type { FormAnswer } from '../records/form';
import type { ApplicantListBody } from '../records/idea';
import type {
  MyRecruitRecord,
  RecruitBody,
  RecruitDetailBody,
  RecruitListBody,
  RecruitOptions,
  RecruitRecord,
} from '../records/recruit';
import { type ListBody, type PageQuery, type PlainAction, type ResponseBody, request, seg } from '../request';
import { recruitTypes as types } from '../types/recruitTypes';

type Id = number | string;

export const fetchRecruitList = (params: PageQuery) =>
  request<RecruitListBody>(types.FETCH_RECRUIT_LIST, 'GET', '/projects', { params });

/**
 * Has its own row type and action type, so the member's listings don't get mixed with those of
 * `fetchRecruitList`.
 */
export const fetchMyRecruitList = (params: PageQuery) =>
  request<ListBody<MyRecruitRecord>>(types.FETCH_RECRUIT_MINE, 'GET', '/projects/my', { params });

/** `refreshList` is set after a payment. It also marks the listing as published in the member's own list. */
export const fetchRecruitDetail = (
  recruitId: Id,
  refreshList?: boolean,
  pid?: string,
  options?: { isSelf?: boolean; forceLegacy?: boolean },
) =>
  request<RecruitDetailBody>(types.FETCH_RECRUIT_DETAIL, 'GET', `/projects/${seg(recruitId)}`, {
    params: { pid },
    payload: { refreshList },
    meta: {
      detailV2: {
        resource: 'projects',
        id: recruitId,
        pid,
        refreshList,
        isSelf: Boolean(options?.isSelf),
        forceLegacy: Boolean(options?.forceLegacy),
      },
    },
  });

/**
 * The options are the payload itself and aren't wrapped in a key, so a reducer reads their fields
 * directly from `payload`.
 */
export const saveRecruitOptions = (options: RecruitOptions): PlainAction => ({
  type: types.SAVE_RECRUIT_OPATIONS,
  payload: options,
});

/**
 * Unlike `updateRecruit` it declares no record in the answer and adds no payload, so the new
 * listing can't be taken from this action in a typed way.
 */
export const composeRecruit = (body: RecruitBody) =>
  request(types.COMPOSE_RECRUIT, 'POST', '/projects', { data: body });

/** With `isFromDetail` the answer replaces the listing in `detail`. */
export const updateRecruit = (recruitId: Id, body: RecruitBody, isFromDetail?: boolean) =>
  request<ResponseBody<RecruitRecord>>(types.UPDARTE_RECRUIT, 'PUT', `/projects/${seg(recruitId)}`, {
    data: body,
    payload: { isFromDetail },
  });

/**
 * The id is named `recruitId` here, not `itemId` as in the removals of the profile actions, so a
 * reducer for those can't be reused unchanged.
 */
export const removeRecruit = (recruitId: Id) =>
  request(types.REMOVE_RECRUIT, 'DELETE', `/projects/${seg(recruitId)}`, { payload: { recruitId } });

/** Moves the listing to the front, once a day. */
export const retopRecruit = (recruitId: Id) =>
  request(types.RETOP_RECRUIT_MINE, 'PUT', `/projects/${seg(recruitId)}/retop`, { payload: { recruitId } });

/**
 * `video` is a string in the body, so the file itself isn't passed here. The payload repeats it
 * with the id, which is enough to update the right listing without reading the answer.
 */
export const uploadVideo = (recruitId: Id, body: { video: string }) =>
  request(types.UPLOAD_RECRUIT_VIDEO, 'POST', `/projects/${seg(recruitId)}/update_video`, {
    data: body,
    payload: { recruitId, video: body.video },
  });

/**
 * The id alone will do, since the body of `uploadVideo` holds a single video and there is no
 * choice of which one to remove.
 */
export const removeRecruitVideo = (recruitId: Id) =>
  request(types.REMOVE_RECRUIT_VIDEO, 'DELETE', `/projects/${seg(recruitId)}/remove_video`, {
    payload: { recruitId },
  });

export const fetchApplyList = (recruitId: Id, params: PageQuery) =>
  request<ApplicantListBody>(types.FETCH_APPLY_LIST, 'GET', `/projects/${seg(recruitId)}/partners`, {
    params,
  });

/**
 * The answers are wrapped in `form_data`, and an empty array is still sent as an empty form. The
 * payload is left out, so the listing's id appears only in the path.
 */
export const recruitUploadApply = (recruitId: Id, formData: FormAnswer[]) =>
  request(types.APPLY_RECRUIT, 'PUT', `/projects/${seg(recruitId)}/apply`, { data: { form_data: formData } });

/** Marks the applications as seen. */
export const cleanUnread = (): PlainAction => ({ type: types.CLEAN_RECRUIT_DETAIL_UNREAD });

/**
 * Kept apart from `cleanUnread`, so that looking at the applications doesn't clear this mark as
 * well. Neither tells the service anything.
 */
export const cleanMomentsUnread = (): PlainAction => ({ type: types.CLEAN_RECRUIT_MOMENTS_UNREAD });
