/*
 * Sends the store's requests and tells the member how they ended. `sendRequest` waits for the
 * stored sign-in, sends the request with its authorisation and removes nulls from the answer. A
 * success may show its message, while a failure is reported and then explained by `tell`, which
 * also ends the sign-in after a 401 with an error text. The caller gets the answer in either case.
 */
import axios from 'axios';
import { type Answer, exchange } from '../platform/exchange';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import { settings } from '../settings';
import { failureText } from '../store/failure';
import type { HttpRequest, Query, ResponseBody } from '../store/request';
import { DropDownHolder } from './DropDownHolder';
import { expireSignIn } from './expireSignIn';
import { member } from './member';
import { sendOnce } from './once';
import { authorisation } from './ownHosts';
import { encodeQuery } from './query';
import { userAgent } from './userAgent';
import { withoutNulls } from './withoutNulls';

const NO_NETWORK = '请检查当前的网络连接，如果您用的是WIFI，建议切换到4G试一下';
const NO_ENDPOINT = '接口不存在或未开通';

/** The HTTP client for all requests of the store. */
export const http = axios.create({
  baseURL: settings.restApi,
  allowAbsoluteUrls: false,
  headers: { 'Content-Type': 'application/json', ...userAgent },
  paramsSerializer: { serialize: (params) => encodeQuery(params as Query) },
});

/** Sends a request of the store and shows the service's messages in a banner. Never rejects. */
export async function sendRequest(request: HttpRequest): Promise<Answer<ResponseBody>> {
  // Before this the member looks like a guest, and the token noted below would be empty.
  await member.ready;
  // Noted before sending, because the member may have a new token when the answer arrives.
  // `expireSignIn` needs the old one to recognise a late refusal.
  const { token } = member;
  const answer = await sendOnce(request, (headers) =>
    exchange<ResponseBody>(http, { ...request, headers: { ...headers, ...authorisation(settings.restApi) } }),
  );
  withoutNulls(answer.body);
  if (answer.ok) DropDownHolder.showSuccess('', answer.body?.message ?? '');
  else {
    report(request, answer);
    tell(answer, token);
  }
  return answer;
}

/** Reports a failed request without its body and query, because these can contain passwords and codes. */
function report({ method, url }: HttpRequest, { failure, status }: Answer<ResponseBody>) {
  const error = { failure, status, method, path: url.split('?')[0] };
  UMAnalyticsModule.onEventWithMap('kinmora_request_error', { error: JSON.stringify(error) });
}

function tell({ failure, status, body }: Answer<ResponseBody>, token: string) {
  if (failure === 'offline') return DropDownHolder.showError('', NO_NETWORK);
  if (failure === 'timeout' || failure === 'unreadable') {
    return DropDownHolder.showError('', failureText({ failure }));
  }
  // An `info` comes first and ends the function, so a 401 that has one signs nobody out.
  const { info, error } = body ?? {};
  if (info) return DropDownHolder.showInfo('', info);
  if (error) {
    DropDownHolder.showError('', error);
    if (status === 401) expireSignIn(token).catch(console.warn);
    return;
  }
  if (status === 404) DropDownHolder.showError('', NO_ENDPOINT);
}
