/*
 * Builds the actions for signing in, linking WeChat and Apple accounts, onboarding and the state
 * of the login screen. For a phone number, `fetchLoginCode` comes first, and the code from the SMS
 * then goes into `signupNewUser` or `resetPassword`. `loginGetToken` needs only the phone number
 * and the password. The creators at the end make no request and just pass on flags and screen
 * names.
 */
import type { GlobalAlert } from '../records/common';
import type {
  LaunchAd,
  NextStep,
  OnboardingStatus,
  SignInRecord,
  SignUpBody,
  WechatIdentity,
} from '../records/signIn';
import { type ResponseBody, request } from '../request';
import { type ScreenType, loginTypes as types } from '../types/loginTypes';

type SignInBody = ResponseBody<SignInRecord>;

interface PhoneProof {
  phone: string;
  /** The code from the SMS. */
  identifying_code: string;
  /**
   * For `resetPassword` this is the new password, not the old one.
   */
  password: string;
}

// Phone and password

export const fetchLoginCode = (params: { phone: string }) =>
  request(types.LOGIN_GET_CODE, 'GET', '/micro/sms/identifying_codes', { params });

/** The server expects the space at the end of this path. */
export const loginGetToken = (data: { phone: string; password: string }) =>
  request<SignInBody>(types.LOGIN_GET_TOKEN, 'POST', '/micro/users/login ', { data });

export const signupNewUser = (data: PhoneProof) =>
  request<SignUpBody>(types.SIGNUP_GET_TOKEN, 'POST', '/micro/users/signup', { data });

/**
 * Shares its action type with `signupNewUser` but declares no body type, so handlers of this type
 * can't count on a `SignUpBody`.
 */
export const resetPassword = (data: PhoneProof) =>
  request(types.SIGNUP_GET_TOKEN, 'POST', '/micro/users/reset_password', { data });

// Accounts of other services

export const wechatLogin = (params: Pick<WechatIdentity, 'openid' | 'unionid'>) =>
  request<SignInBody>(types.WECHAT_LOGIN, 'GET', '/micro/wechats/auth_token', { params });

/**
 * Serves as the default and as the only accepted value, so both change together. The test spells
 * the path out and has to be changed with it.
 */
const BIND_WECHAT = '/micro/wechats/bind_wechat';

/**
 * `path` comes from the server's binding configuration. Any other path is refused, so that a member's code
 * can't be sent elsewhere.
 */
export const bindWechat = (
  data: { code: string; app_id: string } | Pick<WechatIdentity, 'openid' | 'unionid'>,
  path = BIND_WECHAT,
) => {
  // Compares the whole string, so even an added slash or query is refused. The check stands before
  // `request`, so no action containing the code is built. The error is thrown at once and not
  // through a rejected promise.
  if (path !== BIND_WECHAT) throw new Error('微信关联接口配置无效');
  return request<ResponseBody<NextStep>>(types.WECHAT_BIND, 'POST', path, { data });
};

export const unBindWechat = () => request(types.WECHAT_UNBIND, 'POST', '/micro/wechats/unbind_wechat');

/**
 * Like `wechatLogin`, this is a GET with its values in `params`, while `bindApple` posts a body.
 */
export const appleLogin = (params: { userIdentity: string; jwt: string }) =>
  request<SignInBody>(types.APPLE_LOGIN, 'GET', '/micro/apple_signins/auth_token', { params });

export const bindApple = (data: object) =>
  request(types.APPLE_BIND, 'POST', '/micro/apple_signins/bind_appleid', { data });

export const unbindApple = () => request(types.APPLE_UNBIND, 'POST', '/micro/apple_signins/unbind_appleid');

// Start and onboarding

export const fetchUserStatus = () =>
  request<ResponseBody<OnboardingStatus>>(types.USER_PROFILE_CHECK, 'GET', '/onboardings/onboarding_status');

/**
 * Answers with a `NextStep` just as `bindWechat` does, so the flow can continue in the same way
 * after linking or skipping.
 */
export const skipWechatLinkedin = () =>
  request<ResponseBody<NextStep>>(types.SKIP_WECHAT_LINKEDIN, 'POST', '/onboardings/skip_wechat_linkedin');

/** The server returns an ad in the size of the window. */
export const fetchLaunchAds = (channel: string, window: { width: number; height: number }) =>
  request<ResponseBody<LaunchAd | null>>(types.FETCH_LAUNCH_ADS, 'GET', '/ads', {
    params: { format: `${window.width}x${window.height}`, channel },
  });

/**
 * Although this is a POST, both values go in `params` and there is no body.
 */
export const reportDevice = (deviceType: string, deviceToken: string) =>
  request(types.REPORT_DEVICE, 'POST', '/users/report_device', {
    params: { device_type: deviceType, device_token: deviceToken },
  });

// Local state

export const loginLoading = () => ({ type: types.LOGIN_LOADING });
/**
 * Ends what `loginLoading` starts. The request creators dispatch neither, so the caller has to
 * pair them, also when a request fails.
 */
export const loginLoaded = () => ({ type: types.LOGIN_LOADED });

/**
 * `alert` can be left out, for example when hiding.
 */
export const showHideAlert = (showAlert: boolean, alert?: GlobalAlert) => ({
  type: types.SHOW_HIDE_ALERT,
  payload: { showAlert, alert },
});

export const switchScreen = (currentScreen: ScreenType) => ({
  type: types.SWITCH_SCREEN,
  payload: { currentScreen },
});

export const switchLoggedIn = (loggedIn: boolean) => ({
  type: types.SWITCH_LOGGEDIN,
  payload: { loggedIn },
});
