import { DropDownHolder } from '../shell/DropDownHolder';
import type { SignInRecord } from '../store/records/signIn';
import { bodyOf, type ResponseBody, type ResultAction } from '../store/request';

/** Who has signed in by this answer. One that names nobody has failed as well, and the member is told. */
export function signedIn(result: ResultAction<ResponseBody<SignInRecord>>): SignInRecord | undefined {
  const record = bodyOf(result)?.data;
  if (record?.token?.auth_token) return record;
  // The banner of a failed request is there already.
  if (!result.error) DropDownHolder.showError('', '登录没有成功，请重试');
  return undefined;
}
