import { either, form, line } from '../shapes';

export const signInForm = form({ phone: line, password: line });
export const signUpForm = form({ phone: line, identifying_code: line, password: line });
export const phoneForm = form({ phone: line, identifying_code: line });
export const emailForm = form({ email: line });

/** The WeChat app sends a code in some cases and the member's ids in others. */
export const wechatForm = either(form({ code: line, app_id: line }), form({ openid: line, unionid: line }));
export const appleForm = form({ userIdentity: line });
