import type { IdeaBody, IdeaListRecord, MyIdeaRecord } from '../records/idea';
import type { UserRecord } from '../records/member';
import type {
  BusinessAssetBody,
  HiringBody,
  InquiryListBody,
  InterestBody,
  JobDescriptionRecord,
  SeekingBody,
} from '../records/need';
import type { MyNeedsBody, NeedAnswer, VisitorListBody } from '../records/profile';
import type { MyIdeasBody } from '../records/recruit';
import { type ListBody, type PageQuery, type Query, type ResponseBody, request, seg } from '../request';
import { profileTypes as types } from '../types/profileTypes';

type Id = number | string;

// Own projects

export const fetchProfileIdeas = (params: PageQuery) =>
  request<MyIdeasBody>(types.GET_PROFILE_IDEAS, 'GET', '/ideas/my_ideas', { params });

export const updateIdeaData = (data: IdeaBody, ideaId: Id) =>
  request<ResponseBody<MyIdeaRecord>>(types.UPDATE_IDEA_DATA, 'PUT', `/ideas/${seg(ideaId)}`, { data });

/** Shows that a project's pictures are being uploaded. `setUploadImageError` follows if that fails. */
export const setUploadImageLoading = () => ({ type: types.UPLOAD_IMAGE_LOADING });
export const setUploadImageError = () => ({ type: types.UPLOAD_IMAGE_ERROR });

export const deleteIdea = (ideaId: Id) =>
  request(types.REMOVE_IDEA_DATA, 'DELETE', `/ideas/${seg(ideaId)}/archive`, {
    payload: { itemId: ideaId },
  });

export const retopIdea = (ideaId: Id) =>
  request(types.RETOP_IDEA, 'PUT', `/ideas/${seg(ideaId)}/retop`, { payload: { ideaId } });

// Partnership needs

export const fetchNeedList = (params: PageQuery) =>
  request<MyNeedsBody>(types.FETCH_NEED_LIST, 'GET', '/users/jd_list', { params });

/** The members who showed interest in a need. */
export const fetchJoinHireList = (params: PageQuery & { jd_id: Id; idea_id?: Id }) =>
  request<InquiryListBody>(types.FETCH_WANT_JOINHEIR_LIST, 'GET', '/users/jd_inquiries', { params });

export const createEditHireJoinNeed = (data: HiringBody | SeekingBody) =>
  request<NeedAnswer>(types.CREATE_HIRE_JOIN_NEED, 'POST', '/users/post_jd', { data });

export const deleteNeed = (jdId: Id) =>
  request(types.REMOVE_HIRE_JOIN_NEED, 'DELETE', '/users/remove_jd', {
    data: { jd_id: jdId },
    payload: { itemId: jdId },
  });

/** Tells the owner of a need that the member is interested. */
export const registerUIJoinHireNeed = (data: InterestBody) =>
  request<ResponseBody<JobDescriptionRecord>>(types.REGISTER_UI_JH_NEED, 'POST', '/users/enquire_jd', {
    data,
  });

export const businessAssetUpload = (data: BusinessAssetBody) =>
  request<ResponseBody<JobDescriptionRecord>>(
    types.BUSINESS_ASSET_UPLOAD,
    'POST',
    '/users/upload_business_asset',
    { data },
  );

/**
 * Clears the latest change of a need. Dispatched before opening a page that may change one, so that what is
 * there afterwards comes from that page.
 */
export const resetUpdatedJDData = () => ({ type: types.RESET_UPDATED_JD_DATA });

// People around the member

export const fetchFollowingList = (params: PageQuery) =>
  request<ListBody<UserRecord>>(types.FETCH_FOLLOWING_LIST, 'GET', '/users/following', { params });

export const fetchFollowingIdeas = (params: PageQuery) =>
  request<ListBody<IdeaListRecord>>(types.FETCH_FOLLOWING_IDEAS, 'GET', '/ideas/my_followed_ideas', {
    params,
  });

export const unfollowUser = (userId: Id) =>
  request(types.UNFOLLOW_USER_PROFILE, 'DELETE', `/users/${seg(userId)}/unstar_user`, {
    payload: { userId },
  });

export const unfollowIdea = (ideaId: Id) =>
  request(types.UNFOLLOW_IDEA_PROFILE, 'DELETE', `/ideas/${seg(ideaId)}/unfollow`, { payload: { ideaId } });

export const fetchFollowerList = (params: PageQuery) =>
  request<VisitorListBody>(types.FETCH_FOLLOWER_LIST, 'GET', '/users/followers', { params });

export const fetchVisitorList = (params: PageQuery) =>
  request<VisitorListBody>(types.FETCH_VISITOR_LIST, 'GET', '/users/visitors', { params });

/** For visitors of other things than the profile, such as a business plan. */
export const fetchVisitorsAt = (path: string, params: PageQuery) =>
  request<VisitorListBody>(types.FETCH_VISITOR_LIST, 'GET', path, { params });

/** The members whom this one has visited. */
export const fetchViewedList = (params: PageQuery) =>
  request<VisitorListBody>(types.FETCH_VIEWED_LIST, 'GET', '/users/visitors', {
    params: { ...params, reverse: true },
  });

export const fetchBlockList = (params?: Query) =>
  request<ResponseBody<UserRecord[]>>(types.FETCH_BLOCK_LIST, 'GET', '/users/black_listed_users', { params });
