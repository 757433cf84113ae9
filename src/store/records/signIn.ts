import type { ResponseBody } from '../request';
import type { Redirect } from './common';

/** The member who has signed in, with the session's token. */
export interface SignInRecord {
  id: number;
  number: number;
  token: { auth_token: string };
}

export interface SignUpBody extends ResponseBody<SignInRecord> {
  /** Whether linking WeChat is the next step. */
  to_wechat?: boolean;
  /** Whether no step is left. */
  to_tabbar?: boolean;
}

/** The finished steps of the sign-up, in their order. */
export interface OnboardingFlags {
  phone?: boolean;
  wechat_linkedin?: boolean;
  profile?: boolean;
  /** The skills that the member is looking for. */
  skills?: boolean;
  /** The member's own skills. */
  required_skills?: boolean;
}

export interface OnboardingStatus {
  needs_onboarding: boolean;
  /** Only read if `needs_onboarding` is true. */
  onboarding_status?: OnboardingFlags;
  wechat_binding_config?: WechatBindingConfig;
}

/** The WeChat app under whose id a member's account is linked, and the path that receives the code. */
export interface WechatBindingConfig {
  app_id: string;
  bind_api: string;
  /** Shown if linking fails: a text, and the QR code of the customer service's account. */
  message?: string;
  enterprise_wechat_qr_url?: string;
}

/** The answer of a finished step contains the next one. Any other text means that the sign-up is finished. */
export interface NextStep {
  onboarding_status?: 'profile' | 'skills' | 'required_skills' | string;
}

export interface LaunchAd {
  cover: string;
  redirect?: Redirect;
}

/** The answer of WeChat's own server. */
export interface WechatIdentity {
  openid: string;
  unionid: string;
  access_token: string;
}
