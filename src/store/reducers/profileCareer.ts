/*
 * Maintains the member's tags, work, education and verification in the profile state. Work and
 * education exist twice, as lists of their own and inside the member's detail, so
 * `experienceHandlers` sends each change through `changeBoth`, which also refreshes the role shown
 * on the page. Tags are edited as drafts and reach the detail after a successful save. The quick
 * check needs a number that is stored between its steps and dropped when it succeeds or fails.
 */
import type { ExperienceRecord, MemberRecord } from '../records/member';
import { rowsOf } from '../request';
import { answerOf, busyRequest, type Handler, sentWith, sets, withoutId } from '../slice';
import { profileTypes as types } from '../types/profileTypes';
import { type ProfileState, withDetail } from './profileState';

/**
 * The first current work counts if there are several. Without one the result is undefined.
 */
const shownRole = (rows: readonly ExperienceRecord[] = []) => rows.find(({ is_current }) => is_current);

/** Updates the role at the top of the member's page if another work is shown now. */
function withRole(detail: MemberRecord, before: MemberRecord): MemberRecord {
  const role = shownRole(detail.professional_experiences);
  // Compares objects, not ids. An edit of the current work puts a new object in the list, so the
  // role is rebuilt, while a change of another work or of education leaves the detail as it is.
  if (role === shownRole(before.professional_experiences)) return detail;
  // A current work with company "甲" and title "设计师" gives "甲 · 设计师". If the last current work is
  // deleted, the placeholder appears and `verified` becomes false.
  return {
    ...detail,
    status_role: role ? `${role.company} · ${role.title}` : '未提供职业经历',
    verified: !!role?.verified,
  };
}

/**
 * Ties each list in the state to its field in the detail, so that a call for `roleList` can't name
 * the education field by mistake.
 */
type ExperienceLists = { roleList: 'professional_experiences'; eduList: 'educational_experiences' };

/** Changes a list of experiences, and the same list in the member's own page. */
function changeBoth<List extends keyof ExperienceLists>(
  state: ProfileState,
  list: List,
  inDetail: ExperienceLists[List],
  change: (rows: ExperienceRecord[]) => ExperienceRecord[],
): Partial<ProfileState> {
  const { detail } = state;
  // `change` runs once for the list and once for the detail, whose rows may differ, so it must not
  // modify its argument or rely on being called once. Without a loaded detail only the list
  // changes.
  const changed = detail && withRole({ ...detail, [inDetail]: change(detail[inDetail] ?? []) }, detail);
  return { [list]: change(state[list]), detail: changed };
}

/** Returns the handlers for creating, changing and deleting work or education. */
function experienceHandlers<List extends keyof ExperienceLists>(
  list: List,
  inDetail: ExperienceLists[List],
  [create, edit, remove]: [type: string, loading: keyof ProfileState][],
): Record<string, Handler<ProfileState>> {
  // The three pairs must come in the order create, edit, remove. They all have the same type, so
  // the compiler wouldn't notice a swap.
  return {
    ...busyRequest<ProfileState>(create![0], { loading: create![1] }, (state, action) => {
      // A new entry goes to the front, whatever its dates are. If the answer has no data, the rows
      // stay as they were.
      const { data } = answerOf(action);
      return changeBoth(state, list, inDetail, (rows) => (data ? [data, ...rows] : rows));
    }),
    ...busyRequest<ProfileState>(edit![0], { loading: edit![1] }, (state, action) => {
      // The row is replaced completely by the one from the server, not merged, and keeps its place
      // in the list.
      const { data } = answerOf(action);
      return changeBoth(state, list, inDetail, (rows) =>
        rows.map((row) => (row.id === data?.id ? data : row)),
      );
    }),
    ...busyRequest<ProfileState>(remove![0], { loading: remove![1] }, (state, action) =>
      changeBoth(state, list, inDetail, (rows) => withoutId(rows, Number(sentWith(action).itemId))),
    ),
  };
}

/**
 * Both steps of the quick check share this flag and this error, so a page can watch one pair of
 * fields for the whole process.
 */
const quickCheck = { loading: 'verificationLoading', error: 'verificationError' } as const;
const papers = { loading: 'expVerificationLoading', error: 'expVerificationError' } as const;

/** The number is removed, because it is only valid for one try. */
const quickCheckFailed: Handler<ProfileState> = (state, { error }) => ({
  ...state,
  verificationLoading: false,
  verificationError: error ?? {},
  bizNO: null,
});

