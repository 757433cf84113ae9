import type { GlobalAlert } from '../records/common';
import { reducerOf } from '../slice';
import { type ScreenType, screenTypes, loginTypes as types } from '../types/loginTypes';

export interface LoginState {
  /** Whether the sign-in page is waiting for an answer. */
  loginLoading: boolean;
  showAlert: boolean;
  alert: GlobalAlert;
  /** Always false: no screen sets this. Whether a member is signed in depends on the stored token. */
  loggedIn: boolean;
  currentScreen: ScreenType;
}

const initialState: LoginState = {
  loginLoading: false,
  showAlert: false,
  alert: {},
  loggedIn: false,
  currentScreen: screenTypes.LAUNCH_PAGE,
};

export const loginReducer = reducerOf<LoginState>(initialState, {
  [types.LOGIN_LOADING]: (state) => ({ ...state, loginLoading: true }),
  [types.LOGIN_LOADED]: (state) => ({ ...state, loginLoading: false }),
  [types.SHOW_HIDE_ALERT]: (state, { payload }) => ({
    ...state,
    showAlert: payload.showAlert,
    alert: payload.alert ?? {},
  }),
  [types.SWITCH_SCREEN]: (state, { payload }) => ({
    ...state,
    currentScreen: payload.currentScreen,
    loggedIn: payload.currentScreen !== screenTypes.LOGIN_SIGN_IN_PAGE && state.loggedIn,
  }),
  [types.SWITCH_LOGGEDIN]: (state, { payload }) => ({ ...state, loggedIn: payload.loggedIn }),
});
