/*
 * Keeps the member's account data and the member's page up to date in the profile state. Requests
 * with a loading flag go through `busyRequest`, while smaller changes are merged into the profile
 * by `patchProfile`. The profile and the page's detail are separate objects that overlap, so a
 * change of the contact data has to be written to both.
 */
import type { SocialNetwork } from '../records/member';
import type { ProfileRecord } from '../records/profile';
import { answerOf, busyRequest, type Handler, type StoreAction, sentWith } from '../slice';
import { profileTypes as types } from '../types/profileTypes';
import { initialProfileState, type ProfileState, withDetail } from './profileState';

/** Changes the member's profile. Works before the profile has loaded too. */
const patchProfile =
  (patch: (action: StoreAction) => Partial<ProfileRecord>): Handler<ProfileState> =>
  (state, action) => ({ ...state, profile: { ...state.profile, ...patch(action) } });

/** The server uses "未填写" if there is no account. */
const wechatIn = ({ wechat }: SocialNetwork) =>
  wechat?.value && wechat.value !== '未填写' ? wechat.value : null;

/** Handlers for the member's profile, the member's own page and the account. */
export const accountHandlers: Record<string, Handler<ProfileState>> = {
  ...busyRequest<ProfileState>(
    types.GET_PROFILE_DATA,
    { loading: 'profileLoading', error: 'profileError' },
    ({ ideaAlertText }, action) => ({
      profile: answerOf(action).data,
      // The text asked for a membership, which the member has just bought.
      ideaAlertText: sentWith(action).fromMyIdea && ideaAlertText?.includes('VIP') ? null : ideaAlertText,
    }),
  ),

  ...busyRequest<ProfileState>(
    types.GET_PROFILE_USER_DATA,
    { loading: 'detailLoading', error: 'detailError' },
    (_state, action) => {
      const detail = answerOf(action).data;
      // The skills are also kept outside the detail, so that they can be edited without changing
      // the page until they are saved. An answer without data gives two empty lists.
      return {
        detail,
        currentSkills: detail?.skills ?? [],
        requiredSkills: detail?.required_skills ?? [],
      };
    },
  ),
  // This has to stand after the spread above, because the later of two equal keys wins. It also
  // clears the detail, so the page loaded before isn't shown during the new request.
  [types.GET_PROFILE_USER_DATA]: (state) => ({
    ...state,
    detail: null,
    detailLoading: true,
    detailError: null,
  }),
  ...busyRequest<ProfileState>(
    types.UPDATE_PROFILE_BASE,
    { loading: 'editBaseLoading' },
    (state, action) => ({ detail: answerOf(action).data ?? state.detail }),
  ),
  // A profile that hasn't loaded stays empty here, unlike in `patchProfile`. With the value "未填写"
  // the page keeps that text in its social data, but the contact info gets null.
  [types.CHANGE_DETAIL_SOCIAL]: (state, { payload }) => ({
    ...state,
    ...withDetail(state, { social_network: payload.data }),
    profile: state.profile && {
      ...state.profile,
      contact_info: { ...state.profile.contact_info, wechat: wechatIn(payload.data) },
    },
  }),

  [types.CHANGE_PROFILE_WECHAT]: patchProfile(({ payload }) => ({ has_wechat: payload.hasWechat })),
  [types.CHAGE_PHONE_NUMBER_SUCCESS]: patchProfile((action) => ({ phone: answerOf(action).data?.phone })),
  [types.BIND_EMAIL_SUCCESS]: patchProfile((action) => ({
    email: (sentWith(action).data as { email: string }).email,
    email_status: 'pending',
    email_status_formatted: '待确认',
  })),
  [types.REQUEST_ACCOUNT_REMOVAL_SUCCESS]: patchProfile(() => ({ pending_removal_request: true })),
  ...busyRequest<ProfileState>(
    types.FETCH_NOTIFICATION_SETTING,
    { loading: 'notySettingLoading', error: 'notySettingError' },
    (_state, action) => ({ notySetting: answerOf(action).data }),
  ),

  // Resets the whole profile state, including the tags, lists and verification data that the
  // career handlers maintain.
  [types.CLEAN_PROFILE_STATE]: () => initialProfileState,
};
