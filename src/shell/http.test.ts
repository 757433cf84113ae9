/*
 * Runs requests through the real store and HTTP client and replaces only the adapter, the last
 * step before the network. Each test sets `answer` to decide what the service returns, and the
 * adapter collects the requests in `asked`. Banners and opened pages end up in `shown` and
 * `opened`, so the tests can check what the member would see. All of this is reset before each
 * test, and the same member is signed in again.
 */
import { AxiosError, type InternalAxiosRequestConfig } from 'axios';
import { storage } from '../platform/storage';
import { UMAnalyticsModule } from '../platform/UMAnalyticsModule';
import { fetchFriendList } from '../store/actions/connectionActions';
import { fetchUserList } from '../store/actions/homeActions';
import { request } from '../store/request';
import { DropDownHolder } from './DropDownHolder';
import { http } from './http';
import { member } from './member';
import { navigationRef, type Steps } from './navigation';
import { send, store } from './store';

const shown: [kind: string, text: string][] = [];
const opened: string[] = [];
let answer: (config: InternalAxiosRequestConfig) => { status: number; data: unknown } | 'unreachable';
let asked: InternalAxiosRequestConfig[];

// Returns refusals such as 401 like any other answer instead of rejecting, so the status has to be
// judged by the code that is tested. Only `unreachable` throws, with an error that has no
// response, and this leads to the banner about the network.
http.defaults.adapter = async (config) => {
  asked.push(config);
  const given = answer(config);
  if (given === 'unreachable') throw new AxiosError('Network Error', 'ERR_NETWORK', config);
  return { ...given, statusText: '', headers: {}, config };
};

const load = () => send(request('test/LOAD', 'GET', '/things'));
const tokens = () => asked.map(({ headers }) => headers.get('Authorization') ?? null);
/**
 * `sendRequest` doesn't wait for the sign-out after a 401. Reading from the storage gives it time
 * to finish before the checks.
 */
const settled = () => storage.get('anything');

beforeEach(async () => {
  shown.length = 0;
  opened.length = 0;
  asked = [];
  answer = () => ({ status: 200, data: {} });
  DropDownHolder.setDropDown({ show: (kind, text) => shown.push([kind, text]) });
  navigationRef.current = { navigate: (name: string) => opened.push(name) } as Partial<Steps> as Steps;
  // The id has to stay the same in every test, because `enter` restarts the app for another one.
  await member.enter({ token: 'stored', id: '7', number: '660007' });
});

const NO_NETWORK = '请检查当前的网络连接，如果您用的是WIFI，建议切换到4G试一下';

test.each([
  ['a success with a message', 200, { message: '已保存' }, [['success', '已保存']], false],
  ['a success without one', 200, {}, [], false],
  [
    'info before error, and no sign-out with it',
    401,
    { info: '请稍候', error: '过期' },
    [['info', '请稍候']],
    false,
  ],
  ['401 with error signs out', 401, { error: '请先登录' }, [['error', '请先登录']], true],
  ['401 without error', 401, {}, [], false],
  ['404 with a text of its own', 404, { error: '项目已删除' }, [['error', '项目已删除']], false],
  ['404 without one', 404, null, [['error', '接口不存在或未开通']], false],
  ['any other failure', 500, '<html>', [], false],
  ['a record in place of a text', 422, { info: { no: 'text' } }, [], false],
  ['no answer at all', 0, null, [['error', NO_NETWORK]], false],
])('%s', async (_, status, data, banners, signsOut) => {
  // A status of 0 in the table stands for no answer at all.
  answer = () => (status ? { status, data } : 'unreachable');
  const result = await load();
  await settled();
  expect(!!result.error).toBe(status !== 200);
  expect(shown).toEqual(banners);
  expect(opened).toEqual(signsOut ? ['Signup', 'Login'] : []);
  expect(await storage.get('user_token')).toBe(signsOut ? null : 'stored');
});

test('the report of a failure contains nothing that the member has typed', async () => {
  const report = jest.spyOn(UMAnalyticsModule, 'onEventWithMap');
  answer = () => ({ status: 422, data: { secret: 'a' } });
  // The word is in the parameters, the body, the address and the answer, so the report would show
  // it whichever of them it included.
  const parts = { params: { code: 'secret' }, data: { password: 'secret' } };
  await send(request('test/LOGIN', 'POST', '/micro/users/login?openid=secret', parts));
  const [name, values] = report.mock.calls[0]!;
  expect(name).toBe('kinmora_request_error');
  expect(JSON.parse(String(values.error))).toMatchObject({ status: 422, path: '/micro/users/login' });
  // `stored` is the member's token, which mustn't be reported either.
  expect(JSON.stringify(values)).not.toMatch(/secret|stored/);
});

test('an answer that breaks a reducer becomes a failure, for the caller and in the store', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // The 7 is in a place where the reducer can't use it, so it throws while handling the success.
  // `httpStep` catches this and passes a failure on instead, which also ends `refreshing`.
  answer = () => ({ status: 200, data: { skill_details: { popular_skills: 7, lack_of_skills: 'self' } } });
  const result = await send(fetchUserList(1));
  expect(result.error).toBeTruthy();
  expect(store.getState().Home).toMatchObject({ refreshing: false, listError: result.error });
});

test('every request contains the token until the member signs out', async () => {
  await load();
  answer = () => ({ status: 401, data: { error: '请先登录' } });
  await load();
  await settled();
  await load();
  // The second request still has the token, since only its answer ends the sign-in. The third is
  // sent as a guest.
  expect(tokens()).toEqual(['Bearer stored', 'Bearer stored', null]);
});

test('a late 401 for an old token doesn’t sign the member out', async () => {
  // `sendRequest` has noted `stored` before sending. `expireSignIn` compares it with `new` and
  // does nothing.
  answer = () => {
    // The member signs in again while the old request is still running.
    member.renew('new');
    return { status: 401, data: { error: '请先登录' } };
  };
  await load();
  await settled();
  expect(opened).toEqual([]);
  expect(await storage.get('user_token')).toBe('new');
});

test.each([
  [
    { version: 2, paginate: { page: 2, per: 10 }, tags: ['设计', 'a b'], pid: null },
    'version=2&paginate=%7B%22page%22%3A2%2C%22per%22%3A10%7D&tags%5B%5D=%E8%AE%BE%E8%AE%A1&tags%5B%5D=a+b',
  ],
  [{ include_ad: true, none: undefined, 'a&b': '1+1=2' }, 'include_ad=true&a%26b=1%2B1%3D2'],
])('the query %j', async (params, query) => {
  // Both calls must lead to the same address: the slash at the start makes no difference, and a
  // query that is already there is continued with `&`. Null and undefined values are left out,
  // lists repeat their key with `[]`, and records are written as JSON.
  await send(request('test/LOAD', 'GET', 'things', { params }));
  await send(request('test/LOAD', 'GET', '/things?x=1', { params }));
  expect(asked.map((config) => new URL(http.getUri(config)).href)).toEqual([
    `http://localhost:8080/things?${query}`,
    `http://localhost:8080/things?x=1&${query}`,
  ]);
});

test('answers for one member don’t get into the store of the next one', async () => {
  answer = () => {
    member.leave();
    return { status: 200, data: { data: [{ id: 1 }] } };
  };
  // The caller still gets the result, but `httpStep` keeps it from the reducers, so the list stays
  // empty.
  const result = await send(fetchFriendList({ paginate: { page: 1, per: 10 } }));
  expect(result.error).toBeUndefined();
  expect(store.getState().Connection).toMatchObject({ list: [], refreshing: false });
});
