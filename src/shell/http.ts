import axios, { type AxiosError } from 'axios';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import { settings } from '../settings';
import type { Query, ResponseBody } from '../store/request';
import { DropDownHolder } from './DropDownHolder';
import { member } from './member';
import { navigationRef } from './navigation';
import { authorisation } from './ownHosts';
import { encodeQuery } from './query';
import { userAgent } from './userAgent';

const NO_NETWORK = '请检查当前的网络连接，如果您用的是WIFI，建议切换到4G试一下';
const NO_ENDPOINT = '接口不存在或未开通';

/** The client of all store requests. */
export const http = axios.create({
  baseURL: settings.restApi,
  allowAbsoluteUrls: false,
  responseType: 'json',
  headers: { 'Content-Type': 'application/json', ...userAgent },
  paramsSerializer: { serialize: (params) => encodeQuery(params as Query) },
});

http.interceptors.request.use(async (config) => {
  await member.ready;
  config.headers.set(authorisation(settings.restApi));
  return config;
});

http.interceptors.response.use(
  (response) => {
    const message = (response.data as ResponseBody | null)?.message;
    if (message) DropDownHolder.showSuccess('', message);
    return response;
  },
  (failure: AxiosError<ResponseBody | null>) => {
    report(failure);
    tell(failure);
    throw failure;
  },
);

/** Names the request, but nothing that a member has typed: bodies and queries hold passwords and codes. */
function report({ message, code, response, config }: AxiosError) {
  const { method, url } = config ?? {};
  const error = { message, code, status: response?.status, method, path: url?.split('?')[0] };
  UMAnalyticsModule.onEventWithMap('kinmora_request_error', { error: JSON.stringify(error) });
}

function tell({ message, response, config }: AxiosError<ResponseBody | null>) {
  if (message === 'Network Error') return DropDownHolder.showError('', NO_NETWORK);
  const { info, error } = response?.data ?? {};
  if (info) return DropDownHolder.showInfo('', info);
  if (error) {
    DropDownHolder.showError('', error);
    if (response?.status === 401) signOut(config?.headers.get('Authorization')).catch(console.warn);
    return;
  }
  if (response?.status === 404) DropDownHolder.showError('', NO_ENDPOINT);
}

async function signOut(authorization: unknown) {
  // A late answer to an older token must not sign out whoever has signed in since.
  if (member.token && authorization !== authorisation(settings.restApi).Authorization) return;
  await member.leave();
  navigationRef.current?.navigate('Signup');
  navigationRef.current?.navigate('Login');
}
