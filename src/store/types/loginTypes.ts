/*
 * Defines the action types for codes, tokens, linked accounts and the switch between top-level
 * screens, together with the numbers of those screens.
 */
import { actionTypes } from '../actionTypes';

/**
 * `SWITCH_LOGGEDIN` gets its own string, which starts with 'kinmora/' instead of the common
 * prefix. Compare with the constant, not with a string built from the prefix.
 */
export const loginTypes = actionTypes(
  'kinmora_rn/LOGIN/',
  [
    'LOGIN_GET_CODE',
    'LOGIN_GET_CODE_SUCCESS',
    'LOGIN_GET_CODE_FAIL',
    'LOGIN_GET_TOKEN',
    'LOGIN_GET_TOKEN_SUCCESS',
    'LOGIN_GET_TOKEN_FAIL',
    'WECHAT_BIND',
    'WECHAT_UNBIND',
    'APPLE_BIND',
    'APPLE_UNBIND',
    'WECHAT_LOGIN',
    'APPLE_LOGIN',
    'USER_PROFILE_CHECK',
    'LOGIN_LOADING',
    'LOGIN_LOADED',
    'SKIP_WECHAT_LINKEDIN',
    'SIGNUP_GET_TOKEN',
    'SIGNUP_GET_TOKEN_SUCCESS',
    'SIGNUP_GET_TOKEN_FAIL',
    'FETCH_LAUNCH_ADS',
    'SHOW_HIDE_ALERT',
    'REPORT_DEVICE',
    'SWITCH_SCREEN',
    'SWITCH_LOGGEDIN',
  ],
  { SWITCH_LOGGEDIN: 'kinmora/LOGIN/SWITCH_LOGGEDIN' },
);

/** The top-level screens. */
export const screenTypes = { LOGIN_SIGN_IN_PAGE: 0, LAUNCH_PAGE: 1, TAB_PAGE: 2 } as const;

/**
 * Comes out as 0 | 1 | 2, and grows with the table.
 */
export type ScreenType = (typeof screenTypes)[keyof typeof screenTypes];