/** Handlers for tags, work, education and verification. */
export const careerHandlers: Record<string, Handler<ProfileState>> = {
  ...busyRequest<ProfileState>(
    types.FETCH_PROFILE_TAGS,
    { loading: 'hotTagsLoading', error: 'hotTagsError' },
    (_state, action) => ({ hotTags: rowsOf(answerOf(action)) }),
  ),
  [types.CREATE_TAG_SUCCESS]: (state, action) => {
    // The server returns an existing tag if another member has created the same one before.
    const { data } = answerOf(action);
    // Removing the id first prevents a duplicate: with tags 3 and 7, an answer with tag 7 gives 7,
    // 3.
    return { ...state, hotTags: [data, ...withoutId(state.hotTags, data.id)] };
  },
  // Changes the draft only. The detail gets the drafts when `UPDATE_PROFILE_TGAS` succeeds, and
  // that handler reads them from the state at that moment, not from the answer.
  [types.ADD_CURRENT_TAG]: (state, { payload }) => ({
    ...state,
    currentSkills: [...state.currentSkills, payload.tag],
  }),
  [types.ADD_REQUIRED_TAGS]: (state, { payload }) => ({
    ...state,
    requiredSkills: [...state.requiredSkills, payload.tag],
  }),
  [types.REMOVE_CURRENT_TAG]: (state, { payload }) => ({
    ...state,
    currentSkills: withoutId(state.currentSkills, payload.itemId),
  }),
  [types.REMOVE_REQUIRED_TAGS]: (state, { payload }) => ({
    ...state,
    requiredSkills: withoutId(state.requiredSkills, payload.itemId),
  }),
  ...busyRequest<ProfileState>(types.UPDATE_PROFILE_TGAS, { loading: 'updateTagsLoading' }, (state) =>
    withDetail(state, { skills: state.currentSkills, required_skills: state.requiredSkills }),
  ),
  [types.FETCH_INVESTMENT_TAGS_SUCCESS]: (state, action) => ({
    ...state,
    investmentTags: answerOf(action).data,
  }),

  ...busyRequest<ProfileState>(
    types.FETCH_ROLE_LIST,
    { loading: 'roleListLoading', error: 'roleListError' },
    (_state, action) => ({ roleList: answerOf(action).data }),
  ),
  [types.FETCH_ROLE_LIST]: sets({ roleListLoading: true, roleListError: null, selectedRole: null }),
  ...busyRequest<ProfileState>(
    types.FETCH_EDU_LIST,
    { loading: 'eduListLoading', error: 'eduListError' },
    (_state, action) => ({ eduList: answerOf(action).data }),
  ),
  // The ids are compared strictly, so `roleId` needs the same type as the row's id. An id that
  // isn't in the loaded list clears the selection, as does loading the list again.
  [types.SELECT_ROLE]: (state, { payload }) => ({
    ...state,
    selectedRole: state.roleList.find((role) => role.id === payload.roleId) ?? null,
  }),
  ...experienceHandlers('roleList', 'professional_experiences', [
    [types.CREATE_WORK_EXP, 'createWorkExpLoading'],
    [types.EDIT_WORK_EXP, 'editWorkExpLoading'],
    [types.REMOVE_WORK_EXP, 'deleteWorkExpLoading'],
  ]),
  ...experienceHandlers('eduList', 'educational_experiences', [
    [types.CREATE_EDU_EXP, 'createEduExpLoading'],
    [types.EDIT_EDU_EXP, 'editEduExpLoading'],
    [types.REMOVE_EDU_EXP, 'deleteEduExpLoading'],
  ]),

  ...busyRequest<ProfileState>(
    types.FETCH_VERIFICATION_LIST,
    { loading: 'verificationListLoading', error: 'verificationListError' },
    (_state, action) => ({ verificationListData: answerOf(action).data }),
  ),
  ...busyRequest<ProfileState>(types.ZHIMA_VERIFICATION, quickCheck),
  [types.ZHIMA_VERIFICATION_FAIL]: quickCheckFailed,
  ...busyRequest<ProfileState>(types.ZHIMA_VERIFICATION_CHECK, quickCheck, (state) => ({
    verificationListData: { ...state.verificationListData, zhima_name_verified: true },
    detail: state.detail && { ...state.detail, zhima_name_verified: true },
    bizNO: null,
  })),
  [types.ZHIMA_VERIFICATION_CHECK_FAIL]: quickCheckFailed,
  // The number has to survive until the check that follows, so starting a request doesn't clear
  // it.
  [types.STORE_BIZ_NO]: (state, { payload }) => ({ ...state, bizNO: payload.biz_no }),
  [types.REMOVE_BIZ_NO]: sets({ bizNO: null }),
  ...busyRequest<ProfileState>(types.PROFILE_EXP_UPLOADING, papers),
  ...busyRequest<ProfileState>(types.PROFILE_EXP_VERIFICATION, papers),
  ...busyRequest<ProfileState>(types.PROFILE_NAME_VERIFICATION, papers),
};
