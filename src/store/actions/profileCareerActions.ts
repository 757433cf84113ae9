/*
 * Builds the actions for the member's tags, work, education and verification. Tags are picked with
 * plain actions that touch only the store, and a separate request then sends the chosen lists.
 * Work and education follow the same pattern of list, create, edit and delete, and differ in path,
 * body and action type. A verification is either a quick check, which is started and later queried
 * by its number, or an upload of proofs.
 */
import type { SkillRecord } from '../records/common';
import type { ExperienceRecord } from '../records/member';
import type { TagsBody } from '../records/profile';
import type {
  EducationBody,
  ExperienceProofBody,
  IdentityProofBody,
  QuickCheckBody,
  QuickCheckRecord,
  VerificationStatusRecord,
  WorkBody,
} from '../records/verification';
import { type ResponseBody, request, seg } from '../request';
import { profileTypes as types } from '../types/profileTypes';

type Id = number | string;

// Tags: chosen in the store first, then sent together

export const fetchProfileTags = () =>
  request<ResponseBody<SkillRecord[]>>(types.FETCH_PROFILE_TAGS, 'GET', '/skills');

/**
 * Takes the whole tag, so the store has its name as well as its id. Removing one needs only the
 * id.
 */
export const addCurrentTag = (tag: SkillRecord) => ({ type: types.ADD_CURRENT_TAG, payload: { tag } });
export const addRequiredTag = (tag: SkillRecord) => ({ type: types.ADD_REQUIRED_TAGS, payload: { tag } });

/**
 * The id travels as `itemId`, the same key that the removals of work and education entries use.
 * Renaming it here alone would break that shared form.
 */
export const deleteCurrentTag = (tagId: number) => ({
  type: types.REMOVE_CURRENT_TAG,
  payload: { itemId: tagId },
});

export const deleteRequiredTag = (tagId: number) => ({
  type: types.REMOVE_REQUIRED_TAGS,
  payload: { itemId: tagId },
});

/**
 * The three savers below share this path and body and differ only in the action type, which lets
 * reducers tell them apart. A change here affects them all.
 */
const storeTags = (type: string, data: TagsBody) =>
  request(type, 'POST', '/skills/tag_user_skills', { data });

export const updateProfileTags = (body: TagsBody) => storeTags(types.UPDATE_PROFILE_TGAS, body);

// The tags card in the list of partners changes only one of the two lists.
export const updateSelfTags = (body: TagsBody) => storeTags(types.UPDATE_SELF_TAGS, body);
export const updateNeedsTags = (body: TagsBody) => storeTags(types.UPDATE_NEEDS_TAGS, body);

export const createTag = (data: { name: string }) =>
  request<ResponseBody<SkillRecord>>(types.CREATE_TAG, 'POST', '/skills', { data });

/**
 * These areas are plain strings without ids, so they don't fit the tag actions above, which need a
 * `SkillRecord` or its id.
 */
export const fetchInvestmentTags = () =>
  request<ResponseBody<string[]>>(types.FETCH_INVESTMENT_TAGS, 'GET', '/verifications/investment_areas');

// Work and education

type ExperienceList = ResponseBody<ExperienceRecord[]>;
type Experience = ResponseBody<ExperienceRecord>;

/**
 * Used as it is to list and create. Editing and deleting append the entry's id, so 12 gives
 * `/professional_experiences/12`.
 */
const WORK = '/professional_experiences';
const EDUCATION = '/educational_experiences';

export const fetchRoleList = () => request<ExperienceList>(types.FETCH_ROLE_LIST, 'GET', WORK);
export const fetchEduList = () => request<ExperienceList>(types.FETCH_EDU_LIST, 'GET', EDUCATION);
export const selectRole = (roleId: number) => ({ type: types.SELECT_ROLE, payload: { roleId } });

export const createWorkExp = (data: WorkBody) =>
  request<Experience>(types.CREATE_WORK_EXP, 'POST', WORK, { data });

/**
 * The id is only in the path and not in the payload, so a reducer has to find the changed entry by
 * the record in the answer.
 */
export const editWorkExp = (data: WorkBody, id: Id) =>
  request<Experience>(types.EDIT_WORK_EXP, 'PUT', `${WORK}/${seg(id)}`, { data });

/**
 * No record is declared for the answer, so the payload carries the id. Without it a reducer
 * couldn't tell which entry to drop.
 */
export const deleteWorkExp = (id: Id) =>
  request(types.REMOVE_WORK_EXP, 'DELETE', `${WORK}/${seg(id)}`, { payload: { itemId: id } });

export const createEduExp = (data: EducationBody) =>
  request<Experience>(types.CREATE_EDU_EXP, 'POST', EDUCATION, { data });

export const editEduExp = (data: EducationBody, id: Id) =>
  request<Experience>(types.EDIT_EDU_EXP, 'PUT', `${EDUCATION}/${seg(id)}`, { data });

export const deleteEduExp = (id: Id) =>
  request(types.REMOVE_EDU_EXP, 'DELETE', `${EDUCATION}/${seg(id)}`, { payload: { itemId: id } });

// Verification

export const fetchVerificationList = (pid?: string) =>
  request<ResponseBody<VerificationStatusRecord>>(
    types.FETCH_VERIFICATION_LIST,
    'GET',
    '/users/verification_status',
    { params: { pid } },
  );

/**
 * Starts the quick check. Its result is asked for later by `biz_no`, so the caller must not lose
 * that number between the two requests.
 */
export const fetchZhimaVerification = (data: QuickCheckBody) =>
  request<ResponseBody<QuickCheckRecord>>(types.ZHIMA_VERIFICATION, 'POST', '/micro/zhimas', { data });

/** Succeeds only if the member has passed the check. */
export const fetchZhimaVerificationCheck = (data: { biz_no: string }) =>
  request(types.ZHIMA_VERIFICATION_CHECK, 'POST', '/micro/zhimas/query', { data });

/** Saves the number of a paid check until its result is requested. */
export const storeBizNO = (bizNo: string) => ({ type: types.STORE_BIZ_NO, payload: { biz_no: bizNo } });
/**
 * Carries no number and so can't name a particular check. Dispatch it only when the stored number
 * is no longer needed for a query.
 */
export const removeBizNO = () => ({ type: types.REMOVE_BIZ_NO });

/**
 * The answer is typed as the experience that the proof belongs to, in the same shape that creating
 * or editing an entry returns.
 */
export const uploadExpVerification = (data: ExperienceProofBody) =>
  request<Experience>(types.PROFILE_EXP_VERIFICATION, 'POST', '/verifications', { data });

export const uploadNameVerification = (data: IdentityProofBody) =>
  request(types.PROFILE_NAME_VERIFICATION, 'POST', '/user_id_verifications', { data });

/** Shows that a proof's pictures are being uploaded. `uploadExpImageFail` follows if that fails. */
export const uploadExpImage = () => ({ type: types.PROFILE_EXP_UPLOADING });
/**
 * Like `uploadExpImage` it carries no data, so the two can't say which of several uploads they
 * mean.
 */
export const uploadExpImageFail = () => ({ type: types.PROFILE_EXP_UPLOADING_FAIL });
