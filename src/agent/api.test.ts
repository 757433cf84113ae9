/*
 * Runs the operations with a fake `ask` in place of the network and checks their results, the
 * number of requests and the addresses. The fake takes its answers from the front of `answers`, so
 * a test that expects requests fills this queue first. A member is signed in before each test,
 * because a guest's calls never get as far as `ask`.
 */
import { member } from '../shell/member';
import { createGroupAgentApi } from './api';

let answers: { status: number; body?: object }[];
/**
 * An empty queue answers with status 0, like a lost connection.
 */
const ask = jest.fn(async () => answers.shift() ?? { status: 0 });
const api = createGroupAgentApi(ask as never);
/**
 * The first two arguments of a call are the method and the path.
 */
const paths = () =>
  (ask.mock.calls as unknown as [string, string][]).map((call) => call.slice(0, 2).join(' '));

beforeEach(async () => {
  // Forgets the earlier calls but keeps the implementation, which still reads `answers`.
  ask.mockClear();
  await member.enter({ token: 'token', id: '1001', number: '1' });
});

test.each([
  ['a read goes on after a passing failure', 'getChatAccess', [503, 200], 2, { ok: true, data: { a: 1 } }],
  [
    'a read gives up after the second',
    'getChatAccess',
    [503, 503],
    2,
    { ok: false, status: 503, retryable: true },
  ],
  ['a lasting failure is final', 'getChatAccess', [404], 1, { errorCode: 'http_404', retryable: false }],
  ['a write is never repeated', 'requestAdminReferral', [503], 1, { ok: false, retryable: true }],
  ['no connection', 'getChatAccess', [0, 0], 2, { status: 0, errorCode: 'network_error', retryable: true }],
] as const)('%s', async (_, operation, statuses, times, result) => {
  // Only a 200 has a body here. A failure without one gets its code from the status, so 404
  // becomes `http_404` and 0 becomes `network_error`.
  answers = statuses.map((status) => ({ status, body: status === 200 ? { data: { a: 1 } } : undefined }));
  expect(await api[operation]({})).toMatchObject(result);
  expect(ask).toHaveBeenCalledTimes(times);
});

// The status 409 isn't temporary, so one answer for each row is enough. The rows show a body that
// is kept whole because of `enabled`, a `data` that isn't an object, an empty `error` that gives
// way to `error_code`, and an error inside `data`.
test.each([
  [{ data: { a: 1 }, enabled: true }, { data: { a: 1 }, enabled: true }, 'request_failed'],
  [{ data: 'text' }, { data: 'text' }, 'request_failed'],
  [{ error: '', error_code: 'late' }, { error: '', error_code: 'late' }, 'late'],
  [{ data: { error: { code: 'no_cup' } } }, { error: { code: 'no_cup' } }, 'no_cup'],
])('%j', async (body, data, errorCode) => {
  answers = [{ status: 409, body }];
  expect(await api.getRun('r')).toMatchObject({ data, errorCode });
});

test('a guest is refused without a request', async () => {
  await member.leave();
  expect(await api.getCapabilities()).toMatchObject({ status: 401, errorCode: 'not_logged_in' });
  expect(ask).not.toHaveBeenCalled();
});

test('each operation requests its own address', async () => {
  answers = Array.from({ length: 4 }, () => ({ status: 200, body: {} }));
  await api.getConversation({ bucket: 'admin', historyScope: 'legacy', spaceId: 'a b', visitId: 'v' });
  await api.getConversation({ executionMode: 'cafe_host' });
  // The score null removes the reaction, hence DELETE. The slash in the run's id is encoded, so
  // the id remains one segment of the path.
  await api.setMessageReaction('a/b', 'span_1', null);
  await api.startEpisode({ bucket: 'admin' });
  expect(paths()).toEqual([
    'GET /micro/group_agent/conversation?bucket=admin&surface=android_app&history_scope=legacy&bucket=global&space_id=a%20b&visit_id=v',
    'GET /micro/group_agent/conversation?surface=android_app&execution_schema_version=1&execution_mode=cafe_host',
    'DELETE /micro/group_agent/runs/a%2Fb/reactions/span_1',
    'POST /micro/group_agent/conversation/episodes?bucket=admin&surface=android_app',
  ]);
});
