/*
 * Builds the store actions with which the member reads and changes their own profile and account.
 * Creators that talk to the service hand `request` an action type, a method, a path and options,
 * and the type argument states the expected answer without checking it at run time. In these
 * options `params` and `data` are meant for the service, while `payload` and `meta` accompany the
 * action. The other creators return plain objects, so dispatching them changes nothing on the
 * service.
 */
import type { MemberRecord, SocialAccount, SocialKind, SocialNetwork } from '../records/member';
import type {
  BaseInfoAnswer,
  BaseInfoBody,
  HelpCategory,
  ProfileRecord,
  ReminderSettings,
  UpgradeNotice,
} from '../records/profile';
import type { OnboardingStatus } from '../records/signIn';
import { type ResponseBody, request, seg } from '../request';
import { profileTypes as types } from '../types/profileTypes';

/**
 * Allows both forms, as the ids in a `Redirect` do. Compare two of them with care: 7 and '7' are
 * not equal under `===`.
 */
type Id = number | string;

// The member's own profile

/** `fromMyIdea` is set after buying a membership in order to publish another project. */
export const fetchProfileData = (pid?: string, fromMyIdea?: boolean) =>
  request<ResponseBody<ProfileRecord>>(types.GET_PROFILE_DATA, 'GET', '/users/profile', {
    params: { pid },
    payload: { fromMyIdea },
  });

/**
 * Needs the member's id, unlike `fetchProfileData`, because it uses the path that serves any
 * member. `meta.detailV2` repeats the id and `pid` so that they needn't be taken apart from the
 * path again.
 */
export const fetchProfileDetail = (userId: Id, pid?: string) =>
  request<ResponseBody<MemberRecord>>(types.GET_PROFILE_USER_DATA, 'GET', `/users/${seg(userId)}`, {
    params: { pid },
    meta: { detailV2: { resource: 'users', id: userId, pid, isSelf: true, forceLegacy: true } },
  });

export const updateUserBase = (data: BaseInfoBody, userId: Id) =>
  request<BaseInfoAnswer>(types.UPDATE_PROFILE_BASE, 'PUT', `/users/${seg(userId)}`, { data });

/** The answer contains all accounts, for `exchangeDetailSocial`. */
export const editSocialPage = (data: { [kind in SocialKind]?: SocialAccount }) =>
  request<ResponseBody<SocialNetwork>>(types.CHANGE_SOCIAL_PAGE, 'PUT', '/users/fill_social_network', {
    data,
  });

/**
 * Expects the complete set of accounts, not just the edited one, since the type is the whole
 * `SocialNetwork`.
 */
export const exchangeDetailSocial = (accounts: SocialNetwork) => ({
  type: types.CHANGE_DETAIL_SOCIAL,
  payload: { data: accounts },
});

export const cleanProfileState = () => ({ type: types.CLEAN_PROFILE_STATE });

// The account

export const changeWechatStatus = (hasWechat: boolean) => ({
  type: types.CHANGE_PROFILE_WECHAT,
  payload: { hasWechat },
});

/**
 * The answer has a token beside the phone number, so code that handles it must expect
 * `token.auth_token` too.
 */
export const changeBindPhone = (data: { phone: string; identifying_code: string }) =>
  request<ResponseBody<{ phone: string; token: { auth_token: string } }>>(
    types.CHAGE_PHONE_NUMBER,
    'POST',
    '/micro/users/bind_phone',
    { data },
  );

/**
 * No answer type is declared, so the address is sent as `data` and also kept in the payload, where
 * a handler finds it as `payload.data.email`.
 */
export const bindEmail = (data: { email: string }) =>
  request(types.BIND_EMAIL, 'POST', '/micro/users/bind_email', { data, payload: { data } });

export const requestAccountRemoval = () =>
  request(types.REQUEST_ACCOUNT_REMOVAL, 'POST', '/users/request_removal');

export const fetchNotySetting = () =>
  request<ResponseBody<ReminderSettings>>(
    types.FETCH_NOTIFICATION_SETTING,
    'GET',
    '/alert_preferences/current_status',
  );

/** No reducer handles this. The caller reads `wechat_binding_config` from the answer. */
export const fetchWechatBindingConfig = () =>
  request<ResponseBody<OnboardingStatus>>(
    'FETCH_WECHAT_BINDING_CONFIG',
    'GET',
    '/onboardings/onboarding_status',
  );

export const fetchShouldUpdate = (params: { current_version: string; platform: string }) =>
  request<ResponseBody<UpgradeNotice>>(types.FETCH_SHOULD_UPDATE, 'GET', '/users/app_should_upgrade', {
    params,
  });

export const fetchHelpList = () =>
  request<ResponseBody<HelpCategory[]>>(types.FETCH_HELP_LIST, 'GET', '/faqs');
