import { DropDownHolder } from '../shell/DropDownHolder';
import type { SignInRecord } from '../store/records/signIn';
import { bodyOf, type ResponseBody, type ResultAction } from '../store/request';

/** Returns the member who has signed in. An answer without one is reported as a failure. */
export function signedIn(result: ResultAction<ResponseBody<SignInRecord>>): SignInRecord | undefined {
  const record = bodyOf(result)?.data;
  if (record?.token?.auth_token) return record;
  // A failed request has already shown its banner.
  if (!result.error) DropDownHolder.showError('', '登录没有成功，请重试');
  return undefined;
}
