/*
 * Builds the actions for projects: lists and search, the detail page, comments, publishing and the
 * investor group. The lists for partners and for agents use the same paths and differ in the
 * `scaling` value and the action type. Creators that change a project or its comments mostly pass
 * `ideaId` as payload, so that handlers know what to update. Image loading, tag choice and similar
 * steps are plain local actions that the screens dispatch around the requests.
 */
import type { SkillRecord } from '../records/common';
import type { FormAnswer } from '../records/form';
import type {
  AfterClick,
  ApplicantListBody,
  FundersGroupButton,
  IdeaBody,
  IdeaCategory,
  IdeaDetailRecord,
  IdeaListBody,
  IdeaListRecord,
  IdeaSearchBody,
} from '../records/idea';
import type { CommentRecord } from '../records/moment';
import type { JobDescriptionRecord } from '../records/need';
import type { RecruitListBody } from '../records/recruit';
import { type ListBody, type PageQuery, type PlainAction, type ResponseBody, request, seg } from '../request';
import { ideaTypes as types } from '../types/ideaTypes';

/**
 * Used for projects and for investor groups alike, so the compiler won't notice a project id
 * passed as `groupId`.
 */
type Id = number | string;

/**
 * Both list creators spread these params after their own `scaling` value. A key called `scaling`
 * in the params would therefore replace it.
 */
interface IdeaQuery extends PageQuery {
  show_collection?: boolean;
  /**
   * Doesn't set `scaling`. That value comes from the creator the caller chooses.
   */
  collection_channel?: 'partner' | 'agency';
}

// The server remembers which projects it has sent, so further pages have a path of their own.
const ideasUrl = (next?: boolean) => (next ? '/ideas/next_ideas' : '/ideas');

/** Projects that look for partners. */
export const fetchIdeaList = (params: IdeaQuery, next?: boolean) =>
  request<IdeaListBody>(types.GET_IDEA_DATA, 'GET', ideasUrl(next), {
    params: { scaling: false, ...params },
  });

/** Projects that look for agents. */
export const fetchScalingIdeaList = (params: IdeaQuery, next?: boolean) =>
  request<IdeaListBody>(types.GET_SCALING_IDEA_DATA, 'GET', ideasUrl(next), {
    params: { scaling: true, ...params },
  });

/** Quick-recruit listings for the project tab. */
export const fetchIdeaRecList = (params: PageQuery) =>
  request<RecruitListBody>(types.GET_IDEA_REC_DATA, 'GET', '/projects', { params });

/**
 * Reads `/ideas` like the first page of `fetchIdeaList`, but sets no `scaling` value. Its own type
 * keeps the collection apart from the main list.
 */
export const fetchCollectionList = (params: PageQuery) =>
  request<ListBody<IdeaListRecord>>(types.FETCH_COLLECTION_LIST, 'GET', '/ideas', { params });

/**
 * With `undefined` or '' the params go out as they are, without a `vertical` key. Otherwise the
 * key is added to a copy, so the caller's object doesn't change.
 */
export const fetchSearchList = (params: PageQuery, vertical?: string) =>
  request<IdeaSearchBody>(types.GET_IDEA_SEARCH, 'GET', '/ideas/search', {
    params: vertical ? { ...params, vertical } : params,
  });

export const cleanSearchData = (): PlainAction => ({ type: types.CLEAN_IDEA_SEARCH_DATA });

/** Saves the member's own order of the project categories. */
export const saveNewSort = (verticals: string[]) =>
  request<ResponseBody & { cats: IdeaCategory[] }>(
    types.SAVE_IDEA_CAT_SORT,
    'POST',
    '/ideas/shuffle_verticals',
    { data: { verticals } },
  );

/**
 * `meta.detailV2` repeats the resource and the id, so that code handling the action needn't take
 * the path apart. `Boolean` turns missing options into `false`. A call with id 5 alone gives `{
 * resource: 'ideas', id: 5, isSelf: false, forceLegacy: false }`.
 */
export const fetchIdeaDetail = (id: Id, options?: { isSelf?: boolean; forceLegacy?: boolean }) =>
  request<ResponseBody<IdeaDetailRecord>>(types.GET_IDEA_DETAIL, 'GET', `/ideas/${seg(id)}`, {
    meta: {
      detailV2: {
        resource: 'ideas',
        id,
        isSelf: Boolean(options?.isSelf),
        forceLegacy: Boolean(options?.forceLegacy),
      },
    },
  });

/**
 * The argument must have the body under `data`, with the same body type that `fetchIdeaDetail`
 * declares. It becomes the payload as it is, so passing the bare record would put it one level too
 * high.
 */
export const updateIdeaDetail = (result: { data: ResponseBody<IdeaDetailRecord> }): PlainAction => ({
  type: types.AFTER_UPDATE_IDEA,
  payload: result,
});

/**
 * Following is a POST to `follow`, and the reverse is a DELETE to `unfollow`. Neither declares a
 * body type for the answer, so `ideaId` goes along as payload.
 */
export const followIdea = (ideaId: Id) =>
  request(types.FOLLOW_IDEA, 'POST', `/ideas/${seg(ideaId)}/follow`, { payload: { ideaId } });

export const unfollowIdea = (ideaId: Id) =>
  request(types.UNFOLLOW_IDEA, 'DELETE', `/ideas/${seg(ideaId)}/unfollow`, { payload: { ideaId } });

export const reportIdea = (body: { category: string; image?: string; description?: string }, ideaId: Id) =>
  request(types.IDEA_REPORT, 'POST', `/ideas/${seg(ideaId)}/flag`, { data: body, payload: { ideaId } });

