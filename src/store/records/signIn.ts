import type { ResponseBody } from '../request';
import type { Redirect } from './common';

/** Who has signed in, and the token of the session. */
export interface SignInRecord {
  id: number;
  number: number;
  token: { auth_token: string };
}

export interface SignUpBody extends ResponseBody<SignInRecord> {
  /** Link the WeChat account next. */
  to_wechat?: boolean;
  /** Nothing is left to do. */
  to_tabbar?: boolean;
}

/** True = the step is done. The steps are tested in this order. */
export interface OnboardingFlags {
  phone?: boolean;
  wechat_linkedin?: boolean;
  profile?: boolean;
  /** The tags of wanted people. */
  skills?: boolean;
  /** The tags of own skills. */
  required_skills?: boolean;
}

export interface OnboardingStatus {
  needs_onboarding: boolean;
  /** Read only while something is needed. */
  onboarding_status?: OnboardingFlags;
  wechat_binding_config?: WechatBindingConfig;
}

/** Under which WeChat app a member's account is linked, and where the code goes. */
export interface WechatBindingConfig {
  app_id: string;
  bind_api: string;
  /** What to do when linking fails, with the code of the service's own account there. */
  message?: string;
  enterprise_wechat_qr_url?: string;
}

/** The answer of a finished step names the next one; any other text leads into the app. */
export interface NextStep {
  onboarding_status?: 'profile' | 'skills' | 'required_skills' | string;
}

export interface LaunchAd {
  cover: string;
  redirect?: Redirect;
}

/** The answer of WeChat's own sign-in service. */
export interface WechatIdentity {
  openid: string;
  unionid: string;
  access_token: string;
}