// Comments

type CommentBody = ResponseBody<CommentRecord>;

/**
 * Passes no `ideaId` as payload, unlike the creators below that add or remove comments.
 */
export const fetchIdeaComment = (params: PageQuery, ideaId: Id) =>
  request<ListBody<CommentRecord>>(types.FETCH_IDEA_COMMENTS, 'GET', `/ideas/${seg(ideaId)}/comments`, {
    params,
  });

/**
 * The body comes first here, while replying and removing take the id first. Swapped arguments
 * don't compile, because an object isn't an `Id`.
 */
export const composeIdeaComment = (body: { comment: string }, ideaId: Id) =>
  request<CommentBody>(types.COMPOSE_IDEA_COMMENT, 'POST', `/ideas/${seg(ideaId)}/comment`, {
    data: body,
    payload: { ideaId },
  });

/**
 * `comment_id` is the comment being answered. The id of the new reply is only known from the
 * answer.
 */
export const replyIdeaComment = (ideaId: Id, body: { comment_id: number; comment: string }) =>
  request<CommentBody>(types.REPLY_IDEA_COMMENT, 'POST', `/ideas/${seg(ideaId)}/recomment`, {
    data: body,
    payload: { ideaId },
  });

/**
 * The path only names the project, so this DELETE needs a body to name the comment. The payload
 * repeats it in another spelling: project 5 and comment 9 send `{ comment_id: 9 }` and carry `{
 * ideaId: 5, commentId: 9 }`.
 */
export const removeIdeaComment = (ideaId: Id, body: { comment_id: number }) =>
  request(types.REMOVE_IDEA_COMMENT, 'DELETE', `/ideas/${seg(ideaId)}/uncomment`, {
    data: body,
    payload: { ideaId, commentId: body.comment_id },
  });

// Publishing

export const createIdea = (body: IdeaBody) =>
  request<ResponseBody & { after_click?: AfterClick }>(types.COMPOSE_IDEA, 'POST', '/ideas', { data: body });

/**
 * `createIdea` doesn't dispatch this. The code that uploads the picture has to do so when it
 * starts, and has to dispatch `setUploadImageError` if the upload fails.
 */
export const setUploadImageLoading = (): PlainAction => ({ type: types.UPLOAD_IMAGE_LOADING });

export const setUploadImageError = (): PlainAction => ({ type: types.UPLOAD_IMAGE_ERROR });

/** `create` is set for a new project. Otherwise the tags of the loaded project are offered too. */
export const fetchNeedTags = (create?: boolean) =>
  request<ResponseBody<SkillRecord[]>>(types.FETCH_NEED_TAGS, 'GET', '/skills', { payload: { create } });

/**
 * Creates the tag on the server only. The `SkillRecord` in the answer has the form that
 * `addTagToTags` takes.
 */
export const createNeedTag = (body: { name: string }) =>
  request<ResponseBody<SkillRecord>>(types.CREATE_NEED_TAG, 'POST', '/skills', { data: body });

export const chooseTagsItem = (itemId: number): PlainAction => ({
  type: types.CHOOSE_NEED_TAG,
  payload: { itemId },
});

/**
 * Carries the whole record, so it also works for a tag the store doesn't know yet.
 * `chooseTagsItem` carries only an id.
 */
export const addTagToTags = (tag: SkillRecord): PlainAction => ({
  type: types.ADD_TAG_TO_TAGS,
  payload: { tag },
});

/** After the real name is verified, the publish button can open the form. */
export const updateAfterAction = (): PlainAction => ({ type: types.AFTER_NAME_VERIFICATION });

/**
 * Calling it without an argument sets `payload.text` to `undefined`.
 */
export const upldateIdeaFlaggedText = (text?: string): PlainAction => ({
  type: types.UPDATE_FLAGGEDTEXT,
  payload: { text },
});

/** Updates a need of this project to `jd` after the viewer has shown interest in it. */
export const ideaRegisterNeedSuccess = (payload: { ideaId: Id; jdId: Id; jd: JobDescriptionRecord }) => ({
  type: types.REGISTER_UI_JH_NEED_SUCCESS,
  payload,
});

// The investor group of a project

type FundersGroupBody = ResponseBody<{ button: FundersGroupButton }>;

/**
 * There is no group id yet, so the project is named in the body. Joining and listing then use the
 * id of the group. The answer contains the button to show next.
 */
export const fundersGroupCreate = (ideaId: Id, formData: FormAnswer[]) =>
  request<FundersGroupBody>(types.CREATE_FUNDERS_GROUP, 'POST', '/funders_groups/', {
    data: { form_data: formData, idea_id: ideaId },
  });

/**
 * Returns a button in the same form as `fundersGroupCreate`, so both answers can be handled alike.
 */
export const fundersGroupJoin = (groupId: Id, formData: FormAnswer[]) =>
  request<FundersGroupBody>(types.JOIN_FUNDERS_GROUP, 'PUT', `/funders_groups/${seg(groupId)}/join`, {
    data: { form_data: formData },
  });

export const fetchApplyList = (groupId: Id, params: PageQuery) =>
  request<ApplicantListBody>(types.FETCH_FUNDERS_LIST, 'GET', `/funders_groups/${seg(groupId)}/funders`, {
    params,
  });

/**
 * Makes no request, so it doesn't tell the server that the list has been read.
 */
export const cleanUnread = (): PlainAction => ({ type: types.CLEAN_FUNDERS_LIST_UNREAD });
